/*
 * Shows an item as a row in which a ticked item is a switch for its verdict, and an unticked one
 * is struck through without a switch.
 */
import { Component } from '@angular/core';
import { ItemRowComponent } from './item-row.component';
import { ItemWidget } from './item-widget';

/** A main-control item (主控项目): ticked or not, and passed or failed. */
@Component({
  selector: 'measure-batchs-checks-toggle',
  imports: [ItemRowComponent],
  styleUrl: './item.scss',
  template: `
    @let one = item();
    <item-row [owner]="this">
      @if (one.checked) {
        <button type="button" role="switch" class="title" [attr.aria-checked]="one.passes" (click)="toggle()">
          <span>{{ one.displayTitle }}</span>
          <span class="switch"></span>
        </button>
      } @else {
        <s class="title">{{ one.displayTitle }}</s>
      }
    </item-row>
    @if (one.checked && one.target.remark) {
      <p class="remark">{{ one.target.remark }}</p>
    }
  `,
})
export class MeasureBatchsChecksToggleComponent extends ItemWidget {
  toggle(): void {
    // The verdict is set in the shared item before the event goes out, so a listener that reads
    // the item finds the new one.
    this.item().setVerdict(!this.item().passes);
    this.changed.emit();
  }
}
