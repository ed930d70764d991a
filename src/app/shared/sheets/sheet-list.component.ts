import { Component, input } from '@angular/core';
import { SheetTextComponent } from './sheet-text.component';

/** The entries of a record, each in a line of its own. An empty list says so; where the record has none, nothing shows. */
@Component({
  selector: 'sheet-list',
  imports: [SheetTextComponent],
  styles: `
    :host {
      display: block;
      padding: 6px 0;
    }
  `,
  template: `
    @for (line of lines() ?? []; track $index) {
      <sheet-text [text]="line" />
    } @empty {
      @if (lines()) {
        <sheet-text text="无" />
      }
    }
  `,
})
export class SheetListComponent {
  readonly lines = input.required<readonly string[] | null | undefined>();
}
