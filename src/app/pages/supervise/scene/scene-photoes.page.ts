/*
 * Picks the photos of one group out of a package's files when the page opens, and shows them under
 * a heading for each day.
 */
import { Component, OnInit } from '@angular/core';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { PAGE } from '@shared/page';
import { PhotoDaysComponent } from './photo-days.component';

/** The photos of one point that still wait in a package. */
@Component({
  selector: 'scene-photoes',
  imports: [PAGE, PhotoDaysComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>待上传照片</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (photos) {
        <photo-days [photos]="photos" [local]="local" [titled]="true" />
      }
    </ion-content>
  `,
})
export class ScenePhotoesPage implements OnInit {
  /**
   * Needed before ngOnInit, like the group. Only the files of the package are used.
   */
  local!: Pick<SupervisionPlanPackage, 'files'>;
  group!: string;
  photos?: FileRecord[];

  /**
   * The group must match exactly. The list is read once, so photos added later do not appear while
   * the page stays open.
   */
  ngOnInit(): void {
    this.local.files
      .findAll(({ group }) => group === this.group)
      .subscribe({ next: (photos) => (this.photos = photos), error: CoreService.error() });
  }
}
