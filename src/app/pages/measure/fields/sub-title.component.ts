import { Component, input } from '@angular/core';

/** The heading of a section of an acceptance. */
@Component({
  selector: 'tk-sub-title',
  host: { role: 'heading', 'aria-level': '2', '[attr.title]': 'null' },
  styles: `
    :host {
      display: block;
      height: 32px;
      margin-top: -1px;
      padding: 0 16px;
      border-block: 1px solid var(--ion-item-border-color);
      background: var(--ion-background-color);
      color: var(--muted-color);
      font-size: 13px;
      line-height: 30px;
    }
  `,
  template: '{{ title() }}',
})
export class SubTitleComponent {
  readonly title = input('');
}
