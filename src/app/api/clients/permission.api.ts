import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/permission`;

/** Roles, their users and resources. */
@Injectable({ providedIn: 'root' })
export class PermissionApi extends ApiBase {
  protected readonly className = 'PermissionApi';

  /** 删除角色 */
  deleteRoles(id: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteRoles', 'POST', `${AREA}/roles/{id}/delete`, {
      path: { id, enterpriseId },
      label: '删除角色',
      options,
    });
  }

  /** 删除角色和用户的关系 */
  deleteUserRoleRelation(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('deleteUserRoleRelation', 'POST', `${AREA}/roles/{id}/DeleteUserRoleRelation`, {
      path: { enterpriseId, id },
      body,
      label: '删除角色和用户的关系',
      options,
    });
  }

  /** 查询角色 */
  getRoles(id: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('getRoles', 'GET', `${AREA}/roles/{id}`, { path: { id, enterpriseId }, label: '查询角色', options });
  }

  /** 添加角色 */
  postRoles(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postRoles', 'POST', `${AREA}/roles`, { path: { enterpriseId }, body, label: '添加角色', options });
  }

  /** 接收处理同步的请求 */
  postSync(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postSync', 'POST', `${AREA}/sync`, { path: { enterpriseId }, body, label: '接收处理同步的请求', options });
  }

  /** 创建角色和用户的关系 */
  postUserRoleRelation(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postUserRoleRelation', 'POST', `${AREA}/roles/{id}/PostUserRoleRelation`, {
      path: { enterpriseId, id },
      body,
      label: '创建角色和用户的关系',
      options,
    });
  }

  /** 更新角色 */
  putRoles(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putRoles', 'POST', `${AREA}/roles/PutRoles`, { path: { enterpriseId }, body, label: '更新角色', options });
  }

  /** 更新角色 */
  putUserRole(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putUserRole', 'POST', `${AREA}/users/role/relation`, {
      path: { enterpriseId },
      body,
      label: '更新角色',
      options,
    });
  }

  /** 获取角色下的用户列表 */
  quertRoleUserList(id: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('quertRoleUserList', 'GET', `${AREA}/roles/{id}/QuertRoleUserList`, {
      path: { id, enterpriseId },
      label: '获取角色下的用户列表',
      options,
    });
  }

  /** 获取权限资源信息 */
  queryResources(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('queryResources', 'GET', `${AREA}/resources`, { path: { enterpriseId }, label: '获取权限资源信息', options });
  }

  /** 查询角色 */
  queryRoles(enterpriseId: PathValue, group?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryRoles', 'GET', `${AREA}/roles`, {
      path: { enterpriseId },
      query: { group },
      label: '查询角色',
      options,
    });
  }

  /** 获取个人权限信息 */
  queryUser(enterpriseId: PathValue, memberId: PathValue, regionId?: QueryValue, userName?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryUser', 'GET', `${AREA}/users/me/{memberId}`, {
      path: { enterpriseId, memberId },
      query: { regionId, userName },
      label: '获取个人权限信息',
      options,
    });
  }

  /** 获取用户所属角色 多个使用,分开 */
  queryUserRole(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('queryUserRole', 'POST', `${AREA}/users/role/relation/query`, {
      path: { enterpriseId },
      body,
      label: '获取用户所属角色 多个使用,分开',
      options,
    });
  }
}
