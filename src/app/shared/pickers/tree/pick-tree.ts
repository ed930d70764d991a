import { sameId } from '@core/values/same-id';

type Id = string | number | null;

/** What the tree pickers read of a node; everything else belongs to the caller and comes back untouched. */
export interface PickNode {
  id?: Id;
  name?: string | null;
  children?: PickNode[] | null;
  /** A second line under a leaf. */
  remark?: string | null;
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

/** The names of the levels of the problem library. */
export const LEVEL_TITLES: readonly string[] = ['一级分类', '检查分类', '检查内容', '问题项'];

/** Whether a chosen entry stands for a row. */
export function standsFor(entry: PickNode, row: PickNode): boolean {
  if (entry === row) return true;
  return (row.id ?? '') !== '' && (sameId(entry.id, row.id) || sameId(entry.problemId, row.id));
}

/** The tree's own nodes along a path, found by their ids, as far as the tree has them. */
export function follow(roots: readonly PickNode[], asked: readonly PickNode[]): PickNode[] {
  const path: PickNode[] = [];
  let level = roots;
  for (const step of asked) {
    const node = step && level.find(({ id }) => sameId(id, step.id));
    if (!node) break;
    path.push(node);
    level = node.children ?? [];
  }
  return path;
}

/** Each root keeps what lies under its children of the given id, and goes by the library of the first such entry. */
export function narrowed(roots: readonly PickNode[], id: Id | undefined): PickNode[] {
  return roots
    .map((root) => {
      const children = (root.children ?? []).filter((child) => child.id && sameId(child.id, id)).flatMap((child) => child.children ?? []);
      return { ...root, _id: root.id, id: children[0]?.libraryId, children };
    })
    .filter(({ children }) => children.length);
}

/** The path to every node at a depth, in the order of the tree; the roots lie at depth 1. */
export function pathsTo(roots: readonly PickNode[], depth: number): PickNode[][] {
  if (depth <= 1) return roots.map((node) => [node]);
  return roots.flatMap((node) => pathsTo(node.children ?? [], depth - 1).map((path) => [node, ...path]));
}

/** The leaf of an id under every node at a depth that has one, and the paths to these nodes, one after the other. */
export function findLeaf(roots: readonly PickNode[], depth: number, id: Id | undefined): ProblemSelection {
  const found: ProblemSelection = { item: [], level: [] };
  for (const path of pathsTo(roots, depth)) {
    const leaf = path.at(-1)!.children?.find((child) => sameId(child.id, id));
    if (!leaf) continue;
    found.item.push(leaf);
    found.level.push(...path);
  }
  return found;
}

/** Whether what a search has found lies in the list that was open, and so adds to the choice. */
export function liesIn(path: readonly PickNode[], [found]: readonly PickNode[]): boolean {
  return path.length > 0 && !!found && sameId(found.libraryId, path.at(-1)!.id);
}

/** Blank rows that fill up a short list, so that the page keeps its shape from level to level. */
export function fillersOf(rows: readonly unknown[]): unknown[] {
  return Array(Math.max(0, 8 - rows.length));
}
