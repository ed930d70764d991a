import { Component, DestroyRef, OnInit, inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular';
import type { ProblemRecord } from '@api/records/problem.record';
import { toast, toastFailure } from '@core/messages';
import { AppState } from '@platform/app-state';
import { PAGE } from '@shared/page';
import { StackedPage } from '@shared/stacked-page';
import { ModalFrameComponent } from '@shared/pickers';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { PLocationComponent, type PositionMarker } from './p-location.component';

type PicturePoint = Pick<ProblemRecord, 'lat' | 'lng'>;

/** Above the priority with which a dialog takes the phone's back button and closes without a result. */
const BEFORE_DIALOGS = 101;

/** Shows where a problem lies on the project's operation picture. Opened as a dialog, it gives back the place that was tapped. */
@Component({
  selector: 'problem-location',
  imports: [PAGE, BusyMarkComponent, ModalFrameComponent, PLocationComponent],
  templateUrl: './problem-location.page.html',
  styles: `
    .spaced {
      white-space: pre;
    }
  `,
})
export class ProblemLocationPage implements OnInit {
  private readonly dialog = inject(IonModalToken, { optional: true });
  private readonly place = new StackedPage();

  /** The operation picture on this device. */
  pic?: string | null;
  /** The caller's own object: a tap writes into it. */
  save: PicturePoint = {};
  /** Where set, a place is to be marked. */
  check?: unknown;
  /** Where set, the place is only looked at. */
  data?: unknown;

  /** Not in the template, which would join its spaces into one. */
  readonly closeText = '关   闭';
  markers: PositionMarker[] = [];
  loading = true;

  constructor() {
    if (this.dialog) inject(DestroyRef).onDestroy(inject(AppState).onBackButton(() => this.close(), BEFORE_DIALOGS));
  }

  ngOnInit(): void {
    const lng = Number(this.save.lng);
    if (lng) this.markers = [{ latlng: [Number(this.save.lat) || 0, lng] }];
    this.loading = !!this.pic;
  }

  /** Not before: what is still on its way can't be closed. */
  ionViewWillEnter(): void {
    if (this.pic) return;
    toast('无项目运营图');
    this.cancel();
  }

  onPicLoad(success: boolean): void {
    this.loading = false;
    if (!success) toastFailure('加载失败');
  }

  latLngChange(point: string): void {
    const [lng, lat] = point.split(',').map(Number);
    Object.assign(this.save, { lng, lat });
    this.markers = [{ latlng: [lat, lng] }];
  }

  clear(): void {
    this.save = {};
    this.markers = [];
  }

  ok(): void {
    this.leave(this.markers.length ? this.save : undefined);
  }

  close(): void {
    this.leave(this.save);
  }

  cancel(): void {
    this.leave();
  }

  private leave(result?: PicturePoint): void {
    void (this.dialog ? this.dialog.dismiss(result) : this.place.close());
  }
}
