/*
 * Reads, adds, changes, removes and searches version publications of an enterprise, by turning
 * each call into one request through the inherited call. Single records are addressed by id under
 * version/, while adding and searching have paths of their own. Results come back as unknown, and
 * no state is held between calls.
 */
import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/versionpublish`;

/** Published versions. */
@Injectable({ providedIn: 'root' })
export class VersionPublishApi extends ApiBase {
  protected readonly className = 'VersionPublishApi';

  /** 删除版本发布信息 */
  deleteVersionPublish(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    // Deleting and updating are both POSTs to one record, so the last path segment, delete or put,
    // is what separates them.
    return this.call<unknown>('deleteVersionPublish', 'POST', `${AREA}/version/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除版本发布信息',
      options,
    });
  }

  /** 获取版本发布信息 */
  getVersionPublish(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getVersionPublish', 'GET', `${AREA}/version/{id}`, {
      path: { enterpriseId, id },
      label: '获取版本发布信息',
      options,
    });
  }

  /** 添加版本发布信息 */
  postVersionPublish(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postVersionPublish', 'POST', `${AREA}/postVersionPublish`, {
      path: { enterpriseId },
      body,
      label: '添加版本发布信息',
      options,
    });
  }

  /** 更新版本发布信息 */
  putVersionPublish(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putVersionPublish', 'POST', `${AREA}/version/{id}/put`, {
      path: { enterpriseId, id },
      body,
      label: '更新版本发布信息',
      options,
    });
  }

  /** 查询版本发布信息 */
  queryVersionPublish(
    enterpriseId: PathValue,
    searchKey?: QueryValue,
    startTime?: QueryValue,
    endTime?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    // The five filters are optional but positional and share one type, so their order matters: to
    // give only a limit, pass undefined for the four before it. The keys sent are capitalised.
    return this.call<unknown>('queryVersionPublish', 'GET', `${AREA}/queryVersionPublish`, {
      path: { enterpriseId },
      query: { SearchKey: searchKey, StartTime: startTime, EndTime: endTime, Skip: skip, Limit: limit },
      label: '查询版本发布信息',
      options,
    });
  }
}
