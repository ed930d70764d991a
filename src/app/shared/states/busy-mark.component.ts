import { Component } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** Turns in the middle of its area, above the words that stand in it. Unlike a loading dialog it takes no taps. */
@Component({
  selector: 'busy-mark',
  imports: [IonSpinner],
  host: { role: 'status' },
  styles: `
    :host {
      display: flex;
      position: absolute;
      z-index: 1;
      top: 45%;
      left: 50%;
      flex-direction: column;
      align-items: center;
      gap: 8px;
      padding: 20px 24px;
      border-radius: 10px;
      background: rgb(31 42 55 / 80%);
      color: #fff;
      font-size: 15px;
      pointer-events: none;
      translate: -50% -50%;
    }

    ion-spinner {
      color: inherit;
    }
  `,
  template: `<ion-spinner aria-hidden="true" /><ng-content />`,
})
export class BusyMarkComponent {}
