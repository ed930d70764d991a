import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { LibraryCategoryRecord, LibraryRecord, LibraryTargetShipRecord } from '../records/library.record';

const AREA = `${ENTERPRISE}/library`;

/** Libraries (分项), their categories and targets (指标). */
@Injectable({ providedIn: 'root' })
export class LibrariesApi extends ApiBase {
  protected readonly className = 'LibrariesApi';

  /** 删除分项信息 */
  _delete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('_delete', 'POST', `${AREA}/libraries/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除分项信息',
      options,
    });
  }

  /** 查询分部/子分部信息 */
  categories(
    enterpriseId: PathValue,
    type?: QueryValue,
    parentId?: QueryValue,
    fields?: QueryValue,
    state?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<LibraryCategoryRecord[]>('categories', 'GET', `${AREA}/categories`, {
      path: { enterpriseId },
      query: { type, parentId, fields, state },
      label: '查询分部/子分部信息',
      options,
    });
  }

  /** 删除分部信息 */
  categoriesDel(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('categoriesDel', 'POST', `${AREA}/categories/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除分部信息',
      options,
    });
  }

  /** 获取分部/子分部信息 */
  categoriesGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('categoriesGet', 'GET', `${AREA}/categories/{id}`, {
      path: { enterpriseId, id },
      label: '获取分部/子分部信息',
      options,
    });
  }

  /** 更新分部/子分部信息 */
  categoriesPatch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('categoriesPatch', 'PATCH', `${AREA}/categories/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新分部/子分部信息',
      options,
    });
  }

  /** 创建分部信息 */
  categoriesPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('categoriesPost', 'POST', `${AREA}/categories`, {
      path: { enterpriseId },
      body,
      label: '创建分部信息',
      options,
    });
  }

  /** 更新分部/子分部信息 */
  categoriesPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('categoriesPut', 'POST', `${AREA}/categories/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新分部/子分部信息',
      options,
    });
  }

  /** 获取分项信息 */
  get(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('get', 'GET', `${AREA}/libraries/{id}`, { path: { enterpriseId, id }, label: '获取分项信息', options });
  }

  /** 删除指标数据源 */
  libraryTargetDataSourcesDelete(
    targetId: PathValue,
    enterpriseId: PathValue,
    libraryId: PathValue,
    id?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>(
      'libraryTargetDataSourcesDelete',
      'POST',
      `${AREA}/libraries/{libraryId}/targets/{targetId}/TargetDataSources/delete`,
      { path: { targetId, enterpriseId, libraryId }, query: { Id: id }, label: '删除指标数据源', options },
    );
  }

  /** 获取指标数据源 */
  libraryTargetDataSourcesGet(targetId: PathValue, enterpriseId: PathValue, libraryId: PathValue, options?: CallOptions) {
    return this.call<unknown>('libraryTargetDataSourcesGet', 'GET', `${AREA}/libraries/{libraryId}/targets/{targetId}/TargetDataSources`, {
      path: { targetId, enterpriseId, libraryId },
      label: '获取指标数据源',
      options,
    });
  }

  /** 修改指标数据源 */
  libraryTargetDataSourcesPatch(targetId: PathValue, enterpriseId: PathValue, libraryId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>(
      'libraryTargetDataSourcesPatch',
      'PATCH',
      `${AREA}/libraries/{libraryId}/targets/{targetId}/TargetDataSources`,
      { path: { targetId, enterpriseId, libraryId }, body, label: '修改指标数据源', options },
    );
  }

  /** 新增指标数据源 */
  libraryTargetDataSourcesPost(enterpriseId: PathValue, libraryId: PathValue, targetId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>(
      'libraryTargetDataSourcesPost',
      'POST',
      `${AREA}/libraries/{libraryId}/targets/{targetId}/TargetDataSources`,
      { path: { enterpriseId, libraryId, targetId }, body, label: '新增指标数据源', options },
    );
  }

  /** 更新分项部分信息 */
  patch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patch', 'PATCH', `${AREA}/libraries/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新分项部分信息',
      options,
    });
  }

  /** 创建分项信息 */
  post(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('post', 'POST', `${AREA}/libraries`, { path: { enterpriseId }, body, label: '创建分项信息', options });
  }

  /** 更新分项信息 */
  put(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('put', 'POST', `${AREA}/libraries/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新分项信息',
      options,
    });
  }

  /** 查询分项信息 */
  query(
    enterpriseId: PathValue,
    categoryId?: QueryValue,
    type?: QueryValue,
    fields?: QueryValue,
    state?: QueryValue,
    me?: QueryValue,
    scope?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<LibraryRecord[]>('query', 'GET', `${AREA}/libraries`, {
      path: { enterpriseId },
      query: { categoryId, type, fields, state, me, scope },
      label: '查询分项信息',
      options,
    });
  }

  /** 获取指标列表，通过和分项多对多关系表获取 */
  queryByLibraryShips(enterpriseId: PathValue, libraryId: PathValue, targetIdType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryByLibraryShips', 'GET', `${AREA}/libraries/{libraryId}/targets/queryByLibraryShips`, {
      path: { enterpriseId, libraryId },
      query: { targetIdType },
      label: '获取指标列表，通过和分项多对多关系表获取',
      options,
    });
  }

  /** 获取工程的库(监督用表)使用统计 */
  queryLibraryTotal(enterpriseId: PathValue, engineeringId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryLibraryTotal', 'GET', `${AREA}/libraries/QueryLibraryTotal`, {
      path: { enterpriseId },
      query: { engineeringId },
      label: '获取工程的库(监督用表)使用统计',
      options,
    });
  }

  /** 分项和指标多对多关系表数据 */
  queryTargetShips(enterpriseId: PathValue, libraryId?: QueryValue, targetIdType?: QueryValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<LibraryTargetShipRecord[]>('queryTargetShips', 'GET', `${AREA}/libraries/queryTargetShips`, {
      path: { enterpriseId },
      query: { libraryId, targetIdType, fields },
      label: '分项和指标多对多关系表数据',
      options,
    });
  }

  /** 获取系统数据源KEY */
  sysDataSourcesGet(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('sysDataSourcesGet', 'GET', `${AREA}/libraries/SysDataSources`, {
      path: { enterpriseId },
      label: '获取系统数据源KEY',
      options,
    });
  }

  /** 获取扩展指标信息 */
  targetItems(enterpriseId: PathValue, targetId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('targetItems', 'GET', `${AREA}/targetItems`, {
      path: { enterpriseId },
      query: { targetId },
      label: '获取扩展指标信息',
      options,
    });
  }

  /** 删除扩展指标信息 */
  targetItemsDel(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('targetItemsDel', 'POST', `${AREA}/targetItems/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除扩展指标信息',
      options,
    });
  }

  /** 获取单个扩展指标信息 */
  targetItemsGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('targetItemsGet', 'GET', `${AREA}/targetItems/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个扩展指标信息',
      options,
    });
  }

  /** 添加扩展指标 */
  targetItemsPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('targetItemsPost', 'POST', `${AREA}/targetItems`, {
      path: { enterpriseId },
      body,
      label: '添加扩展指标',
      options,
    });
  }

  /** 修改扩展指标信息 */
  targetItemsPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('targetItemsPut', 'POST', `${AREA}/targetItems/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改扩展指标信息',
      options,
    });
  }

  /** 获取指标信息 */
  targets(enterpriseId: PathValue, libraryId: PathValue, type?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('targets', 'GET', `${AREA}/libraries/{libraryId}/targets`, {
      path: { enterpriseId, libraryId },
      query: { type },
      label: '获取指标信息',
      options,
    });
  }

  /** 删除一条指标信息 */
  targetsDelete(enterpriseId: PathValue, libraryId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('targetsDelete', 'POST', `${AREA}/libraries/{libraryId}/targets/{id}/delete`, {
      path: { enterpriseId, libraryId, id },
      label: '删除一条指标信息',
      options,
    });
  }

  /** 更新指标信息 */
  targetsPatch(enterpriseId: PathValue, id: PathValue, libraryId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('targetsPatch', 'PATCH', `${AREA}/libraries/{libraryId}/targets/{id}`, {
      path: { enterpriseId, id, libraryId },
      body,
      label: '更新指标信息',
      options,
    });
  }

  /** 创建一条指标信息 */
  targetsPost(enterpriseId: PathValue, libraryId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('targetsPost', 'POST', `${AREA}/libraries/{libraryId}/targets`, {
      path: { enterpriseId, libraryId },
      body,
      label: '创建一条指标信息',
      options,
    });
  }

  /** 更新指标信息 */
  targetsPut(enterpriseId: PathValue, id: PathValue, libraryId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('targetsPut', 'POST', `${AREA}/libraries/{libraryId}/targets/{id}`, {
      path: { enterpriseId, id, libraryId },
      body,
      label: '更新指标信息',
      options,
    });
  }

  /** 删除word模版明细 */
  wordTemplateDelete(enterpriseId: PathValue, libraryId: PathValue, id?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('wordTemplateDelete', 'POST', `${AREA}/libraries/{libraryId}/WordTemplate/delete`, {
      path: { enterpriseId, libraryId },
      query: { Id: id },
      label: '删除word模版明细',
      options,
    });
  }

  /** 获取分项库下面的所有word模版明细 */
  wordTemplateGet(enterpriseId: PathValue, libraryId: PathValue, options?: CallOptions) {
    return this.call<unknown>('wordTemplateGet', 'GET', `${AREA}/libraries/{libraryId}/WordTemplate`, {
      path: { enterpriseId, libraryId },
      label: '获取分项库下面的所有word模版明细',
      options,
    });
  }

  /** 修改word模版明细列表 */
  wordTemplatePatch(enterpriseId: PathValue, libraryId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('wordTemplatePatch', 'PATCH', `${AREA}/libraries/{libraryId}/WordTemplate`, {
      path: { enterpriseId, libraryId },
      body,
      label: '修改word模版明细列表',
      options,
    });
  }

  /** 提交Word模版 */
  wordTemplatePost(enterpriseId: PathValue, libraryId: PathValue, categoryId?: QueryValue, fileId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('wordTemplatePost', 'POST', `${AREA}/libraries/{libraryId}/WordTemplate`, {
      path: { enterpriseId, libraryId },
      query: { CategoryId: categoryId, fileId },
      label: '提交Word模版',
      options,
    });
  }
}
