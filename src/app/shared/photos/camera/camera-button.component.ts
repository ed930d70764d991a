import { Component, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** The large round button that takes another photo. Floats at the foot of a flex column that fills the page. */
@Component({
  selector: 'camera-button',
  imports: [IonIcon],
  template: `<button type="button" aria-label="拍照" (click)="tapped.emit()"><ion-icon name="tk-camera" aria-hidden="true" /></button>`,
  styles: `
    :host {
      display: contents;
    }

    button {
      position: sticky;
      bottom: calc(24px + var(--ion-safe-area-bottom, 0px));
      flex: none;
      width: 76px;
      height: 76px;
      margin: auto auto calc(24px + var(--ion-safe-area-bottom, 0px));
      border-radius: 50%;
      background: var(--ion-color-primary);
      box-shadow: 0 4px 14px rgb(27 130 210 / 35%);
      color: #fff;
      font-size: 34px;
    }

    ion-icon {
      display: block;
      margin: auto;
    }
  `,
})
export class CameraButtonComponent {
  readonly tapped = output();
}
