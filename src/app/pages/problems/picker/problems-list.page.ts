import { SlicePipe } from '@angular/common';
import { Component, ElementRef, Injector, OnInit, afterNextRender, inject, viewChild, viewChildren } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { addIcons } from 'ionicons';
import { checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import { Observable, filter, of, switchMap } from 'rxjs';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { PAGE } from '@shared/page';
import {
  LEVEL_TITLES,
  PathTabsComponent,
  PickerPage,
  Pickers,
  type ProblemSelection,
  ProblemsSearchPage,
  WriteRemarkPage,
  fillersOf,
  follow,
  liesIn,
  narrowed,
} from '@shared/pickers';
import { Questions } from '@shared/questions';
import { TapOnceDirective } from '@shared/taps/tap-once.directive';
import { LibraryList, type ProblemLibraryNode } from './library-list';

addIcons({ checkmarkCircle, ellipseOutline });

/** Rows that are drawn at a time: a library may hold thousands of items. */
const SCREENFUL = 40;
const REPEAT_QUESTION = { message: '最近30天内已就该问题下发过质量或安全执法文书，是否继续下发？', no: '否', yes: '是' };

/** Walks through a library's tree and picks items of one list. The leaves that it gives back are the caller's own `Item`s. */
@Component({
  selector: 'problems-list',
  imports: [PAGE, IonInfiniteScroll, IonInfiniteScrollContent, PathTabsComponent, SlicePipe, TapOnceDirective],
  templateUrl: './problems-list.page.html',
  styleUrl: './problems-list.page.scss',
})
export class ProblemsListPage<Item extends ProblemLibraryNode = ProblemLibraryNode>
  extends PickerPage<ProblemSelection<Item, ProblemLibraryNode>>
  implements OnInit
{
  private readonly pickers = inject(Pickers);
  private readonly questions = inject(Questions);
  private readonly injector = inject(Injector);
  private readonly content = viewChild.required(IonContent);
  private readonly leaves = viewChildren<ElementRef<HTMLElement>>('leaf');
  private readonly taps = new OneAtATime();

  data: ProblemLibraryNode[] = [];
  /** The names of the levels; their number is the depth of the tree. */
  title = LEVEL_TITLES;
  sel?: Partial<ProblemSelection<ProblemLibraryNode, ProblemLibraryNode>> | null;
  /** Leaves only what lies under the second-level nodes of this id. */
  filter?: Pick<ProblemLibraryNode, 'id'> | null;
  /** A tap on an item closes the page with it. */
  isSingle = false;
  /** In single mode, asks first where a document about the item was issued lately. Needs `local`. */
  isExist = false;
  local?: Pick<SupervisionPlanPackage, 'engDocumentLibrary'>;

  list!: LibraryList;
  shownRows = SCREENFUL;
  private tree: ProblemLibraryNode[] = [];
  private chosen: readonly ProblemLibraryNode[] = [];
  /** The node in whose list they were chosen. */
  private chosenIn?: ProblemLibraryNode;

  ngOnInit(): void {
    this.tree = this.filter ? narrowed(this.data, this.filter.id) : this.data;
    this.list = this.listAt(this.sel?.level ?? []);
    this.choose(this.sel?.item ?? []);
    this.tickChosen();
  }

  get atLeaves(): boolean {
    return this.list.path.length >= this.title.length - 1;
  }

  get fillers(): unknown[] {
    return fillersOf(this.list.rows);
  }

  get hasMore(): boolean {
    return this.list.rows.length > this.shownRows;
  }

  more(scroll: { target: EventTarget | null }): void {
    this.shownRows += SCREENFUL;
    void (scroll.target as HTMLIonInfiniteScrollElement).complete();
  }

  itemClick(node: ProblemLibraryNode): void {
    this.show(LibraryList.own(this.list.path, node));
  }

  headerClick(depth: number): void {
    this.show(LibraryList.copy(this.tree, this.list.path.slice(0, depth)));
  }

  select(leaf: ProblemLibraryNode): void {
    if (this.isSingle) return this.pick(leaf);
    this.list.flip(leaf);
    this.choose(this.list.ticked);
  }

  addOther(): void {
    this.pickers
      .open(WriteRemarkPage, { title: '其它问题' })
      .pipe(filter((name) => !!name))
      .subscribe((name) => {
        this.list.add(name);
        this.choose(this.list.ticked);
        this.shownRows = Math.max(this.shownRows, this.list.rows.length);
      });
  }

  search(): void {
    this.pickers.open(ProblemsSearchPage, { data: this.tree, level: this.title.length - 1 }).subscribe(({ item, level }) => {
      const adds = !this.isSingle && liesIn(this.list.path, item);
      const list = this.listAt(level);
      // What was chosen there before stays, also when the search began elsewhere.
      list.tick(this.chosen);
      this.choose(adds ? [...this.chosen, ...item] : item, list);
      this.show(list);
      this.reveal(item[0]);
    });
  }

  ok(): void {
    const { ticked } = this.list;
    // What a search has ticked needs the same warning as what is tapped.
    if (this.isSingle && ticked.length === 1) this.pick(ticked[0]);
    else this.leaveWith(ticked);
  }

  private choose(items: readonly ProblemLibraryNode[], { path } = this.list): void {
    this.chosen = items;
    this.chosenIn = path.at(-1);
  }

  private tickChosen(): void {
    if (!this.atLeaves) return;
    if (this.list.path.at(-1) === this.chosenIn) this.list.restoreAdditions(this.chosen);
    this.list.tick(this.chosen);
  }

  private pick(leaf: ProblemLibraryNode): void {
    this.taps
      .run(this.mayIssue(leaf))
      .pipe(filter(Boolean))
      .subscribe({ next: () => this.leaveWith([leaf]), error: CoreService.error() });
  }

  private leaveWith(item: ProblemLibraryNode[]): void {
    this.finish({ item: item as Item[], level: this.list.path });
    this.list.clearTicks();
  }

  private mayIssue({ id }: ProblemLibraryNode): Observable<boolean> {
    if (!this.isExist || !this.local) return of(true);
    return this.local.engDocumentLibrary
      .find(({ problemId }) => sameId(problemId, id))
      .pipe(switchMap((issued) => (issued ? this.questions.confirm(REPEAT_QUESTION) : of(true))));
  }

  private listAt(level: readonly ProblemLibraryNode[]): LibraryList {
    return LibraryList.copy(this.tree, follow(this.tree, level.slice(0, this.title.length - 1)));
  }

  private show(list: LibraryList): void {
    this.list = list;
    this.shownRows = SCREENFUL;
    if (this.isSingle) list.clearTicks();
    this.tickChosen();
    void this.content().scrollToTop();
  }

  /** What a search has found may lie far down its list. */
  private reveal(leaf: ProblemLibraryNode): void {
    const index = this.list.rows.indexOf(leaf);
    this.shownRows = index + SCREENFUL;
    const scroll = () => void this.content().scrollToPoint(0, this.leaves()[index]?.nativeElement.offsetTop);
    afterNextRender(scroll, { injector: this.injector });
  }
}
