import { Component, EventEmitter, Input, Output } from '@angular/core';
import type { Observable } from 'rxjs';

export interface ColumnNode {
  id?: string | number | null;
  name?: string | null;
  children?: ColumnNode[] | null;
}

/** What a row shows besides its name. */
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
  isEqual?(node: Node, chosen: Node): boolean;
  name?(node: Node): string | RowDisplay | null | undefined;
  canSelect?(node: Node): boolean;
  isDisabled?(node: Node, chosen: boolean): boolean;
  isMultiple?(column: Node[]): boolean;
  getChildren?(node: Node): Observable<Node[] | null | undefined>;
}

/** Chooses nodes of a tree in columns that stand side by side. */
@Component({ selector: 'select-tree', template: '' })
export class SelectTreeComponent<Node extends ColumnNode = any> {
  @Input() nodes: Node[] | null | undefined;
  @Input() selected: Node[][] | null | undefined;
  @Input({ required: true }) ctrl!: ColumnController<Node>;
  @Output() readonly selectedChange = new EventEmitter<Node[][]>();
}
