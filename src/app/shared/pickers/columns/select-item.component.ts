/*
 * Draws one row from what the controller says about its node, and reports taps to the parent. The
 * display is worked out when the node changes, while `disabled` and `selectable` are asked again
 * whenever they are read. The row never sets `chosen` itself: a tap emits the wanted state, and
 * the parent decides.
 */
import { Component, EventEmitter, Input, OnChanges, Output, SimpleChanges } from '@angular/core';
import { IonIcon } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import type { ColumnController, ColumnNode, RowDisplay } from './column-controller';

addIcons({ checkmarkCircle, ellipseOutline });

/** One row of a column. */
@Component({
  selector: 'select-item',
  imports: [IonIcon],
  host: {
    role: 'button',
    '[class.disabled]': 'disabled',
    '[class.chosen]': 'chosen',
    '[class.selectable]': 'selectable',
    '[class.tagged]': '!!(display.tagFn || display.tag)',
    '[attr.aria-pressed]': 'chosen',
    '[attr.aria-disabled]': 'disabled',
    '(click)': 'ask(!chosen)',
  },
  styleUrl: './select-item.component.scss',
  template: `
    <span>{{ display.name }}</span>
    @if (display.tagFn || display.tag) {
      <b>{{ display.tagFn ? display.tagFn() : display.tag }}</b>
    }
    @if (display.tagFn2 || display.tag2) {
      <small>{{ display.tagFn2 ? display.tagFn2() : display.tag2 }}</small>
    }
    @if (selectable) {
      <ion-icon [name]="chosen ? 'checkmark-circle' : 'ellipse-outline'" aria-hidden="true" />
    }
  `,
})
export class SelectItemComponent<Node extends ColumnNode = any> implements OnChanges {
  @Input({ required: true }) ctrl!: ColumnController<Node>;
  @Input({ required: true }) item!: Node;
  @Input() chosen = false;
  /** The state that the row asks for. */
  @Output() readonly selectedChange = new EventEmitter<boolean>();

  display: RowDisplay = {};

  ngOnChanges({ item }: SimpleChanges): void {
    // A change of `chosen` alone, or a node altered in place, leaves the display as it was.
    if (!item) return;
    const name = this.ctrl.name ? this.ctrl.name(this.item) : this.item.name;
    // `typeof null` is 'object' too, so without the second test a null name would become the
    // display and the template would fail on it.
    this.display = typeof name === 'object' && name ? name : { ...this.display, name };
  }

  get disabled(): boolean {
    return this.ctrl.isDisabled?.(this.item, this.chosen) ?? false;
  }

  get selectable(): boolean {
    return this.ctrl.canSelect?.(this.item) ?? false;
  }

  ask(selected: boolean): void {
    // The host isn't a native button, so `aria-disabled` doesn't stop its clicks; this test does.
    if (!this.disabled) this.selectedChange.emit(selected);
  }
}
