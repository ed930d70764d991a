import { Component, OnInit, inject } from '@angular/core';
import { ControlValueAccessor } from '@angular/forms';
import { addIcons } from 'ionicons';
import { checkmarkCircle, closeCircle, ellipseOutline } from 'ionicons/icons';
import { PAGE } from '../../page';
import { TapOnceDirective } from '../../taps/tap-once.directive';
import { ModalFrameComponent } from '../modal-frame.component';
import { PickerPage, Pickers } from '../picker-page';
import { PathTabsComponent } from './path-tabs.component';
import { LEVEL_TITLES, type PickNode, type ProblemSelection, fillersOf, follow, liesIn, narrowed, standsFor } from './pick-tree';
import { ProblemsSearchPage } from './problems-search.page';

addIcons({ checkmarkCircle, closeCircle, ellipseOutline });

/** Chooses several leaves of a tree of fixed depth, for instance people under their teams. */
@Component({
  selector: 'select-list',
  imports: [PAGE, ModalFrameComponent, PathTabsComponent, TapOnceDirective],
  templateUrl: './select-list.page.html',
  styleUrl: './select-list.page.scss',
})
export class SelectListPage<Item extends PickNode = PickNode>
  extends PickerPage<ProblemSelection<Item>>
  implements OnInit, ControlValueAccessor
{
  private readonly pickers = inject(Pickers);

  data: PickNode[] = [];
  /** The names of the levels; their number is the depth of the tree. */
  title = LEVEL_TITLES;
  sel?: Partial<ProblemSelection<Item>> | null;
  /** Leaves only what lies under the second-level nodes of this id. */
  filter?: Pick<PickNode, 'id'> | null;

  tree: PickNode[] = [];
  /** The nodes opened so far, one for each level above the shown one. */
  path: PickNode[] = [];
  rows: PickNode[] = [];
  chosen: Item[] = [];
  private changed?: (items: Item[]) => void;

  ngOnInit(): void {
    this.tree = this.filter ? narrowed(this.data, this.filter.id) : this.data;
    this.chosen = [...(this.sel?.item ?? [])];
    this.follow(this.sel?.level ?? []);
  }

  get atLeaves(): boolean {
    return this.path.length >= this.title.length - 1;
  }

  get fillers(): unknown[] {
    return fillersOf(this.rows);
  }

  isChosen(row: PickNode): boolean {
    return this.chosen.some((entry) => standsFor(entry, row));
  }

  headerClick(level: number): void {
    this.show(this.path.slice(0, level));
  }

  itemClick(row: PickNode): void {
    if (row.name?.startsWith('其它')) this.finish({ item: [], level: [], other: true });
    else this.show([...this.path, row]);
  }

  /** Someone who stands under two teams is one person: choosing and un-choosing hold for both. */
  toggleSelect(row: PickNode): void {
    this.chosen = this.isChosen(row) ? this.chosen.filter((entry) => !standsFor(entry, row)) : [...this.chosen, row as Item];
  }

  move(entry: Item): void {
    this.chosen = this.chosen.filter((other) => other !== entry);
  }

  ok(): void {
    this.finish({ item: this.chosen, level: this.path });
  }

  cancel(): void {
    this.close();
  }

  search(): void {
    this.pickers.open(ProblemsSearchPage, { data: this.tree, level: this.title.length - 1 }).subscribe(({ item, level }) => {
      this.chosen = [...(liesIn(this.path, item) ? this.chosen : []), ...(item as Item[])];
      this.follow(level);
    });
  }

  /** Hands the chosen rows of the shown level to the form that the page stands in. */
  submit(): void {
    this.chosen = this.rows.filter((row) => this.isChosen(row)) as Item[];
    this.changed?.(this.chosen);
    this.close();
  }

  writeValue(): void {
    return;
  }

  registerOnChange(changed: (items: Item[]) => void): void {
    this.changed = changed;
  }

  registerOnTouched(): void {
    return;
  }

  private follow(asked: readonly PickNode[]): void {
    this.show(follow(this.tree, asked.slice(0, this.title.length - 1)));
  }

  private show(path: PickNode[]): void {
    this.path = path;
    this.rows = path.length ? (path.at(-1)!.children ?? []) : this.tree;
  }
}
