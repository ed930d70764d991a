import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/report`;

/** Reports on measurements, acceptance, problems and progress. */
@Injectable({ providedIn: 'root' })
export class ReportsApi extends ApiBase {
  protected readonly className = 'ReportsApi';

  /** 季度评估Excel导出 */
  assesmentScoreExcel(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('assesmentScoreExcel', 'POST', `${AREA}/assesmentScoreExcel`, {
      path: { enterpriseId },
      body,
      label: '季度评估Excel导出',
      options,
    });
  }

  /** 获取评估月度排名 */
  assessmentMonthRanking(enterpriseId: PathValue, type?: QueryValue, fromDate?: QueryValue, toDate?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('assessmentMonthRanking', 'GET', `${AREA}/AssessmentMonthRanking`, {
      path: { enterpriseId },
      query: { type, fromDate, toDate },
      label: '获取评估月度排名',
      options,
    });
  }

  /** 获取评估年度或季度排名 */
  assessmentYearQuarterRanking(
    enterpriseId: PathValue,
    type?: QueryValue,
    dateType?: QueryValue,
    dateValue?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('assessmentYearQuarterRanking', 'GET', `${AREA}/AssessmentYearQuarterRanking`, {
      path: { enterpriseId },
      query: { type, dateType, dateValue },
      label: '获取评估年度或季度排名',
      options,
    });
  }

  /** 获取指标户均统计数据 */
  avgStatistics(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    categoryId?: QueryValue,
    libraryId?: QueryValue,
    targetId?: QueryValue,
    dateType?: QueryValue,
    fromDate?: QueryValue,
    toDate?: QueryValue,
    projectType?: QueryValue,
    targetType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('avgStatistics', 'GET', `${AREA}/avgStatistics`, {
      path: { enterpriseId },
      query: {
        batchType,
        regionId,
        categoryId,
        libraryId,
        targetId,
        dateType,
        fromDate,
        toDate,
        ProjectType: projectType,
        TargetType: targetType,
      },
      label: '获取指标户均统计数据',
      options,
    });
  }

  /** 验收点统计报表 */
  batchGeomeryPointCount(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionType?: QueryValue,
    regionIds?: QueryValue,
    libraryIds?: QueryValue,
    countType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('batchGeomeryPointCount', 'GET', `${AREA}/batch/geomeryPointCount`, {
      path: { enterpriseId },
      query: { BatchType: batchType, RegionType: regionType, RegionIds: regionIds, LibraryIds: libraryIds, CountType: countType },
      label: '验收点统计报表',
      options,
    });
  }

  /** 问题关闭报表 */
  batchProblemOff(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionIds?: QueryValue,
    libraryIds?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('batchProblemOff', 'GET', `${AREA}/batch/problemOff`, {
      path: { enterpriseId },
      query: { BatchType: batchType, RegionIds: regionIds, LibraryIds: libraryIds, Skip: skip, Limit: limit },
      label: '问题关闭报表',
      options,
    });
  }

  /** 问题关闭明细报表 */
  batchProblemOffDetail(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    accountabilityUnitId?: QueryValue,
    regionIds?: QueryValue,
    libraryIds?: QueryValue,
    type?: QueryValue,
    contractCode?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('batchProblemOffDetail', 'GET', `${AREA}/batch/problemOffDetail`, {
      path: { enterpriseId },
      query: {
        BatchType: batchType,
        AccountabilityUnitId: accountabilityUnitId,
        RegionIds: regionIds,
        LibraryIds: libraryIds,
        Type: type,
        ContractCode: contractCode,
        Skip: skip,
        Limit: limit,
      },
      label: '问题关闭明细报表',
      options,
    });
  }

  /** 验收批检查进度报表 */
  batchProgress(
    enterpriseId: PathValue,
    regionId?: QueryValue,
    reportType?: QueryValue,
    regionType?: QueryValue,
    batchType?: QueryValue,
    categoryIds?: QueryValue,
    libraryIds?: QueryValue,
    haveImageProgress?: QueryValue,
    isAllCompeleted?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('batchProgress', 'GET', `${AREA}/batch/progress`, {
      path: { enterpriseId },
      query: {
        RegionId: regionId,
        ReportType: reportType,
        RegionType: regionType,
        BatchType: batchType,
        CategoryIds: categoryIds,
        LibraryIds: libraryIds,
        HaveImageProgress: haveImageProgress,
        IsAllCompeleted: isAllCompeleted,
      },
      label: '验收批检查进度报表',
      options,
    });
  }

  /** 实测记录Excel导出 */
  batchReportExcel(enterpriseId: PathValue, batchType?: QueryValue, fileDownloadName?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('batchReportExcel', 'GET', `${AREA}/BatchReportExcel`, {
      path: { enterpriseId },
      query: { batchType, fileDownloadName },
      label: '实测记录Excel导出',
      options,
    });
  }

  /** 弱项指标报表 */
  batchWeakSpotTarget(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionIds?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('batchWeakSpotTarget', 'GET', `${AREA}/batch/weakSpotTarget`, {
      path: { enterpriseId },
      query: { BatchType: batchType, RegionIds: regionIds, Skip: skip, Limit: limit },
      label: '弱项指标报表',
      options,
    });
  }

  /** 工序验收汇总报表 */
  checkSummaryLibrarys(
    enterpriseId: PathValue,
    regionIds?: QueryValue,
    libraryIds?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('checkSummaryLibrarys', 'GET', `${AREA}/region/checkSummary/librarys`, {
      path: { enterpriseId },
      query: { RegionIds: regionIds, LibraryIds: libraryIds, Skip: skip, Limit: limit },
      label: '工序验收汇总报表',
      options,
    });
  }

  /** 质量报表 */
  coreBatchsReoprt(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionIds?: QueryValue,
    libraryIds?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('coreBatchsReoprt', 'GET', `${AREA}/batch/CoreBatchsReoprt`, {
      path: { enterpriseId },
      query: { batchType, regionIds, libraryIds, Skip: skip, Limit: limit },
      label: '质量报表',
      options,
    });
  }

  /** 获取优秀报表做法 */
  excellentPractice(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    libraryId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('excellentPractice', 'GET', `${AREA}/excellentPractice`, {
      path: { enterpriseId },
      query: { BatchType: batchType, RegionId: regionId, LibraryId: libraryId, Skip: skip, Limit: limit },
      label: '获取优秀报表做法',
      options,
    });
  }

  /** 主体进度（该接口为老接口，新开发不要使用改接口） */
  mainProgress(enterpriseId: PathValue, batchId?: QueryValue, enterpriseSign?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('mainProgress', 'GET', `${AREA}/region/progress/main`, {
      path: { enterpriseId },
      query: { batchId, enterpriseSign },
      label: '主体进度（该接口为老接口，新开发不要使用改接口）',
      options,
    });
  }

  /** 主体进度 */
  mainProgressEx(
    enterpriseId: PathValue,
    objectType?: QueryValue,
    objectId?: QueryValue,
    haveIProgressSign?: QueryValue,
    needAllCompeleted?: QueryValue,
    regionType?: QueryValue,
    batchType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('mainProgressEx', 'GET', `${AREA}/region/progress/mainEx`, {
      path: { enterpriseId },
      query: { objectType, objectId, haveIProgressSign, needAllCompeleted, regionType, batchType },
      label: '主体进度',
      options,
    });
  }

  /** 关键工序进度 */
  majorProgress(
    enterpriseId: PathValue,
    objectType?: QueryValue,
    objectId?: QueryValue,
    haveIProgressSign?: QueryValue,
    needAllCompeleted?: QueryValue,
    regionType?: QueryValue,
    batchType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('majorProgress', 'GET', `${AREA}/region/progress/major`, {
      path: { enterpriseId },
      query: { objectType, objectId, haveIProgressSign, needAllCompeleted, regionType, batchType },
      label: '关键工序进度',
      options,
    });
  }

  /** 实测实量进度(完成情况)统计报表 */
  measureProgressCount(
    enterpriseId: PathValue,
    regionId?: QueryValue,
    regionType?: QueryValue,
    batchType?: QueryValue,
    libraryIds?: QueryValue,
    isWithPublic?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('measureProgressCount', 'GET', `${AREA}/region/progress/measureCount`, {
      path: { enterpriseId },
      query: { RegionId: regionId, RegionType: regionType, BatchType: batchType, LibraryIds: libraryIds, IsWithPublic: isWithPublic },
      label: '实测实量进度(完成情况)统计报表',
      options,
    });
  }

  /** 实测实量进度详情报表 */
  measureProgressDetail(
    enterpriseId: PathValue,
    regionId?: QueryValue,
    regionType?: QueryValue,
    batchType?: QueryValue,
    libraryIds?: QueryValue,
    isWithPublic?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('measureProgressDetail', 'GET', `${AREA}/region/progress/measureDetail`, {
      path: { enterpriseId },
      query: { RegionId: regionId, RegionType: regionType, BatchType: batchType, LibraryIds: libraryIds, IsWithPublic: isWithPublic },
      label: '实测实量进度详情报表',
      options,
    });
  }

  /** 质量对比报表 */
  measurementCompare(enterpriseId: PathValue, fromDate?: QueryValue, toDate?: QueryValue, batchType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('measurementCompare', 'GET', `${AREA}/measurementCompare`, {
      path: { enterpriseId },
      query: { fromDate, toDate, BatchType: batchType },
      label: '质量对比报表',
      options,
    });
  }

  /** 实测汇总报表原位图详细 */
  measurementDrawingDetail(
    enterpriseId: PathValue,
    memberId?: QueryValue,
    projectId?: QueryValue,
    regionId?: QueryValue,
    roleType?: QueryValue,
    type?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('measurementDrawingDetail', 'GET', `${AREA}/region/measurementDrawingDetail`, {
      path: { enterpriseId },
      query: { memberId, projectId, regionId, roleType, type },
      label: '实测汇总报表原位图详细',
      options,
    });
  }

  /** 实测汇总报表 */
  measurementReport(
    enterpriseId: PathValue,
    regions?: QueryValue,
    targetIds?: QueryValue,
    targetTypes?: QueryValue,
    targetFormulas?: QueryValue,
    professionIds?: QueryValue,
    memberIds?: QueryValue,
    enterpriseIds?: QueryValue,
    roleType?: QueryValue,
    startPassPercent?: QueryValue,
    endPassPercent?: QueryValue,
    startDate?: QueryValue,
    endDate?: QueryValue,
    batchType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('measurementReport', 'GET', `${AREA}/region/measurementReport`, {
      path: { enterpriseId },
      query: {
        Regions: regions,
        TargetIds: targetIds,
        TargetTypes: targetTypes,
        TargetFormulas: targetFormulas,
        ProfessionIds: professionIds,
        MemberIds: memberIds,
        EnterpriseIds: enterpriseIds,
        RoleType: roleType,
        StartPassPercent: startPassPercent,
        EndPassPercent: endPassPercent,
        StartDate: startDate,
        EndDate: endDate,
        BatchType: batchType,
      },
      label: '实测汇总报表',
      options,
    });
  }

  /** 实测汇总报表详细 */
  measurementReportDetails(
    enterpriseId: PathValue,
    memberId?: QueryValue,
    projectId?: QueryValue,
    roleType?: QueryValue,
    type?: QueryValue,
    detailType?: QueryValue,
    batchType?: QueryValue,
    batchTypeFrom?: QueryValue,
    batchTypeTo?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('measurementReportDetails', 'GET', `${AREA}/region/measurementReport/details`, {
      path: { enterpriseId },
      query: {
        MemberId: memberId,
        ProjectId: projectId,
        RoleType: roleType,
        Type: type,
        DetailType: detailType,
        BatchType: batchType,
        BatchTypeFrom: batchTypeFrom,
        BatchTypeTo: batchTypeTo,
        Skip: skip,
        Limit: limit,
      },
      label: '实测汇总报表详细',
      options,
    });
  }

  /** 获取日常巡检管理数据 */
  qualityRisk(
    enterpriseId: PathValue,
    categoryId?: QueryValue,
    regionId?: QueryValue,
    dateType?: QueryValue,
    fromDate?: QueryValue,
    toDate?: QueryValue,
    fields?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('qualityRisk', 'GET', `${AREA}/qualityRisk`, {
      path: { enterpriseId },
      query: { CategoryId: categoryId, RegionId: regionId, DateType: dateType, FromDate: fromDate, ToDate: toDate, Fields: fields },
      label: '获取日常巡检管理数据',
      options,
    });
  }

  /** 导出日常巡检管理记录 */
  qualityRiskWord(
    enterpriseId: PathValue,
    categoryId?: QueryValue,
    regionId?: QueryValue,
    dateType?: QueryValue,
    fromDate?: QueryValue,
    toDate?: QueryValue,
    fields?: QueryValue,
    bill?: QueryValue,
    type?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('qualityRiskWord', 'GET', `${AREA}/qualityRiskWord`, {
      path: { enterpriseId },
      query: {
        CategoryId: categoryId,
        RegionId: regionId,
        DateType: dateType,
        FromDate: fromDate,
        ToDate: toDate,
        Fields: fields,
        Bill: bill,
        Type: type,
      },
      label: '导出日常巡检管理记录',
      options,
    });
  }

  /** 获取实测实量操作日志记录 */
  rectifyRecord(enterpriseId: PathValue, geomeryPointId?: QueryValue, resultId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('rectifyRecord', 'GET', `${AREA}/RectifyRecord`, {
      path: { enterpriseId },
      query: { geomeryPointId, resultId },
      label: '获取实测实量操作日志记录',
      options,
    });
  }

  /** 验收批结果表 报表 */
  regionBatchResultReport(
    enterpriseId: PathValue,
    id?: QueryValue,
    type?: QueryValue,
    status?: QueryValue,
    limit?: QueryValue,
    skip?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('regionBatchResultReport', 'GET', `${AREA}/RegionBatchResultReport`, {
      path: { enterpriseId },
      query: { ID: id, Type: type, Status: status, Limit: limit, Skip: skip },
      label: '验收批结果表 报表',
      options,
    });
  }

  /** 验收批结果表 报表Excel */
  regionBatchResultReportExcel(
    enterpriseId: PathValue,
    fileName?: QueryValue,
    id?: QueryValue,
    type?: QueryValue,
    status?: QueryValue,
    limit?: QueryValue,
    skip?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('regionBatchResultReportExcel', 'GET', `${AREA}/RegionBatchResultReportExcel`, {
      path: { enterpriseId },
      query: { fileName, ID: id, Type: type, Status: status, Limit: limit, Skip: skip },
      label: '验收批结果表 报表Excel',
      options,
    });
  }

  /** 安全实测报表 */
  regionSafetyReport(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    targetId?: QueryValue,
    tags?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('regionSafetyReport', 'GET', `${AREA}/RegionSafetyReport`, {
      path: { enterpriseId },
      query: { batchType, regionId, targetId, tags, Skip: skip, Limit: limit },
      label: '安全实测报表',
      options,
    });
  }

  /** 实测实量对比报表 */
  regionScoreCompareReport(
    enterpriseId: PathValue,
    ids?: QueryValue,
    dateType?: QueryValue,
    fromDate?: QueryValue,
    toDate?: QueryValue,
    batchtype?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('regionScoreCompareReport', 'GET', `${AREA}/RegionScoreCompareReport`, {
      path: { enterpriseId },
      query: { ids, dateType, fromDate, toDate, Batchtype: batchtype },
      label: '实测实量对比报表',
      options,
    });
  }

  /** 获取安全验收报表 */
  safetyAcceptance(enterpriseId: PathValue, batchType?: QueryValue, regionId?: QueryValue, categoryId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('safetyAcceptance', 'GET', `${AREA}/safetyAcceptance`, {
      path: { enterpriseId },
      query: { batchType, regionId, categoryId },
      label: '获取安全验收报表',
      options,
    });
  }

  /** 安全实测报表指标明细 */
  safetyReportTargetDetailReport(
    enterpriseId: PathValue,
    batchId?: QueryValue,
    matterId?: QueryValue,
    regionId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('safetyReportTargetDetailReport', 'GET', `${AREA}/SafetyReportTargetDetailReport`, {
      path: { enterpriseId },
      query: { batchId, matterId, regionId },
      label: '安全实测报表指标明细',
      options,
    });
  }

  /** 安全实测报表指标值 */
  safetyReportTargetValus(
    enterpriseId: PathValue,
    batchId?: QueryValue,
    matterId?: QueryValue,
    regionId?: QueryValue,
    libraryId?: QueryValue,
    targetId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('safetyReportTargetValus', 'GET', `${AREA}/SafetyReportTargetValus`, {
      path: { enterpriseId },
      query: { batchId, matterId, regionId, libraryId, targetId },
      label: '安全实测报表指标值',
      options,
    });
  }

  /** 验房实时报告马赛克 */
  yfMosaicRegionReport(id: PathValue, type: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('yfMosaicRegionReport', 'GET', `${AREA}/YfMosaicRegionReport/{id}/type/{type}`, {
      path: { id, type, enterpriseId },
      label: '验房实时报告马赛克',
      options,
    });
  }

  /** 验房实时报告马赛克(楼栋) */
  yfMosaicRegionReportBuilding(buildingId: PathValue, type: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('yfMosaicRegionReportBuilding', 'GET', `${AREA}/YfMosaicRegionReport/building/{buildingId}/type/{type}`, {
      path: { buildingId, type, enterpriseId },
      label: '验房实时报告马赛克(楼栋)',
      options,
    });
  }

  /** 验房 整体验收报告 */
  yfPlanWholeReport(id: PathValue, type: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('yfPlanWholeReport', 'GET', `${AREA}/YfPlanWholeReport/{id}/type/{type}`, {
      path: { id, type, enterpriseId },
      label: '验房 整体验收报告',
      options,
    });
  }
}
