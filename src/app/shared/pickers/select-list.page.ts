import { Component, OnInit, Type, inject } from '@angular/core';
import { ControlValueAccessor } from '@angular/forms';
import { addIcons } from 'ionicons';
import { checkmarkCircle, closeCircle, ellipseOutline } from 'ionicons/icons';
import { sameId } from '@core/same-id';
import { PAGE } from '../page';
import { ModalFrameComponent } from './modal-frame.component';
import { PickerPage, Pickers } from './picker-page';

addIcons({ checkmarkCircle, closeCircle, ellipseOutline });

type Id = string | number | null;

/** What the tree picker reads of a node; everything else belongs to the caller and comes back untouched. */
export interface PickNode {
  id?: Id;
  name?: string | null;
  children?: PickNode[] | null;
  /** A chosen entry with this id counts as the row of that id. */
  problemId?: Id;
  libraryId?: Id;
}

/** Chosen leaves and the path of nodes above them. */
export interface ProblemSelection<Item = PickNode, Level = PickNode> {
  item: Item[];
  level: Level[];
  /** The user tapped a row 其它 instead of choosing. */
  other?: true;
}

/** A modal page that looks for one leaf in the whole tree. */
export type TreeSearchPage = PickerPage<ProblemSelection> & { data: PickNode[]; level: number };

const ROWS = 8;

/** Chooses several leaves of a tree of fixed depth, for instance people under their teams. */
@Component({
  selector: 'select-list',
  imports: [PAGE, ModalFrameComponent],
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
  title = ['一级分类', '检查分类', '检查内容', '问题项'];
  sel?: Partial<ProblemSelection<Item>> | null;
  /** Leaves only what lies under the second-level nodes of this id. */
  filter?: { id?: Id } | null;
  searchPage?: Type<TreeSearchPage>;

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

  /** A short list is filled up, so that the page keeps its shape from level to level. */
  get fillers(): unknown[] {
    return Array(Math.max(0, ROWS - this.rows.length));
  }

  isChosen(row: PickNode): boolean {
    return this.chosen.some((entry) => isSame(entry, row));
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
    this.chosen = this.isChosen(row) ? this.chosen.filter((entry) => !isSame(entry, row)) : [...this.chosen, row as Item];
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
    if (!this.searchPage) return;
    const open = this.path.at(-1);
    this.pickers.open(this.searchPage, { data: this.tree, level: this.title.length - 1 }).subscribe(({ item, level }) => {
      const found = (item ?? []) as Item[];
      const adds = !!open && found.length > 0 && sameId(found[0].libraryId, open.id);
      this.chosen = adds ? [...this.chosen, ...found] : found;
      this.follow(level ?? []);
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

  /** Opens a path by its ids, as far as the tree has them. */
  private follow(asked: readonly PickNode[]): void {
    const path: PickNode[] = [];
    let level = this.tree;
    for (const { id } of asked.slice(0, this.title.length - 1)) {
      const node = level.find((candidate) => sameId(candidate.id, id));
      if (!node) break;
      path.push(node);
      level = node.children ?? [];
    }
    this.show(path);
  }

  private show(path: PickNode[]): void {
    this.path = path;
    this.rows = path.length ? (path.at(-1)!.children ?? []) : this.tree;
  }
}

function isSame(entry: PickNode, row: PickNode): boolean {
  if (entry === row) return true;
  return (row.id ?? '') !== '' && (sameId(entry.id, row.id) || sameId(entry.problemId, row.id));
}

/** Each root keeps what lies under its children of the given id, and goes by the library of the first such entry. */
function narrowed(roots: readonly PickNode[], id: Id | undefined): PickNode[] {
  return roots
    .map((root) => {
      const children = (root.children ?? []).filter((child) => child.id && sameId(child.id, id)).flatMap((child) => child.children ?? []);
      return { ...root, _id: root.id, id: children[0]?.libraryId, children };
    })
    .filter(({ children }) => children.length);
}
