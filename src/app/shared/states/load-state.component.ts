import { Component, input, output } from '@angular/core';
import { PAGE } from '../page';
import { BusyMarkComponent } from './busy-mark.component';

/** Stands at the head of a page until its content is there: it is on its way, or it can be asked for again. */
@Component({
  selector: 'load-state',
  imports: [PAGE, BusyMarkComponent],
  styles: `
    p {
      display: flex;
      gap: 12px;
      align-items: center;
      justify-content: center;
      margin: 0;
      padding: 8px 16px;
      background: #fff4de;
      color: #8a5a00;
    }

    ion-button {
      min-height: 44px;
      margin: 0;
    }
  `,
  template: `
    @if (failed()) {
      <p>
        加载失败
        <ion-button fill="outline" (click)="retry.emit()">重试</ion-button>
      </p>
    } @else {
      <busy-mark />
    }
  `,
})
export class LoadStateComponent {
  readonly failed = input.required<boolean>();
  readonly retry = output();
}
