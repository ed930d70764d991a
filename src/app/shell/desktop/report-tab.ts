/*
 * Offers two sections of reports, each entry holding a label and a function that opens its page
 * through the surrounding `IonNav`. The three record tables share one page and differ in the
 * `type` passed to it, while the statistics have a page each and get no parameters. The pages are
 * imported on demand, so their code is not needed until an entry is chosen.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { openPage } from '@shared/open-page';

interface Report {
  label: string;
  open: () => void;
}

/** The menu of the statistics, the same for every user. */
@Component({
  selector: 'report-form-component-page',
  imports: [IonContent, IonHeader, IonIcon, IonItem, IonLabel, IonList, IonListHeader, IonTitle, IonToolbar],
  templateUrl: './report-tab.html',
})
export class ReportFormPage {
  /**
   * The arrow functions read `nav` when they are called, not when this list is built, so it does
   * not matter that `nav` is initialised further down.
   */
  readonly sections: readonly { title: string; reports: readonly Report[] }[] = [
    {
      title: '记录表',
      reports: [
        { label: '监督工作记录表', open: () => this.goReport(1) },
        { label: '监督交底记录表', open: () => this.goReport(2) },
        { label: '状态设置记录表', open: () => this.goReport(128) },
      ],
    },
    {
      title: '统计表',
      reports: [
        { label: '监督业务统计表', open: () => this.goSupervisionStatsReport() },
        { label: '安全检查报表', open: () => this.goSecurityReport() },
        { label: '监管执法工作统计表', open: () => this.goSupervisionLawEnforcement() },
      ],
    },
  ];

  private readonly nav = inject(IonNav);

  /** The records of checks (1), of disclosures (2) or of state settings (128). */
  goReport(type: 1 | 2 | 128): void {
    // The chosen number travels to the page as a parameter: 状态设置记录表 calls `goReport(128)` and the
    // page receives `{ type: 128 }`.
    void openPage(this.nav, async () => (await import('@pages/reports')).DailySuperviseReportPage, { type });
  }

  goSupervisionStatsReport(): void {
    void openPage(this.nav, async () => (await import('@pages/reports')).SupervisionStatsPage);
  }

  goSecurityReport(): void {
    void openPage(this.nav, async () => (await import('@pages/reports')).SecurityCheckPage);
  }

  goSupervisionLawEnforcement(): void {
    void openPage(this.nav, async () => (await import('@pages/reports')).SupervisionLawEnforcementPage);
  }
}
