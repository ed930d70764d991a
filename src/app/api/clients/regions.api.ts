import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { ProjectCompanyRecord, ProjectRecord } from '../records/project.record';
import type { LayoutDrawingRecord, RegionDrawingRecord, RegionPartnerRecord, RegionRecord, SectionRecord } from '../records/region.record';

/** Projects and engineerings with their units, and below them regions, sections, drawings, partners and divisions of work. */
@Injectable({ providedIn: 'root' })
export class RegionsApi extends ApiBase {
  protected readonly className = 'RegionsApi';

  /** 根据SourceId获取工程信息 */
  getProjectInfoBySourceId(enterpriseId: PathValue, sourceId?: QueryValue, regionType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getProjectInfoBySourceId', 'GET', `${ENTERPRISE}/projects/GetProjectInfoBySourceId`, {
      path: { enterpriseId },
      query: { sourceId, regionType },
      label: '根据SourceId获取工程信息',
      options,
    });
  }

  /** 获取系统数据源 */
  getSysDataSources(enterpriseId: PathValue, projectId: PathValue, bId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getSysDataSources', 'GET', `${ENTERPRISE}/projects/{projectId}/SysDataSources`, {
      path: { enterpriseId, projectId },
      query: { bId },
      label: '获取系统数据源',
      options,
    });
  }

  /** 获取项目列表包含对应工程信息 */
  projectAndEngineering(
    enterpriseId: PathValue,
    exportStatus?: QueryValue,
    status?: QueryValue,
    type?: QueryValue,
    projectName?: QueryValue,
    supervisionGroupId?: QueryValue,
    securityOfficerId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    subStatus?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('projectAndEngineering', 'GET', `${ENTERPRISE}/projects/ProjectAndEngineering`, {
      path: { enterpriseId },
      query: {
        ExportStatus: exportStatus,
        Status: status,
        Type: type,
        ProjectName: projectName,
        SupervisionGroupId: supervisionGroupId,
        SecurityOfficerId: securityOfficerId,
        Skip: skip,
        Limit: limit,
        SubStatus: subStatus,
      },
      label: '获取项目列表包含对应工程信息',
      options,
    });
  }

  /** 查询项目/工程信息 */
  projectQuery(
    enterpriseId: PathValue,
    fields?: QueryValue,
    status?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('projectQuery', 'GET', `${ENTERPRISE}/projects/new`, {
      path: { enterpriseId },
      query: { fields, status, skip, limit },
      label: '查询项目/工程信息',
      options,
    });
  }

  /** 分页获取纯工程数据(包含父级项目) */
  projectQueryPage(
    enterpriseId: PathValue,
    exportStatus?: QueryValue,
    status?: QueryValue,
    projectName?: QueryValue,
    supervisionGroupId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('projectQueryPage', 'GET', `${ENTERPRISE}/projects/ProjectQueryPage`, {
      path: { enterpriseId },
      query: {
        ExportStatus: exportStatus,
        Status: status,
        ProjectName: projectName,
        SupervisionGroupId: supervisionGroupId,
        Skip: skip,
        Limit: limit,
      },
      label: '分页获取纯工程数据(包含父级项目)',
      options,
    });
  }

  /** 查询项目、成员及扩展信息 */
  projects(
    enterpriseId: PathValue,
    key?: QueryValue,
    fields?: QueryValue,
    status?: QueryValue,
    exportStatus?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<ProjectRecord[]>('projects', 'GET', `${ENTERPRISE}/projects`, {
      path: { enterpriseId },
      query: { key, fields, status, ExportStatus: exportStatus },
      label: '查询项目、成员及扩展信息',
      options,
    });
  }

  /** 删除项目信息 */
  projectsDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('projectsDelete', 'POST', `${ENTERPRISE}/projects/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除项目信息',
      options,
    });
  }

  /** 获取项目信息 */
  projectsGet(enterpriseId: PathValue, id: PathValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<ProjectRecord>('projectsGet', 'GET', `${ENTERPRISE}/projects/{id}`, {
      path: { enterpriseId, id },
      query: { fields },
      label: '获取项目信息',
      options,
    });
  }

  /** 获取工程评级设置信息 */
  projectsGetgrade(enterpriseId: PathValue, engineeringId: PathValue, options?: CallOptions) {
    return this.call<unknown>('projectsGetgrade', 'GET', `${ENTERPRISE}/projects/{engineeringId}/projectsGetgrade`, {
      path: { enterpriseId, engineeringId },
      label: '获取工程评级设置信息',
      options,
    });
  }

  /** 更新项目信息 */
  projectsPatch(enterpriseId: PathValue, id: PathValue, body: ProjectRecord, options?: CallOptions) {
    return this.call<unknown>('projectsPatch', 'PATCH', `${ENTERPRISE}/projects/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新项目信息',
      options,
    });
  }

  /** 创建项目信息 */
  projectsPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('projectsPost', 'POST', `${ENTERPRISE}/projects`, {
      path: { enterpriseId },
      body,
      label: '创建项目信息',
      options,
    });
  }

  /** 重置项目信息 */
  projectsPut(enterpriseId: PathValue, id: PathValue, body: Partial<ProjectRecord>, options?: CallOptions) {
    return this.call<unknown>('projectsPut', 'POST', `${ENTERPRISE}/projects/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '重置项目信息',
      options,
    });
  }

  /** 查询项目信息，只返回项目信息不包含其他 */
  queryOnlyProject(enterpriseId: PathValue, exportStatus?: QueryValue, status?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryOnlyProject', 'GET', `${ENTERPRISE}/projects/onlyProject`, {
      path: { enterpriseId },
      query: { ExportStatus: exportStatus, Status: status },
      label: '查询项目信息，只返回项目信息不包含其他',
      options,
    });
  }

  /** 获取项目列表包含对应工程信息的工程数量 */
  queryProjectAndEngineeringCount(
    enterpriseId: PathValue,
    exportStatus?: QueryValue,
    status?: QueryValue,
    type?: QueryValue,
    projectName?: QueryValue,
    supervisionGroupId?: QueryValue,
    securityOfficerId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    subStatus?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryProjectAndEngineeringCount', 'GET', `${ENTERPRISE}/projects/ProjectAndEngineeringCount`, {
      path: { enterpriseId },
      query: {
        ExportStatus: exportStatus,
        Status: status,
        Type: type,
        ProjectName: projectName,
        SupervisionGroupId: supervisionGroupId,
        SecurityOfficerId: securityOfficerId,
        Skip: skip,
        Limit: limit,
        SubStatus: subStatus,
      },
      label: '获取项目列表包含对应工程信息的工程数量',
      options,
    });
  }

  /** 删除工程与人员关系 */
  projectCompanyDelete(enterpriseId: PathValue, engineeringId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('projectCompanyDelete', 'POST', `${ENTERPRISE}/projects/{engineeringId}/projectsGetgrade/{id}`, {
      path: { enterpriseId, engineeringId, id },
      label: '删除工程与人员关系',
      options,
    });
  }

  /** 批量更新 */
  projectCompanyPatch(enterpriseId: PathValue, engineeringId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('projectCompanyPatch', 'POST', `${ENTERPRISE}/projects/{engineeringId}/ProjectCompany`, {
      path: { enterpriseId, engineeringId },
      body,
      label: '批量更新',
      options,
    });
  }

  /** 查询工程与单位/人员关系 */
  projectCompanyQuery(enterpriseId: PathValue, engineeringId: PathValue, options?: CallOptions) {
    return this.call<ProjectCompanyRecord[]>('projectCompanyQuery', 'GET', `${ENTERPRISE}/projects/{engineeringId}/ProjectCompany`, {
      path: { enterpriseId, engineeringId },
      label: '查询工程与单位/人员关系',
      options,
    });
  }

  /** 绑定工程和市政绑定关系 */
  postSystemEngineeringBind(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postSystemEngineeringBind', 'POST', `${ENTERPRISE}/projects/PostSystemEngineeringBind`, {
      path: { enterpriseId },
      body,
      label: '绑定工程和市政绑定关系',
      options,
    });
  }

  /** 获取和城安院绑定数据项目列表 */
  queryEngineeringSysBind(
    enterpriseId: PathValue,
    engineeringName?: QueryValue,
    bindType?: QueryValue,
    status?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryEngineeringSysBind', 'GET', `${ENTERPRISE}/projects/QueryEngineeringSysBind`, {
      path: { enterpriseId },
      query: { EngineeringName: engineeringName, BindType: bindType, Status: status, Skip: skip, Limit: limit },
      label: '获取和城安院绑定数据项目列表',
      options,
    });
  }

  /** 获取和城安院绑定数据工程数量 */
  queryEngineeringSysBindCount(
    enterpriseId: PathValue,
    engineeringName?: QueryValue,
    bindType?: QueryValue,
    status?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryEngineeringSysBindCount', 'GET', `${ENTERPRISE}/projects/QueryEngineeringSysBindCount`, {
      path: { enterpriseId },
      query: { EngineeringName: engineeringName, BindType: bindType, Status: status, Skip: skip, Limit: limit },
      label: '获取和城安院绑定数据工程数量',
      options,
    });
  }

  /** 获取绑定关系日志列表 */
  querySystemEngineeringBindLog(
    enterpriseId: PathValue,
    sourceId?: QueryValue,
    hvSourceId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('querySystemEngineeringBindLog', 'GET', `${ENTERPRISE}/projects/QuerySystemEngineeringBindLog`, {
      path: { enterpriseId },
      query: { SourceId: sourceId, HvSourceId: hvSourceId, Skip: skip, Limit: limit },
      label: '获取绑定关系日志列表',
      options,
    });
  }

  /** 删除项目进度 */
  progressDel(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('progressDel', 'POST', `${ENTERPRISE}/projectProgress`, {
      path: { enterpriseId },
      body,
      label: '删除项目进度',
      options,
    });
  }

  /** 查找项目部信息 */
  projectDepartments(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('projectDepartments', 'GET', `${ENTERPRISE}/projectDepartments`, {
      path: { enterpriseId },
      label: '查找项目部信息',
      options,
    });
  }

  /** 删除项目部信息 */
  projectDepartmentsDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('projectDepartmentsDelete', 'POST', `${ENTERPRISE}/projectDepartments/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除项目部信息',
      options,
    });
  }

  /** 创建项目部信息 */
  projectDepartmentsPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('projectDepartmentsPost', 'POST', `${ENTERPRISE}/projectDepartments`, {
      path: { enterpriseId },
      body,
      label: '创建项目部信息',
      options,
    });
  }

  /** 重置项目部信息 */
  projectDepartmentsPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('projectDepartmentsPut', 'POST', `${ENTERPRISE}/projectDepartments/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '重置项目部信息',
      options,
    });
  }

  /** 项目进度设置 */
  projectProgressPatch(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('projectProgressPatch', 'PATCH', `${ENTERPRISE}/projectProgress`, {
      path: { enterpriseId },
      body,
      label: '项目进度设置',
      options,
    });
  }

  /** 查询本月设置的记录 */
  projectProgressRecord(enterpriseId: PathValue, stageId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('projectProgressRecord', 'GET', `${ENTERPRISE}/projectProgress/projectProgressRecord`, {
      path: { enterpriseId },
      query: { stageId },
      label: '查询本月设置的记录',
      options,
    });
  }

  /** 删除区域信息 */
  _delete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('_delete', 'POST', `${ENTERPRISE}/regions/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除区域信息',
      options,
    });
  }

  /** 批量重置某区域下所有子区域 */
  batchs(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('batchs', 'POST', `${ENTERPRISE}/regions/{id}/batchs`, {
      path: { enterpriseId, id },
      body,
      label: '批量重置某区域下所有子区域',
      options,
    });
  }

  /** 复制区域下的楼层,楼栋,以及图纸 */
  copys(enterpriseId: PathValue, id: PathValue, oldId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('copys', 'POST', `${ENTERPRISE}/regions/{id}/copys`, {
      path: { enterpriseId, id },
      query: { oldId },
      label: '复制区域下的楼层,楼栋,以及图纸',
      options,
    });
  }

  /** 获取区域详细信息 */
  get(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('get', 'GET', `${ENTERPRISE}/regions/{id}`, {
      path: { enterpriseId, id },
      label: '获取区域详细信息',
      options,
    });
  }

  /** 更新区域信息 */
  patch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patch', 'PATCH', `${ENTERPRISE}/regions/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新区域信息',
      options,
    });
  }

  /** 添加区域信息 */
  post(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('post', 'POST', `${ENTERPRISE}/regions`, { path: { enterpriseId }, body, label: '添加区域信息', options });
  }

  /** 获取分工问题数量 */
  problemNum(enterpriseId: PathValue, parentId?: QueryValue, regionType?: QueryValue, batchType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('problemNum', 'GET', `${ENTERPRISE}/regions/problemNum`, {
      path: { enterpriseId },
      query: { parentId, regionType, batchType },
      label: '获取分工问题数量',
      options,
    });
  }

  /** 重置区域信息 */
  put(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('put', 'POST', `${ENTERPRISE}/regions/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '重置区域信息',
      options,
    });
  }

  /** 查询区域信息 */
  query(
    enterpriseId: PathValue,
    parentId?: QueryValue,
    regionType?: QueryValue,
    key?: QueryValue,
    status?: QueryValue,
    fields?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<RegionRecord[]>('query', 'GET', `${ENTERPRISE}/regions`, {
      path: { enterpriseId },
      query: { parentId, regionType, key, status, fields },
      label: '查询区域信息',
      options,
    });
  }

  /** 查询标段或批次信息 */
  sections(enterpriseId: PathValue, regionId: PathValue, type?: QueryValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<SectionRecord[]>('sections', 'GET', `${ENTERPRISE}/regions/{regionId}/sections`, {
      path: { enterpriseId, regionId },
      query: { type, fields },
      label: '查询标段或批次信息',
      options,
    });
  }

  /** 删除标段或批次信息 */
  sectionsDelete(enterpriseId: PathValue, regionId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('sectionsDelete', 'POST', `${ENTERPRISE}/regions/{regionId}/sections/{id}/delete`, {
      path: { enterpriseId, regionId, id },
      label: '删除标段或批次信息',
      options,
    });
  }

  /** 更新标段或批次信息 */
  sectionsPatch(enterpriseId: PathValue, id: PathValue, regionId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('sectionsPatch', 'PATCH', `${ENTERPRISE}/regions/{regionId}/sections/{id}`, {
      path: { enterpriseId, id, regionId },
      body,
      label: '更新标段或批次信息',
      options,
    });
  }

  /** 添加标段或批次信息 */
  sectionsPost(enterpriseId: PathValue, regionId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('sectionsPost', 'POST', `${ENTERPRISE}/regions/{regionId}/sections`, {
      path: { enterpriseId, regionId },
      body,
      label: '添加标段或批次信息',
      options,
    });
  }

  /** 重置标段或批次信息 */
  sectionsPut(enterpriseId: PathValue, regionId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('sectionsPut', 'POST', `${ENTERPRISE}/regions/{regionId}/sections/{id}`, {
      path: { enterpriseId, regionId, id },
      body,
      label: '重置标段或批次信息',
      options,
    });
  }

  /** 查询区域关联图纸信息 */
  darwings(enterpriseId: PathValue, regionId: PathValue, regionType?: QueryValue, drawingTypeId?: QueryValue, options?: CallOptions) {
    return this.call<RegionDrawingRecord[]>('darwings', 'GET', `${ENTERPRISE}/regions/{regionId}/darwings`, {
      path: { enterpriseId, regionId },
      query: { regionType, drawingTypeId },
      label: '查询区域关联图纸信息',
      options,
    });
  }

  /** 重置区域关联图纸信息 */
  drawingsBatchs(enterpriseId: PathValue, regionId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('drawingsBatchs', 'POST', `${ENTERPRISE}/regions/{regionId}/darwings/batchs`, {
      path: { enterpriseId, regionId },
      body,
      label: '重置区域关联图纸信息',
      options,
    });
  }

  /** 删除户型数据 */
  layoutDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('layoutDelete', 'POST', `${ENTERPRISE}/layout/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除户型数据',
      options,
    });
  }

  /** 获取户型以及户型图纸关系 */
  layoutDrawingQuery(enterpriseId: PathValue, regionId?: QueryValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('layoutDrawingQuery', 'GET', `${ENTERPRISE}/layout/layoutDrawing`, {
      path: { enterpriseId },
      query: { regionId, fields },
      label: '获取户型以及户型图纸关系',
      options,
    });
  }

  /** 查询区域关联图纸信息 */
  layoutDrawings(enterpriseId: PathValue, regionId?: QueryValue, drawingType?: QueryValue, houseId?: QueryValue, options?: CallOptions) {
    return this.call<LayoutDrawingRecord[]>('layoutDrawings', 'GET', `${ENTERPRISE}/layout/drawings`, {
      path: { enterpriseId },
      query: { regionId, drawingType, houseId },
      label: '查询区域关联图纸信息',
      options,
    });
  }

  /** 重置户型关联图纸信息 */
  layoutDrawingsBatchs(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('layoutDrawingsBatchs', 'POST', `${ENTERPRISE}/layout/{id}/drawings`, {
      path: { enterpriseId, id },
      body,
      label: '重置户型关联图纸信息',
      options,
    });
  }

  /** 删除户型与图纸关联信息 */
  layoutDrawingsDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('layoutDrawingsDelete', 'POST', `${ENTERPRISE}/layout/drawings/{id}`, {
      path: { enterpriseId, id },
      label: '删除户型与图纸关联信息',
      options,
    });
  }

  /** 获取单个户型 */
  layoutGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('layoutGet', 'GET', `${ENTERPRISE}/layout/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个户型',
      options,
    });
  }

  /** 批量更新户型 */
  layoutPatch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('layoutPatch', 'PATCH', `${ENTERPRISE}/layout/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '批量更新户型',
      options,
    });
  }

  /** 新增户型 */
  layoutPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('layoutPost', 'POST', `${ENTERPRISE}/layout`, { path: { enterpriseId }, body, label: '新增户型', options });
  }

  /** 更新户型 */
  layoutPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('layoutPut', 'POST', `${ENTERPRISE}/layout/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新户型',
      options,
    });
  }

  /** 获取该公司下所有户型 */
  layoutQuery(enterpriseId: PathValue, regionId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('layoutQuery', 'GET', `${ENTERPRISE}/layout`, {
      path: { enterpriseId },
      query: { regionId },
      label: '获取该公司下所有户型',
      options,
    });
  }

  /** 重置区域户型关联信息 */
  regionAndLayoutBatchs(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('regionAndLayoutBatchs', 'POST', `${ENTERPRISE}/layout/regionAndLayout/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '重置区域户型关联信息',
      options,
    });
  }

  /** 查询区域户型关联信息 */
  regionAndLayoutQuery(enterpriseId: PathValue, regionId: PathValue, options?: CallOptions) {
    return this.call<object[]>('regionAndLayoutQuery', 'GET', `${ENTERPRISE}/layout/regionAndLayout/{regionId}`, {
      path: { enterpriseId, regionId },
      label: '查询区域户型关联信息',
      options,
    });
  }

  /** 获取图片的数量 */
  storeyCountQuery(enterpriseId: PathValue, number?: QueryValue, regionId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('storeyCountQuery', 'GET', `${ENTERPRISE}/layout/drawings/storeyCount`, {
      path: { enterpriseId },
      query: { number, regionId },
      label: '获取图片的数量',
      options,
    });
  }

  /** 获取分期下的团队以及分工 */
  constructionGet(enterpriseId: PathValue, regionId: PathValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<object[]>('constructionGet', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/construction`, {
      path: { enterpriseId, regionId },
      query: { fields },
      label: '获取分期下的团队以及分工',
      options,
    });
  }

  /** 检查合同编号是否存在 */
  contactExists(enterpriseId: PathValue, id: PathValue, regionId: PathValue, contractId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('contactExists', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{id}/exists`, {
      path: { enterpriseId, id, regionId },
      query: { contractId },
      label: '检查合同编号是否存在',
      options,
    });
  }

  /** 查询区域合作伙伴信息 */
  partners(enterpriseId: PathValue, regionId: PathValue, key?: QueryValue, type?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('partners', 'GET', `${ENTERPRISE}/regions/{regionId}/partners`, {
      path: { enterpriseId, regionId },
      query: { key, type },
      label: '查询区域合作伙伴信息',
      options,
    });
  }

  /** 删除区域合作伙伴 */
  partnersDelete(enterpriseId: PathValue, id: PathValue, regionId: PathValue, options?: CallOptions) {
    return this.call<unknown>('partnersDelete', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/{id}/delete`, {
      path: { enterpriseId, id, regionId },
      label: '删除区域合作伙伴',
      options,
    });
  }

  /** 获取区域合作伙伴信息 */
  partnersGet(enterpriseId: PathValue, regionId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('partnersGet', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{id}`, {
      path: { enterpriseId, regionId, id },
      label: '获取区域合作伙伴信息',
      options,
    });
  }

  /** 更新区域合作伙伴 */
  partnersPatch(enterpriseId: PathValue, id: PathValue, regionId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('partnersPatch', 'PATCH', `${ENTERPRISE}/regions/{regionId}/partners/{id}`, {
      path: { enterpriseId, id, regionId },
      body,
      label: '更新区域合作伙伴',
      options,
    });
  }

  /** 添加区域合作伙伴信息 */
  partnersPost(enterpriseId: PathValue, regionId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('partnersPost', 'POST', `${ENTERPRISE}/regions/{regionId}/partners`, {
      path: { enterpriseId, regionId },
      body,
      label: '添加区域合作伙伴信息',
      options,
    });
  }

  /** 修改施工单位名称 */
  putUnit(enterpriseId: PathValue, regionId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putUnit', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/unit`, {
      path: { enterpriseId, regionId },
      body,
      label: '修改施工单位名称',
      options,
    });
  }

  /** 获取所有施工单位 */
  queryUnit(enterpriseId: PathValue, regionId: PathValue, type?: QueryValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryUnit', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/unit`, {
      path: { enterpriseId, regionId },
      query: { type, fields },
      label: '获取所有施工单位',
      options,
    });
  }

  /** 修复分工配置 */
  repairUnit(enterpriseId: PathValue, regionId: PathValue, options?: CallOptions) {
    return this.call<unknown>('repairUnit', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/repairUnit`, {
      path: { enterpriseId, regionId },
      label: '修复分工配置',
      options,
    });
  }

  /** 获取分期下施工单位所负责的区域 */
  unitDivisionGet(enterpriseId: PathValue, regionId: PathValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<RegionPartnerRecord[]>('unitDivisionGet', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/unitDivision`, {
      path: { enterpriseId, regionId },
      query: { fields },
      label: '获取分期下施工单位所负责的区域',
      options,
    });
  }

  /** 查询区域的分工信息 */
  divides(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('divides', 'GET', `${ENTERPRISE}/regions/{id}/divides`, {
      path: { enterpriseId, id },
      label: '查询区域的分工信息',
      options,
    });
  }

  /** 重置区域的分工信息 */
  dividesBatchs(enterpriseId: PathValue, id: PathValue, partnerId: QueryValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('dividesBatchs', 'POST', `${ENTERPRISE}/regions/{id}/divides/batchs`, {
      path: { enterpriseId, id },
      query: { partnerId },
      body,
      label: '重置区域的分工信息',
      options,
    });
  }

  /** 删除区域合作伙伴的分工信息 */
  dividesDelete(
    enterpriseId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    divideId?: QueryValue,
    divideType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('dividesDelete', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/divides`, {
      path: { enterpriseId, regionId, partnerId },
      query: { divideId, divideType },
      label: '删除区域合作伙伴的分工信息',
      options,
    });
  }

  /** 查询某合作伙伴的分工信息(扩展接口,条件可为空) */
  partnerCondition(enterpriseId: PathValue, regionId?: QueryValue, partnerId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('partnerCondition', 'GET', `${ENTERPRISE}/regions/divides`, {
      path: { enterpriseId },
      query: { regionId, partnerId },
      label: '查询某合作伙伴的分工信息(扩展接口,条件可为空)',
      options,
    });
  }

  /** 查询某合作伙伴的分工信息 */
  partnerDivides(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, options?: CallOptions) {
    return this.call<unknown>('partnerDivides', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/divides`, {
      path: { enterpriseId, regionId, partnerId },
      label: '查询某合作伙伴的分工信息',
      options,
    });
  }

  /** 重置区域合作伙伴的分工信息 */
  partnerDividesBatchs(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('partnerDividesBatchs', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/divides/batchs`, {
      path: { enterpriseId, regionId, partnerId },
      body,
      label: '重置区域合作伙伴的分工信息',
      options,
    });
  }

  /** 获取区域合作伙伴的人员分工信息 */
  partnerDividesMembers(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, options?: CallOptions) {
    return this.call<unknown>('partnerDividesMembers', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/divides/members`, {
      path: { enterpriseId, regionId, partnerId },
      label: '获取区域合作伙伴的人员分工信息',
      options,
    });
  }

  /** 获取区域合作伙伴的团队分工信息 */
  partnerDividesTeams(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, options?: CallOptions) {
    return this.call<unknown>('partnerDividesTeams', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/divides/teams`, {
      path: { enterpriseId, regionId, partnerId },
      label: '获取区域合作伙伴的团队分工信息',
      options,
    });
  }

  /** 获取施工单位在某部位下所有的分工信息 */
  partnersDividesQuery(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('partnersDividesQuery', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}`, {
      path: { enterpriseId, regionId, partnerId },
      query: { fields },
      label: '获取施工单位在某部位下所有的分工信息',
      options,
    });
  }

  /** 重置施工单位分工特例信息 */
  targetDividePatch(
    enterpriseId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    id: PathValue,
    divideType: QueryValue,
    body: unknown,
    options?: CallOptions,
  ) {
    return this.call<unknown>('targetDividePatch', 'PATCH', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/specialDivides/{id}`, {
      path: { enterpriseId, regionId, partnerId, id },
      query: { divideType },
      body,
      label: '重置施工单位分工特例信息',
      options,
    });
  }

  /** 获取施工单位分工特例的信息 */
  targetDivideQuery(
    enterpriseId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    libraryId?: QueryValue,
    targetId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('targetDivideQuery', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/specialDivides`, {
      path: { enterpriseId, regionId, partnerId },
      query: { libraryId, targetId },
      label: '获取施工单位分工特例的信息',
      options,
    });
  }

  /** 查询区域团队的分工信息 */
  teamDivides(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, teamId: PathValue, options?: CallOptions) {
    return this.call<unknown>('teamDivides', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/teams/{teamId}/divides`, {
      path: { enterpriseId, regionId, partnerId, teamId },
      label: '查询区域团队的分工信息',
      options,
    });
  }

  /** 重置区域团队的分工信息 */
  teamDividesPatchs(
    enterpriseId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    teamId: PathValue,
    body: unknown,
    options?: CallOptions,
  ) {
    return this.call<unknown>(
      'teamDividesPatchs',
      'POST',
      `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/teams/{teamId}/divides/batchs`,
      { path: { enterpriseId, regionId, partnerId, teamId }, body, label: '重置区域团队的分工信息', options },
    );
  }

  /** 重置区域人员分工信息 */
  memberDivideBatchs(
    enterpriseId: PathValue,
    memberId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    body: unknown,
    options?: CallOptions,
  ) {
    return this.call<unknown>(
      'memberDivideBatchs',
      'POST',
      `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/members/{memberId}/divides/batchs`,
      { path: { enterpriseId, memberId, regionId, partnerId }, body, label: '重置区域人员分工信息', options },
    );
  }

  /** 查询区域人员分工信息 */
  memberDivides(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, memberId: PathValue, options?: CallOptions) {
    return this.call<unknown>('memberDivides', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/members/{memberId}/divides`, {
      path: { enterpriseId, regionId, partnerId, memberId },
      label: '查询区域人员分工信息',
      options,
    });
  }

  /** 检查区域负责人员 */
  members(enterpriseId: PathValue, regionId: PathValue, partnerId: PathValue, flags?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('members', 'GET', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/members`, {
      path: { enterpriseId, regionId, partnerId },
      query: { flags },
      label: '检查区域负责人员',
      options,
    });
  }

  /** 重置区域所有成员 */
  membersBatchs(
    enterpriseId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    body: unknown,
    flags?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('membersBatchs', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/members/batchs`, {
      path: { enterpriseId, regionId, partnerId },
      query: { flags },
      body,
      label: '重置区域所有成员',
      options,
    });
  }

  /** 删除区域成员 */
  membersDelete(
    enterpriseId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    id: PathValue,
    flags?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('membersDelete', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/members/{id}/delete`, {
      path: { enterpriseId, regionId, partnerId, id },
      query: { flags },
      label: '删除区域成员',
      options,
    });
  }

  /** 添加区域人员 */
  membersPost(
    enterpriseId: PathValue,
    regionId: PathValue,
    partnerId: PathValue,
    body: unknown,
    flags?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('membersPost', 'POST', `${ENTERPRISE}/regions/{regionId}/partners/{partnerId}/members`, {
      path: { enterpriseId, regionId, partnerId },
      query: { flags },
      body,
      label: '添加区域人员',
      options,
    });
  }
}
