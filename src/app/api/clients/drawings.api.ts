import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type PathValue, type QueryValue } from '../api-base';
import type { EmptyGroupRecord, GeometryRecord } from '../records/geometry.record';

const AREA = '/api/v2/drawings/{uniqueId}/geomertries';

/** Markers, points and areas placed on drawings. */
@Injectable({ providedIn: 'root' })
export class DrawingsApi extends ApiBase {
  protected readonly className = 'DrawingsApi';

  /** 删除图纸信息 */
  _delete(id: PathValue, uniqueId: PathValue, options?: CallOptions) {
    return this.call<unknown>('_delete', 'POST', `${AREA}/{id}/delete`, { path: { id, uniqueId }, label: '删除图纸信息', options });
  }

  /** 重置图纸信息 */
  batchs(uniqueId: PathValue, body: (GeometryRecord | EmptyGroupRecord)[], options?: CallOptions) {
    return this.call<unknown>('batchs', 'POST', `${AREA}/batchs`, { path: { uniqueId }, body, label: '重置图纸信息', options });
  }

  /** 获取图纸详细信息 */
  get(id: PathValue, uniqueId: PathValue, options?: CallOptions) {
    return this.call<unknown>('get', 'GET', `${AREA}/{id}`, { path: { id, uniqueId }, label: '获取图纸详细信息', options });
  }

  /** 上传图纸信息 */
  post(uniqueId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('post', 'POST', AREA, { path: { uniqueId }, body, label: '上传图纸信息', options });
  }

  /** 更新图纸信息 */
  put(id: PathValue, uniqueId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('put', 'POST', `${AREA}/{id}`, { path: { id, uniqueId }, body, label: '更新图纸信息', options });
  }

  /** 查询图纸信息 */
  query(uniqueId: PathValue, group?: QueryValue, startsWith?: QueryValue, options?: CallOptions) {
    return this.call<GeometryRecord[]>('query', 'GET', AREA, {
      path: { uniqueId },
      query: { group, startsWith },
      label: '查询图纸信息',
      options,
    });
  }
}
