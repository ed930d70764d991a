import { Component, input } from '@angular/core';

/** A part of a record sheet under its title. */
@Component({
  selector: 'sheet-section',
  styles: `
    :host {
      display: block;
      background: #fff;
    }

    h2 {
      margin: 0;
      padding: 9px 16px;
      background: var(--band-background);
      color: var(--band-color);
      font-size: 16px;
      font-weight: 600;
      line-height: 1.4;
    }
  `,
  template: `
    <h2>{{ heading() }}</h2>
    <ng-content />
  `,
})
export class SheetSectionComponent {
  readonly heading = input.required<string>();
}
