import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type QueryValue } from '../api-base';

const AREA = '/api/v2/identitycard';

/** Identity-card information. */
@Injectable({ providedIn: 'root' })
export class IdentityCardApi extends ApiBase {
  protected readonly className = 'IdentityCardApi';

  /** 获取身份证信息 */
  identityCardGet(identity?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('identityCardGet', 'GET', AREA, { query: { Identity: identity }, label: '获取身份证信息', options });
  }

  /** 创建身份证信息 */
  identityCardPost(body: unknown, options?: CallOptions) {
    return this.call<unknown>('identityCardPost', 'POST', AREA, { body, label: '创建身份证信息', options });
  }
}
