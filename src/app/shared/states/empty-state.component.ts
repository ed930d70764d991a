import { Component, input } from '@angular/core';

/** Stands where there is nothing to show: a picture and a word. The picture is drawn here, so that a browser without a network has it too. */
@Component({
  selector: 'empty-state',
  host: { class: 'empty' },
  styles: `
    :host {
      display: block;
    }
  `,
  template: `
    <svg viewBox="0 0 160 120" fill="none" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">
      <ellipse cx="80" cy="106" rx="58" ry="8" fill="#e6ebf1" />
      <path d="M38 58l14-26h56l14 26v40a4 4 0 0 1-4 4H42a4 4 0 0 1-4-4z" fill="#fff" stroke="#b7c5d4" stroke-width="3" />
      <path d="M38 58h26c2 0 3 1 3 3a13 13 0 0 0 26 0c0-2 1-3 3-3h26" stroke="#b7c5d4" stroke-width="3" />
      <path d="M80 8v10M58 12l4 8M102 12l-4 8" stroke="#cfd9e4" stroke-width="3" />
    </svg>
    <p>{{ text() }}</p>
  `,
})
export class EmptyStateComponent {
  readonly text = input('暂无数据');
}
