import { Component } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/**
 * Shows that a page is waiting: turns in its middle, above the words that stand in it. It takes no taps, so that the user
 * can still go back; where nothing may be tapped meanwhile, `Overlays.showWhile` shows the same as a dialog.
 */
@Component({
  selector: 'busy-mark',
  imports: [IonSpinner],
  host: { role: 'status', slot: 'fixed', 'aria-label': '加载中' },
  styles: `
    :host {
      display: flex;
      position: absolute;
      z-index: 1000; /* above a map */
      top: 45%;
      left: 50%;
      flex-direction: column;
      align-items: center;
      gap: 8px;
      padding: 20px 24px;
      border-radius: 10px;
      background: #fff;
      box-shadow: 0 2px 12px rgb(31 42 55 / 18%);
      color: var(--muted-color);
      font-size: 15px;
      white-space: nowrap;
      pointer-events: none;
      translate: -50% -50%;
      animation: appear 150ms 150ms backwards;
    }

    /* A short wait ends before it is seen. */
    @keyframes appear {
      from {
        opacity: 0;
      }
    }

    ion-spinner {
      color: inherit;
    }
  `,
  template: `<ion-spinner aria-hidden="true" /><ng-content />`,
})
export class BusyMarkComponent {}
