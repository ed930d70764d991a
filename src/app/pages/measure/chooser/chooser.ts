import { DestroyRef, Directive, OnInit, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, forkJoin, switchMap, timer } from 'rxjs';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { RegionDrawingRecord, RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { tellFailure, toast } from '@core/messages';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { LibraryNode, isLibrary } from '@offline/measure/selection-controllers';
import type { ColumnController, ColumnNode } from '@shared/pickers';
import { type InitialSelection, type MeasureSelectionEvent, type PartialSelection, ROOM } from './selection';
import { TreeChoice, getFullName, getLastName } from './tree-choice';
import { DrawingRule, categoryTree, drawingFor, libraryPathTo, regionPathTo, regionTree } from './trees';

export const Tab = { None: -1, Region: 0, Library: 1, Targets: 2, Category: 3 } as const;
export type Tab = (typeof Tab)[keyof typeof Tab];

/** What a tab shows, and what it does with a tap in its tree. */
export interface ChooserTab {
  index: Tab;
  choice: TreeChoice<any>;
  ctrl: ColumnController;
  /** Empty for a tab that is left out. */
  label(): string;
  chosen(): void;
}

/** The page has come into view by then. */
const LOADS_AFTER = 500;
const CLOSES_AFTER = 350;

/** The strip in which the user chooses a region, a library and its targets, from the tables of a package. */
@Directive()
export abstract class Chooser implements OnInit {
  readonly local = input.required<LocalMeasure>();
  /** An entry is under way in the panels below. */
  readonly working = input(false);
  /** The business to which the measurement belongs. With one, the library is asked for again after each region. */
  readonly bid = input<string>();
  /** The one drawing for every choice. */
  readonly drawingId = input<string>();
  /** No other choice can be made now, whatever the package says. */
  readonly locked = input(false);
  readonly init = input<InitialSelection>();
  readonly selected = output<MeasureSelectionEvent>();
  /** At every change of the targets. */
  readonly preSelected = output<PartialSelection>();

  isPopup = true;
  loading = true;
  selectedIndex: Tab = Tab.None;
  readonly regionsSelected = new TreeChoice<RegionRecord>();
  readonly categoriesSelected = new TreeChoice<LibraryNode>();
  readonly targetsSelected = new TreeChoice<TargetRecord>();

  protected abstract readonly tabs: readonly ChooserTab[];
  /** Where the way to a library begins. */
  protected abstract readonly firstLibraryTab: Tab;
  /** The region types that only gather other regions. */
  protected abstract readonly groupTypes: number;
  protected abstract readonly drawingRules: readonly DrawingRule[];

  protected readonly regionTab: ChooserTab = {
    index: Tab.Region,
    choice: this.regionsSelected,
    ctrl: { getChildren: (region) => this.local().regionCtrl.getChildren(region) },
    label: () => getFullName(this.regionsSelected) || this.local().regions.name,
    chosen: () => this.regionChosen(),
  };
  protected readonly libraryTab: ChooserTab = {
    index: Tab.Library,
    choice: this.categoriesSelected,
    ctrl: {
      isVisible: (node) => this.local().libraryCategoryCtrl.isVisible(node, this.regionsSelected.columns, this.bid()),
      getChildren: (node) => this.local().libraryCategoryCtrl.getChildren(node, this.regionsSelected.columns),
      name: (node) => this.local().libraryCategoryCtrl.name(node, this.regionsSelected.columns),
    },
    label: () => getLastName(this.categoriesSelected) || this.local().libraries.categories.name || '分项',
    chosen: () => this.libraryChosen(),
  };
  protected readonly targetTab: ChooserTab = {
    index: Tab.Targets,
    choice: this.targetsSelected,
    ctrl: {
      isVisible: (target) => this.local().libraryTargetCtrl.isVisible(target, this.regionsSelected.columns, this.bid()),
      isMultiple: () => this.local().libraryTargetCtrl.isMultiple(),
      canSelect: (target) => this.local().libraryTargetCtrl.canSelect(target),
      isDisabled: (target, chosen) => this.local().libraryTargetCtrl.isDisabled(target, chosen, this.targetsSelected.columns),
      name: (target) => this.local().libraryTargetCtrl.name(target, this.regionsSelected.columns),
    },
    label: () => this.local().libraries.name && (getLastName(this.targetsSelected) || this.local().libraries.name),
    chosen: () => this.tellTargets(),
  };

  private readonly destroyed = inject(DestroyRef);
  private drawings: RegionDrawingRecord[] = [];
  private preRegionType?: number;
  private lastRegions?: RegionRecord[];

  ngOnInit(): void {
    const { drawings, regions, sections, libraries } = this.local();
    const read = () =>
      forkJoin([drawings.findAll(), regions.findAll(), sections.findAll(), libraries.categories.findAll(), libraries.findAll()]);
    timer(LOADS_AFTER)
      .pipe(
        switchMap(read),
        finalize(() => (this.loading = false)),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe({
        next: ([drawingRows, regionRows, sectionRows, categoryRows, libraryRows]) => {
          this.drawings = drawingRows;
          this.regionsSelected.offer(regionTree(regionRows, sectionRows));
          this.offerCategories(categoryTree(categoryRows, libraryRows));
          this.begin();
        },
        error: tellFailure('发生错误'),
      });
  }

  /** Opens a tab, or the first one that must be answered before it. A tap on the open tab folds the panel. */
  select(wanted: Tab): void {
    if (this.locked() || (this.working() && this.local().checkfull)) return toast('当前录入未完成，请返回或完成后切换！');
    const tab = !this.regionsSelected.last ? Tab.Region : wanted === Tab.Targets && !this.library ? this.firstLibraryTab : wanted;
    this.selectedIndex = this.isOpen(tab) ? Tab.None : tab;
    this.isPopup = true;
  }

  selectRegion(id: string): void {
    this.restore(this.regionTab, regionPathTo(id, this.regionsSelected.roots, this.groupTypes));
    this.preRegionType = this.regionsSelected.last?.regionType;
    this.selectedIndex = Tab.Region;
    this.selectOk_pre();
  }

  selectCategories(id: string): void {
    this.restore(this.libraryTab, libraryPathTo(id, this.categoriesSelected.roots));
    this.libraryChosen();
  }

  /** Whether the open tab has what it asks for. */
  canOk(): boolean {
    if (this.selectedIndex === Tab.Region) return !!this.regionsSelected.last && this.isUsable(this.regionsSelected.last);
    if (this.selectedIndex === Tab.Library) return !!this.library;
    return this.selectedIndex !== Tab.Category && this.hasTargets();
  }

  /** Goes on to the next tab that needs an answer; true where none does. */
  selectOk_pre(): boolean {
    if (!this.canOk()) return false;
    if (this.selectedIndex === Tab.Region && this.needsLibrary()) {
      this.select(this.firstLibraryTab);
      return false;
    }
    const hasTargetTab = !!this.targetTab.label();
    if (!hasTargetTab) {
      this.chooseAllTargets();
      this.tellTargets();
    }
    if (hasTargetTab && !this.hasTargets()) this.select(Tab.Targets);
    return this.hasTargets();
  }

  selectOK(): void {
    const [region, library] = [this.regionsSelected.last, this.library];
    if (!this.selectOk_pre() || !region || !library) return;
    if (!this.isUsable(region)) return toast('所选择部位不能被使用');
    const event = { region, regionPath: this.regionsSelected.path, library, targets: [...this.targetsSelected.lastColumn] };
    const drawing = this.findDrawing(region, library);
    this.close(() => {
      this.lastRegions = event.regionPath;
      this.selected.emit({ ...event, drawing });
    });
  }

  selectCancel(): void {
    this.close();
  }

  protected isOpen(tab: Tab): boolean {
    return this.isPopup && this.selectedIndex === tab;
  }

  protected get library(): LibraryRecord | undefined {
    const node = this.categoriesSelected.last;
    return node && isLibrary(node) ? node : undefined;
  }

  protected abstract offerCategories(roots: LibraryNode[]): void;

  /** Whether another region costs the chosen library and targets. */
  protected dropsLibrary(typeChanged: boolean): boolean {
    return typeChanged;
  }

  /** Whether the user must look at the libraries again before the chosen region can be confirmed. */
  protected needsLibrary(): boolean {
    return !!this.bid() || !this.library || (!!this.lastRegions && this.lastRegions.length !== this.regionsSelected.columns.length);
  }

  /** The targets of the chosen library are on offer, and none of them is chosen. */
  protected resetTargets(): void {
    this.targetsSelected.offer((this.library && this.local().libraries.getTargets(this.library)) ?? []);
    this.tellTargets();
  }

  private begin(): void {
    const { regionId = '', libraryId = '' } = this.init() ?? {};
    this.selectRegion(regionId);
    if (!this.regionsSelected.last || !libraryId) return;
    this.selectCategories(libraryId);
    if (!this.library) return;
    this.selectedIndex = Tab.Library;
    this.chooseAllTargets();
    this.selectOK();
  }

  /** Chooses a path, and opens the columns that taps along it would have opened. */
  private restore({ choice, ctrl }: ChooserTab, path: object[]): void {
    choice.choose(path.map((node) => [node]));
    forkJoin(path.map((node) => ctrl.getChildren!(node))).subscribe({ next: (lists) => choice.open(lists), error: CoreService.error() });
  }

  private regionChosen(): void {
    const { regionType, children } = this.regionsSelected.last!;
    this.selectedIndex = Tab.Region;
    if (this.dropsLibrary(regionType !== this.preRegionType)) {
      this.categoriesSelected.offer();
      this.resetTargets();
    }
    this.preRegionType = regionType;
    this.local().regionChanged(this.regionsSelected.columns, this.categoriesSelected.columns);
    if (regionType === ROOM || !children?.length || !this.isUsable(children[0])) this.selectOk_pre();
  }

  private libraryChosen(): void {
    this.selectedIndex = Tab.Library;
    this.resetTargets();
    this.selectOk_pre();
  }

  private chooseAllTargets(): void {
    this.targetsSelected.choose([[...this.targetsSelected.roots]]);
  }

  /** A target that has targets of its own only leads to them. */
  private hasTargets(): boolean {
    const { last, columns } = this.targetsSelected;
    return !!last && (columns.length > 1 || !(last as ColumnNode).children?.length);
  }

  private tellTargets(): void {
    const { last, lastColumn } = this.targetsSelected;
    const targets = last && !(last as ColumnNode).children?.length ? [...lastColumn] : undefined;
    this.preSelected.emit({
      region: this.regionsSelected.last,
      regionPath: this.regionsSelected.path,
      library: this.library,
      targets,
      drawing: null,
    });
  }

  private isUsable({ regionType }: RegionRecord): boolean {
    return !(regionType & ~this.local().canRegionType);
  }

  private findDrawing(region: RegionRecord, library: LibraryRecord): RegionDrawingRecord | undefined {
    const drawingId = this.drawingId();
    if (drawingId) return { drawingId, name: '', regionId: '', drawingTypeId: '', polygon: null };
    return drawingFor(this.drawings, region, library, this.drawingRules);
  }

  private close(then?: () => void): void {
    timer(CLOSES_AFTER)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe(() => {
        this.isPopup = false;
        then?.();
      });
  }
}
