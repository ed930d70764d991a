/*
 * Reads the approval log of a workflow with two GET requests built on one path: the bare path
 * searches the log, and an id appended to it fetches a single entry.
 */
import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/Workflow/FlowApprove`;

/** The log of approvals. */
@Injectable({ providedIn: 'root' })
export class WorkflowApi extends ApiBase {
  protected readonly className = 'WorkflowApi';

  /** 获取流程日志 */
  getFlowApproveInfoList(
    enterpriseId: PathValue,
    limit?: QueryValue,
    skip?: QueryValue,
    requestId?: QueryValue,
    id?: QueryValue,
    flowId?: QueryValue,
    options?: CallOptions,
  ) {
    // limit comes before skip here, the reverse of the other paged queries such as
    // queryVersionPublish. Both have the same type, so swapped arguments compile and ask for the
    // wrong page. The id is a filter in the query, not part of the path.
    return this.call<unknown>('getFlowApproveInfoList', 'GET', AREA, {
      path: { enterpriseId },
      query: { Limit: limit, Skip: skip, RequestId: requestId, Id: id, FlowId: flowId },
      label: '获取流程日志',
      options,
    });
  }

  /** 获取流程日志 */
  getFlowApproveLogInfo(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getFlowApproveLogInfo', 'GET', `${AREA}/{id}`, {
      path: { enterpriseId, id },
      label: '获取流程日志',
      options,
    });
  }
}
