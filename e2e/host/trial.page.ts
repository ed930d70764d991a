import { Component, DestroyRef, inject, viewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { MeasureBatchsComponent } from '@pages/measure';
import { AppState } from '@platform/app-state';
import { ModalFrameComponent } from '@shared/pickers';
import { readAddress } from './address';

/** Measures in one project. */
@Component({
  selector: 'trial-page',
  imports: [MeasureBatchsComponent, ModalFrameComponent],
  template: `
    <modal-frame [heading]="title" [action]="null" (back)="back()" />
    <measure-batchs [local]="local" [init]="address.init" [bid]="address.bid" [drawingId]="address.drawingId" />
  `,
})
export class TrialPage {
  title = '';
  local!: LocalMeasure;

  protected readonly address = readAddress();

  private readonly nav = inject(IonNav);
  private readonly container = viewChild.required(MeasureBatchsComponent);
  private left = false;

  constructor() {
    inject(DestroyRef).onDestroy(inject(AppState).onBackButton(() => this.back(), 1));
  }

  /** Only once the last matter is stored. A second tap must not close the page underneath. */
  protected back(): void {
    this.container().save(() => {
      if (!this.left) void this.nav.pop();
      this.left = true;
    });
  }
}
