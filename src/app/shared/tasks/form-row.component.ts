import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';

/** A row of a task's form that leads to a choice: its label, and what is chosen. */
@Component({
  selector: 'form-row',
  imports: [IonItem],
  styles: `
    :host {
      display: block;
    }

    ion-item {
      --min-height: 54px;
      --detail-icon-opacity: 0.4;
    }

    .label {
      flex: none;
      padding-inline-end: 12px;
    }

    .missing {
      color: #ff9500;
    }

    .note {
      --lines: var(--note-lines, 3);
      margin: 8px 0 8px auto;
      color: #6b7785;
      line-height: 1.4;
    }
  `,
  template: `
    <ion-item button lines="full" [detail]="true" detailIcon="tk-arrow-right">
      <span class="label" [class.missing]="missing()">{{ label() }}</span>
      <span class="note clamped">{{ note() }}</span>
    </ion-item>
  `,
})
export class FormRowComponent {
  readonly label = input.required<string>();
  readonly note = input<string | null>();
  /** The form can't be saved until this row is filled in. */
  readonly missing = input(false);
}
