/*
 * Fetches the safety figures for the chosen range and lets departmentRows() turn the answer into
 * one line for each department.
 */
import { Component } from '@angular/core';
import { REPORT, ReportPage } from '../frame/report-page';
import type { ReportLayout } from '../frame/report-table';
import { SECURITY_FIELDS, SECURITY_HEAD, departmentRows } from './security-check';

/** What the safety checks of each department have come to. */
@Component({
  selector: 'security-check',
  imports: [REPORT],
  templateUrl: '../frame/report-page.html',
})
export class SecurityCheckPage extends ReportPage {
  readonly title = '安全检查报表';
  readonly layout: ReportLayout = { corner: '部门', nameWidth: 5, cellWidth: 7, tinted: true };
  /**
   * Headings and columns are constants, because they do not depend on the answer; a load replaces
   * just the rows.
   */
  readonly head = SECURITY_HEAD;
  readonly tabelFields = SECURITY_FIELDS;

  load(): void {
    // The dates are read at each call, so a changed range takes effect with the next load.
    const request = this.api.reportAJ.securityReport(this.auth.enterpriseId, this.fromDate, this.toDate);
    this.read(request, (answer) => (this.reportList = departmentRows(answer)));
  }
}
