/*
 * Describes the operations on acceptance batches as data: a method names its HTTP method, path,
 * filters, body and label, and `ApiBase.call` does the rest. That shared step checks the path
 * values, encodes the query, sends the request once someone subscribes and parses the answer as
 * JSON. Path values must not be null or undefined, whereas such filters are simply left out.
 * Arguments are positional and mostly of the same type, so the compiler doesn't notice two that
 * are swapped. The keys in `query` are the names that go into the URL, and their capitals differ
 * from one operation to the next.
 */
import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { BatchRecord, MatterRecord } from '../records/batch.record';
import type { CheckedTargetRecord, MeasuredValueRecord } from '../records/measure.record';

/**
 * Still holds the placeholder {enterpriseId}, so every operation has to give that value in `path`.
 * With 'E' it becomes /api/v2/enterprise/E/batch.
 */
const AREA = `${ENTERPRISE}/batch`;

/** Acceptance batches of measurements (验收批) with their matters, values and results. */
@Injectable({ providedIn: 'root' })
export class BatchsApi extends ApiBase {
  /**
   * Goes into the error for a missing path value: `batchsGet('E', null)` throws
   * '当请求BatchsApi.batchsGet参数时id为null或undefined'.
   */
  protected readonly className = 'BatchsApi';

  /** 查询验收批 */
  acceptanceBatchsQuery(
    enterpriseId: PathValue,
    skip?: QueryValue,
    limit?: QueryValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    libraryId?: QueryValue,
    bId?: QueryValue,
    from?: QueryValue,
    to?: QueryValue,
    options?: CallOptions,
  ) {
    // A skip of 0 is sent and not dropped: `acceptanceBatchsQuery('E', 0, 20)` asks for
    // /batchs?skip=0&limit=20.
    return this.call<unknown>('acceptanceBatchsQuery', 'GET', `${AREA}/batchs`, {
      path: { enterpriseId },
      query: { skip, limit, batchType, regionId, libraryId, bId, from, to },
      label: '查询验收批',
      options,
    });
  }

  /** 获取评估概况数据 */
  assesmentScore(enterpriseId: PathValue, bId?: QueryValue, batchType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('assesmentScore', 'GET', `${AREA}/matters/assesmentScore`, {
      path: { enterpriseId },
      query: { bId, batchType },
      label: '获取评估概况数据',
      options,
    });
  }

  /** 创建验收批 */
  batchBatchs(enterpriseId: PathValue, body: BatchRecord[], options?: CallOptions) {
    // Creates at /batchs/batchs. A POST to plain /batchs is the deletion in `batchsDelete`, so the
    // two paths must not be mixed up.
    return this.call<unknown>('batchBatchs', 'POST', `${AREA}/batchs/batchs`, {
      path: { enterpriseId },
      body,
      label: '创建验收批',
      options,
    });
  }

  /** 创建验收批事项 */
  batchMatterBatchs(enterpriseId: PathValue, body: MatterRecord[], options?: CallOptions) {
    // Shares its label with the `Old` and `V3` variants, so a progress display can't tell the
    // three apart; only the path differs.
    return this.call<unknown>('batchMatterBatchs', 'POST', `${AREA}/matters/batchs`, {
      path: { enterpriseId },
      body,
      label: '创建验收批事项',
      options,
    });
  }

  /** 创建验收批事项 */
  batchMatterBatchsOld(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    // Differs from `batchMatterBatchs` in the path and in a body whose shape the compiler doesn't
    // check.
    return this.call<unknown>('batchMatterBatchsOld', 'POST', `${AREA}/matters/batchs_old`, {
      path: { enterpriseId },
      body,
      label: '创建验收批事项',
      options,
    });
  }

  /** 创建验收批事项 */
  batchMatterBatchsV3(
    enterpriseId: PathValue,
    engineeringId: QueryValue,
    batchId: QueryValue,
    isComplete: QueryValue,
    body: unknown,
    options?: CallOptions,
  ) {
    // Joins filters with a body. The three filters have to be written in the call, but null is
    // accepted and leaves them out, while false goes out as isComplete=false.
    return this.call<unknown>('batchMatterBatchsV3', 'POST', `${AREA}/matters/batchs_v3`, {
      path: { enterpriseId },
      query: { engineeringId, batchId, isComplete },
      body,
      label: '创建验收批事项',
      options,
    });
  }

  /** 创建验收批事项库 */
  batchMatterLibraryBatchs(enterpriseId: PathValue, batchId: PathValue, matterId: PathValue, body: unknown, options?: CallOptions) {
    // All three path values are needed and are checked in this order, so with several missing the
    // error names the first.
    return this.call<unknown>('batchMatterLibraryBatchs', 'POST', `${AREA}/{batchId}/matters/{matterId}/libraries/batchs`, {
      path: { enterpriseId, batchId, matterId },
      body,
      label: '创建验收批事项库',
      options,
    });
  }

  /** 删除验收批事项 */
  batchMattersDelete(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    // Deletes by POST, with the choice of matters in the body; creation goes to the longer path
    // /matters/batchs.
    return this.call<unknown>('batchMattersDelete', 'POST', `${AREA}/matters`, {
      path: { enterpriseId },
      body,
      label: '删除验收批事项',
      options,
    });
  }

  /** 获取验收批记录 */
  batchRecords(
    enterpriseId: PathValue,
    id?: QueryValue,
    regionId?: QueryValue,
    batchId?: QueryValue,
    targetId?: QueryValue,
    drawingId?: QueryValue,
    professionId?: QueryValue,
    recordType?: QueryValue,
    timeLimit?: QueryValue,
    status?: QueryValue,
    dataType?: QueryValue,
    rowsEnterpriseId?: QueryValue,
    accountabilityUnitId?: QueryValue,
    options?: CallOptions,
  ) {
    // `rowsEnterpriseId` goes out as the filter EnterpriseId, apart from the `enterpriseId` in the
    // path, and the two may differ. `drawingId` is the one key here without a capital. For
    // example, `batchRecords('E', null, 'R')` ends in BatchRecords?RegionId=R.
    return this.call<unknown>('batchRecords', 'GET', `${AREA}/BatchRecords`, {
      path: { enterpriseId },
      query: {
        Id: id,
        RegionId: regionId,
        BatchId: batchId,
        TargetId: targetId,
        drawingId,
        ProfessionId: professionId,
        RecordType: recordType,
        TimeLimit: timeLimit,
        Status: status,
        DataType: dataType,
        EnterpriseId: rowsEnterpriseId,
        AccountabilityUnitId: accountabilityUnitId,
      },
      label: '获取验收批记录',
      options,
    });
  }

  /** 根据批次Id获取结果列表 */
  batchResultForBatchId(
    enterpriseId: PathValue,
    batchId: PathValue,
    result?: QueryValue,
    batchType?: QueryValue,
    status?: QueryValue,
    rectifyStatus?: QueryValue,
    options?: CallOptions,
  ) {
    // The filters start with capitals here, while `batchResults` sends result and rectifyStatus in
    // small letters.
    return this.call<unknown>('batchResultForBatchId', 'GET', `${AREA}/{batchId}/batchResultForBatchId`, {
      path: { enterpriseId, batchId },
      query: { Result: result, BatchType: batchType, Status: status, RectifyStatus: rectifyStatus },
      label: '根据批次Id获取结果列表',
      options,
    });
  }

  /** 获取验收批结果的区域 根据评估ID */
  batchResultRegionByAssessment(assessmentId: PathValue, enterpriseId: PathValue, options?: CallOptions) {
    // The assessment comes before the enterprise in the arguments, against the order in the path
    // and in the other methods. `batchResultRegionByAssessment('A', 'E')` asks for
    // /api/v2/enterprise/E/batch/Region/ByAssessment/A.
    return this.call<unknown>('batchResultRegionByAssessment', 'GET', `${AREA}/Region/ByAssessment/{assessmentId}`, {
      path: { assessmentId, enterpriseId },
      label: '获取验收批结果的区域 根据评估ID',
      options,
    });
  }

  /** 获取验收批结果 */
  batchResults(
    enterpriseId: PathValue,
    type?: QueryValue,
    closeStatus?: QueryValue,
    result?: QueryValue,
    rectifyStatus?: QueryValue,
    regionType?: QueryValue,
    fields?: QueryValue,
    regionId?: QueryValue,
    options?: CallOptions,
  ) {
    // `fields` is a single query value; a comma in it is encoded as %2C.
    return this.call<unknown>('batchResults', 'GET', `${AREA}/batchResults`, {
      path: { enterpriseId },
      query: { type, closeStatus, result, rectifyStatus, regionType, fields, regionId },
      label: '获取验收批结果',
      options,
    });
  }

  /** 获取指定验收批结果 */
  batchResultsGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    // A missing id is refused before anything is sent; otherwise the text 'null' or 'undefined'
    // would become the last part of the path.
    return this.call<unknown>('batchResultsGet', 'GET', `${AREA}/batchResults/{id}`, {
      path: { enterpriseId, id },
      label: '获取指定验收批结果',
      options,
    });
  }

  /** 删除验收批角色 */
  batchRolesDelete(enterpriseId: PathValue, batchId: PathValue, body: unknown, options?: CallOptions) {
    // Another deletion by POST: the path names the batch and the body says which roles.
    return this.call<unknown>('batchRolesDelete', 'POST', `${AREA}/{batchId}/roles`, {
      path: { enterpriseId, batchId },
      body,
      label: '删除验收批角色',
      options,
    });
  }

  /** 删除验收批下面的指标 */
  batchTargetDelete(enterpriseId: PathValue, batchId: PathValue, regionId: PathValue, body: unknown, options?: CallOptions) {
    // The path narrows the deletion to one region of one batch; the body names the targets.
    return this.call<unknown>('batchTargetDelete', 'POST', `${AREA}/{batchId}/regions/{regionId}/targets`, {
      path: { enterpriseId, batchId, regionId },
      body,
      label: '删除验收批下面的指标',
      options,
    });
  }

  /** 获取已验收的指标信息 */
  batchTargetInfo(enterpriseId: PathValue, batchType?: QueryValue, roleType?: QueryValue, regionId?: QueryValue, options?: CallOptions) {
    // The record type is a promise to the compiler only, since the parsed JSON is cast without a
    // check. An empty answer arrives as null and not as an empty array.
    return this.call<CheckedTargetRecord[]>('batchTargetInfo', 'GET', `${AREA}/Region/batchTargetInfo`, {
      path: { enterpriseId },
      query: { batchType, roleType, regionId },
      label: '获取已验收的指标信息',
      options,
    });
  }

  /** 删除验收批 */
  batchsDelete(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    // Same path as the GET of `acceptanceBatchsQuery`; only the HTTP method makes it a deletion.
    return this.call<unknown>('batchsDelete', 'POST', `${AREA}/batchs`, { path: { enterpriseId }, body, label: '删除验收批', options });
  }

  /** 获取验收批详细信息 */
  batchsGet(enterpriseId: PathValue, id: PathValue, fields?: QueryValue, options?: CallOptions) {
    // Without `fields` the URL has no question mark at all, because an empty query adds nothing.
    return this.call<unknown>('batchsGet', 'GET', `${AREA}/batchs/{id}`, {
      path: { enterpriseId, id },
      query: { fields },
      label: '获取验收批详细信息',
      options,
    });
  }

  /** 查询区域下的验收批结果 */
  batchsQuery(
    enterpriseId: PathValue,
    regionId?: QueryValue,
    libraryId?: QueryValue,
    bId?: QueryValue,
    type?: QueryValue,
    fields?: QueryValue,
    options?: CallOptions,
  ) {
    // The path is called acceptanceBatchsQuery, yet the method of that name asks for /batchs. Go
    // by the path when you look for the matching server operation.
    return this.call<object[]>('batchsQuery', 'GET', `${AREA}/acceptanceBatchsQuery`, {
      path: { enterpriseId },
      query: { regionId, libraryId, bId, type, fields },
      label: '查询区域下的验收批结果',
      options,
    });
  }

  /** 删除指标关系表问题项 */
  deleteMatterLibraryTargetProblemItem(
    enterpriseId: PathValue,
    bid?: QueryValue,
    matterId?: QueryValue,
    regionId?: QueryValue,
    targetId?: QueryValue,
    categoryId?: QueryValue,
    libraryId?: QueryValue,
    partnerId?: QueryValue,
    problemItemId?: QueryValue,
    options?: CallOptions,
  ) {
    // The choice of what to delete is in the query, and no body is sent. A criterion that is null
    // drops out without an error, so the request then goes with fewer of them.
    return this.call<unknown>('deleteMatterLibraryTargetProblemItem', 'POST', `${AREA}/MatterLibraryTargetProblemItem/delete`, {
      path: { enterpriseId },
      query: {
        bid,
        MatterId: matterId,
        RegionId: regionId,
        TargetId: targetId,
        CategoryId: categoryId,
        LibraryId: libraryId,
        PartnerId: partnerId,
        ProblemItemId: problemItemId,
      },
      label: '删除指标关系表问题项',
      options,
    });
  }

  /** 删除指标下的值 */
  deleteTargetValue(enterpriseId: PathValue, ids: PathValue, options?: CallOptions) {
    // Several ids have to fit into one path value: 'A,B' is sent as the single segment A%2CB.
    return this.call<unknown>('deleteTargetValue', 'POST', `${AREA}/targetValues/{ids}`, {
      path: { enterpriseId, ids },
      label: '删除指标下的值',
      options,
    });
  }

  /** 生成word文档 */
  exportWordFile(enterpriseId: PathValue, batchId: PathValue, fileType?: QueryValue, options?: CallOptions) {
    // The answer is read like the others, as text parsed into JSON, so the caller doesn't receive
    // the bytes of a file.
    return this.call<unknown>('exportWordFile', 'GET', `${AREA}/{batchId}/word`, {
      path: { enterpriseId, batchId },
      query: { fileType },
      label: '生成word文档',
      options,
    });
  }

  /** 获取指标关系表问题项 */
  getMatterLibraryTargetProblemItem(
    enterpriseId: PathValue,
    bid?: QueryValue,
    categoryId?: QueryValue,
    flags?: QueryValue,
    options?: CallOptions,
  ) {
    // Reads from the same path to which `postMatterLibraryTargetProblemItem` writes; the deletion
    // has /delete appended.
    return this.call<unknown>('getMatterLibraryTargetProblemItem', 'GET', `${AREA}/MatterLibraryTargetProblemItem`, {
      path: { enterpriseId },
      query: { bid, categoryId, flags },
      label: '获取指标关系表问题项',
      options,
    });
  }

  /** 获取一户一档区域责任单位 */
  houseArchivesAccountabilityUnit(enterpriseId: PathValue, regionId?: QueryValue, options?: CallOptions) {
    // To give `options` without a region, pass null or undefined in its place, since the arguments
    // are positional.
    return this.call<unknown>('houseArchivesAccountabilityUnit', 'GET', `${AREA}/houseArchivesAccountabilityUnit`, {
      path: { enterpriseId },
      query: { regionId },
      label: '获取一户一档区域责任单位',
      options,
    });
  }

  /** 获取一户一档实测数据 */
  houseArchivesMeasureData(enterpriseId: PathValue, regionId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('houseArchivesMeasureData', 'GET', `${AREA}/houseArchivesMeasureData`, {
      path: { enterpriseId },
      query: { regionId },
      label: '获取一户一档实测数据',
      options,
    });
  }

  /** 获取一户一档区域实测点数 */
  houseArchivesMeasureRegionPointNum(enterpriseId: PathValue, regionId?: QueryValue, batchType?: QueryValue, options?: CallOptions) {
    // Takes a `batchType` besides the region, unlike the other two houseArchives operations.
    return this.call<unknown>('houseArchivesMeasureRegionPointNum', 'GET', `${AREA}/houseArchivesMeasureRegionPointNum`, {
      path: { enterpriseId },
      query: { regionId, batchType },
      label: '获取一户一档区域实测点数',
      options,
    });
  }

  /** 查询分项扩展信息(表单数据) */
  libraryExtends(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    geomeryPointId?: QueryValue,
    options?: CallOptions,
  ) {
    // `geomeryPointId` is also the key in the URL through the shorthand, so correcting the
    // spelling would change the request.
    return this.call<object[]>('libraryExtends', 'GET', `${AREA}/libraryExtends`, {
      path: { enterpriseId },
      query: { batchType, regionId, geomeryPointId },
      label: '查询分项扩展信息(表单数据)',
      options,
    });
  }

  /** 获取质量实测数据 */
  matterTargets(enterpriseId: PathValue, bid?: QueryValue, batchType?: QueryValue, options?: CallOptions) {
    // Sends `bid` in small letters, although `queryTarget` under the same /matters path sends
    // `bId`.
    return this.call<unknown>('matterTargets', 'GET', `${AREA}/matters/matterTargets`, {
      path: { enterpriseId },
      query: { bid, batchType },
      label: '获取质量实测数据',
      options,
    });
  }

  /** 获取验收批指标详细 */
  measureReport(enterpriseId: PathValue, batchId: PathValue, regionId?: QueryValue, libraryId?: QueryValue, options?: CallOptions) {
    // The batch is the last part of the path here, not the first after /batch as in `targets` or
    // `exportWordFile`.
    return this.call<unknown>('measureReport', 'GET', `${AREA}/Region/MeasureReport/{batchId}`, {
      path: { enterpriseId, batchId },
      query: { regionId, libraryId },
      label: '获取验收批指标详细',
      options,
    });
  }

  /** 添加/修改指标关系表问题项 */
  postMatterLibraryTargetProblemItem(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    // One call both adds and changes. Nothing in the path or the query tells the two apart, so the
    // body has to.
    return this.call<unknown>('postMatterLibraryTargetProblemItem', 'POST', `${AREA}/MatterLibraryTargetProblemItem`, {
      path: { enterpriseId },
      body,
      label: '添加/修改指标关系表问题项',
      options,
    });
  }

  /** 预览word文档 */
  previewWordFile(enterpriseId: PathValue, batchId: PathValue, fileType: QueryValue, body: unknown, options?: CallOptions) {
    // Unlike `exportWordFile` this is a POST with a body, and its path ends in wordpreview. A
    // `fileType` of null is accepted and left out.
    return this.call<unknown>('previewWordFile', 'POST', `${AREA}/{batchId}/wordpreview`, {
      path: { enterpriseId, batchId },
      query: { fileType },
      body,
      label: '预览word文档',
      options,
    });
  }

  /** 获取验收批Id */
  procedureAcceptanceBatch(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    libraryid?: QueryValue,
    options?: CallOptions,
  ) {
    // The third key is sent as Libraryid, with a small i, unlike the LibraryId of other
    // operations.
    return this.call<unknown>('procedureAcceptanceBatch', 'GET', `${AREA}/procedureAcceptanceBatch`, {
      path: { enterpriseId },
      query: { BatchType: batchType, RegionId: regionId, Libraryid: libraryid },
      label: '获取验收批Id',
      options,
    });
  }

  /** 根据结果Id查询日志记录 */
  queryCoreBatchsRectifyRecord(enterpriseId: PathValue, resultId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryCoreBatchsRectifyRecord', 'GET', `${AREA}/coreBatchsRectifyRecord`, {
      path: { enterpriseId },
      query: { resultId },
      label: '根据结果Id查询日志记录',
      options,
    });
  }

  /** 获取事项的缓冲数据 */
  queryMatterBuff(enterpriseId: PathValue, batchId?: QueryValue, options?: CallOptions) {
    // The path has a capital Q where the method has a small one, so it can't be derived from the
    // method's name.
    return this.call<unknown>('queryMatterBuff', 'GET', `${AREA}/QueryMatterBuff`, {
      path: { enterpriseId },
      query: { batchId },
      label: '获取事项的缓冲数据',
      options,
    });
  }

  /** 查询某个指标各部位的测量 */
  queryTarget(enterpriseId: PathValue, bId?: QueryValue, batchType?: QueryValue, targetId?: QueryValue, options?: CallOptions) {
    // `targetValue` takes the same filters in the same order, plus a region.
    return this.call<unknown>('queryTarget', 'GET', `${AREA}/matters/queryTarget`, {
      path: { enterpriseId },
      query: { bId, batchType, targetId },
      label: '查询某个指标各部位的测量',
      options,
    });
  }

  /** 验收批结果问题整改记录提交 */
  rectifyRecordsPost(
    enterpriseId: PathValue,
    body: unknown,
    targetId?: QueryValue,
    rate?: QueryValue,
    result?: QueryValue,
    options?: CallOptions,
  ) {
    // The body stands before the filters, so that these can be omitted. `rectifyRecordsPost('E',
    // {}, null, 0)` sends '{}' to rectifyRecords?Rate=0: the null is dropped and the zero is kept.
    return this.call<unknown>('rectifyRecordsPost', 'POST', `${AREA}/rectifyRecords`, {
      path: { enterpriseId },
      query: { TargetId: targetId, Rate: rate, Result: result },
      body,
      label: '验收批结果问题整改记录提交',
      options,
    });
  }

  /** 查询区域分项指标值 */
  rlTargetValues(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    containChildRegion?: QueryValue,
    libraryId?: QueryValue,
    options?: CallOptions,
  ) {
    // `containChildRegion` has three cases: true and false are sent as words, while null leaves
    // the key out.
    return this.call<unknown>('rlTargetValues', 'GET', `${AREA}/rlTargetValues`, {
      path: { enterpriseId },
      query: { batchType, regionId, containChildRegion, libraryId },
      label: '查询区域分项指标值',
      options,
    });
  }

  /** 设置评估反馈状态 */
  setAssessmentFeedbackStatus(
    enterpriseId: PathValue,
    bid?: QueryValue,
    partnerId?: QueryValue,
    categoryId?: QueryValue,
    libraryId?: QueryValue,
    targetId?: QueryValue,
    problemItemId?: QueryValue,
    operateType?: QueryValue,
    options?: CallOptions,
  ) {
    // Changes a status through the query alone, without a body. The order of partner, category,
    // library and target differs from `deleteMatterLibraryTargetProblemItem`, so don't copy an
    // argument list from one to the other.
    return this.call<unknown>('setAssessmentFeedbackStatus', 'POST', `${AREA}/SetAssessmentFeedbackStatus`, {
      path: { enterpriseId },
      query: {
        bid,
        PartnerId: partnerId,
        CategoryId: categoryId,
        LibraryId: libraryId,
        TargetId: targetId,
        ProblemItemId: problemItemId,
        OperateType: operateType,
      },
      label: '设置评估反馈状态',
      options,
    });
  }

  /** 查询部位下的点 */
  targetValue(
    enterpriseId: PathValue,
    bId?: QueryValue,
    batchType?: QueryValue,
    targetId?: QueryValue,
    regionId?: QueryValue,
    options?: CallOptions,
  ) {
    // The singular path lies under /matters; the plural /targetValues of the next method is a
    // separate operation with other filters.
    return this.call<unknown>('targetValue', 'GET', `${AREA}/matters/targetValue`, {
      path: { enterpriseId },
      query: { bId, batchType, targetId, regionId },
      label: '查询部位下的点',
      options,
    });
  }

  /** 查询指标值 */
  targetValues(
    enterpriseId: PathValue,
    batchType?: QueryValue,
    regionId?: QueryValue,
    batchId?: QueryValue,
    matterId?: QueryValue,
    categoryId?: QueryValue,
    partnerId?: QueryValue,
    containChildRegion?: QueryValue,
    libraryId?: QueryValue,
    options?: CallOptions,
  ) {
    // `batchId` is only a filter here and comes third, after type and region, so it may be
    // missing. `deleteTargetValue` uses the same path with the ids appended.
    return this.call<MeasuredValueRecord[]>('targetValues', 'GET', `${AREA}/targetValues`, {
      path: { enterpriseId },
      query: { batchType, regionId, batchId, matterId, categoryId, partnerId, containChildRegion, libraryId },
      label: '查询指标值',
      options,
    });
  }

  /** 获取验收批指标 */
  targets(enterpriseId: PathValue, batchId: PathValue, options?: CallOptions) {
    // Here the batch is part of the path and therefore required: `targets('E', 'B')` asks for
    // /api/v2/enterprise/E/batch/B/targets.
    return this.call<unknown>('targets', 'GET', `${AREA}/{batchId}/targets`, {
      path: { enterpriseId, batchId },
      label: '获取验收批指标',
      options,
    });
  }
}
