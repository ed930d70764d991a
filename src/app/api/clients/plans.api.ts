import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

/** Plan tasks, their flows, libraries and templates. */
@Injectable({ providedIn: 'root' })
export class PlansApi extends ApiBase {
  protected readonly className = 'PlansApi';

  /** 获取计划任务列表 */
  buildingPlanTasksQuery(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('buildingPlanTasksQuery', 'GET', `${ENTERPRISE}/buildingPlanTasks`, {
      path: { enterpriseId },
      label: '获取计划任务列表',
      options,
    });
  }

  /** 获取计划任务反馈记录列表 */
  feedBackRecordQuery(
    enterpriseId: PathValue,
    startTime?: QueryValue,
    endTime?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('feedBackRecordQuery', 'GET', `${ENTERPRISE}/buildingPlanTasks/feedBackRecord`, {
      path: { enterpriseId },
      query: { StartTime: startTime, EndTime: endTime, Skip: skip, Limit: limit },
      label: '获取计划任务反馈记录列表',
      options,
    });
  }

  /** 删除任务流程 */
  taskFlowsDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskFlowsDelete', 'POST', `${ENTERPRISE}/taskFlows/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除任务流程',
      options,
    });
  }

  /** 获取指定任务流程信息 */
  taskFlowsGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskFlowsGet', 'GET', `${ENTERPRISE}/taskFlows/{id}`, {
      path: { enterpriseId, id },
      label: '获取指定任务流程信息',
      options,
    });
  }

  /** 重置任务流程可选任务库 */
  taskFlowsLibrarysReset(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskFlowsLibrarysReset', 'POST', `${ENTERPRISE}/taskFlows/{id}/taskLibrarys/reset`, {
      path: { enterpriseId, id },
      body,
      label: '重置任务流程可选任务库',
      options,
    });
  }

  /** 删除任务流程证明文件 */
  taskFlowsProveFilesDelete(enterpriseId: PathValue, id: PathValue, proveFileId: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskFlowsProveFilesDelete', 'POST', `${ENTERPRISE}/taskFlows/{id}/proveFiles/{proveFileId}/delete`, {
      path: { enterpriseId, id, proveFileId },
      label: '删除任务流程证明文件',
      options,
    });
  }

  /** 获取指定任务流程证明文件 */
  taskFlowsProveFilesGet(enterpriseId: PathValue, id: PathValue, proveFileId: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskFlowsProveFilesGet', 'GET', `${ENTERPRISE}/taskFlows/{id}/proveFiles/{proveFileId}`, {
      path: { enterpriseId, id, proveFileId },
      label: '获取指定任务流程证明文件',
      options,
    });
  }

  /** 创建任务流程证明文件 */
  taskFlowsProveFilesPost(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskFlowsProveFilesPost', 'POST', `${ENTERPRISE}/taskFlows/{id}/proveFiles`, {
      path: { enterpriseId, id },
      body,
      label: '创建任务流程证明文件',
      options,
    });
  }

  /** 修改任务流程证明文件 */
  taskFlowsProveFilesPut(enterpriseId: PathValue, id: PathValue, proveFileId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskFlowsProveFilesPut', 'POST', `${ENTERPRISE}/taskFlows/{id}/proveFiles/{proveFileId}`, {
      path: { enterpriseId, id, proveFileId },
      body,
      label: '修改任务流程证明文件',
      options,
    });
  }

  /** 获取任务流程证明文件列表 */
  taskFlowsProveFilesQuery(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskFlowsProveFilesQuery', 'GET', `${ENTERPRISE}/taskFlows/{id}/proveFiles`, {
      path: { enterpriseId, id },
      label: '获取任务流程证明文件列表',
      options,
    });
  }

  /** 修改指定任务流程信息 */
  taskFlowsPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskFlowsPut', 'POST', `${ENTERPRISE}/taskFlows/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改指定任务流程信息',
      options,
    });
  }

  /** 获取任务流程列表 */
  taskFlowsQuery(enterpriseId: PathValue, skip?: QueryValue, limit?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('taskFlowsQuery', 'GET', `${ENTERPRISE}/taskFlows`, {
      path: { enterpriseId },
      query: { Skip: skip, Limit: limit },
      label: '获取任务流程列表',
      options,
    });
  }

  /** 创建任务流程 */
  taskLibrarysFlowPost(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskLibrarysFlowPost', 'POST', `${ENTERPRISE}/taskLibrarys/{id}/taskFlows`, {
      path: { enterpriseId, id },
      body,
      label: '创建任务流程',
      options,
    });
  }

  /** 获取指定任务库树 */
  taskLibrarysTree(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskLibrarysTree', 'GET', `${ENTERPRISE}/taskLibrarys/{id}/tree`, {
      path: { enterpriseId, id },
      label: '获取指定任务库树',
      options,
    });
  }

  /** 删除任务模板 */
  templatesDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('templatesDelete', 'POST', `${ENTERPRISE}/taskTemplates/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除任务模板',
      options,
    });
  }

  /** 获取指定任务模板信息 */
  templatesGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('templatesGet', 'GET', `${ENTERPRISE}/taskTemplates/{id}`, {
      path: { enterpriseId, id },
      label: '获取指定任务模板信息',
      options,
    });
  }

  /** 创建任务模板 */
  templatesPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('templatesPost', 'POST', `${ENTERPRISE}/taskTemplates`, {
      path: { enterpriseId },
      body,
      label: '创建任务模板',
      options,
    });
  }

  /** 更新任务模板 */
  templatesPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('templatesPut', 'POST', `${ENTERPRISE}/taskTemplates/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新任务模板',
      options,
    });
  }

  /** 查询任务模板 */
  templatesQuery(enterpriseId: PathValue, skip?: QueryValue, limit?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('templatesQuery', 'GET', `${ENTERPRISE}/taskTemplates`, {
      path: { enterpriseId },
      query: { Skip: skip, Limit: limit },
      label: '查询任务模板',
      options,
    });
  }
}
