import { Component, EventEmitter, Input, OnDestroy, Output } from '@angular/core';
import { Subscription } from 'rxjs';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { ColumnController, ColumnNode, SelectListChange } from './column-controller';
import { SelectListComponent } from './select-list.component';

/** Chooses nodes of a tree in columns that stand side by side: a tap on a node opens its children to the right. */
@Component({
  selector: 'select-tree',
  imports: [SelectListComponent],
  styles: `
    :host {
      display: flex;
      width: 100%;
    }

    select-list {
      flex: 1 1 0;
      min-width: 0;
    }

    select-list:last-child {
      min-width: 50%;
    }
  `,
  template: `
    @for (list of lists; track list) {
      <select-list
        [ctrl]="ctrl"
        [list]="list"
        [multiple]="isMultiple(list)"
        [selected]="selected[$index]"
        (selectedChange)="listSelectedChange($event)"
      />
    }
  `,
})
export class SelectTreeComponent<Node extends ColumnNode = any> implements OnDestroy {
  @Input({ required: true }) ctrl!: ColumnController<Node>;
  /** The columns. */
  @Input() lists: Node[][] = [];
  /** The choice of each column. The picker goes on with the given array itself. */
  @Output() readonly selectedChange = new EventEmitter<Node[][]>();

  private columns: Node[][] = [];
  private children?: Subscription;

  /** New roots start the columns anew; the choice stays. */
  @Input() set nodes(roots: Node[] | null | undefined) {
    if (!roots) return;
    this.children?.unsubscribe();
    this.lists = [roots];
  }

  @Input() set selected(columns: Node[][] | null | undefined) {
    if (columns && columns === this.columns) return;
    this.columns = columns ?? [];
    if (columns) this.selectedChange.emit(columns);
  }

  get selected(): Node[][] {
    return this.columns;
  }

  ngOnDestroy(): void {
    this.children?.unsubscribe();
  }

  isMultiple(column: Node[]): boolean {
    return this.ctrl.isMultiple?.(column) ?? false;
  }

  listSelectedChange({ item, items }: SelectListChange<Node>): void {
    const column = this.lists.findIndex((list) => list.some(({ id }) => sameId(id, item.id)));
    this.lists = this.lists.slice(0, column + 1);
    this.columns.splice(column);
    this.openChildren(item);
    this.columns.push(items);
    this.selectedChange.emit(this.columns);
  }

  /** Children that arrive after another tap belong to no column any more. */
  private openChildren(node: Node): void {
    this.children?.unsubscribe();
    if (this.ctrl.getChildren) {
      this.children = this.ctrl.getChildren(node).subscribe({ next: (children) => this.append(children), error: CoreService.error() });
    } else {
      this.append((node.children as Node[] | null | undefined)?.filter((child) => this.ctrl.isVisible?.(child) ?? true));
    }
  }

  private append(children: Node[] | null | undefined): void {
    if (children?.length) this.lists = [...this.lists, children];
  }
}
