import type { LibraryCategoryRecord, LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { ProblemLibraryNode } from '../picker/library-list';

/**
 * The problem library as the picker walks it: categories, their libraries, their items. All nodes are new, because the picker adds
 * to them and the rows of the tables are shared by all plans.
 */
export function problemTree(categories: readonly LibraryCategoryRecord[], libraries: readonly LibraryRecord[]): ProblemLibraryNode[] {
  let roots = categories.length ? categoryNodes(categories, libraries) : libraries.map(libraryNode);
  // A level without a choice is passed over.
  while (roots.length === 1 && roots[0].children?.length && !roots[0].categoryId) roots = roots[0].children;
  return roots.filter(({ children }) => children?.length);
}

/** A library whose category is not among them falls out. */
function categoryNodes(categories: readonly LibraryCategoryRecord[], libraries: readonly LibraryRecord[]): ProblemLibraryNode[] {
  const childrenOf = new Map<string, ProblemLibraryNode[]>();
  const categoryNode = ({ id, name, tags, children: below }: LibraryCategoryRecord): ProblemLibraryNode => {
    const children: ProblemLibraryNode[] = [];
    if (!childrenOf.has(String(id))) childrenOf.set(String(id), children);
    children.push(...(below ?? []).map(categoryNode));
    return { id, name, tags, children };
  };
  const roots = categories.map(categoryNode);
  for (const library of libraries) childrenOf.get(String(library.categoryId))?.push(libraryNode(library));
  return roots;
}

function libraryNode({ id, name, tags, categoryId, targets }: LibraryRecord): ProblemLibraryNode {
  return { id, name, tags, categoryId, children: (targets ?? []).map(itemNode).sort(byId) };
}

/** The picker numbers the items itself. */
function itemNode({ id, name, tags, libraryId, categoryId }: TargetRecord): ProblemLibraryNode {
  return { name: (name ?? '').replace(/\d+、/, ''), id, tags, libraryId, categoryId };
}

function byId(one: ProblemLibraryNode, other: ProblemLibraryNode): number {
  const [a, b] = [String(one.id), String(other.id)];
  return Number(a > b) - Number(a < b);
}
