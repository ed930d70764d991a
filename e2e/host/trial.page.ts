import { Component, DestroyRef, inject, viewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { MeasureBatchsChecksV2Component, MeasureBatchsComponent } from '@pages/measure';
import { AppState } from '@platform/app-state';
import { ModalFrameComponent } from '@shared/pickers';
import { readAddress } from './address';

/** Measures in one project. */
@Component({
  selector: 'trial-page',
  imports: [MeasureBatchsChecksV2Component, MeasureBatchsComponent, ModalFrameComponent],
  styles: `
    main {
      position: relative;
      flex: 1;
      min-height: 0;
    }

    measure-batchs {
      isolation: isolate;
    }
  `,
  template: `
    <modal-frame [heading]="title" [action]="null" (back)="back()" />
    <main>
      <measure-batchs #frame [local]="local" [init]="address.init" [bid]="address.bid" [drawingId]="address.drawingId" />
      @if (address.secondEntry && frame.data) {
        <measure-batchs-checks-v2 [data]="frame.data" [local]="local" [init]="address.init" />
      }
    </main>
  `,
})
export class TrialPage {
  title = '';
  local!: LocalMeasure;

  protected readonly address = readAddress();

  private readonly nav = inject(IonNav);
  private readonly container = viewChild.required(MeasureBatchsComponent);
  private readonly entry = viewChild(MeasureBatchsChecksV2Component);
  private left = false;

  constructor() {
    inject(DestroyRef).onDestroy(inject(AppState).onBackButton(() => this.back(), 1));
  }

  /** Only once the last matter is stored. A second tap must not close the page underneath. */
  protected back(): void {
    if (this.entry()?.open) return this.entry()?.cancel();
    this.container().save(() => {
      if (!this.left) void this.nav.pop();
      this.left = true;
    });
  }
}
