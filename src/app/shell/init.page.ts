/*
 * Shows a spinner as the whole content of the page and contains no logic.
 */
import { Component } from '@angular/core';
import { IonContent, IonSpinner } from '@ionic/angular';

@Component({
  selector: 'tk-init',
  imports: [IonContent, IonSpinner],
  template: `<ion-content class="walkthrough-content"><ion-spinner name="lines" /></ion-content>`,
})
export class InitPage {}
