/*
 * Shows the business statistics with a column for each team in the answer, so a load replaces the
 * headings and columns along with the rows.
 */
import { Component } from '@angular/core';
import { REPORT, ReportPage } from '../frame/report-page';
import type { HeadCell, ReportLayout } from '../frame/report-table';
import { type TeamField, businessTable } from './supervision-stats';

/** What each supervision team has done. */
@Component({
  selector: 'supervision-stats',
  imports: [REPORT],
  templateUrl: '../frame/report-page.html',
})
export class SupervisionStatsPage extends ReportPage {
  readonly title = '监督业务统计表';
  readonly layout: ReportLayout = { corner: '', nameWidth: 8, cellWidth: 5 };
  head: HeadCell[][] = [];
  tabelFields: TeamField[] = [];

  load(): void {
    this.read(this.api.reportAJ.superviseReport(this.auth.enterpriseId, this.fromDate, this.toDate), (answer) => {
      // Works by name: businessTable() returns `tabelFields` and `reportList`, just as the page
      // calls them. The headings are built afterwards because they read the new columns.
      Object.assign(this, businessTable(answer));
      this.head = [this.tabelFields.map(({ label }) => ({ lines: [label] }))];
    });
  }
}
