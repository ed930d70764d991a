import { Component } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';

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
