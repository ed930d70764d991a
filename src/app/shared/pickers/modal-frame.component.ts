import { Component, input, output } from '@angular/core';
import { IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';

/** The head of every modal page: a back arrow, the title, and one action at the right. What stands inside follows below the bar. */
@Component({
  selector: 'modal-frame',
  imports: [IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar],
  styles: `
    :host {
      display: contents;
    }

    /* The arrow stands where it does on every other page. */
    :host ion-toolbar {
      padding-inline: var(--ion-safe-area-left, 0) var(--ion-safe-area-right, 0);
    }

    /* Without an action a long title has room on the narrowest phone. */
    ion-title.alone {
      padding-inline: 56px;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="返回" (click)="back.emit()"
            ><ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true"
          /></ion-button>
        </ion-buttons>
        <ion-title [class.alone]="!action()">{{ heading() }}</ion-title>
        @if (action()) {
          <ion-buttons slot="end">
            <ion-button (click)="done.emit()">{{ action() }}</ion-button>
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
