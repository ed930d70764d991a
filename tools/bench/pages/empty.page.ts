import { Component } from '@angular/core';
import { IonApp, IonContent, IonItem, IonLabel, IonList } from '@ionic/angular';

/** The least that a page of the app can be: what every start is measured against. */
@Component({
  selector: 'bench-page',
  imports: [IonApp, IonContent, IonItem, IonLabel, IonList],
  template: `
    <ion-app>
      <ion-content>
        <ion-list>
          <ion-item><ion-label>监督</ion-label></ion-item>
        </ion-list>
      </ion-content>
    </ion-app>
  `,
})
export class EmptyPage {}
