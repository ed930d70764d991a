import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/projectProgress`;

/** Statistics of project progress. */
@Injectable({ providedIn: 'root' })
export class ProgresApi extends ApiBase {
  protected readonly className = 'ProgresApi';

  /** 录入情况统计报表 */
  enterSituationStatistics(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    starDate?: QueryValue,
    endDate?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('enterSituationStatistics', 'GET', `${AREA}/enterSituationStatistics`, {
      path: { enterpriseId },
      query: { batchType, starDate, endDate },
      label: '录入情况统计报表',
      options,
    });
  }

  /** 录入情况统计报表详情 */
  enterSituationStatisticsDetail(
    enterpriseId: PathValue,
    projectId?: QueryValue,
    starDate?: QueryValue,
    endDate?: QueryValue,
    batchType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('enterSituationStatisticsDetail', 'GET', `${AREA}/enterSituationStatisticsDetail`, {
      path: { enterpriseId },
      query: { ProjectId: projectId, StarDate: starDate, EndDate: endDate, BatchType: batchType },
      label: '录入情况统计报表详情',
      options,
    });
  }

  fitRateByFiterP(enterpriseId: PathValue, projIds?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('fitRateByFiterP', 'GET', `${AREA}/fitRateByFiterP`, {
      path: { enterpriseId },
      query: { projIds, fromDate, toDate },
      options,
    });
  }

  grpFitRateByFiterM(enterpriseId: PathValue, projIds?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('grpFitRateByFiterM', 'GET', `${AREA}/grpFitRateByFiterM`, {
      path: { enterpriseId },
      query: { projIds, fromDate, toDate },
      options,
    });
  }

  /** 工序、班组验收合格率统计 */
  procedureTeamAcceptance(
    enterpriseId: PathValue,
    projectId?: QueryValue,
    starDate?: QueryValue,
    endDate?: QueryValue,
    batchType?: QueryValue,
    categoryId?: QueryValue,
    libraryId?: QueryValue,
    dataType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('procedureTeamAcceptance', 'GET', `${AREA}/procedureTeamAcceptance`, {
      path: { enterpriseId },
      query: {
        ProjectId: projectId,
        StarDate: starDate,
        EndDate: endDate,
        BatchType: batchType,
        CategoryId: categoryId,
        LibraryId: libraryId,
        DataType: dataType,
      },
      label: '工序、班组验收合格率统计',
      options,
    });
  }

  projectProgressReport(enterpriseId: PathValue, date?: QueryValue, projectId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('projectProgressReport', 'GET', `${AREA}/projectProgressReport`, {
      path: { enterpriseId },
      query: { date, projectId },
      options,
    });
  }

  projectProgressReportGroupM(
    enterpriseId: PathValue,
    projectId?: QueryValue,
    fromDate?: QueryValue,
    toDate?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('projectProgressReportGroupM', 'GET', `${AREA}/projectProgressReportGroupM`, {
      path: { enterpriseId },
      query: { projectId, fromDate, toDate },
      options,
    });
  }

  projectProgressReportM(
    enterpriseId: PathValue,
    projectId?: QueryValue,
    fromDate?: QueryValue,
    toDate?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('projectProgressReportM', 'GET', `${AREA}/projectProgressReportM`, {
      path: { enterpriseId },
      query: { projectId, fromDate, toDate },
      options,
    });
  }

  reportGroup(enterpriseId: PathValue, projectId?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('reportGroup', 'GET', `${AREA}/reportGroup`, {
      path: { enterpriseId },
      query: { projectId, fromDate, toDate },
      options,
    });
  }

  reportGroup2(enterpriseId: PathValue, projectId?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('reportGroup2', 'GET', `${AREA}/reportGroup2`, {
      path: { enterpriseId },
      query: { projectId, fromDate, toDate },
      options,
    });
  }

  reportGroupLine(enterpriseId: PathValue, projectId?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('reportGroupLine', 'GET', `${AREA}/reportGroupLine`, {
      path: { enterpriseId },
      query: { projectId, fromDate, toDate },
      options,
    });
  }

  reportGroupMLine(enterpriseId: PathValue, projectId?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('reportGroupMLine', 'GET', `${AREA}/reportGroupMLine`, {
      path: { enterpriseId },
      query: { projectId, fromDate, toDate },
      options,
    });
  }

  reportP(enterpriseId: PathValue, projectId?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('reportP', 'GET', `${AREA}/reportP`, {
      path: { enterpriseId },
      query: { projectId, fromDate, toDate },
      options,
    });
  }
}
