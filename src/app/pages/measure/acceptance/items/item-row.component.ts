import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import { TkIcon } from '@shared/icons/tk-icon';
import type { CheckItem } from '../check/check-item';

addIcons({ checkmarkCircle, ellipseOutline });

/** The line of an item: its tick, what its owner puts in the middle, and the buttons for standard and position. */
@Component({
  selector: 'item-row',
  imports: [IonIcon, TkIcon],
  styleUrl: './item-row.component.scss',
  template: `
    @let one = item();
    <button
      type="button"
      role="checkbox"
      class="tick"
      [attr.aria-label]="one.displayTitle"
      [attr.aria-checked]="one.checked"
      (click)="ticked.emit()"
    >
      <ion-icon [name]="one.checked ? 'checkmark-circle' : 'ellipse-outline'" aria-hidden="true" />
    </button>
    @if (tips() && one.checked) {
      <button type="button" class="tips" aria-label="验收标准" (click)="showTips.emit()"><tk-icon name="tk-tips" /></button>
    }
    <ng-content />
    @if (positions() && one.checked && !one.passes) {
      <button type="button" class="camera" aria-label="标记位置" (click)="position.emit()"><tk-icon name="tk-camera" /></button>
    }
  `,
})
export class ItemRowComponent {
  readonly item = input.required<CheckItem>();
  /** The package marks where values were found. */
  readonly positions = input(false);
  /** The entry shows the item's standard when it is asked to. */
  readonly tips = input(false);
  readonly ticked = output();
  readonly showTips = output();
  readonly position = output();
}
