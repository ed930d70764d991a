/*
 * Lists supervision records in pages of 100, for whichever report `type` picks from
 * RECORD_REPORTS. load() starts the paging, which gets its data through ask() and hands the rows
 * to show(). There the headings and lines are built anew, and each line gets a function that opens
 * its record.
 */
import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { PlanType } from '@api/records/plan.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { DonePages } from '@shared/lists';
import { type LaterPage, openPage } from '@shared/open-page';
import { latestRecordFirst } from '@shared/lists/supervision-records';
import { REPORT, ReportPage } from '../frame/report-page';
import type { HeadCell, ReportLayout } from '../frame/report-table';
import { RECORD_REPORTS, recordLine } from './record-report';

/**
 * The import stands inside the function, so the module is requested when a record is opened and
 * not along with this page.
 */
const checkPage: LaterPage = async () => (await import('@pages/supervise/pages')).SuperviseDetailPage;
const reviewPage: LaterPage = async () => (await import('@pages/review')).PlanDoneDetailPage;

/** The records of the station's checks, of its disclosures or of its state settings; each can be opened. */
@Component({
  selector: 'daily-supervise-report',
  imports: [REPORT],
  templateUrl: '../frame/report-page.html',
})
export class DailySuperviseReportPage extends ReportPage {
  /**
   * Has no initial value: it must be set before `title`, `tabelFields` or a request reads it,
   * since looking up an undefined type would throw.
   */
  type!: keyof typeof RECORD_REPORTS;

  readonly layout: ReportLayout = { corner: '检查类型', nameWidth: 4.5, cellWidth: 7, tinted: true };
  head: HeadCell[][] = [];
  /**
   * Both callbacks are arrow functions, so the type and the dates are read at the time of a
   * request and not when the page is constructed.
   */
  override readonly paging = new DonePages((skip, limit) => this.ask(skip, limit), latestRecordFirst, {
    size: 100,
    onRows: (data) => this.show(data),
  });

  private readonly nav = inject(IonNav);

  get title(): string {
    return RECORD_REPORTS[this.type].title;
  }

  get tabelFields() {
    return RECORD_REPORTS[this.type].fields;
  }

  /** Another range begins on its first page: it may have no other. */
  load(): void {
    this.paging.load(0);
  }

  goto(data: SupervisionRecordRow): void {
    // Records of every type but Review go to the page for checks.
    void openPage(this.nav, data.type === PlanType.Review ? reviewPage : checkPage, { data, engineeringId: data.engineeringId });
  }

  private ask(skip: number, limit: number) {
    const { fromDate, toDate } = this;
    return this.attend(RECORD_REPORTS[this.type].ask(this.api, { enterpriseId: this.auth.enterpriseId, fromDate, toDate, skip, limit }));
  }

  private show(data: SupervisionRecordRow[]): void {
    // The columns depend on `type`, which is not yet known while the fields are initialised, so
    // the headings are made here.
    this.head = [this.tabelFields.map(({ label }) => ({ lines: [label] }))];
    this.reportList = data.map((record) => ({ ...recordLine(record, this.tabelFields), open: () => this.goto(record) }));
  }
}
