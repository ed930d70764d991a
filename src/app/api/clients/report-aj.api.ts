import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { ReportCountsRecord } from '../records/report.record';

const AREA = `${ENTERPRISE}/reportAJ`;

/** Statistics of the supervision station. */
@Injectable({ providedIn: 'root' })
export class ReportAJApi extends ApiBase {
  protected readonly className = 'ReportAJApi';

  /** 废弃物管理报表- 根据文书指标统计 */
  castoffReport(
    enterpriseId: PathValue,
    dateTimeSt?: QueryValue,
    dateTimeEd?: QueryValue,
    projectStatus?: QueryValue,
    isUser?: QueryValue,
    demolition?: QueryValue,
    engType?: QueryValue,
    supervisionGroupId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('castoffReport', 'GET', `${AREA}/CastoffReport`, {
      path: { enterpriseId },
      query: {
        DateTimeSt: dateTimeSt,
        DateTimeEd: dateTimeEd,
        ProjectStatus: projectStatus,
        IsUser: isUser,
        Demolition: demolition,
        EngType: engType,
        SupervisionGroupId: supervisionGroupId,
      },
      label: '废弃物管理报表- 根据文书指标统计',
      options,
    });
  }

  /** 执法文书自定义报表 */
  documents(
    enterpriseId: PathValue,
    documentType?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    signInTimeSt?: QueryValue,
    signInTimeEd?: QueryValue,
    isUploadCX?: QueryValue,
    isUploadCityBLXW?: QueryValue,
    isProvinceBLXW?: QueryValue,
    checkeType?: QueryValue,
    supervisionGroupId?: QueryValue,
    colseState?: QueryValue,
    engineeringStatus?: QueryValue,
    engineeringType?: QueryValue,
    handInDocument?: QueryValue,
    creationTimeSt?: QueryValue,
    creationTimeEd?: QueryValue,
    warning?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('documents', 'GET', `${AREA}/documents`, {
      path: { enterpriseId },
      query: {
        DocumentType: documentType,
        Skip: skip,
        Limit: limit,
        SignInTimeSt: signInTimeSt,
        SignInTimeEd: signInTimeEd,
        IsUploadCX: isUploadCX,
        IsUploadCityBLXW: isUploadCityBLXW,
        IsProvinceBLXW: isProvinceBLXW,
        CheckeType: checkeType,
        SupervisionGroupId: supervisionGroupId,
        ColseState: colseState,
        EngineeringStatus: engineeringStatus,
        EngineeringType: engineeringType,
        HandInDocument: handInDocument,
        CreationTimeSt: creationTimeSt,
        CreationTimeEd: creationTimeEd,
        Warning: warning,
      },
      label: '执法文书自定义报表',
      options,
    });
  }

  /** 隐患排查整治汇总表 */
  eliminateDangerousReport(
    enterpriseId: PathValue,
    startDate?: QueryValue,
    endDate?: QueryValue,
    teamId?: QueryValue,
    projectType?: QueryValue,
    street?: QueryValue,
    projectStatus?: QueryValue,
    type?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('eliminateDangerousReport', 'GET', `${AREA}/EliminateDangerousReport`, {
      path: { enterpriseId },
      query: {
        StartDate: startDate,
        EndDate: endDate,
        TeamId: teamId,
        ProjectType: projectType,
        Street: street,
        ProjectStatus: projectStatus,
        Type: type,
      },
      label: '隐患排查整治汇总表',
      options,
    });
  }

  /** 工程自定义报表 */
  engineering(
    enterpriseId: PathValue,
    skip?: QueryValue,
    limit?: QueryValue,
    dataTimeSt?: QueryValue,
    dataTimeEd?: QueryValue,
    status?: QueryValue,
    area?: QueryValue,
    engineeringType?: QueryValue,
    progressType?: QueryValue,
    supervisionGroupId?: QueryValue,
    keyEnterprise?: QueryValue,
    grabDateSt?: QueryValue,
    grabDateEd?: QueryValue,
    subStatus?: QueryValue,
    projectName?: QueryValue,
    engineeringName?: QueryValue,
    engineeringAddr?: QueryValue,
    workPermit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('engineering', 'GET', `${AREA}/engineering`, {
      path: { enterpriseId },
      query: {
        Skip: skip,
        Limit: limit,
        DataTimeSt: dataTimeSt,
        DataTimeEd: dataTimeEd,
        Status: status,
        Area: area,
        EngineeringType: engineeringType,
        progressType,
        SupervisionGroupId: supervisionGroupId,
        KeyEnterprise: keyEnterprise,
        GrabDateSt: grabDateSt,
        GrabDateEd: grabDateEd,
        SubStatus: subStatus,
        ProjectName: projectName,
        EngineeringName: engineeringName,
        EngineeringAddr: engineeringAddr,
        WorkPermit: workPermit,
      },
      label: '工程自定义报表',
      options,
    });
  }

  /** 设备自定义报表 */
  equipment(
    enterpriseId: PathValue,
    skip?: QueryValue,
    limit?: QueryValue,
    equipmentType?: QueryValue,
    supervisionGroupId?: QueryValue,
    dateTimeSt?: QueryValue,
    dateTimeEd?: QueryValue,
    status?: QueryValue,
    engineeringType?: QueryValue,
    area?: QueryValue,
    isUsed?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('equipment', 'GET', `${AREA}/equipment`, {
      path: { enterpriseId },
      query: {
        Skip: skip,
        Limit: limit,
        EquipmentType: equipmentType,
        SupervisionGroupId: supervisionGroupId,
        DateTimeSt: dateTimeSt,
        DateTimeEd: dateTimeEd,
        Status: status,
        EngineeringType: engineeringType,
        Area: area,
        IsUsed: isUsed,
      },
      label: '设备自定义报表',
      options,
    });
  }

  /** 设备数量统计报表 */
  equipmentCount(
    enterpriseId: PathValue,
    dateTimeSt?: QueryValue,
    dateTimeEd?: QueryValue,
    projectStatus?: QueryValue,
    isUser?: QueryValue,
    demolition?: QueryValue,
    engType?: QueryValue,
    supervisionGroupId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('equipmentCount', 'GET', `${AREA}/equipmentCount`, {
      path: { enterpriseId },
      query: {
        DateTimeSt: dateTimeSt,
        DateTimeEd: dateTimeEd,
        ProjectStatus: projectStatus,
        IsUser: isUser,
        Demolition: demolition,
        EngType: engType,
        SupervisionGroupId: supervisionGroupId,
      },
      label: '设备数量统计报表',
      options,
    });
  }

  /** 设备统计-详细数据 */
  equipmentInfo(
    enterpriseId: PathValue,
    equipmentType?: QueryValue,
    supervisionGroupId?: QueryValue,
    status?: QueryValue,
    isUser?: QueryValue,
    demolition?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('equipmentInfo', 'GET', `${AREA}/equipmentInfo`, {
      path: { enterpriseId },
      query: { equipmentType, supervisionGroupId, Status: status, isUser, Demolition: demolition },
      label: '设备统计-详细数据',
      options,
    });
  }

  /** 废弃物管理报表- 根据文书指标统计(导出Word) */
  getCastoffReportWord(
    enterpriseId: PathValue,
    dateTimeSt?: QueryValue,
    dateTimeEd?: QueryValue,
    projectStatus?: QueryValue,
    isUser?: QueryValue,
    demolition?: QueryValue,
    engType?: QueryValue,
    supervisionGroupId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getCastoffReportWord', 'GET', `${AREA}/GetCastoffReportWord`, {
      path: { enterpriseId },
      query: {
        DateTimeSt: dateTimeSt,
        DateTimeEd: dateTimeEd,
        ProjectStatus: projectStatus,
        IsUser: isUser,
        Demolition: demolition,
        EngType: engType,
        SupervisionGroupId: supervisionGroupId,
      },
      label: '废弃物管理报表- 根据文书指标统计(导出Word)',
      options,
    });
  }

  /** 工程业务统计表 */
  getEngineeringBusinessTotal(
    enterpriseId: PathValue,
    dataTimeSt?: QueryValue,
    dataTimeEd?: QueryValue,
    status?: QueryValue,
    supervisionGroupId?: QueryValue,
    grabDateSt?: QueryValue,
    grabDateEd?: QueryValue,
    subStatus?: QueryValue,
    projectName?: QueryValue,
    engineeringName?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getEngineeringBusinessTotal', 'GET', `${AREA}/engineeringBusinessTotal`, {
      path: { enterpriseId },
      query: {
        DataTimeSt: dataTimeSt,
        DataTimeEd: dataTimeEd,
        Status: status,
        SupervisionGroupId: supervisionGroupId,
        GrabDateSt: grabDateSt,
        GrabDateEd: grabDateEd,
        SubStatus: subStatus,
        ProjectName: projectName,
        EngineeringName: engineeringName,
      },
      label: '工程业务统计表',
      options,
    });
  }

  /** 工程统计报表 */
  getEngineeringStatistics(
    enterpriseId: PathValue,
    engineeringName?: QueryValue,
    supervisionGroupId?: QueryValue,
    status?: QueryValue,
    subStatus?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getEngineeringStatistics', 'GET', `${AREA}/engineeringStatistics`, {
      path: { enterpriseId },
      query: { EngineeringName: engineeringName, SupervisionGroupId: supervisionGroupId, Status: status, SubStatus: subStatus },
      label: '工程统计报表',
      options,
    });
  }

  /** 日常监督项统计 */
  getSupervisionItemStatistics(
    enterpriseId: PathValue,
    startDate?: QueryValue,
    endDate?: QueryValue,
    projectIDs?: QueryValue,
    projectStatus?: QueryValue,
    projectSubStatus?: QueryValue,
    teamIds?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getSupervisionItemStatistics', 'GET', `${AREA}/GetSupervisionItemStatistics`, {
      path: { enterpriseId },
      query: {
        StartDate: startDate,
        EndDate: endDate,
        ProjectIDs: projectIDs,
        ProjectStatus: projectStatus,
        ProjectSubStatus: projectSubStatus,
        TeamIds: teamIds,
      },
      label: '日常监督项统计',
      options,
    });
  }

  /** 日常问题库统计 */
  getSupervisionProblemStatistics(
    enterpriseId: PathValue,
    startDate?: QueryValue,
    endDate?: QueryValue,
    projectIDs?: QueryValue,
    projectStatus?: QueryValue,
    projectSubStatus?: QueryValue,
    teamIds?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getSupervisionProblemStatistics', 'GET', `${AREA}/GetSupervisionProblemStatistics`, {
      path: { enterpriseId },
      query: {
        StartDate: startDate,
        EndDate: endDate,
        ProjectIDs: projectIDs,
        ProjectStatus: projectStatus,
        ProjectSubStatus: projectSubStatus,
        TeamIds: teamIds,
      },
      label: '日常问题库统计',
      options,
    });
  }

  /** 危险源自定义报表 */
  greaterRisk(
    enterpriseId: PathValue,
    skip?: QueryValue,
    limit?: QueryValue,
    status?: QueryValue,
    supervisionGroupId?: QueryValue,
    engineeringType?: QueryValue,
    riskSource?: QueryValue,
    dataTimeSt?: QueryValue,
    dataTimeEd?: QueryValue,
    area?: QueryValue,
    riskStatus?: QueryValue,
    riskId?: QueryValue,
    engineeringId?: QueryValue,
    approvalStatus?: QueryValue,
    categoryType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('greaterRisk', 'GET', `${AREA}/greaterRisk`, {
      path: { enterpriseId },
      query: {
        Skip: skip,
        Limit: limit,
        Status: status,
        SupervisionGroupId: supervisionGroupId,
        EngineeringType: engineeringType,
        RiskSource: riskSource,
        DataTimeSt: dataTimeSt,
        DataTimeEd: dataTimeEd,
        Area: area,
        RiskStatus: riskStatus,
        RiskId: riskId,
        EngineeringId: engineeringId,
        ApprovalStatus: approvalStatus,
        CategoryType: categoryType,
      },
      label: '危险源自定义报表',
      options,
    });
  }

  /** 行政处罚自定义报表 */
  punish(
    enterpriseId: PathValue,
    skip?: QueryValue,
    limit?: QueryValue,
    status?: QueryValue,
    datatimeSt?: QueryValue,
    datatimeEd?: QueryValue,
    documentType?: QueryValue,
    punishType?: QueryValue,
    registDate?: QueryValue,
    illegalType?: QueryValue,
    material?: QueryValue,
    punishAmount?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('punish', 'GET', `${AREA}/punish`, {
      path: { enterpriseId },
      query: {
        Skip: skip,
        Limit: limit,
        Status: status,
        DatatimeSt: datatimeSt,
        DatatimeEd: datatimeEd,
        DocumentType: documentType,
        PunishType: punishType,
        RegistDate: registDate,
        IllegalType: illegalType,
        Material: material,
        PunishAmount: punishAmount,
      },
      label: '行政处罚自定义报表',
      options,
    });
  }

  /** 查询自定义报表的用户选择记录 */
  queryReportUserRecord(
    enterpriseId: PathValue,
    projectId?: QueryValue,
    userId?: QueryValue,
    reportType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryReportUserRecord', 'GET', `${AREA}/QueryReportUserRecord`, {
      path: { enterpriseId },
      query: { projectId, userId, reportType },
      label: '查询自定义报表的用户选择记录',
      options,
    });
  }

  /** 记录用户报表生成记录 */
  recordReportUser(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('recordReportUser', 'POST', `${AREA}/RecordReportUser`, {
      path: { enterpriseId },
      body,
      label: '记录用户报表生成记录',
      options,
    });
  }

  /** 根据危险指标获取工程数据 */
  riskEnginneeInfo(enterpriseId: PathValue, categoryId?: QueryValue, status?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('riskEnginneeInfo', 'GET', `${AREA}/RiskEnginneeInfo`, {
      path: { enterpriseId },
      query: { categoryId, status },
      label: '根据危险指标获取工程数据',
      options,
    });
  }

  /** 危险源工程数据统计 */
  riskEnginneeReport(
    enterpriseId: PathValue,
    egnType?: QueryValue,
    dateTimeSt?: QueryValue,
    dateTimeEd?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('riskEnginneeReport', 'GET', `${AREA}/RiskEnginneeReport`, {
      path: { enterpriseId },
      query: { EgnType: egnType, DateTimeSt: dateTimeSt, DateTimeEd: dateTimeEd },
      label: '危险源工程数据统计',
      options,
    });
  }

  /** 安全检查数据统计 */
  securityReport(
    enterpriseId: PathValue,
    dateTimeSt?: QueryValue,
    dateTimeEd?: QueryValue,
    projectStatus?: QueryValue,
    isUser?: QueryValue,
    demolition?: QueryValue,
    engType?: QueryValue,
    supervisionGroupId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<ReportCountsRecord | null>('securityReport', 'GET', `${AREA}/SecurityReport`, {
      path: { enterpriseId },
      query: {
        DateTimeSt: dateTimeSt,
        DateTimeEd: dateTimeEd,
        ProjectStatus: projectStatus,
        IsUser: isUser,
        Demolition: demolition,
        EngType: engType,
        SupervisionGroupId: supervisionGroupId,
      },
      label: '安全检查数据统计',
      options,
    });
  }

  /** 监督业务统计 */
  superviseReport(
    enterpriseId: PathValue,
    dateTimeSt?: QueryValue,
    dateTimeEd?: QueryValue,
    projectStatus?: QueryValue,
    isUser?: QueryValue,
    demolition?: QueryValue,
    engType?: QueryValue,
    supervisionGroupId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<ReportCountsRecord | null>('superviseReport', 'GET', `${AREA}/SuperviseReport`, {
      path: { enterpriseId },
      query: {
        DateTimeSt: dateTimeSt,
        DateTimeEd: dateTimeEd,
        ProjectStatus: projectStatus,
        IsUser: isUser,
        Demolition: demolition,
        EngType: engType,
        SupervisionGroupId: supervisionGroupId,
      },
      label: '监督业务统计',
      options,
    });
  }
}
