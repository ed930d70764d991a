import { Component, input } from '@angular/core';

/** Stands where there is nothing to show: a picture and a word. */
@Component({
  selector: 'empty-state',
  host: { class: 'empty' },
  styles: `
    :host {
      display: block;
    }
  `,
  template: `
    <img src="./shared/images/default.svg" alt="" />
    <p>{{ text() }}</p>
  `,
})
export class EmptyStateComponent {
  readonly text = input('暂无数据');
}
