import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type PathValue, type QueryValue } from '../api-base';
import type { PasswordChange, TokenAnswer, UserProfile } from '../records/user.record';

/** Sign-in and the signed-in user. */
@Injectable({ providedIn: 'root' })
export class SecurityApi extends ApiBase {
  protected readonly className = 'SecurityApi';

  /** 获取当前登录用户的分工信息 */
  divideGet(options?: CallOptions) {
    return this.call<unknown>('divideGet', 'GET', '/api/v2/users/divide', { label: '获取当前登录用户的分工信息', options });
  }

  /** 修改密码 */
  editPassword(mobileNo: PathValue, options?: CallOptions) {
    return this.call<unknown>('editPassword', 'POST', '/api/v2/users/{mobileNo}/editPassword', {
      path: { mobileNo },
      label: '修改密码',
      options,
    });
  }

  /** 查询是否存在用户手机号码或邮箱地址 */
  exists(key?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('exists', 'GET', '/api/v2/users/exists', {
      query: { key },
      label: '查询是否存在用户手机号码或邮箱地址',
      options,
    });
  }

  /** 登录中转 */
  getToken(body: unknown, options?: CallOptions) {
    return this.call<unknown>('getToken', 'POST', '/api/v2/token/jump', { body, label: '登录中转', options });
  }

  /** 登录中转 */
  getTokenGet(authorize?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getTokenGet', 'GET', '/api/v2/token/jumpTo', { query: { authorize }, label: '登录中转', options });
  }

  /** 登录中转 */
  getToken_1(body: unknown, options?: CallOptions) {
    return this.call<unknown>('getToken_1', 'POST', '/api/v2/token/jumpV2', { body, label: '登录中转', options });
  }

  partnerRegion(options?: CallOptions) {
    return this.call<unknown>('partnerRegion', 'GET', '/api/v2/users/regions', { options });
  }

  /** 获取当前登录用户信息 */
  profile(options?: CallOptions) {
    return this.call<UserProfile | null>('profile', 'GET', '/api/v2/users/profile', { label: '获取当前登录用户信息', options });
  }

  /** 重置密码 */
  resetPassword(body: PasswordChange, options?: CallOptions) {
    return this.call<unknown>('resetPassword', 'PATCH', '/api/v2/users/resetPassword', { body, label: '重置密码', options });
  }

  /** 用户登录 */
  token(
    username?: QueryValue,
    password?: QueryValue,
    grant_type?: QueryValue,
    code?: QueryValue,
    sign?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<TokenAnswer>('token', 'POST', '/api/v2/token', {
      form: { username, password, grant_type, code, sign },
      label: '用户登录',
      options,
    });
  }

  /** 用户登录（支持穿透多个系统） */
  token_2(
    username?: QueryValue,
    password?: QueryValue,
    grant_type?: QueryValue,
    code?: QueryValue,
    sign?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('token_2', 'POST', '/api/v2/token/AuthenticateApps', {
      form: { username, password, grant_type, code, sign },
      label: '用户登录（支持穿透多个系统）',
      options,
    });
  }

  /** 用户验证码校验 */
  validateCode(code?: QueryValue, sign?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('validateCode', 'GET', '/api/v2/token/validateCode', {
      query: { code, sign },
      label: '用户验证码校验',
      options,
    });
  }
}
