import { Component, input, output } from '@angular/core';
import type { Code } from '@api/records/code-table';
import { sameId } from '@core/same-id';

interface Option {
  code: number;
  label: string;
}

export type TwoOptions = readonly [Option, Option];

/** Two boxes side by side, of which the chosen one is filled. A choice can be changed, but not taken back. */
@Component({
  selector: 'two-options',
  host: { role: 'radiogroup', '[attr.aria-label]': 'label()' },
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      margin-inline-start: auto;
    }

    button {
      position: relative;
      min-width: 64px;
      height: 36px;
      padding: 0 8px;
      border: 1px solid var(--ion-color-primary);
      border-radius: 6px 0 0 6px;
      background: none;
      color: var(--ion-color-primary);
      font-size: 15px;
    }

    button + button {
      border-inline-start: 0;
      border-radius: 0 6px 6px 0;
    }

    /* A finger needs more room than the box has. */
    button::before {
      content: '';
      position: absolute;
      inset: -6px 0;
    }

    button[aria-checked='true'] {
      background: var(--ion-color-primary);
      color: #fff;
    }
  `,
  template: `
    @for (option of options(); track option.code) {
      <button type="button" role="radio" [attr.aria-checked]="isChosen(option)" (click)="chosen.emit(option.code)">
        {{ option.label }}
      </button>
    }
  `,
})
export class TwoOptionsComponent {
  /** The question, for those who can't see the text beside the boxes. */
  readonly label = input.required<string>();
  readonly options = input.required<TwoOptions>();
  /** While it is neither code, neither box is filled. */
  readonly value = input<Code | null>();
  readonly chosen = output<number>();

  isChosen({ code }: Option): boolean {
    return sameId(code, this.value());
  }
}
