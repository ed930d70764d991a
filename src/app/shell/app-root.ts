/*
 * Mounts an Ionic navigation stack that starts on `InitPage`, with the swipe gesture turned off.
 */
import { Component } from '@angular/core';
import { IonApp, IonNav } from '@ionic/angular';
import { InitPage } from './init.page';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav],
  template: `<ion-app><ion-nav [root]="rootPage" [swipeGesture]="false" /></ion-app>`,
})
export class AppRoot {
  rootPage = InitPage;
}
