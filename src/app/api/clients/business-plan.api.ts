import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { DocumentDownloadLogRecord, EnforcementDocumentRecord, EngDocumentLibraryRecord } from '../records/document.record';
import type { RiskConstructionRecord, RiskSuperviseRecord } from '../records/equipment.record';
import type { FileRecord } from '../records/file.record';
import type { PagedResultRecord } from '../records/paged-result.record';
import type { PlanRecord } from '../records/plan.record';
import type { EngineeringMemberRecord, ProjectInfoRecord, ProjectStatusRecord } from '../records/project.record';
import type {
  CheckedItemRecord,
  ParticipantFields,
  RoutineRecord,
  ServerRoutineRecord,
  SupervisionRecordRow,
} from '../records/routine.record';

/** Supervision plans with their checks, enforcement documents and hazardous works; also the project information of the station. */
@Injectable({ providedIn: 'root' })
export class BusinessPlanApi extends ApiBase {
  protected readonly className = 'BusinessPlanApi';

  /** 创建计划 */
  postPlan(enterpriseId: PathValue, body: PlanRecord, options?: CallOptions) {
    return this.call<unknown>('postPlan', 'POST', `${ENTERPRISE}/Business/Plan`, {
      path: { enterpriseId },
      body,
      label: '创建计划',
      options,
    });
  }

  /** 获取计划 */
  getPlan(
    enterpriseId: PathValue,
    keys?: QueryValue,
    engineeringId?: QueryValue,
    planType?: QueryValue,
    status?: QueryValue,
    supervisionGroupId?: QueryValue,
    limit?: QueryValue,
    skip?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<PlanRecord>>('getPlan', 'GET', `${ENTERPRISE}/Business/Plan`, {
      path: { enterpriseId },
      query: {
        keys,
        EngineeringId: engineeringId,
        PlanType: planType,
        Status: status,
        SupervisionGroupId: supervisionGroupId,
        Limit: limit,
        Skip: skip,
      },
      label: '获取计划',
      options,
    });
  }

  /** 更新计划 */
  patchPlan(enterpriseId: PathValue, id: PathValue, body: Partial<PlanRecord>, options?: CallOptions) {
    return this.call<unknown>('patchPlan', 'PATCH', `${ENTERPRISE}/Business/Plan/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新计划',
      options,
    });
  }

  /** 删除计划 */
  deletePlan(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deletePlan', 'POST', `${ENTERPRISE}/Business/Plan/{id}`, {
      path: { enterpriseId, id },
      label: '删除计划',
      options,
    });
  }

  /** 根据计划Id拷贝整个计划信息 */
  copyPlan(enterpriseId: PathValue, planId: PathValue, engineeringIds: PathValue, options?: CallOptions) {
    return this.call<unknown>('copyPlan', 'POST', `${ENTERPRISE}/Business/Plan/copyPlan/planId/{planId}/engineeringId/{engineeringIds}`, {
      path: { enterpriseId, planId, engineeringIds },
      once: true,
      label: '根据计划Id拷贝整个计划信息',
      options,
    });
  }

  /** 获取计划PC端的缓存数据 */
  getPlanPCDataCache(planId: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('getPlanPCDataCache', 'GET', `${ENTERPRISE}/Business/Plan/{planId}/PCDataCache`, {
      path: { planId, enterpriseId },
      label: '获取计划PC端的缓存数据',
      options,
    });
  }

  /** 提交计划PC端的缓存数据 */
  postPlanPCDataCache(
    planId: PathValue,
    enterpriseId: PathValue,
    id?: QueryValue,
    engineeringId?: QueryValue,
    cacheContent?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('postPlanPCDataCache', 'POST', `${ENTERPRISE}/Business/Plan/{planId}/PCDataCache`, {
      path: { planId, enterpriseId },
      query: { Id: id, EngineeringId: engineeringId, CacheContent: cacheContent },
      label: '提交计划PC端的缓存数据',
      options,
    });
  }

  /** 删除计划PC端的缓存数据 */
  deletePlanPCDataCache(planId: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('deletePlanPCDataCache', 'POST', `${ENTERPRISE}/Business/Plan/{planId}/PCDataCache/delete`, {
      path: { planId, enterpriseId },
      label: '删除计划PC端的缓存数据',
      options,
    });
  }

  /** 获取日常监督(根据计划ID) */
  getRoutine(enterpriseId: PathValue, planId: PathValue, options?: CallOptions) {
    return this.call<ServerRoutineRecord | null>('getRoutine', 'GET', `${ENTERPRISE}/Business/Plan/{planId}/routine`, {
      path: { enterpriseId, planId },
      label: '获取日常监督(根据计划ID)',
      options,
    });
  }

  /** 更新日常监督 */
  putRoutine(enterpriseId: PathValue, planId: PathValue, body: RoutineRecord | ParticipantFields, options?: CallOptions) {
    return this.call<unknown>('putRoutine', 'POST', `${ENTERPRISE}/Business/Plan/{planId}/routine`, {
      path: { enterpriseId, planId },
      body,
      label: '更新日常监督',
      options,
    });
  }

  /** 获取日常监督集合 */
  getRoutines(
    enterpriseId: PathValue,
    regionId?: QueryValue,
    type?: QueryValue,
    isFliterFinishPlan?: QueryValue,
    stTime?: QueryValue,
    edTime?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    supervisionGroupId?: QueryValue,
    projectName?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<SupervisionRecordRow>>('getRoutines', 'GET', `${ENTERPRISE}/Business/Plan/list`, {
      path: { enterpriseId },
      query: {
        RegionId: regionId,
        Type: type,
        IsFliterFinishPlan: isFliterFinishPlan,
        StTime: stTime,
        EdTime: edTime,
        Skip: skip,
        Limit: limit,
        SupervisionGroupId: supervisionGroupId,
        ProjectName: projectName,
      },
      label: '获取日常监督集合',
      options,
    });
  }

  /** 导出日常监督 PDF或DOC */
  getRoutineFile(enterpriseId: PathValue, planId: PathValue, fileType: PathValue, isOpinion?: QueryValue, options?: CallOptions) {
    return this.call<FileRecord | null>('getRoutineFile', 'GET', `${ENTERPRISE}/Business/Plan/{planId}/routine/fileType/{fileType}`, {
      path: { enterpriseId, planId, fileType },
      query: { isOpinion },
      label: '导出日常监督 PDF或DOC',
      options,
    });
  }

  /** 分页获取意见书列表 */
  getOpinionsDocuments(
    enterpriseId: PathValue,
    startDate?: QueryValue,
    endDate?: QueryValue,
    projectName?: QueryValue,
    supervisionGroupId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getOpinionsDocuments', 'GET', `${ENTERPRISE}/Business/Plan/opinionslist`, {
      path: { enterpriseId },
      query: {
        StartDate: startDate,
        EndDate: endDate,
        ProjectName: projectName,
        SupervisionGroupId: supervisionGroupId,
        Skip: skip,
        Limit: limit,
      },
      label: '分页获取意见书列表',
      options,
    });
  }

  /** 监督抽查检查项导出 */
  getSupervisionCheckInfoByTypeOutput(
    enterpriseId: PathValue,
    planType?: QueryValue,
    startDate?: QueryValue,
    endDate?: QueryValue,
    projectName?: QueryValue,
    teamIds?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>(
      'getSupervisionCheckInfoByTypeOutput',
      'GET',
      `${ENTERPRISE}/Business/Plan/GetSupervisionCheckInfoByTypeOutput`,
      {
        path: { enterpriseId },
        query: { PlanType: planType, StartDate: startDate, EndDate: endDate, ProjectName: projectName, TeamIds: teamIds },
        label: '监督抽查检查项导出',
        options,
      },
    );
  }

  /** 监督抽查问题导出 */
  getSupervisionProblemByTypeOutput(
    enterpriseId: PathValue,
    planType?: QueryValue,
    startDate?: QueryValue,
    endDate?: QueryValue,
    projectName?: QueryValue,
    teamIds?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getSupervisionProblemByTypeOutput', 'GET', `${ENTERPRISE}/Business/Plan/GetSupervisionProblemByTypeOutput`, {
      path: { enterpriseId },
      query: { PlanType: planType, StartDate: startDate, EndDate: endDate, ProjectName: projectName, TeamIds: teamIds },
      label: '监督抽查问题导出',
      options,
    });
  }

  /** 获取项目信息 */
  getProjectInfo(enterpriseId: PathValue, regionId?: QueryValue, options?: CallOptions) {
    return this.call<ProjectInfoRecord>('getProjectInfo', 'GET', `${ENTERPRISE}/Business/Project/ProjectInfo`, {
      path: { enterpriseId },
      query: { regionId },
      label: '获取项目信息',
      options,
    });
  }

  /** 获取项目状态信息 */
  getProjectStatus(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<ProjectStatusRecord[]>('getProjectStatus', 'GET', `${ENTERPRISE}/Business/Project/ProjectStatus`, {
      path: { enterpriseId },
      label: '获取项目状态信息',
      options,
    });
  }

  /** 获取项目 文书信息 */
  projectDocuments(enterpriseId: PathValue, regionId?: QueryValue, options?: CallOptions) {
    return this.call<EnforcementDocumentRecord[]>('projectDocuments', 'GET', `${ENTERPRISE}/Business/Project/ProjectDocuments`, {
      path: { enterpriseId },
      query: { regionId },
      label: '获取项目 文书信息',
      options,
    });
  }

  /** 获取项目 监督信息 */
  projectRoutine(enterpriseId: PathValue, regionId?: QueryValue, type?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('projectRoutine', 'GET', `${ENTERPRISE}/Business/Project/ProjectRoutine`, {
      path: { enterpriseId },
      query: { regionId, type },
      label: '获取项目 监督信息',
      options,
    });
  }

  /** 获取合并工程 */
  getProjectsMerge(
    enterpriseId: PathValue,
    skip?: QueryValue,
    limit?: QueryValue,
    status?: QueryValue,
    key?: QueryValue,
    mergeId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getProjectsMerge', 'GET', `${ENTERPRISE}/Business/Project/GetProjectsMerge`, {
      path: { enterpriseId },
      query: { Skip: skip, Limit: limit, Status: status, Key: key, MergeId: mergeId },
      label: '获取合并工程',
      options,
    });
  }

  /** 添加合并工程 */
  postProjectsMerge(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postProjectsMerge', 'POST', `${ENTERPRISE}/Business/Project/ProjectsMerge`, {
      path: { enterpriseId },
      body,
      label: '添加合并工程',
      options,
    });
  }

  /** 获取合并工程 */
  deleteProjectsMerge(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteProjectsMerge', 'POST', `${ENTERPRISE}/Business/Project/DeleteProjectsMerge/{id}`, {
      path: { enterpriseId, id },
      label: '获取合并工程',
      options,
    });
  }

  /** 获取合并项目工作流数据集合 */
  getProjectsMergeFlow(
    enterpriseId: PathValue,
    id?: QueryValue,
    key?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getProjectsMergeFlow', 'GET', `${ENTERPRISE}/Business/Project/GetProjectsMergeFlow`, {
      path: { enterpriseId },
      query: { Id: id, Key: key, Skip: skip, Limit: limit },
      label: '获取合并项目工作流数据集合',
      options,
    });
  }

  /** 添加/修改 合并项目及流程推送 */
  postProjectsMergeFlow(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postProjectsMergeFlow', 'POST', `${ENTERPRISE}/Business/Project/ProjectsMergeFlow`, {
      path: { enterpriseId },
      body,
      label: '添加/修改 合并项目及流程推送',
      options,
    });
  }

  /** 删除合并项目工作流信息 */
  deleteProjectsMergeFlow(enterpriseId: PathValue, id: PathValue, creatorUserId: PathValue, options?: CallOptions) {
    return this.call<unknown>(
      'deleteProjectsMergeFlow',
      'POST',
      `${ENTERPRISE}/Business/Project/DeleteProjectsMergeFlow/{id}/{creatorUserId}`,
      { path: { enterpriseId, id, creatorUserId }, label: '删除合并项目工作流信息', options },
    );
  }

  /** 获取工程下的监督检查项 */
  queryCheckItem(enterpriseId: PathValue, engineeringId: PathValue, options?: CallOptions) {
    return this.call<CheckedItemRecord[]>('queryCheckItem', 'GET', `${ENTERPRISE}/engineering/{engineeringId}/checkItem`, {
      path: { enterpriseId, engineeringId },
      label: '获取工程下的监督检查项',
      options,
    });
  }

  /** 获取工程下的成员 */
  queryMember(enterpriseId: PathValue, engineeringId: PathValue, options?: CallOptions) {
    return this.call<EngineeringMemberRecord[]>('queryMember', 'GET', `${ENTERPRISE}/engineering/{engineeringId}/members`, {
      path: { enterpriseId, engineeringId },
      label: '获取工程下的成员',
      options,
    });
  }

  /** 获取文书 */
  getDocuments(enterpriseId: PathValue, keys?: QueryValue, bid?: QueryValue, options?: CallOptions) {
    return this.call<EnforcementDocumentRecord[]>('getDocuments', 'GET', `${ENTERPRISE}/Business/Plan/Document`, {
      path: { enterpriseId },
      query: { keys, bid },
      label: '获取文书',
      options,
    });
  }

  /** 创建文书 */
  postDocument(enterpriseId: PathValue, body: EnforcementDocumentRecord[], isFinish?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('postDocument', 'POST', `${ENTERPRISE}/Business/Plan/Document`, {
      path: { enterpriseId },
      query: { isFinish },
      body,
      label: '创建文书',
      options,
    });
  }

  /** 修改文书 */
  patchDocument(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patchDocument', 'PATCH', `${ENTERPRISE}/Business/Plan/Document/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改文书',
      options,
    });
  }

  /** 变更文书 */
  changeDocumentContent(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('changeDocumentContent', 'POST', `${ENTERPRISE}/Business/Plan/Document/{id}/change`, {
      path: { enterpriseId, id },
      body,
      label: '变更文书',
      options,
    });
  }

  /** 获取文书 PDF */
  getDocumentsFile(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<FileRecord | null>('getDocumentsFile', 'GET', `${ENTERPRISE}/Business/Plan/Document/{id}/fileType/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '获取文书 PDF',
      options,
    });
  }

  /** 下载文书文件 */
  downDocumentsFile(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<unknown>('downDocumentsFile', 'GET', `${ENTERPRISE}/Business/Plan/Document/{id}/DownDocumentsFile/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '下载文书文件',
      options,
    });
  }

  /** 获取文书报表 */
  getDocumentsReport(
    enterpriseId: PathValue,
    type?: QueryValue,
    keys?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    flags?: QueryValue,
    warning?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getDocumentsReport', 'GET', `${ENTERPRISE}/Business/Plan/Document/report`, {
      path: { enterpriseId },
      query: { Type: type, Keys: keys, Skip: skip, Limit: limit, Flags: flags, Warning: warning },
      label: '获取文书报表',
      options,
    });
  }

  /** 获取工程发放文书指标 */
  getEngDocumentLibrary(enterpriseId: PathValue, engId?: QueryValue, days?: QueryValue, options?: CallOptions) {
    return this.call<EngDocumentLibraryRecord[]>(
      'getEngDocumentLibrary',
      'GET',
      `${ENTERPRISE}/Business/Plan/Document/GetEngDocumentLibrary`,
      { path: { enterpriseId }, query: { engId, days }, label: '获取工程发放文书指标', options },
    );
  }

  /** 返回工程所有的文书信息 */
  getEngineeringAllDoc(enterpriseId: PathValue, engineeringId?: QueryValue, options?: CallOptions) {
    return this.call<EnforcementDocumentRecord[]>(
      'getEngineeringAllDoc',
      'GET',
      `${ENTERPRISE}/Business/Plan/Document/GetEngineeringAllDoc`,
      { path: { enterpriseId }, query: { engineeringId }, label: '返回工程所有的文书信息', options },
    );
  }

  /** 获取文书录入信息 */
  getDocumentRegister(enterpriseId: PathValue, documnetId: PathValue, options?: CallOptions) {
    return this.call<unknown>('getDocumentRegister', 'GET', `${ENTERPRISE}/Business/Plan/Document/DocumentRegister/{documnetId}`, {
      path: { enterpriseId, documnetId },
      label: '获取文书录入信息',
      options,
    });
  }

  /** 创建文书录入信息 */
  postDocumentRegister(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postDocumentRegister', 'POST', `${ENTERPRISE}/Business/Plan/Document/DocumentRegister`, {
      path: { enterpriseId },
      body,
      label: '创建文书录入信息',
      options,
    });
  }

  /** 提交文书回复 */
  postDocumentReply(enterpriseId: PathValue, docId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postDocumentReply', 'POST', `${ENTERPRISE}/Business/Plan/Document/{docId}/Reply`, {
      path: { enterpriseId, docId },
      body,
      label: '提交文书回复',
      options,
    });
  }

  /** 获取最后一条记录 */
  documentReplyGetLast(docId: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('documentReplyGetLast', 'GET', `${ENTERPRISE}/Business/Plan/Document/{docId}/GetLast`, {
      path: { docId, enterpriseId },
      label: '获取最后一条记录',
      options,
    });
  }

  /** 生成文书回复文件 */
  replyGenerateFile(enterpriseId: PathValue, docId: PathValue, id: PathValue, fileType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('replyGenerateFile', 'GET', `${ENTERPRISE}/Business/Plan/Document/{docId}/Reply/{id}`, {
      path: { enterpriseId, docId, id },
      query: { fileType },
      label: '生成文书回复文件',
      options,
    });
  }

  /** 新增文书下载记录 */
  addDocumentDownloadLog(enterpriseId: PathValue, id: PathValue, body: DocumentDownloadLogRecord, options?: CallOptions) {
    return this.call<unknown>('addDocumentDownloadLog', 'POST', `${ENTERPRISE}/Business/Plan/Document/{id}/AddDocumentDownloadLog`, {
      path: { enterpriseId, id },
      body,
      once: true,
      label: '新增文书下载记录',
      options,
    });
  }

  /** 获取文书下载记录 */
  queryDocumentDownloadLog(
    enterpriseId: PathValue,
    documentType?: QueryValue,
    documentCode?: QueryValue,
    clientType?: QueryValue,
    operatorName?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryDocumentDownloadLog', 'GET', `${ENTERPRISE}/Business/Plan/Document/QueryDocumentDownloadLog`, {
      path: { enterpriseId },
      query: {
        DocumentType: documentType,
        DocumentCode: documentCode,
        ClientType: clientType,
        OperatorName: operatorName,
        Skip: skip,
        Limit: limit,
      },
      label: '获取文书下载记录',
      options,
    });
  }

  /** 获取较大危险性分部分项施工列表 */
  getRiskConstruction(enterpriseId: PathValue, engineeringId?: QueryValue, options?: CallOptions) {
    return this.call<RiskConstructionRecord[]>('getRiskConstruction', 'GET', `${ENTERPRISE}/Business/RiskConstruction`, {
      path: { enterpriseId },
      query: { engineeringId },
      label: '获取较大危险性分部分项施工列表',
      options,
    });
  }

  /** 获取较大危险性分部分项施工 */
  getRiskConstructionById(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getRiskConstructionById', 'GET', `${ENTERPRISE}/Business/RiskConstruction/{id}`, {
      path: { enterpriseId, id },
      label: '获取较大危险性分部分项施工',
      options,
    });
  }

  /** 创建较大危险性分部分项施工 */
  postRiskConstruction(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postRiskConstruction', 'POST', `${ENTERPRISE}/Business/RiskConstruction`, {
      path: { enterpriseId },
      body,
      label: '创建较大危险性分部分项施工',
      options,
    });
  }

  /** 修改较大危险性分部分项施工 */
  patchRiskConstruction(enterpriseId: PathValue, body: RiskConstructionRecord[], options?: CallOptions) {
    return this.call<unknown>('patchRiskConstruction', 'PATCH', `${ENTERPRISE}/Business/RiskConstruction`, {
      path: { enterpriseId },
      body,
      label: '修改较大危险性分部分项施工',
      options,
    });
  }

  /** 根据Id删除较大危险性分部分项施工 */
  deleteRiskConstruction(enterpriseId: PathValue, ids: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteRiskConstruction', 'POST', `${ENTERPRISE}/Business/RiskConstruction/{ids}`, {
      path: { enterpriseId, ids },
      label: '根据Id删除较大危险性分部分项施工',
      options,
    });
  }

  /** 获取危险源数据列表(导出Word) */
  getRiskConstructionWord(
    enterpriseId: PathValue,
    id?: QueryValue,
    engineeringId?: QueryValue,
    categoryId?: QueryValue,
    name?: QueryValue,
    registrationTime?: QueryValue,
    estimateConstructionTime?: QueryValue,
    projectSubmissionTime?: QueryValue,
    status?: QueryValue,
    typeNeme?: QueryValue,
    approvalDate?: QueryValue,
    expertDate?: QueryValue,
    riskContent?: QueryValue,
    riskMeasures?: QueryValue,
    remark?: QueryValue,
    registrationDate?: QueryValue,
    approvalStatus?: QueryValue,
    programmeDate?: QueryValue,
    returnInfo?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getRiskConstructionWord', 'GET', `${ENTERPRISE}/Business/RiskConstruction/GetRiskConstructionWord`, {
      path: { enterpriseId },
      query: {
        Id: id,
        EngineeringId: engineeringId,
        CategoryId: categoryId,
        Name: name,
        RegistrationTime: registrationTime,
        EstimateConstructionTime: estimateConstructionTime,
        ProjectSubmissionTime: projectSubmissionTime,
        Status: status,
        TypeNeme: typeNeme,
        ApprovalDate: approvalDate,
        ExpertDate: expertDate,
        RiskContent: riskContent,
        RiskMeasures: riskMeasures,
        Remark: remark,
        RegistrationDate: registrationDate,
        ApprovalStatus: approvalStatus,
        ProgrammeDate: programmeDate,
        ReturnInfo: returnInfo,
      },
      label: '获取危险源数据列表(导出Word)',
      options,
    });
  }

  /** 获取危险性监督信息列表 */
  getGreaterRiskSupervise(enterpriseId: PathValue, engineeringId?: QueryValue, riskRelationId?: QueryValue, options?: CallOptions) {
    return this.call<RiskSuperviseRecord[]>('getGreaterRiskSupervise', 'GET', `${ENTERPRISE}/Business/GreaterRiskSupervise`, {
      path: { enterpriseId },
      query: { engineeringId, riskRelationId },
      label: '获取危险性监督信息列表',
      options,
    });
  }

  /** 创建危险性监督信息 */
  postGreaterRiskSupervise(enterpriseId: PathValue, body: RiskSuperviseRecord[], options?: CallOptions) {
    return this.call<unknown>('postGreaterRiskSupervise', 'POST', `${ENTERPRISE}/Business/GreaterRiskSupervise`, {
      path: { enterpriseId },
      body,
      label: '创建危险性监督信息',
      options,
    });
  }

  /** 修改危险性监督信息 */
  patchGreaterRiskSupervise(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patchGreaterRiskSupervise', 'PATCH', `${ENTERPRISE}/Business/GreaterRiskSupervise`, {
      path: { enterpriseId },
      body,
      label: '修改危险性监督信息',
      options,
    });
  }

  /** 根据Id删除危险性监督信息 */
  deleteGreaterRiskSupervise(enterpriseId: PathValue, ids: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteGreaterRiskSupervise', 'POST', `${ENTERPRISE}/Business/GreaterRiskSupervise/{ids}`, {
      path: { enterpriseId, ids },
      label: '根据Id删除危险性监督信息',
      options,
    });
  }

  /** 获取危险性监督信息列表 */
  getGreaterRiskSuperviseWord(
    id: PathValue,
    fileType: PathValue,
    enterpriseId: PathValue,
    engineeringId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>(
      'getGreaterRiskSuperviseWord',
      'GET',
      `${ENTERPRISE}/Business/GreaterRiskSupervise/{id}/word/fileType/{fileType}`,
      { path: { id, fileType, enterpriseId }, query: { engineeringId }, label: '获取危险性监督信息列表', options },
    );
  }
}
