import { Component, input } from '@angular/core';

/** The heading of a section of an acceptance. */
@Component({
  selector: 'tk-sub-title',
  host: { class: 'section-title', role: 'heading', 'aria-level': '2', '[attr.title]': 'null' },
  styles: `
    :host {
      display: block;
    }
  `,
  template: '{{ title() }}',
})
export class SubTitleComponent {
  readonly title = input('');
}
