/*
 * Shows a link to the preset points, a row of preset addresses and the list of trial packages, and
 * opens what is picked on the IonNav that holds this page. A link reloads the application with
 * another query, whose switches then reach the packages that are made from it. A picked package
 * goes the other way: its id is turned into a LocalMeasure, which is handed to TrialPage.
 */
import { Component, inject, viewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { ApiRegistry } from '@api/api-registry';
import { CoreService } from '@core/core.service';
import { MeasureBatchsPointListPage, OfflinePackageComponent, PickedPackage } from '@pages/measure';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { LINKS } from './address';
import { TrialPackages } from './trial-packages';
import { TrialPage } from './trial.page';

/** Leads to the preset points, and to measurements in packages of its own. */
@Component({
  selector: 'host-page',
  imports: [PAGE, OfflinePackageComponent],
  styles: `
    nav {
      display: flex;
      flex-wrap: wrap;
      gap: 0 16px;
      padding: 8px 16px;
      font-size: 14px;
      line-height: 32px;
    }

    [aria-current='true'] {
      color: inherit;
      text-decoration: none;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>实测实量</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-item button lines="full" (click)="openPresets()">预设点位</ion-item>
      <nav>
        @for (link of links; track link) {
          <a [href]="'?' + link[1]" [attr.aria-current]="link[1] === query">{{ link[0] }}</a>
        }
      </nav>
      <offline-package [local]="packages" (selected)="measure($event)" />
    </ion-content>
  `,
})
export class HostPage {
  /**
   * The enterprise is read once, when the page is created, and all packages of this page keep it.
   */
  protected readonly packages = new TrialPackages(inject(ApiRegistry), CoreService.enterpriseId);
  protected readonly links = LINKS;
  /**
   * Cut after the question mark, because the queries in LINKS are written without one. The
   * comparison is exact, so the same parameters in another order mark no link.
   */
  protected readonly query = location.search.slice(1);

  private readonly nav = inject(IonNav);
  private readonly list = viewChild.required(OfflinePackageComponent);

  ionViewWillEnter(): void {
    // Runs at each entry, also on the way back from a measurement. The required view child can be
    // read here, while in the constructor it would throw.
    this.list().doRefresh();
  }

  protected openPresets(): void {
    void openPage(this.nav, async () => MeasureBatchsPointListPage);
  }

  protected measure({ id, name }: PickedPackage): void {
    // The picked id becomes the regionId of a new package.
    void openPage(this.nav, async () => TrialPage, { title: name, local: this.packages.getItem(id) });
  }
}
