import { CoreService } from '@core/core.service';
import { type PickNode, standsFor } from '@shared/pickers';

/** A node of a library's tree. A chosen entry may also be the stored item of a problem, with the last two fields. */
export interface ProblemLibraryNode extends PickNode {
  children?: ProblemLibraryNode[] | null;
  /** The class of an item; on a root it may allow items that are added by hand. */
  tags?: string | null;
  categoryId?: PickNode['id'];
  problemDescription?: string | null;
  problemType?: string | null;
}

/** The one class whose lists take items that the library lacks. */
const OPEN_CLASS = '其它监督';
const HAND_ADDED = 'QT';

/** Of a row, or of the stored item of a problem. */
export const isHandAdded = ({ id, problemId }: ProblemLibraryNode): boolean => String(id ?? problemId).endsWith(HAND_ADDED);

/** The ticks that each node keeps for its children, for as long as somebody keeps the tree. */
const keptTicks = new WeakMap<ProblemLibraryNode, Set<ProblemLibraryNode>>();

/** The list under a path of the tree, with its ticks. */
export class LibraryList {
  private constructor(
    readonly path: ProblemLibraryNode[],
    readonly rows: ProblemLibraryNode[],
    private readonly ticks: Set<ProblemLibraryNode>,
  ) {}

  /** The node's own list: what is ticked or added here stays on the tree. */
  static own(above: readonly ProblemLibraryNode[], node: ProblemLibraryNode): LibraryList {
    if (!keptTicks.has(node)) keptTicks.set(node, new Set());
    return new LibraryList([...above, node], (node.children ??= []), keptTicks.get(node)!);
  }

  /** What is ticked or added here lasts only while the list is shown. */
  static copy(roots: readonly ProblemLibraryNode[], path: ProblemLibraryNode[]): LibraryList {
    const node = path.at(-1);
    return new LibraryList(path, [...(node ? (node.children ?? []) : roots)], new Set(node && keptTicks.get(node)));
  }

  get takesAdditions(): boolean {
    return this.path[0]?.tags === OPEN_CLASS;
  }

  /** In the order of the list. */
  get ticked(): ProblemLibraryNode[] {
    return this.rows.filter((row) => this.ticks.has(row));
  }

  isTicked(row: ProblemLibraryNode): boolean {
    return this.ticks.has(row);
  }

  flip(row: ProblemLibraryNode): void {
    if (!this.ticks.delete(row)) this.ticks.add(row);
  }

  tick(entries: readonly ProblemLibraryNode[]): void {
    for (const row of this.rows) if (entries.some((entry) => standsFor(entry, row))) this.ticks.add(row);
  }

  /** Also those that the node keeps, of which this list may show a copy. */
  clearTicks(): void {
    this.ticks.clear();
    const node = this.path.at(-1);
    if (node) keptTicks.get(node)?.clear();
  }

  add(name: string, id = CoreService.uuid() + HAND_ADDED): void {
    const [, category, library] = this.path;
    const leaf = { name, id, tags: OPEN_CLASS, categoryId: category?.id ?? '', libraryId: library?.id ?? '' };
    this.rows.push(leaf);
    this.ticks.add(leaf);
  }

  /** Items that were added by hand earlier are in no library: without a row, confirming would drop them. */
  restoreAdditions(entries: readonly ProblemLibraryNode[]): void {
    if (!this.takesAdditions) return;
    for (const entry of entries.filter(isHandAdded)) {
      const isMissing = !this.rows.some((row) => standsFor(entry, row));
      if (isMissing) this.add(entry.name ?? entry.problemDescription ?? '', String(entry.id ?? entry.problemId));
    }
  }
}
