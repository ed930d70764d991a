import { Component, input, output } from '@angular/core';
import { PAGE } from '../page';
import { BusyMarkComponent } from './busy-mark.component';

/** Stands at the head of a page until its content is there: it is on its way, or it can be asked for again. */
@Component({
  selector: 'load-state',
  imports: [PAGE, BusyMarkComponent],
  template: `
    @if (failed()) {
      <p class="notice">
        加载失败
        <ion-button fill="clear" (click)="retry.emit()">重试</ion-button>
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
