/*
 * Shows the measuring container for one package under a frame with its title, and lays the second
 * entry over it when the address asks for that. The opener hands in title and local, while the
 * start selection comes from the address, read once. The frame's back button and the device's both
 * end in back(), which saves before it closes.
 */
import { Component, DestroyRef, inject, viewChild } from '@angular/core';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { MeasureBatchsChecksV2Component, MeasureBatchsComponent } from '@pages/measure';
import { AppState } from '@platform/app-state';
import { ModalFrameComponent } from '@shared/pickers';
import { StackedPage } from '@shared/stacked-page';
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

  private readonly place = new StackedPage();
  private readonly container = viewChild.required(MeasureBatchsComponent);
  private readonly entry = viewChild(MeasureBatchsChecksV2Component);

  constructor() {
    // onBackButton returns its own removal, so the handler goes with the page.
    inject(DestroyRef).onDestroy(inject(AppState).onBackButton(() => this.back(), 1));
  }

  /** Only once the last matter is stored. */
  protected back(): void {
    // An open second entry takes the step back for itself and the page stays. Without that entry
    // the view child is undefined, and the save below follows.
    if (this.entry()?.open) return this.entry()?.cancel();
    this.container().save(() => void this.place.close());
  }
}
