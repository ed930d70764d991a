import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** Stands until the signed-in user is known. When that fails, it says so and offers another try. */
@Component({
  selector: 'tk-init',
  imports: [IonContent, IonSpinner],
  template: `
    <ion-content class="walkthrough-content">
      @if (retry) {
        <div class="start-failure" role="alert">
          <p>无法连接服务器，请检查网络后重试。</p>
          <button type="button" (click)="retry()">重试</button>
        </div>
      } @else {
        <ion-spinner name="lines" aria-label="加载中" />
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: rgb(163, 204, 255);
    }
    ion-spinner {
      position: absolute;
      inset: 0;
      margin: auto;
    }
  `,
})
export class InitPage {
  /** Set when the last try failed. */
  retry?: () => void;
}
