import { Component, computed, input } from '@angular/core';
import { ICONS } from './icons';

/** One of the app's own icons, drawn by the style sheet alone: for the first page, where `ion-icon` would take too long. */
@Component({
  selector: 'tk-icon',
  template: '',
  host: { 'aria-hidden': 'true', '[style.--picture]': 'picture()' },
  styles: `
    :host {
      display: inline-block;
      width: 1em;
      height: 1em;
      background: currentColor;
      mask: var(--picture) center / contain no-repeat;
    }
  `,
})
export class TkIcon {
  readonly name = input.required<string>();
  readonly picture = computed(() => `url("${ICONS[this.name()]}")`);
}
