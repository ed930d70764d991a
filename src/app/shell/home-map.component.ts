import { Component } from '@angular/core';
import { IonHeader, IonTitle, IonToolbar } from '@ionic/angular';

@Component({
  selector: 'app-home',
  imports: [IonHeader, IonTitle, IonToolbar],
  template: `<ion-header><ion-toolbar><ion-title>工程</ion-title></ion-toolbar></ion-header>`,
})
export class HomeMapComponent {}
