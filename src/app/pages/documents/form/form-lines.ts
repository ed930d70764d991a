import { Component, booleanAttribute, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import type { Code } from '@api/records/code-table';

/** A line of a document's form with its value. Unless it is `fixed`, a tap leads to a choice. */
@Component({
  selector: 'form-line',
  imports: [IonItem],
  styleUrl: './form-lines.scss',
  template: `
    <ion-item lines="full" [button]="!fixed()" [detail]="!fixed()" detailIcon="tk-arrow-right">
      <span class="label">
        @if (required()) {
          <b>*</b>
        }
        {{ label() }}
      </span>
      <span class="value">{{ value() }}</span>
    </ion-item>
  `,
})
export class FormLineComponent {
  readonly label = input.required<string>();
  readonly value = input<Code | null>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly fixed = input(false, { transform: booleanAttribute });
}

/** A line of a document's form into which a text is typed. */
@Component({
  selector: 'form-input',
  imports: [FormsModule, IonItem],
  styleUrl: './form-lines.scss',
  template: `
    @if (fault() && text()) {
      <p role="alert">{{ fault() }}</p>
    }
    <ion-item lines="full">
      <label>
        <span class="label">
          @if (required()) {
            <b aria-hidden="true">*</b>
          }
          {{ label() }}
        </span>
        <input autocomplete="off" spellcheck="false" [type]="type()" [attr.aria-required]="required()" [(ngModel)]="text" />
      </label>
    </ion-item>
  `,
})
export class FormInputComponent {
  readonly label = input.required<string>();
  readonly text = model<string | undefined>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly type = input<'text' | 'tel'>('text');
  /** Told above the line, once something has been typed. */
  readonly fault = input('');
}
