import type { Observable } from 'rxjs';

/** What the column picker reads of a node; everything else belongs to the caller. */
export interface ColumnNode {
  id?: string | number | null;
  name?: string | null;
  children?: ColumnNode[] | null;
}

/** What a row shows. */
export interface RowDisplay {
  name?: string | null;
  /** A ribbon across the corner; `tagFn` wins. */
  tag?: string | null;
  tagFn?: () => string | null | undefined;
  /** A note at the right; `tagFn2` wins. */
  tag2?: string | null;
  tagFn2?: () => string | null | undefined;
}

/** The rules of one column picker. Every operation may be missing. */
export interface ColumnController<Node extends ColumnNode = any> {
  isVisible?(node: Node): boolean;
  /** Whether a row counts as the chosen entry; without it both must be the same record. */
  isEqual?(node: Node, chosen: Node): boolean;
  name?(node: Node): string | RowDisplay | null | undefined;
  /** Whether the row shows a selection mark. */
  canSelect?(node: Node): boolean;
  isDisabled?(node: Node, chosen: boolean): boolean;
  /** Whether the column that lists these nodes takes several choices. */
  isMultiple?(column: Node[]): boolean;
  /** The next column; without it the node's own `children`. */
  getChildren?(node: Node): Observable<Node[] | null | undefined>;
}

/** What a column reports. */
export interface SelectListChange<Node extends ColumnNode = any> {
  item: Node;
  /** The state that the tap asked for. */
  selected: boolean;
  /** The column's choice after the change, in column order. */
  items: Node[];
}
