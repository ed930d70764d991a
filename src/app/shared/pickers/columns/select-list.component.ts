/*
 * Shows the nodes of one list that the controller lets through and keeps the choice among them. A
 * row's change runs through `select` into `change`, which edits `selectedList`, puts it in order
 * and emits it. A request on the event bus reaches the matching rows instead, between init and
 * destroy.
 */
import { Component, EventEmitter, Input, OnDestroy, OnInit, Output, inject, viewChildren } from '@angular/core';
import { EventBus } from '@core/event-bus';
import { sameId } from '@core/values/same-id';
import { whileMoving } from '@platform/movement';
import type { ColumnController, ColumnNode, SelectListChange } from './column-controller';
import { SelectItemComponent } from './select-item.component';

const REQUEST = 'select-item:select';

/** One column of the column picker. It changes the given choice in place: the picker holds the same array. */
@Component({
  selector: 'select-list',
  imports: [SelectItemComponent],
  styles: `
    :host {
      display: block;
      height: 329px;
      overflow-y: auto;
      background: var(--ion-item-background);
      border-right: 1px solid var(--ion-item-border-color);
    }
  `,
  template: `
    @for (node of getList(); track node) {
      <select-item [ctrl]="ctrl" [item]="node" [chosen]="isSelected(node)" (selectedChange)="select(node, $event)" />
    }
  `,
})
export class SelectListComponent<Node extends ColumnNode = any> implements OnInit, OnDestroy {
  private readonly events = inject(EventBus);
  private readonly items = viewChildren<SelectItemComponent<Node>>(SelectItemComponent);

  @Input({ required: true }) ctrl!: ColumnController<Node>;
  @Input({ required: true }) list: Node[] = [];
  @Input() multiple = false;
  @Input() set selected(chosen: Node[] | null | undefined) {
    // Null gives the column a fresh array, which the outside first gets to see as `items` of the
    // next change.
    this.selectedList = chosen ?? [];
  }
  @Output() readonly selectedChange = new EventEmitter<SelectListChange<Node>>();

  selectedList: Node[] = [];

  ngOnInit(): void {
    this.events.on(REQUEST, this.choose, this);
  }

  ngOnDestroy(): void {
    this.events.un(REQUEST, this.choose, this);
  }

  getList(): Node[] {
    // A controller without `isVisible` hides nothing.
    return this.list.filter((node) => this.ctrl.isVisible?.(node) ?? true);
  }

  isSelected(node: Node): boolean {
    return this.indexOf(node) >= 0;
  }

  /** What a single choice leads to comes under the finger at once. */
  select(node: Node, selected: boolean): void {
    if (this.multiple) this.change(node, selected);
    else void whileMoving(() => this.change(node, selected));
  }

  private change(node: Node, selected: boolean): void {
    // A single choice ends up as exactly this node, even when `selected` is false; the event still
    // passes that flag on.
    if (!this.multiple) this.selectedList.splice(0, this.selectedList.length, node);
    else if (selected) this.selectedList.push(node);
    else if (this.isSelected(node)) this.selectedList.splice(this.indexOf(node), 1);
    // Keeps the order of the list, not of the taps: with a, b, c in the list and c chosen, ticking
    // a gives [c, a], sorted to [a, c].
    this.selectedList.sort((a, b) => this.list.indexOf(a) - this.list.indexOf(b));
    this.selectedChange.emit({ item: node, selected, items: this.selectedList });
  }

  private indexOf(node: Node): number {
    return this.selectedList.findIndex((chosen) => (this.ctrl.isEqual ? this.ctrl.isEqual(node, chosen) : node === chosen));
  }

  /** Other code may ask for the row of an id to be chosen. */
  private choose(request: ColumnNode | null): void {
    if (!request?.id) return;
    // Only rows on display are asked, so a request for a hidden node does nothing.
    for (const row of this.items()) if (sameId(row.item.id, request.id)) row.ask(true);
  }
}
