/*
 * Finds the operation picture of the plan's project, lays its points over it as markers and lets
 * photos be taken at them. On init the first file of the picture's group gives the image, and the
 * drawings of that file become markers, joined with the earlier photos from `img`. One photo store
 * serves the header, the markers and the page that opens for a point, so they work on the same
 * uploads. The opener must set `data` before the first change detection, as both the queries and
 * the group names read it.
 */
import { Component, DestroyRef, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonNav } from '@ionic/angular/ion-nav';
import { EMPTY, Observable, map, switchMap } from 'rxjs';
import { DrawingsApi } from '@api/clients/drawings.api';
import { FilesApi } from '@api/clients/files.api';
import { contentUrl } from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import type { PlanRecord } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { Overlays } from '@core/overlays';
import { operationPictureGroup } from '@offline/check/file-groups';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { UnsentPhotosComponent, UploadedPhotos } from '@shared/photos';
import { StackedPage } from '@shared/stacked-page';
import { MarkerPhotosComponent, type SceneMarker, toMarkers } from './marker-photos.component';
import { ScenePhotoesOnlinePage } from './scene-photoes-online.page';

/** Scene photos of a plan on the server, taken point by point. A new one is sent as it is taken. Nothing leads here yet. */
@Component({
  selector: 'scene-port',
  imports: [PAGE, MarkerPhotosComponent, UnsentPhotosComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>现场照片</ion-title>
      </ion-toolbar>
      <unsent-photos [photos]="photos" [group]="groups" [startWith]="true" />
    </ion-header>
    <ion-content [scrollY]="false">
      <marker-photos [pic]="pic" [markers]="markers" [online]="true" [store]="photos" [groups]="groups" (opened)="showPhotos($event)" />
    </ion-content>
  `,
})
export class ScenePortOnlinePage implements OnInit {
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();
  private readonly filesApi = inject(FilesApi);
  private readonly drawingsApi = inject(DrawingsApi);
  private readonly overlays = inject(Overlays);
  private readonly destroyed = inject(DestroyRef);

  data!: Pick<PlanRecord, 'id' | 'projectId'>;
  /** Photos that were taken before: the points that they belong to are marked. */
  img?: FileRecord[] | null;
  pic?: string;
  markers?: SceneMarker[];
  readonly photos = new UploadedPhotos({ files: this.filesApi });

  /**
   * Prefix of the photo groups of this plan; the marker's id follows it. Project P1 and plan L1
   * give `sceneP1-L1-`, and a photo at point c1 goes to `sceneP1-L1-c1`.
   */
  get groups(): string {
    return `scene${this.data.projectId}-${this.data.id}-`;
  }

  ngOnInit(): void {
    // Destroying the page ends the subscription, so a late answer sets no markers on it.
    this.overlays
      .showWhile(this.findMarkers(), false)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe({ next: (markers) => (this.markers = markers), error: CoreService.error() });
  }

  showPhotos(group: string): void {
    void openPage(this.nav, async () => ScenePhotoesOnlinePage, { local: this.photos, group });
  }

  private findMarkers(): Observable<SceneMarker[]> {
    const group = operationPictureGroup(this.data.projectId);
    return this.filesApi.query(group).pipe(
      switchMap((files) => {
        const picture = files?.[0];
        if (!picture) {
          toast('无项目运营图');
          void this.place.close();
          // Completes without a value: `markers` stays undefined, and no error follows the toast.
          return EMPTY;
        }
        // Set before the points are asked for, so the picture need not wait for them.
        this.pic = contentUrl(picture.uniqueId);
        return this.drawingsApi.query(picture.uniqueId, group);
      }),
      map((rows) => toMarkers(rows ?? []).map((marker) => ({ ...marker, file: this.photosOf(marker) }))),
    );
  }

  private photosOf({ id }: SceneMarker): FileRecord[] | undefined {
    // A photo belongs to a point when its group contains the point's id: `sceneP1-L1-v1` goes to
    // v1.
    const photos = this.img?.filter(({ group }) => group.includes(id));
    // No match gives undefined, just as a missing `img` does, so `file` never holds an empty list.
    return photos?.length ? photos : undefined;
  }
}
