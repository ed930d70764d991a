/*
 * Draws the bar with 取消 and 确定 around a heading and passes the clicks on as events.
 */
import { Component, input, output } from '@angular/core';
import { PAGE } from '@shared/page';

/** The head of a modal page whose entries count only with 确定. */
@Component({
  selector: 'entry-frame',
  imports: [PAGE],
  styles: ':host { display: contents }',
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-button (click)="cancelled.emit()">取消</ion-button></ion-buttons>
        <ion-title>{{ heading() }}</ion-title>
        <ion-buttons slot="end"><ion-button (click)="done.emit()">确定</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
  `,
})
export class EntryFrameComponent {
  readonly heading = input.required<string>();
  /**
   * Nothing is undone or closed here: the page that hosts the frame has to do so on either event.
   */
  readonly cancelled = output();
  readonly done = output();
}
