/*
 * Hands a grid the photo group of the plan and the owner that keeps its photos. The opener sets
 * `local` and `plan` beforehand; the group is derived from the plan once, on init, so a plan set
 * later does not change it.
 */
import { Component, OnInit } from '@angular/core';
import type { PlanRecord } from '@api/records/plan.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { PAGE } from '@shared/page';
import type { PhotoOwner } from '@shared/photos';
import { ScenePhotosComponent } from './scene-photos.component';

/** The scene photos (现场照片) of a downloaded plan. They stay in its package until the next upload. */
@Component({
  selector: 'scene-port-v2',
  imports: [PAGE, ScenePhotosComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>现场照片</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content><scene-photos [group]="group" [local]="local" sourceTitle="请选择来源" /></ion-content>
  `,
})
export class ScenePortV2Page implements OnInit {
  local!: PhotoOwner;
  plan!: Pick<PlanRecord, 'id' | 'engineeringId'>;
  group = '';

  ngOnInit(): void {
    this.group = scenePhotoGroup(this.plan);
  }
}
