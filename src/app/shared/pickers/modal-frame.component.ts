import { Component, input, output } from '@angular/core';
import { IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';
import { TapOnceDirective } from '../taps/tap-once.directive';

/** The head of every modal page: a back arrow, the title, and one action at the right. What stands inside follows below the bar. */
@Component({
  selector: 'modal-frame',
  imports: [IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar, TapOnceDirective],
  styles: `
    :host {
      display: contents;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="返回" (tapOnce)="back.emit()"
            ><ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true"
          /></ion-button>
        </ion-buttons>
        <ion-title>{{ heading() }}</ion-title>
        @if (action()) {
          <ion-buttons slot="end">
            <ion-button (tapOnce)="done.emit()">{{ action() }}</ion-button>
          </ion-buttons>
        }
      </ion-toolbar>
      <ng-content />
    </ion-header>
  `,
})
export class ModalFrameComponent {
  readonly heading = input<string | null>();
  /** The text of the action; null for a page without one. */
  readonly action = input<string | null>('确定');
  readonly back = output();
  readonly done = output();
}
