import { Component, OnInit, inject, viewChild } from '@angular/core';
import { FilesApi } from '@api/clients/files.api';
import type { PlanRecord } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { PAGE } from '@shared/page';
import { UploadedPhotos } from '@shared/photos';
import { ScenePhotosComponent } from './scene-photos.component';

/** The scene photos (现场照片) of a plan on the server. A new one is sent as it is taken. */
@Component({
  selector: 'scene-port-v2',
  imports: [PAGE, ScenePhotosComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" /></ion-buttons>
        <ion-title>现场照片</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (photos.sending) {
        <p class="sending"><ion-spinner /> 正在上传</p>
      } @else if (photos.failed.size) {
        <p class="sending">
          {{ photos.failed.size }}张照片尚未上传
          <ion-button fill="clear" (click)="resend()">重新上传</ion-button>
        </p>
      }
      <scene-photos [group]="group" [local]="local" />
    </ion-content>
  `,
  styles: `
    .sending {
      display: flex;
      align-items: center;
      gap: 8px;
      min-height: 44px;
      margin: 0;
      padding: 0 6px 0 16px;
      background: #fff4de;
      color: #8a5a00;
      font-size: 14px;
    }

    ion-button {
      margin: 0 0 0 auto;
    }
  `,
})
export class ScenePortV2OnlinePage implements OnInit {
  data!: Pick<PlanRecord, 'id' | 'engineeringId'>;
  group = '';

  protected readonly photos = new UploadedPhotos({ files: inject(FilesApi) });
  protected readonly local = { files: this.photos };
  private readonly grid = viewChild.required(ScenePhotosComponent);

  ngOnInit(): void {
    this.group = scenePhotoGroup(this.data);
    this.resend();
  }

  /** Photos that could not be sent wait on this device, from an earlier visit too. */
  resend(): void {
    this.photos.resend(this.group).subscribe({ next: () => this.grid().reload(), error: CoreService.error() });
  }
}
