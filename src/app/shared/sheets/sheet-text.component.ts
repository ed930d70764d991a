import { Component, input } from '@angular/core';

/** A paragraph of a record sheet, as its author broke the lines. With a number it is an entry of a list. */
@Component({
  selector: 'sheet-text',
  styles: `
    :host {
      display: flex;
      padding: 6px 16px;
      font-size: 16px;
      line-height: 1.6;
    }

    span:last-child {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
  template: `
    @if (number(); as number) {
      <span>{{ number }}、</span>
    }
    <span>{{ text() }}</span>
  `,
})
export class SheetTextComponent {
  readonly text = input.required<string | null | undefined>();
  readonly number = input<number>();
}
