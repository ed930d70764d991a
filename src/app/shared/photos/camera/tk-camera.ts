import { Injectable, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { Observable, defer } from 'rxjs';
import { toastFailure } from '@core/messages';
import { CameraUnavailable } from '@platform/camera-preview';
import { showDialog } from '@platform/movement';
import type { CameraPictureOptions } from './camera-options';

/** Opens the full-screen camera. */
@Injectable({ providedIn: 'root' })
export class TkCamera {
  private readonly modals = inject(ModalController);

  /** One JPEG. Fails with "canceled" when the user leaves without a picture, else with the camera's reason. */
  getPicture(options: CameraPictureOptions = {}): Observable<Blob> {
    return defer(() => this.run<Blob>({ options }));
  }

  /** One MP4 of at most the given seconds. Fails as `getPicture` does. */
  getVideo(videoSeconds: number): Observable<File> {
    return defer(() => this.run<File>({ videoSeconds }));
  }

  private async run<Taken>(componentProps: { options?: CameraPictureOptions; videoSeconds?: number }): Promise<Taken> {
    const screen = await showDialog(async () => {
      const { CameraScreenComponent: component } = await import('./camera-screen.component');
      return this.modals.create({ component, componentProps, htmlAttributes: { 'aria-label': '相机' } });
    });
    const { data, role } = await screen.onDidDismiss<unknown>();
    if (role === 'taken') return data as Taken;
    if (role !== 'error') throw 'canceled';
    toastFailure(data instanceof CameraUnavailable ? '无法使用相机，请检查相机权限' : '发生错误');
    throw data;
  }
}
