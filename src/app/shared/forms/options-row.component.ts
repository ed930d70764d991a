/*
 * Puts a label beside a set of choice buttons and passes the tapped answer up. The row stores no
 * answer itself: the parent takes `chosen` and hands the new `value` back in.
 */
import { Component, input, output } from '@angular/core';
import type { Code } from '@api/records/code-table';
import { type Choice, ChoiceButtonsComponent } from '../pickers';

/** A row for a question with two answers. */
@Component({
  selector: 'options-row',
  imports: [ChoiceButtonsComponent],
  styleUrl: './row.scss',
  template: `
    <div class="row">
      <span class="label">{{ label() }}</span>
      <choice-buttons class="beside" [attr.aria-label]="label()" [choices]="options()" [value]="value()" (chosen)="chosen.emit($event)" />
    </div>
  `,
})
export class OptionsRowComponent {
  /**
   * Shown as text and also given to the buttons as their accessible name.
   */
  readonly label = input.required<string>();
  readonly options = input.required<readonly Choice[]>();
  readonly value = input<Code | null>();
  readonly chosen = output<number>();
}
