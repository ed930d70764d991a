/*
 * Maps calls on the standard task libraries, templates and flows to server requests. Each method
 * hands its own name, an HTTP verb, a path template, the values for it and a label to the
 * inherited call, and returns what that gives back. Nothing is kept between calls, and results and
 * bodies are typed unknown, so their shape has to be settled by the caller. Reads go out as GET;
 * creating, updating and deleting all go out as POST, so the path has to tell apart what the verb
 * doesn't.
 */
import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

/** Standard task libraries, templates and flows. */
@Injectable({ providedIn: 'root' })
export class StandardPlansApi extends ApiBase {
  protected readonly className = 'StandardPlansApi';

  /** 创建任务库 */
  taskLibrarysPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskLibrarysPost', 'POST', `${ENTERPRISE}/spTaskLibrarys`, {
      path: { enterpriseId },
      body,
      label: '创建任务库',
      options,
    });
  }

  /** 获取指定任务库树 */
  taskLibrarysTreeGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskLibrarysTreeGet', 'GET', `${ENTERPRISE}/spTaskLibrarys/{id}/tree`, {
      path: { enterpriseId, id },
      label: '获取指定任务库树',
      options,
    });
  }

  /** 删除任务模板 */
  taskTemplatesDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    // The suffix /delete is what makes this a deletion: without it the same POST would be the
    // update of taskTemplatesPut.
    return this.call<unknown>('taskTemplatesDelete', 'POST', `${ENTERPRISE}/spTaskTemplates/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除任务模板',
      options,
    });
  }

  /** 获取指定任务模板信息 */
  taskTemplatesGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskTemplatesGet', 'GET', `${ENTERPRISE}/spTaskTemplates/{id}`, {
      path: { enterpriseId, id },
      label: '获取指定任务模板信息',
      options,
    });
  }

  /** 创建任务模板 */
  taskTemplatesPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskTemplatesPost', 'POST', `${ENTERPRISE}/spTaskTemplates`, {
      path: { enterpriseId },
      body,
      label: '创建任务模板',
      options,
    });
  }

  /** 更新任务模板 */
  taskTemplatesPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    // An update is a POST to the template's own path; taskTemplatesPost, which creates, uses the
    // path without an id.
    return this.call<unknown>('taskTemplatesPut', 'POST', `${ENTERPRISE}/spTaskTemplates/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新任务模板',
      options,
    });
  }

  /** 获取任务模板 */
  taskTemplatesQuery(enterpriseId: PathValue, skip?: QueryValue, limit?: QueryValue, options?: CallOptions) {
    // The query keys are capitalised, unlike the parameters. Leaving out skip or limit passes
    // undefined on under its key.
    return this.call<unknown>('taskTemplatesQuery', 'GET', `${ENTERPRISE}/spTaskTemplates`, {
      path: { enterpriseId },
      query: { Skip: skip, Limit: limit },
      label: '获取任务模板',
      options,
    });
  }

  /** 删除任务流程可选任务库 */
  tfTaskLibrarysDelete(enterpriseId: PathValue, id: PathValue, taskLibraryId: PathValue, options?: CallOptions) {
    // No /delete suffix here: the POST addresses one library within one flow. id is the flow and
    // taskLibraryId the library; both have the same type, so the compiler won't notice them
    // swapped.
    return this.call<unknown>('tfTaskLibrarysDelete', 'POST', `${ENTERPRISE}/spTaskFlows/{id}/taskLibrarys/{taskLibraryId}`, {
      path: { enterpriseId, id, taskLibraryId },
      label: '删除任务流程可选任务库',
      options,
    });
  }

  /** 批量创建任务流程可选任务库 */
  tfTaskLibrarysPost(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('tfTaskLibrarysPost', 'POST', `${ENTERPRISE}/spTaskFlows/{id}/taskLibrarys`, {
      path: { enterpriseId, id },
      body,
      label: '批量创建任务流程可选任务库',
      options,
    });
  }

  /** 获取任务流程可选任务库列表 */
  tfTaskLibrarysQuery(enterpriseId: PathValue, id: PathValue, skip?: QueryValue, limit?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('tfTaskLibrarysQuery', 'GET', `${ENTERPRISE}/spTaskFlows/{id}/taskLibrarys`, {
      path: { enterpriseId, id },
      query: { Skip: skip, Limit: limit },
      label: '获取任务流程可选任务库列表',
      options,
    });
  }

  /** 创建任务流程 */
  tlTaskFlowsPost(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    // Here id is the library that receives the flow, whereas the tfTaskLibrarys methods take the
    // id of a flow.
    return this.call<unknown>('tlTaskFlowsPost', 'POST', `${ENTERPRISE}/spTaskLibrarys/{id}/taskFlows`, {
      path: { enterpriseId, id },
      body,
      label: '创建任务流程',
      options,
    });
  }
}
