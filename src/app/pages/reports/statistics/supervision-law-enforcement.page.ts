/*
 * Sends the address built by reportAddress() to the station's redirect and shows the answer as
 * rows of statistics. The page itself serves as the range, since it holds fromDate and toDate.
 */
import { Component } from '@angular/core';
import { CoreService } from '@core/core.service';
import { REPORT, ReportPage } from '../frame/report-page';
import { type ReportRange, monthSoFar } from '../frame/report-range';
import type { ReportLayout } from '../frame/report-table';
import { LAW_ENFORCEMENT_FIELDS, LAW_ENFORCEMENT_HEAD, reportAddress, statisticRows } from './law-enforcement';

/** The district's law enforcement, team by team. The station's server relays the figures from another one. */
@Component({
  selector: 'supervision-law-enforcement',
  imports: [REPORT],
  templateUrl: '../frame/report-page.html',
})
export class SupervisionLawEnforcementPage extends ReportPage {
  readonly title = '监管执法工作统计表';
  readonly layout: ReportLayout = { corner: '事项', nameWidth: 10, cellWidth: 5 };
  readonly head = LAW_ENFORCEMENT_HEAD;
  readonly tabelFields = LAW_ENFORCEMENT_FIELDS;
  override readonly tabs = null;

  load(): void {
    const request = this.api.redirect.apiV2EnterpriseByEnterpriseIdRedirectGet(CoreService.enterpriseId, reportAddress(this));
    // The answer may have any shape: statisticRows() gives no rows for one that is no list.
    this.read(request, (answer) => (this.reportList = statisticRows(answer)));
  }

  protected override firstRange(): ReportRange {
    // Starts with the current month up to today: on 2024-03-13 that is 2024-03-01 to 2024-03-13.
    return monthSoFar(this.today);
  }
}
