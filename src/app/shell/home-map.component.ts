/*
 * Shows an Ionic toolbar with a fixed title and nothing else; the component keeps no state and
 * takes no input.
 */
import { Component } from '@angular/core';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';

@Component({
  selector: 'app-home',
  imports: [IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>工程</ion-title></ion-toolbar>
    </ion-header>
  `,
})
export class HomeMapComponent {}
