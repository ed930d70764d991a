import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

/** Drawing types, professions, tags, system parameters and working days. */
@Injectable({ providedIn: 'root' })
export class SettingsApi extends ApiBase {
  protected readonly className = 'SettingsApi';

  /** 查询图纸类型信息 */
  drwingtypes(enterpriseId: PathValue, scope?: QueryValue, key?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('drwingtypes', 'GET', `${ENTERPRISE}/drwingtypes`, {
      path: { enterpriseId },
      query: { scope, key },
      label: '查询图纸类型信息',
      options,
    });
  }

  /** 获取图纸类型信息 */
  drwingtypesGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('drwingtypesGet', 'GET', `${ENTERPRISE}/drwingtypes/{id}`, {
      path: { enterpriseId, id },
      label: '获取图纸类型信息',
      options,
    });
  }

  /** 新增图纸类型信息 */
  drwingtypesPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('drwingtypesPost', 'POST', `${ENTERPRISE}/drwingtypes`, {
      path: { enterpriseId },
      body,
      label: '新增图纸类型信息',
      options,
    });
  }

  /** 更新图纸类型信息 */
  drwingtypesPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('drwingtypesPut', 'POST', `${ENTERPRISE}/drwingtypes/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新图纸类型信息',
      options,
    });
  }

  /** 部分更新图纸类型信息 */
  drwingtypesPatch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('drwingtypesPatch', 'PATCH', `${ENTERPRISE}/drwingtypes/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '部分更新图纸类型信息',
      options,
    });
  }

  /** 删除图纸类型信息 */
  drwingtypesDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('drwingtypesDelete', 'POST', `${ENTERPRISE}/drwingtypes/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除图纸类型信息',
      options,
    });
  }

  /** 查询专业信息 */
  professions(enterpriseId: PathValue, parentId?: QueryValue, fields?: QueryValue, key?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('professions', 'GET', `${ENTERPRISE}/professions`, {
      path: { enterpriseId },
      query: { parentId, fields, key },
      label: '查询专业信息',
      options,
    });
  }

  /** 获取专业信息 */
  professionsGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('professionsGet', 'GET', `${ENTERPRISE}/professions/{id}`, {
      path: { enterpriseId, id },
      label: '获取专业信息',
      options,
    });
  }

  /** 新增专业信息 */
  professionsPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('professionsPost', 'POST', `${ENTERPRISE}/professions`, {
      path: { enterpriseId },
      body,
      label: '新增专业信息',
      options,
    });
  }

  /** 更新专业信息 */
  professionsPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('professionsPut', 'POST', `${ENTERPRISE}/professions/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新专业信息',
      options,
    });
  }

  /** 部分更新专业信息 */
  professionsPatch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('professionsPatch', 'PATCH', `${ENTERPRISE}/professions/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '部分更新专业信息',
      options,
    });
  }

  /** 删除专业信息 */
  professionsDelete(enterpriseId: PathValue, id: PathValue, isDeleteChildren?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('professionsDelete', 'POST', `${ENTERPRISE}/professions/{id}/delete`, {
      path: { enterpriseId, id },
      query: { isDeleteChildren },
      label: '删除专业信息',
      options,
    });
  }

  /** 获取标签列表 */
  tags(enterpriseId: PathValue, type?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('tags', 'GET', `${ENTERPRISE}/tags`, {
      path: { enterpriseId },
      query: { type },
      label: '获取标签列表',
      options,
    });
  }

  /** 获取标签信息 */
  tagsGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('tagsGet', 'GET', `${ENTERPRISE}/tags/{id}`, { path: { enterpriseId, id }, label: '获取标签信息', options });
  }

  /** 创建标签 */
  tagsPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('tagsPost', 'POST', `${ENTERPRISE}/tags`, { path: { enterpriseId }, body, label: '创建标签', options });
  }

  /** 修改标签 */
  tagsPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('tagsPut', 'POST', `${ENTERPRISE}/tags/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改标签',
      options,
    });
  }

  /** 删除标签 */
  tagsDel(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('tagsDel', 'POST', `${ENTERPRISE}/tags/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除标签',
      options,
    });
  }

  /** 获取系统设置列表 */
  querySystemParameters(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('querySystemParameters', 'GET', `${ENTERPRISE}/SystemParameters`, {
      path: { enterpriseId },
      label: '获取系统设置列表',
      options,
    });
  }

  /** 保存系统设置列表 */
  postSystemParameters(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postSystemParameters', 'POST', `${ENTERPRISE}/SystemParameters`, {
      path: { enterpriseId },
      body,
      label: '保存系统设置列表',
      options,
    });
  }

  /** 获取系统参数设置详情 */
  singleSystemParameters(enterpriseId: PathValue, parameterName?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('singleSystemParameters', 'GET', `${ENTERPRISE}/SystemParameters/singleSystemParameters`, {
      path: { enterpriseId },
      query: { parameterName },
      label: '获取系统参数设置详情',
      options,
    });
  }

  /** 获取国家节假日安排数据 */
  getNationalholidays(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('getNationalholidays', 'GET', `${ENTERPRISE}/holidayArrange`, {
      path: { enterpriseId },
      label: '获取国家节假日安排数据',
      options,
    });
  }

  /** 获取当天前或后第几个具体工作日 */
  getWorkDayBeforeAfter(enterpriseId: PathValue, days?: QueryValue, isAfter?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getWorkDayBeforeAfter', 'GET', `${ENTERPRISE}/holidayArrange/GetWorkDayBeforeAfter`, {
      path: { enterpriseId },
      query: { days, IsAfter: isAfter },
      label: '获取当天前或后第几个具体工作日',
      options,
    });
  }

  encryptAES(enterpriseId: PathValue, value?: QueryValue, decryptKey?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('encryptAES', 'GET', `${ENTERPRISE}/Other/EncryptAES`, {
      path: { enterpriseId },
      query: { value, DecryptKey: decryptKey },
      options,
    });
  }
}
