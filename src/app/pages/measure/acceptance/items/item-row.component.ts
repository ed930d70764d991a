/*
 * Draws the common line of an item for the widget that owns it. The row keeps no state: it reads
 * the item and the switches from the widget, calls its change() for a tick and emits the widget's
 * own outputs for the other buttons. Both need a ticked item, and the position button also one
 * that doesn't pass.
 */
import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import { TkIcon } from '@shared/icons/tk-icon';
import type { ItemWidget } from './item-widget';

// Runs when the module loads, before a row is drawn; the template refers to these icons by their
// hyphenated names.
addIcons({ checkmarkCircle, ellipseOutline });

/** The line of an item: its tick, what its owner puts in the middle, and the buttons for standard and position. */
@Component({
  selector: 'item-row',
  imports: [IonIcon, TkIcon],
  styleUrl: './item-row.component.scss',
  template: `
    @let widget = owner();
    @let one = widget.item();
    <button
      type="button"
      role="checkbox"
      class="tick"
      [attr.aria-label]="one.displayTitle"
      [attr.aria-checked]="one.checked"
      (click)="widget.change()"
    >
      <ion-icon [name]="one.checked ? 'checkmark-circle' : 'ellipse-outline'" aria-hidden="true" />
    </button>
    @if (widget.tips() && one.checked) {
      <button type="button" class="tips" aria-label="验收标准" (click)="widget.showTips.emit()"><tk-icon name="tk-tips" /></button>
    }
    <ng-content />
    @if (widget.positions() && one.checked && !one.passes) {
      <button type="button" class="camera" aria-label="标记位置" (click)="widget.position.emit()"><tk-icon name="tk-camera" /></button>
    }
  `,
})
export class ItemRowComponent {
  readonly owner = input.required<ItemWidget>();
}
