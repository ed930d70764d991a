import { Component, input, output } from '@angular/core';
import { sameId } from '@core/values/same-id';

export interface Choice<Value = number> {
  value: Value;
  label: string;
}

export const YES_OR_NO: readonly Choice[] = [
  { value: 1, label: '是' },
  { value: 0, label: '否' },
];

/**
 * A few buttons side by side, of which the chosen one is filled. A choice can be changed, but not taken back.
 * `--columns` breaks them into rows; with the class `beside` they stand at the end of the row that asks the question.
 */
@Component({
  selector: 'choice-buttons',
  host: { role: 'radiogroup', '[style.--count]': 'choices().length' },
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(var(--columns, var(--count)), minmax(0, 1fr));
      gap: 8px;
    }

    button {
      min-height: 44px;
      padding: 4px 6px;
      border: 1px solid var(--field-border-color);
      border-radius: 8px;
      background: none;
      color: inherit;
      font-size: 15px;
      line-height: 1.3;
      word-break: keep-all;

      &[aria-checked='true'] {
        border-color: var(--ion-color-primary);
        background: var(--ion-color-primary);
        color: #fff;
      }
    }

    :host(.beside) {
      flex: none;
      grid-template-columns: repeat(var(--count), auto);
      gap: 6px;
      margin-inline-start: auto;

      button {
        position: relative;
        min-width: 62px;
        min-height: 36px;
      }

      /* A finger needs more room than the box has. */
      button::before {
        content: '';
        position: absolute;
        inset: -6px 0;
      }
    }
  `,
  template: `
    @for (choice of choices(); track choice.value) {
      <button type="button" role="radio" [attr.aria-checked]="isChosen(choice)" (click)="chosen.emit(choice.value)">
        {{ choice.label }}
      </button>
    }
  `,
})
export class ChoiceButtonsComponent<Value> {
  readonly choices = input.required<readonly Choice<Value>[]>();
  readonly value = input<unknown>();
  readonly chosen = output<Value>();

  isChosen({ value }: Choice<Value>): boolean {
    return sameId(value, this.value());
  }
}
