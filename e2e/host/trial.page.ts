import { Component } from '@angular/core';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { MeasureBatchsSelectComponent } from '@pages/measure';
import { PAGE } from '@shared/page';
import { readAddress } from './address';

/** Measures in one project. */
@Component({
  selector: 'trial-page',
  imports: [PAGE, MeasureBatchsSelectComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" /></ion-buttons>
        <ion-title>{{ title }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false">
      <measure-batchs-select [local]="local" [init]="address.init" [bid]="address.bid" [drawingId]="address.drawingId" />
    </ion-content>
  `,
})
export class TrialPage {
  title = '';
  local!: LocalMeasure;

  protected readonly address = readAddress();
}
