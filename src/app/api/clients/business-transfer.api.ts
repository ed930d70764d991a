import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue } from '../api-base';

/** Relay data of a business. */
@Injectable({ providedIn: 'root' })
export class BusinessTransferApi extends ApiBase {
  protected readonly className = 'BusinessTransferApi';

  /** 添加中转数据 */
  postBusinessTransfer(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postBusinessTransfer', 'POST', `${ENTERPRISE}/Business/Transfer`, {
      path: { enterpriseId },
      body,
      label: '添加中转数据',
      options,
    });
  }
}
