import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { FileRecord } from '../records/file.record';
import type { InspectionPlanRecord } from '../records/inspection.record';
import type { PagedResultRecord } from '../records/paged-result.record';

const AREA = `${ENTERPRISE}/DailySupervise`;

/** Inspection plans (检查评分) and the documents made from them. */
@Injectable({ providedIn: 'root' })
export class DailySuperviseApi extends ApiBase {
  protected readonly className = 'DailySuperviseApi';

  /** 删除计划 */
  deletePlan(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deletePlan', 'POST', `${AREA}/{id}/delete`, { path: { enterpriseId, id }, label: '删除计划', options });
  }

  /** 获取检查评价表 */
  engineeringCheckTaskFile(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<FileRecord | null>(
      'engineeringCheckTaskFile',
      'GET',
      `${AREA}/plan/{id}/fileType/{fileType}/EngineeringCheckTaskFile`,
      {
        path: { enterpriseId, id, fileType },
        label: '获取检查评价表',
        options,
      },
    );
  }

  /** 获取计划 */
  getPlan(
    enterpriseId: PathValue,
    userId?: QueryValue,
    status?: QueryValue,
    startTime?: QueryValue,
    endTime?: QueryValue,
    teamId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    type?: QueryValue,
    key?: QueryValue,
    planSource?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<InspectionPlanRecord>>('getPlan', 'GET', AREA, {
      path: { enterpriseId },
      query: {
        UserId: userId,
        Status: status,
        StartTime: startTime,
        EndTime: endTime,
        TeamId: teamId,
        Skip: skip,
        Limit: limit,
        Type: type,
        Key: key,
        PlanSource: planSource,
      },
      label: '获取计划',
      options,
    });
  }

  /** 获取意见书 PDF */
  getPlanFile(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<unknown>('getPlanFile', 'GET', `${AREA}/plan/{id}/fileType/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '获取意见书 PDF',
      options,
    });
  }

  /** 获取意见书 PDF 内容 */
  getPlanFileContent(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<unknown>('getPlanFileContent', 'GET', `${AREA}/plan/{id}/fileType/{fileType}/content`, {
      path: { enterpriseId, id, fileType },
      label: '获取意见书 PDF 内容',
      options,
    });
  }

  /** 根据计划ID获取 */
  planById(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<InspectionPlanRecord | null>('planById', 'GET', `${AREA}/Plan/{id}`, {
      path: { enterpriseId, id },
      label: '根据计划ID获取',
      options,
    });
  }

  /** 上传计划 */
  postPlan(enterpriseId: PathValue, isFinish: QueryValue, body: InspectionPlanRecord, options?: CallOptions) {
    return this.call<unknown>('postPlan', 'POST', `${AREA}/Plan`, {
      path: { enterpriseId },
      query: { isFinish },
      body,
      label: '上传计划',
      options,
    });
  }

  /** 分页获取计划列表 */
  queryPagePlan(
    enterpriseId: PathValue,
    projectId?: QueryValue,
    name?: QueryValue,
    status?: QueryValue,
    supervisionId?: QueryValue,
    dateTimeSt?: QueryValue,
    dateTimeEn?: QueryValue,
    elecFlag?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    returnWorkState?: QueryValue,
    teamSign?: QueryValue,
    signStatus?: QueryValue,
    shouldScore?: QueryValue,
    realScoreSt?: QueryValue,
    percentagesEd?: QueryValue,
    percentagesSt?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryPagePlan', 'GET', `${AREA}/QueryPagePlan`, {
      path: { enterpriseId },
      query: {
        ProjectId: projectId,
        Name: name,
        status,
        SupervisionId: supervisionId,
        DateTimeSt: dateTimeSt,
        DateTimeEn: dateTimeEn,
        ElecFlag: elecFlag,
        Skip: skip,
        Limit: limit,
        ReturnWorkState: returnWorkState,
        TeamSign: teamSign,
        SignStatus: signStatus,
        ShouldScore: shouldScore,
        RealScoreSt: realScoreSt,
        PercentagesEd: percentagesEd,
        PercentagesSt: percentagesSt,
      },
      label: '分页获取计划列表',
      options,
    });
  }

  queryRoutSuperPlan(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('queryRoutSuperPlan', 'GET', `${AREA}/Plan/RoutSuperPlan/{id}`, { path: { enterpriseId, id }, options });
  }

  /** 修改计划 */
  updatePlan(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('updatePlan', 'POST', `${AREA}/{id}/UpdatePlan`, { path: { enterpriseId, id }, label: '修改计划', options });
  }
}
