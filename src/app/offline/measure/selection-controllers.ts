import { Observable, of } from 'rxjs';
import type { LibraryCategoryRecord, LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';

/** The chosen regions, one list a level from the top down. */
export type RegionPath = RegionRecord[][];

/** The targets chosen so far stand in the first list. */
type ChosenTargets = TargetRecord[][];

/** A node of the tree in which the user finds a library. A library is told from a category by its `categoryId`. */
export type LibraryNode = LibraryCategoryRecord | LibraryRecord;

/** A name with a word beside it. */
export interface TaggedName {
  id: string;
  name: string;
  tag: string;
}

/** Decides a target's visibility where it answers true or false ("library:select:filterTarget"). */
type TargetFilter = (target: TargetRecord, building: RegionRecord, bid?: unknown) => unknown;

/** Region types that count as a building: 4, 64, 128, 256 and 512. */
const BUILDING = 964;
/** Region type that is never offered. */
const HIDDEN_REGION = 1024;

/** Bit of a target's `options`. */
const HAS_PRESET_POINTS = 32;

/** How many targets of one formula may be chosen besides the first. Of any other formula the first stands alone. */
const FURTHER_TARGETS: Readonly<Record<number, number>> = { 1: 100, 2: 1, 4: 1, 8: 2, 16: 1, 32: 1, 4096: 2 };

/** The rules of one step of a chooser: which nodes it shows, what they are called, which may be chosen. */
export class SelectionController<N = any> {
  isVisible(_node: N, _path?: RegionPath, _bid?: unknown): boolean {
    return true;
  }

  isMultiple(_node?: N): boolean {
    return false;
  }

  canSelect(_node?: N): boolean {
    return true;
  }

  isDisabled(_node: N, _isChosen?: boolean, _chosen?: ChosenTargets): boolean {
    return false;
  }
}

export class RegionSelectionController extends SelectionController<RegionRecord> {
  getChildren(region: RegionRecord): Observable<RegionRecord[]> {
    return of((region.children ?? []).filter(({ regionType }) => regionType !== HIDDEN_REGION));
  }
}

export class LibraryCategorySelectionController extends SelectionController<LibraryNode> {
  override isVisible(node: LibraryNode, path: RegionPath, _bid?: unknown): boolean {
    const building = getBuilding(path);
    const region = currentRegion(path);
    if (!building || !region) return false;
    if (isLibrary(node) && node.regionId && !region.id.startsWith(node.regionId)) return false;
    return serves(node, region, building);
  }

  getChildren(node: LibraryNode, _path?: RegionPath): Observable<LibraryNode[] | null> {
    return of(isLibrary(node) ? null : (node.children ?? []));
  }

  name(node: LibraryNode, _path?: RegionPath): string {
    return node.name;
  }

  getBuilding(path: RegionPath): RegionRecord | undefined {
    return getBuilding(path);
  }
}

export class LibraryTargetSelectionController extends SelectionController<TargetRecord> {
  override isVisible(target: TargetRecord, path: RegionPath, bid?: unknown): boolean {
    const building = getBuilding(path);
    if (!building) return true;
    const decided = CoreService.config.get<TargetFilter | null>('library:select:filterTarget')?.(target, building, bid);
    if (typeof decided === 'boolean') return decided;
    return suits(target, building) && inScope(target, currentRegion(path)!);
  }

  override isMultiple(): boolean {
    return true;
  }

  override isDisabled(target: TargetRecord, isChosen: boolean, chosen: ChosenTargets): boolean {
    const targets = chosen[0] ?? [];
    if (isChosen || !targets.length) return false;
    const [{ formula }] = targets;
    return target.formula !== formula || targets.length > (FURTHER_TARGETS[formula ?? 0] ?? 0);
  }

  name(target: TargetRecord, _path?: RegionPath): string | TaggedName {
    return target.name;
  }

  getBuilding(path: RegionPath): RegionRecord | undefined {
    return getBuilding(path);
  }

  /** Whether the target was already accepted in the current region. */
  isTag(target: TargetRecord, path: RegionPath, checked: readonly { id: string }[], bid?: unknown): boolean {
    const region = currentRegion(path);
    return !bid && !!region && checked.some(({ id }) => id === `${region.id}-${target.id}`);
  }
}

export function currentRegion(path: RegionPath): RegionRecord | undefined {
  return path.at(-1)?.[0];
}

function getBuilding(path: RegionPath): RegionRecord | undefined {
  return path.find(([region]) => region?.regionType & BUILDING)?.[0];
}

export function isLibrary(node: LibraryNode): node is LibraryRecord {
  return !!(node as LibraryRecord).categoryId;
}

export function hasPresetPoints({ options }: TargetRecord): boolean {
  return !!((options ?? 0) & HAS_PRESET_POINTS);
}

/** A library serves a region with one fitting target, a category with one such library below it. */
function serves(node: LibraryNode, region: RegionRecord, building: RegionRecord): boolean {
  if (!isLibrary(node)) return (node.children ?? []).some((child) => serves(child, region, building));
  return inScope(node, region) && (node.targets ?? []).some((target) => suits(target, building));
}

function inScope({ scope }: { scope?: number | null }, { regionType }: RegionRecord): boolean {
  return !scope || (scope | regionType) === scope;
}

function suits(target: TargetRecord, building: RegionRecord): boolean {
  return !building.tags || !target.tags || target.tags.split(',').includes(building.tags);
}
