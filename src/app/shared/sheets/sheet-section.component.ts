import { Component, input } from '@angular/core';

/** A part of a record sheet under its title. */
@Component({
  selector: 'sheet-section',
  styles: `
    :host {
      display: block;
      background: #fff;
    }
  `,
  template: `
    <h2 class="section-title">{{ heading() }}</h2>
    <ng-content />
  `,
})
export class SheetSectionComponent {
  readonly heading = input.required<string>();
}
