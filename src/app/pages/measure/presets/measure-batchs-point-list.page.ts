/*
 * Lists the projects and opens the one that is tapped in the page for its preset points. The
 * projects object is handed to the package list, which shows it, reports the tapped project to
 * goto and does the reloading. Entering the page and pulling it down both end in the same
 * doRefresh, the first without a refresher.
 */
import { Component, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { ApiRegistry } from '@api/api-registry';
import { CoreService } from '@core/core.service';
import { openPage } from '@shared/open-page';
import { ModalFrameComponent } from '@shared/pickers';
import { StackedPage } from '@shared/stacked-page';
import { OfflinePackageComponent, PickedPackage, Refresher } from '../packages/offline-package.component';
import { MeasureBatchsPointPage } from './measure-batchs-point.page';
import { MeasurePointsProjects } from './points-package';

/** The projects whose preset points can be edited. */
@Component({
  selector: 'measure-batchs-point-list',
  imports: [IonContent, IonRefresher, IonRefresherContent, ModalFrameComponent, OfflinePackageComponent],
  template: `
    <modal-frame heading="预设点位" [action]="null" (back)="back()" />
    <ion-content>
      <ion-refresher #refresher slot="fixed" (ionRefresh)="doRefresh(refresher)">
        <ion-refresher-content
          pullingIcon="tk-arrow-down"
          pullingText="松开手进行刷新"
          refreshingSpinner="circles"
          refreshingText="正在加载..."
        />
      </ion-refresher>
      <offline-package [local]="local" (selected)="goto($event)" />
    </ion-content>
  `,
})
export class MeasureBatchsPointListPage {
  readonly local = new MeasurePointsProjects(inject(ApiRegistry), CoreService.enterpriseId);

  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();
  /**
   * Can be read only once the view exists; before that a required query throws.
   */
  private readonly list = viewChild.required(OfflinePackageComponent);

  /**
   * Ionic calls this each time the page is about to show, so the list is also renewed on the
   * return from a project.
   */
  ionViewWillEnter(): void {
    this.doRefresh();
  }

  doRefresh(refresher?: Refresher): void {
    this.list().doRefresh(refresher);
  }

  /**
   * The tapped project becomes the region property of the opened page, which takes its id from
   * there.
   */
  goto(region: PickedPackage): void {
    void openPage(this.nav, async () => MeasureBatchsPointPage, { region });
  }

  back(): void {
    void this.place.close();
  }
}
