/*
 * Lays the points of a picture on this device over it and lets photos be taken at them. The opener
 * sets `local`, `plan`, `pic` and `uniqueId` before the page is entered; the points come from
 * those drawings of the package that carry this file id. New photos go to the package's file
 * store, and the whole package is passed on to the page that opens for a point.
 */
import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { PlanRecord } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { StackedPage } from '@shared/stacked-page';
import { MarkerPhotosComponent, type SceneMarker, toMarkers } from './marker-photos.component';
import { ScenePhotoesPage } from './scene-photoes.page';

/** Scene photos of a downloaded plan, taken point by point. They stay in its package until the next upload. Nothing leads here yet. */
@Component({
  selector: 'scene-port',
  imports: [PAGE, MarkerPhotosComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>现场照片</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false">
      <marker-photos [pic]="pic" [markers]="markers" [store]="local.files" [groups]="groups" (opened)="showPhotos($event)" />
    </ion-content>
  `,
})
export class ScenePortPage {
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();

  local!: SupervisionPlanPackage;
  plan!: Pick<PlanRecord, 'projectId'>;
  /** The operation picture on this device, and its file id. */
  pic?: string;
  uniqueId?: string;
  markers?: SceneMarker[];

  /**
   * The marker's id follows this prefix: project P1 and point c1 give `sceneP1-c1`, with no plan
   * id in it.
   */
  get groups(): string {
    return `scene${this.plan.projectId}-`;
  }

  /**
   * Runs at each entry, so also on the way back from a point's photos, and the markers are then
   * read anew.
   */
  ionViewWillEnter(): void {
    if (!this.pic) {
      toast('无项目运营图');
      void this.place.close();
      return;
    }
    this.local.filesdownload.drawings
      .findAll(({ uniqueId }) => sameId(uniqueId, this.uniqueId))
      .subscribe({ next: (rows) => (this.markers = toMarkers(rows)), error: CoreService.error() });
  }

  showPhotos(group: string): void {
    void openPage(this.nav, async () => ScenePhotoesPage, { local: this.local, group });
  }
}
