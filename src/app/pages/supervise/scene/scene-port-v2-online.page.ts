/*
 * Shows the photos of one group and sends new ones to the server. The same upload store is handed
 * to the list of unsent photos and to the grid, and when the list reports one as sent, the grid
 * loads again.
 */
import { Component, OnInit, inject } from '@angular/core';
import { FilesApi } from '@api/clients/files.api';
import type { PlanRecord } from '@api/records/plan.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { PAGE } from '@shared/page';
import { UnsentPhotosComponent, UploadedPhotos } from '@shared/photos';
import { ScenePhotosComponent } from './scene-photos.component';

/** The scene photos (现场照片) of a plan on the server. A new one is sent as it is taken. */
@Component({
  selector: 'scene-port-v2',
  imports: [PAGE, ScenePhotosComponent, UnsentPhotosComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>现场照片</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <unsent-photos [photos]="photos" [group]="group" (sent)="grid.reload()" />
      <scene-photos #grid [group]="group" [local]="local" />
    </ion-content>
  `,
})
export class ScenePortV2OnlinePage implements OnInit {
  data!: Pick<PlanRecord, 'id' | 'engineeringId'>;
  group = '';

  protected readonly photos = new UploadedPhotos({ files: inject(FilesApi) });
  protected readonly local = { files: this.photos };

  ngOnInit(): void {
    // Worked out here because `data` is still unset while the fields are initialised.
    this.group = scenePhotoGroup(this.data);
  }
}
