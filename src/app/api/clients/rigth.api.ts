import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { RightRecord } from '../records/user.record';

const AREA = `${ENTERPRISE}/rigth`;

/** Rights of departments. */
@Injectable({ providedIn: 'root' })
export class RigthApi extends ApiBase {
  protected readonly className = 'RigthApi';

  /** 添加权限 */
  postRigth(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postRigth', 'POST', AREA, { path: { enterpriseId }, body, label: '添加权限', options });
  }

  /** 修改权限 */
  putRight(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putRight', 'PATCH', AREA, { path: { enterpriseId }, body, label: '修改权限', options });
  }

  /** 查询权限 */
  queryRigth(enterpriseId: PathValue, departmentId?: QueryValue, groupId?: QueryValue, options?: CallOptions) {
    return this.call<RightRecord[]>('queryRigth', 'GET', AREA, {
      path: { enterpriseId },
      query: { departmentId, groupId },
      label: '查询权限',
      options,
    });
  }
}
