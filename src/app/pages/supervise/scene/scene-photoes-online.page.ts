/*
 * Asks the given store once, on opening, for the photos of one group and hands them to photo-days
 * without day headings.
 */
import { Component, OnInit } from '@angular/core';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { PAGE } from '@shared/page';
import type { PhotoStore } from '@shared/photos';
import { PhotoDaysComponent } from './photo-days.component';

/** The photos of one point that the server has. */
@Component({
  selector: 'scene-photoes',
  imports: [PAGE, PhotoDaysComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>照片预览</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (photos) {
        <photo-days [photos]="photos" [local]="{ files: local }" />
      }
    </ion-content>
  `,
})
export class ScenePhotoesOnlinePage implements OnInit {
  /**
   * Whoever opens the page must set this and the group beforehand, since ngOnInit uses both.
   */
  local!: PhotoStore;
  group!: string;
  /**
   * Stays undefined until the answer comes, or if the query fails, so the placeholder for no
   * photos appears only after an empty answer.
   */
  photos?: FileRecord[];

  ngOnInit(): void {
    this.local.query(this.group).subscribe({ next: (photos) => (this.photos = photos), error: CoreService.error() });
  }
}
