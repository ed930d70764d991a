import { Component, input, output } from '@angular/core';
import { PAGE } from '@shared/page';

/** The head of a dialog page that is left by a word, not by an arrow. */
@Component({
  selector: 'text-frame',
  imports: [PAGE],
  host: { style: 'display: contents' },
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-button (click)="cancelled.emit()">取消</ion-button></ion-buttons>
        <ion-title>{{ heading() }}</ion-title>
        <ion-buttons slot="end"
          ><ion-button (click)="done.emit()">{{ action() }}</ion-button></ion-buttons
        >
      </ion-toolbar>
    </ion-header>
  `,
})
export class TextFrameComponent {
  readonly heading = input<string | null>();
  readonly action = input('确定');
  readonly cancelled = output();
  readonly done = output();
}
