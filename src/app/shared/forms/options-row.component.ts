import { Component, input, output } from '@angular/core';
import type { Code } from '@api/records/code-table';
import { type TwoOptions, TwoOptionsComponent } from '../pickers';

/** A row for a question with two answers. */
@Component({
  selector: 'options-row',
  imports: [TwoOptionsComponent],
  styleUrl: './row.scss',
  template: `
    <div class="row">
      <span class="label">{{ label() }}</span>
      <two-options [label]="label()" [options]="options()" [value]="value()" (chosen)="chosen.emit($event)" />
    </div>
  `,
})
export class OptionsRowComponent {
  readonly label = input.required<string>();
  readonly options = input.required<TwoOptions>();
  readonly value = input<Code | null>();
  readonly chosen = output<number>();
}
