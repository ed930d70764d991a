import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { DocumentDecisionRecord, ProblemLogRecord, ProblemRecord, ProblemRecordShipRecord } from '../records/problem.record';

const AREA = `${ENTERPRISE}/Business/Problem`;

/** Problems found in checks, their history and the decisions on them. */
@Injectable({ providedIn: 'root' })
export class BusinessProblemApi extends ApiBase {
  protected readonly className = 'BusinessProblemApi';

  /** 根据计划ID获取问题 */
  byPlanId(enterpriseId: PathValue, planId: PathValue, options?: CallOptions) {
    return this.call<unknown>('byPlanId', 'GET', `${AREA}/Plan/{planId}`, {
      path: { enterpriseId, planId },
      label: '根据计划ID获取问题',
      options,
    });
  }

  /** 获取问题记录 */
  getProblemRecoreds(enterpriseId: PathValue, engineeringId?: QueryValue, bId?: QueryValue, status?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getProblemRecoreds', 'GET', `${AREA}/ProblemRecoreds`, {
      path: { enterpriseId },
      query: { engineeringId, bId, status },
      label: '获取问题记录',
      options,
    });
  }

  /** 获取问题日志 */
  getProblemRecoredsLogs(enterpriseId: PathValue, bId?: QueryValue, problemRecoredId?: QueryValue, options?: CallOptions) {
    return this.call<ProblemLogRecord[]>('getProblemRecoredsLogs', 'GET', `${AREA}/ProblemRecoredsLogs`, {
      path: { enterpriseId },
      query: { bId, problemRecoredId },
      label: '获取问题日志',
      options,
    });
  }

  /** (文书)问题关闭上传(修改) */
  patchProblemDocumentRecoreds(enterpriseId: PathValue, body: DocumentDecisionRecord[], options?: CallOptions) {
    return this.call<unknown>('patchProblemDocumentRecoreds', 'PATCH', `${AREA}/PatchProblemDocumentRecoreds`, {
      path: { enterpriseId },
      body,
      label: '(文书)问题关闭上传(修改)',
      options,
    });
  }

  /** 问题关闭上传(修改) */
  patchProblemRecoreds(enterpriseId: PathValue, body: ProblemRecord[], options?: CallOptions) {
    return this.call<unknown>('patchProblemRecoreds', 'PATCH', `${AREA}/PatchProblemRecoreds`, {
      path: { enterpriseId },
      body,
      label: '问题关闭上传(修改)',
      options,
    });
  }

  /** 问题关闭上传(关系) */
  patchProblemRecoredsShips(enterpriseId: PathValue, body: ProblemRecordShipRecord[], options?: CallOptions) {
    return this.call<unknown>('patchProblemRecoredsShips', 'PATCH', `${AREA}/PatchProblemRecoredsShips`, {
      path: { enterpriseId },
      body,
      label: '问题关闭上传(关系)',
      options,
    });
  }

  /** 问题记录上传 */
  postProblemRecoreds(enterpriseId: PathValue, body: ProblemRecord[], options?: CallOptions) {
    return this.call<unknown>('postProblemRecoreds', 'POST', AREA, { path: { enterpriseId }, body, label: '问题记录上传', options });
  }

  /** 获取问题关闭列表 */
  problemRecoredClose(enterpriseId: PathValue, engineeringId?: QueryValue, endTime?: QueryValue, bid?: QueryValue, options?: CallOptions) {
    return this.call<ProblemRecord[]>('problemRecoredClose', 'GET', `${AREA}/ProblemRecoredClose`, {
      path: { enterpriseId },
      query: { EngineeringId: engineeringId, EndTime: endTime, Bid: bid },
      label: '获取问题关闭列表',
      options,
    });
  }
}
