import type { LibraryCategoryRecord, LibraryRecord } from '@api/records/library.record';
import type { RegionDrawingRecord, RegionRecord, SectionRecord } from '@api/records/region.record';
import { sameId } from '@core/values/same-id';
import { LibraryNode, isLibrary } from '@offline/measure/selection-controllers';

/** The region type of the nodes that stand for sections. */
export const SECTION = 131072;
/** That of a level which only gathers other regions, such as the units of a building. */
export const GROUPING_LEVEL = 512;

/** Where a site has sections, they stand above its regions. */
export function regionTree(regions: RegionRecord[], sections: SectionRecord[]): RegionRecord[] {
  if (!sections.length) return regions;
  return sections.map((section) => ({
    id: section.id,
    name: section.name || section.sectionName || '',
    regionType: SECTION,
    children: regions.filter(({ id }) => section.regions?.some(({ regionId }) => sameId(regionId, id))),
  }));
}

/** Hangs the libraries under their categories, in place. The tree begins at the first level that leaves a choice. */
export function categoryTree(categories: LibraryCategoryRecord[], libraries: LibraryRecord[]): LibraryNode[] {
  const all = withDescendants(categories);
  for (const library of libraries) {
    library.children = library.targets;
    const category = all.find(({ id }) => sameId(id, library.categoryId));
    if (category) ((category.children ??= []) as LibraryNode[]).push(library);
  }
  let roots: LibraryNode[] = categories.length ? categories : libraries;
  while (roots.length === 1 && nodesIn(roots[0]).length) roots = nodesIn(roots[0]);
  return roots;
}

/** The categories and libraries in a category. */
export function nodesIn(node: LibraryNode): LibraryNode[] {
  return isLibrary(node) ? [] : (node.children ?? []);
}

function withDescendants(categories: LibraryCategoryRecord[]): LibraryCategoryRecord[] {
  return categories.flatMap((category) => [category, ...withDescendants(category.children ?? [])]);
}

/**
 * The regions that lead to an id, as far as they can be found: each id begins with that of its parent.
 * @param groupTypes the types of the regions whose ids say nothing of their children's
 */
export function regionPathTo(id: string, level: RegionRecord[], groupTypes: number): RegionRecord[] {
  const leads = (region: RegionRecord) => id.startsWith(region.id);
  const region = level.find((one) => one.regionType & groupTypes && one.children?.some(leads)) ?? level.find(leads);
  return region ? [region, ...regionPathTo(id, region.children ?? [], groupTypes)] : [];
}

/** The same for the categories that lead to a library. */
export function libraryPathTo(id: string, level: LibraryNode[]): LibraryNode[] {
  const node = level.find((one) => id.startsWith(one.id));
  return node ? [node, ...libraryPathTo(id, nodesIn(node))] : [];
}

/** How a drawing stands to the chosen region and library. */
interface DrawingFit {
  /** It is the drawing of the region itself. */
  own: boolean;
  /** It is that of the region, or of one in which the region lies. */
  around: boolean;
  /** It is of the type that the library names. */
  ofType: boolean;
  /** The library names no type. */
  anyType: boolean;
}

export type DrawingRule = (fit: DrawingFit) => boolean;

/** The first drawing that meets the first rule which any of them meets. */
export function drawingFor(
  drawings: RegionDrawingRecord[],
  region: RegionRecord,
  { drawingTypesId }: LibraryRecord,
  rules: readonly DrawingRule[],
): RegionDrawingRecord | undefined {
  const fit = ({ regionId, drawingTypeId }: RegionDrawingRecord): DrawingFit => ({
    own: regionId === region.id,
    around: !!regionId && region.id.startsWith(regionId),
    ofType: sameId(drawingTypeId, drawingTypesId),
    anyType: !drawingTypesId,
  });
  return rules.map((rule) => drawings.find((drawing) => rule(fit(drawing)))).find(Boolean);
}
