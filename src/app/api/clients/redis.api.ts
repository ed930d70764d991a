import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/redis`;

/** The server's cache. */
@Injectable({ providedIn: 'root' })
export class RedisApi extends ApiBase {
  protected readonly className = 'RedisApi';

  /** 缓存接口 */
  addRedis(age1: PathValue, age2: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('addRedis', 'GET', `${AREA}/addRedis/{age1}/{age2}`, {
      path: { age1, age2, enterpriseId },
      label: '缓存接口',
      options,
    });
  }

  /** 获取全部缓存 */
  all(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('all', 'GET', AREA, { path: { enterpriseId }, label: '获取全部缓存', options });
  }

  /** 获取部分缓存 */
  allMethodKey(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('allMethodKey', 'POST', `${AREA}/byMethodKey`, {
      path: { enterpriseId },
      body,
      label: '获取部分缓存',
      options,
    });
  }

  /** 获取部分缓存 */
  byMethodKey(enterpriseId: PathValue, methodKey?: QueryValue, key?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('byMethodKey', 'GET', `${AREA}/byMethodKey`, {
      path: { enterpriseId },
      query: { MethodKey: methodKey, Key: key },
      label: '获取部分缓存',
      options,
    });
  }

  /** 清除全部缓存 */
  clear(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('clear', 'GET', `${AREA}/Clear`, { path: { enterpriseId }, label: '清除全部缓存', options });
  }

  /** 标识清除 */
  removeRedisAttribute(age1: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('removeRedisAttribute', 'POST', `${AREA}/removeRedisAttribute/{age1}`, {
      path: { age1, enterpriseId },
      label: '标识清除',
      options,
    });
  }

  /** 事件清除 */
  removeRedisEvent(age1: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('removeRedisEvent', 'POST', `${AREA}/removeRedisEvent/{age1}`, {
      path: { age1, enterpriseId },
      label: '事件清除',
      options,
    });
  }

  /** 自定义匹配清除 */
  removeRedisKey(age1: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('removeRedisKey', 'POST', `${AREA}/removeRedisKey/{age1}`, {
      path: { age1, enterpriseId },
      label: '自定义匹配清除',
      options,
    });
  }
}
