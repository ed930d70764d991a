/*
 * Lets the user tick check items of one kind, category by category, and answers with the ticked
 * items followed by the free ones. ngOnInit reads the categories and the earlier checks together
 * and builds an ItemChoice, which holds the ticks from then on; the tabs, the lists and sure read
 * from it, so before it exists the lists are empty and sure does nothing. The open tab is known by
 * its number in switchType, and shownRows limits what is drawn of it. A second page reuses this
 * logic and the template with a reduced library.
 */
import { SlicePipe } from '@angular/common';
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { forkJoin } from 'rxjs';
import { type LibraryCategoryRecord, LibraryCategoryType } from '@api/records/library.record';
import { CHECK_ITEM_TYPE_LABELS, type CheckItemInputRecord, CheckItemType } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { Questions } from '@shared/questions';
import { checkCount, checkCounts } from '../check-labels';
import { type CheckItem, type ChosenItem, type ItemCategory, ItemChoice } from './item-choice';

/** The key of the tab that shows what is chosen. */
const CHOSEN = 0;
/** Rows that are drawn at a time: a category may hold thousands of items. */
const SCREENFUL = 40;
/**
 * Both pages draw the same template, and a subclass does not inherit the imports of its base
 * component, so the list is shared here.
 */
const ITEM_CHOOSER = [PAGE, FormsModule, IonCheckbox, IonInfiniteScroll, IonInfiniteScrollContent, ModalFrameComponent, SlicePipe] as const;

/** Chooses the check items of one kind from the library of the package. */
@Component({
  selector: 'behavior-supervise',
  imports: [ITEM_CHOOSER],
  templateUrl: './behavior-supervise.page.html',
  styleUrl: './behavior-supervise.page.scss',
})
export class BehaviorSupervisePage extends PickerPage<ChosenItem[]> implements OnInit {
  private readonly questions = inject(Questions);
  private readonly content = viewChild.required(IonContent);

  local!: SupervisionPlanPackage;
  /** The chosen items of both kinds. */
  sel: readonly CheckItemInputRecord[] = [];
  type: CheckItemType = CheckItemType.Behaviour;
  /** Whether the chosen items stand under the names of their categories. */
  readonly namesCategories: boolean = true;

  choice?: ItemChoice;
  /** The open tab: 0, or the number of a category. */
  switchType = CHOSEN;
  shownRows = SCREENFUL;
  private earlier: ReadonlyMap<string, number> = new Map();

  ngOnInit(): void {
    const { localLibrary, superviseMatrix } = this.local;
    // Categories carry their kind as label text in tags, so the kind is turned into its label
    // before the lookup.
    const tags = CHECK_ITEM_TYPE_LABELS[this.type];
    forkJoin([
      localLibrary.categories.findAll((row) => row.type === LibraryCategoryType.CheckItem && row.tags === tags, false),
      superviseMatrix.findAll(null, false),
    ]).subscribe({
      next: ([categories, checked]) => {
        this.earlier = checkCounts(checked);
        // Has to be set before switchType is worked out, because data reads the categories from
        // choice.
        this.choice = new ItemChoice(this.offered(categories), this.sel, this.type);
        const isBegun = this.sel.some(({ type }) => type === this.type);
        // With nothing chosen of this kind the first category opens, so a library that begins with
        // number 7 opens tab 7; an empty library falls back to 0. An item that the library does
        // not know still counts as begun.
        this.switchType = isBegun ? CHOSEN : (this.data[0]?.orderNo ?? CHOSEN);
      },
      error: CoreService.error(),
    });
  }

  get heading(): string {
    return `${this.type === CheckItemType.Behaviour ? '行为' : '实物'}监督检查内容`;
  }

  get data(): ItemCategory[] {
    return this.choice?.categories ?? [];
  }

  switch(key: number, { target }: Event): void {
    (target as Element).scrollIntoView({ inline: 'center', block: 'nearest', behavior: 'smooth' });
    this.switchType = key;
    // A new tab begins again with one screenful, whatever the last one had grown to.
    this.shownRows = SCREENFUL;
    void this.content().scrollToTop();
  }

  show(category: ItemCategory): boolean {
    return !!this.choice?.isIn(category);
  }

  filterChild(children: readonly CheckItem[]): CheckItem[] {
    return children.filter(({ checked }) => checked);
  }

  getNumber({ id }: CheckItem): string {
    return checkCount(this.earlier, id);
  }

  remove({ id }: CheckItem, { children }: ItemCategory): void {
    // Goes by id and does not stop at the first match, so a repeated id within the category is
    // unticked as a whole.
    for (const item of children) if (item.id === id) item.checked = false;
  }

  get hasMore(): boolean {
    // With 100 items in the open category this is true at 40 and 80 rows and false at 120.
    return this.data.some(({ orderNo, children }) => orderNo === this.switchType && children.length > this.shownRows);
  }

  more(scroll: { target: EventTarget | null }): void {
    this.shownRows += SCREENFUL;
    void (scroll.target as HTMLIonInfiniteScrollElement).complete();
  }

  /** Before the library is there, the answer would drop what was chosen earlier. */
  sure(): void {
    if (this.choice) this.finish(this.choice.result());
  }

  showOther(category: ItemCategory): ChosenItem | undefined {
    return this.choice?.otherOf(category);
  }

  removeOther(category: ItemCategory): void {
    this.choice?.removeOther(category);
  }

  async addOther(category: ItemCategory): Promise<void> {
    if (this.showOther(category)) {
      this.removeOther(category);
      return;
    }
    const name = await this.questions.askForText({ header: '新增其它', placeholder: '请输入检查内容' });
    if (name !== undefined) this.choice?.addOther(category, name);
  }

  protected offered(categories: readonly LibraryCategoryRecord[]): readonly LibraryCategoryRecord[] {
    return categories;
  }
}

/** Offers only the items of the first entity category, as one list. */
@Component({
  selector: 'entity-supervise',
  imports: [ITEM_CHOOSER],
  templateUrl: './behavior-supervise.page.html',
  styleUrl: './behavior-supervise.page.scss',
})
export class EntitySupervisePage extends BehaviorSupervisePage {
  override type: CheckItemType = CheckItemType.Entity;
  override readonly namesCategories = false;

  override get heading(): string {
    return '实体监督检查内容';
  }

  /**
   * Takes the first category alone and copies it, so the library record keeps its own name and
   * number. The fixed number 1 keeps the list apart from tab 0; without a category the result is
   * an empty list.
   */
  protected override offered([first]: readonly LibraryCategoryRecord[]): readonly LibraryCategoryRecord[] {
    return first ? [{ ...first, name: '可选内容', orderNo: 1 }] : [];
  }
}
