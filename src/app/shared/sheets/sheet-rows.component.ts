/*
 * Draws label and value rows, as plain lines or as buttons. A row becomes a button when it carries
 * `open`, and the tap calls that function; the component itself holds nothing but its input.
 * Widths and wrapping can be changed from outside through CSS variables such as `--label-width`.
 */
import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** A line of a record sheet. A missing value leaves an empty place. */
export interface SheetRow {
  /**
   * Also the tracking key of the row, so two rows of one sheet should not share a label.
   */
  label: string;
  /**
   * Null and undefined are drawn as nothing, while the number 0 is drawn as "0". Line breaks
   * within a text are kept by `pre-line`.
   */
  value?: string | number | null;
  /** Makes the line a link. */
  open?: () => void;
  /** An icon behind the label of a link. */
  mark?: string;
}

/** Labels with their values beside them. */
@Component({
  selector: 'sheet-rows',
  imports: [IonIcon],
  styles: `
    :host {
      display: block;
      padding-inline-start: 16px;
      background: #fff;
    }

    .row {
      display: flex;
      flex-wrap: var(--row-wrap, nowrap);
      gap: 0 8px;
      width: 100%;
      padding: 10px 16px 10px 0;
      border-bottom: 1px solid var(--ion-item-border-color);
      background: none;
      font: inherit;
      font-size: 16px;
      line-height: 1.5;
      text-align: start;
    }

    .row:last-child {
      border-bottom: 0;
    }

    .label {
      flex: none;
      min-width: var(--label-width, 7em);
      max-width: var(--label-limit, 74%);
      color: var(--muted-color);
    }

    .value {
      flex: 1 1 4em;
      min-width: 0;
      color: var(--ion-text-color);
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    button .label {
      color: var(--ion-color-primary-shade);
    }

    ion-icon {
      align-self: center;
      color: var(--faint-color);
    }

    .mark {
      color: var(--ion-color-primary);
      vertical-align: -2px;
    }
  `,
  template: `
    @for (row of rows(); track row.label) {
      @if (row.open; as open) {
        <button type="button" class="row" (click)="open()">
          <span class="label">
            <ng-container>{{ row.label }}</ng-container>
            @if (row.mark) {
              <ion-icon class="mark" aria-hidden="true" [name]="row.mark" />
            }
          </span>
          <span class="value">{{ row.value }}</span>
          <ion-icon name="tk-arrow-right" aria-hidden="true" />
        </button>
      } @else {
        <div class="row">
          <span class="label">{{ row.label }}</span>
          <span class="value">{{ row.value }}</span>
        </div>
      }
    }
  `,
})
export class SheetRowsComponent {
  /**
   * Give a new array to change the sheet; pushing into the old one does not notify the input.
   */
  readonly rows = input.required<readonly SheetRow[]>();
}
