import { Component, booleanAttribute, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';

/** A row of a form with its label and what is chosen. */
@Component({
  selector: 'form-row',
  imports: [IonItem],
  styleUrl: './required-mark.scss',
  styles: `
    :host {
      display: block;
    }

    ion-item {
      --padding-start: 6px;
    }

    :host(.one-line) .note {
      display: block;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    :host(.whole) .note {
      --lines: none;
    }

    .label {
      flex: none;
      margin-inline-start: 10px;
      padding-inline-end: 12px;
    }

    .missing {
      color: #ff9500;
    }

    .note {
      --lines: 3;
      margin: 8px 0 8px auto;
      color: var(--muted-color);
      line-height: 1.4;
    }
  `,
  template: `
    <ion-item lines="full" [button]="leads()" [detail]="leads()" detailIcon="tk-arrow-right">
      <span class="label" [class.missing]="missing()" [class.required]="required()">{{ label() }}</span>
      <span class="note" [class.clamped]="leads()">{{ note() }}</span>
      <ng-content />
    </ion-item>
  `,
})
export class FormRowComponent {
  readonly label = input.required<string>();
  readonly note = input<string | number | null>();
  readonly required = input(false, { transform: booleanAttribute });
  /** The form can't be saved until this row is filled in. */
  readonly missing = input(false);
  /** false: a tap opens nothing. The row shows its note whole, or holds a control of its own. */
  readonly leads = input(true);
}
