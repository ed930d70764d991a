import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { SupervisionDisclosureRecord } from '../records/disclosure.record';
import type { EngStateRecord } from '../records/eng-state.record';
import type { EquipmentRecord } from '../records/equipment.record';
import type { StandardizationEvaluationRecord } from '../records/evaluation.record';
import type { FileRecord } from '../records/file.record';
import type { PagedResultRecord } from '../records/paged-result.record';
import type { ProjectCompanyRecord } from '../records/project.record';

const AREA = `${ENTERPRISE}/routineSupervision`;

/** State settings, disclosures, evaluations, equipment, interviews, rework approvals and work plans. */
@Injectable({ providedIn: 'root' })
export class RoutineSupervisionApi extends ApiBase {
  protected readonly className = 'RoutineSupervisionApi';

  /** 查询工程状态设置 */
  queryEngState(
    enterpriseId: PathValue,
    planId?: QueryValue,
    projectId?: QueryValue,
    projectName?: QueryValue,
    engineeringId?: QueryValue,
    status?: QueryValue,
    deptId?: QueryValue,
    stTime?: QueryValue,
    edTime?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<EngStateRecord>>('queryEngState', 'GET', `${AREA}/engState`, {
      path: { enterpriseId },
      query: {
        PlanId: planId,
        projectId,
        ProjectName: projectName,
        EngineeringId: engineeringId,
        Status: status,
        DeptId: deptId,
        StTime: stTime,
        EdTime: edTime,
        Skip: skip,
        Limit: limit,
      },
      label: '查询工程状态设置',
      options,
    });
  }

  /** 根据工程状态Id获取单条数据 */
  getEngState(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<EngStateRecord>('getEngState', 'GET', `${AREA}/engState/{id}`, {
      path: { enterpriseId, id },
      label: '根据工程状态Id获取单条数据',
      options,
    });
  }

  /** 根据工程状态Id获取单条WORD */
  getEngState_1(enterpriseId: PathValue, id: PathValue, fileType: PathValue, inform?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getEngState_1', 'GET', `${AREA}/engState/{id}/word/fileType/{fileType}`, {
      path: { enterpriseId, id, fileType },
      query: { inform },
      label: '根据工程状态Id获取单条WORD',
      options,
    });
  }

  /** 新增工程状态 */
  postEngStateSetting(enterpriseId: PathValue, body: Partial<EngStateRecord>, options?: CallOptions) {
    return this.call<unknown>('postEngStateSetting', 'POST', `${AREA}/engState`, {
      path: { enterpriseId },
      body,
      once: !body.id,
      label: '新增工程状态',
      options,
    });
  }

  /** 修改工程(包含工程内容以及提交材料) */
  putEngState(enterpriseId: PathValue, id: QueryValue, body: EngStateRecord, options?: CallOptions) {
    return this.call<unknown>('putEngState', 'POST', `${AREA}/engState/put`, {
      path: { enterpriseId },
      query: { id },
      body,
      once: !!body.postWorkFlow,
      label: '修改工程(包含工程内容以及提交材料)',
      options,
    });
  }

  /** 删除工程状态设置(包括内容以及材料) */
  delEngState(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('delEngState', 'POST', `${AREA}/engState/{id}`, {
      path: { enterpriseId, id },
      label: '删除工程状态设置(包括内容以及材料)',
      options,
    });
  }

  /** 获取监督交底列表 */
  getSupervisionDisclosure(
    enterpriseId: PathValue,
    id?: QueryValue,
    planId?: QueryValue,
    status?: QueryValue,
    stTime?: QueryValue,
    edTime?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    supervisionGroupId?: QueryValue,
    engineeringName?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<SupervisionDisclosureRecord>>('getSupervisionDisclosure', 'GET', `${AREA}/supervisionDisclosure`, {
      path: { enterpriseId },
      query: {
        Id: id,
        PlanId: planId,
        Status: status,
        StTime: stTime,
        EdTime: edTime,
        Skip: skip,
        Limit: limit,
        SupervisionGroupId: supervisionGroupId,
        EngineeringName: engineeringName,
      },
      label: '获取监督交底列表',
      options,
    });
  }

  /** 获取监督交底 PDF或DOC */
  getSupervisionDisclosureFile(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<FileRecord | null>('getSupervisionDisclosureFile', 'GET', `${AREA}/supervisionDisclosure/{id}/fileType/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '获取监督交底 PDF或DOC',
      options,
    });
  }

  /** 创建监督交底 */
  postSupervisionDisclosure(enterpriseId: PathValue, body: Partial<SupervisionDisclosureRecord>, options?: CallOptions) {
    return this.call<unknown>('postSupervisionDisclosure', 'POST', `${AREA}/supervisionDisclosure`, {
      path: { enterpriseId },
      body,
      once: !body.id,
      label: '创建监督交底',
      options,
    });
  }

  /** 修改监督交底信息 */
  patchSupervisionDisclosure(enterpriseId: PathValue, id: PathValue, body: SupervisionDisclosureRecord, options?: CallOptions) {
    return this.call<unknown>('patchSupervisionDisclosure', 'PATCH', `${AREA}/supervisionDisclosure/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改监督交底信息',
      options,
    });
  }

  /** 根据Id删除监督交底信息 */
  deleteSupervisionDisclosure(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteSupervisionDisclosure', 'POST', `${AREA}/supervisionDisclosure/{id}`, {
      path: { enterpriseId, id },
      label: '根据Id删除监督交底信息',
      options,
    });
  }

  /** 获取标准化考评列表 */
  getStandardizationEvaluation(enterpriseId: PathValue, id?: QueryValue, options?: CallOptions) {
    return this.call<StandardizationEvaluationRecord[]>('getStandardizationEvaluation', 'GET', `${AREA}/StandardizationEvaluation`, {
      path: { enterpriseId },
      query: { id },
      label: '获取标准化考评列表',
      options,
    });
  }

  /** 创建标准化考评 */
  postStandardizationEvaluation(enterpriseId: PathValue, body: Omit<StandardizationEvaluationRecord, 'id'>, options?: CallOptions) {
    return this.call<unknown>('postStandardizationEvaluation', 'POST', `${AREA}/StandardizationEvaluation`, {
      path: { enterpriseId },
      body,
      once: true,
      label: '创建标准化考评',
      options,
    });
  }

  /** 修改标准化考评 */
  patchStandardizationEvaluation(enterpriseId: PathValue, id: PathValue, body: StandardizationEvaluationRecord, options?: CallOptions) {
    return this.call<unknown>('patchStandardizationEvaluation', 'PATCH', `${AREA}/StandardizationEvaluation/{id}`, {
      path: { enterpriseId, id },
      body,
      once: !!body.postWorkFlow,
      label: '修改标准化考评',
      options,
    });
  }

  /** 根据Id删除标准化考评 */
  deleteStandardizationEvaluation(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteStandardizationEvaluation', 'POST', `${AREA}/StandardizationEvaluation/{id}`, {
      path: { enterpriseId, id },
      label: '根据Id删除标准化考评',
      options,
    });
  }

  /** 获取设备登记信息 */
  queryEquipment(enterpriseId: PathValue, engineeringId?: QueryValue, options?: CallOptions) {
    return this.call<EquipmentRecord[]>('queryEquipment', 'GET', `${AREA}/equipment`, {
      path: { enterpriseId },
      query: { engineeringId },
      label: '获取设备登记信息',
      options,
    });
  }

  /** 获取单个设备登记 */
  getEquipment(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getEquipment', 'GET', `${AREA}/equipment/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个设备登记',
      options,
    });
  }

  /** 新增设备登记以及加节单位 */
  postEquipment(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postEquipment', 'POST', `${AREA}/equipment`, {
      path: { enterpriseId },
      body,
      label: '新增设备登记以及加节单位',
      options,
    });
  }

  /** 上传设备信息(APP) */
  patchEquipment(enterpriseId: PathValue, engineeringId: PathValue, body: EquipmentRecord[], options?: CallOptions) {
    return this.call<unknown>('patchEquipment', 'POST', `${AREA}/equipment/{engineeringId}`, {
      path: { enterpriseId, engineeringId },
      body,
      label: '上传设备信息(APP)',
      options,
    });
  }

  /** 修改设备登记以及顶升加节单位信息(PC) */
  putEquipment(enterpriseId: PathValue, id: QueryValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putEquipment', 'POST', `${AREA}/equipment/put`, {
      path: { enterpriseId },
      query: { id },
      body,
      label: '修改设备登记以及顶升加节单位信息(PC)',
      options,
    });
  }

  /** 删除设备登记信息 */
  delEquipment(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('delEquipment', 'POST', `${AREA}/equipment/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除设备登记信息',
      options,
    });
  }

  /** 获取约谈记录数据 */
  queryInterview(
    enterpriseId: PathValue,
    limit?: QueryValue,
    skip?: QueryValue,
    planId?: QueryValue,
    projectId?: QueryValue,
    engineeringId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryInterview', 'GET', `${AREA}/interview`, {
      path: { enterpriseId },
      query: { Limit: limit, Skip: skip, planId, projectId, engineeringId },
      label: '获取约谈记录数据',
      options,
    });
  }

  /** 根据约谈记录Id获取记录数据 */
  getInterview(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getInterview', 'GET', `${AREA}/interview/{id}`, {
      path: { enterpriseId, id },
      label: '根据约谈记录Id获取记录数据',
      options,
    });
  }

  /** 根据约谈记录Id导出文档 */
  getInterviewWord(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<unknown>('getInterviewWord', 'GET', `${AREA}/interview/{id}/word/fileType/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '根据约谈记录Id导出文档',
      options,
    });
  }

  /** 新增约谈记录以及被约谈单位信息 */
  postInterview(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postInterview', 'POST', `${AREA}/interview`, {
      path: { enterpriseId },
      body,
      label: '新增约谈记录以及被约谈单位信息',
      options,
    });
  }

  /** 修改约谈记录对象以及约谈单位 */
  putInterview(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putInterview', 'POST', `${AREA}/interview/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改约谈记录对象以及约谈单位',
      options,
    });
  }

  /** 删除约谈记录对象以及约谈单位 */
  delInterview(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('delInterview', 'POST', `${AREA}/interview/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除约谈记录对象以及约谈单位',
      options,
    });
  }

  /** 获取复工审批 */
  getReviewApprovalList(
    enterpriseId: PathValue,
    id?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    status?: QueryValue,
    key?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getReviewApprovalList', 'GET', `${AREA}/ReWork/GetReviewApprovalList`, {
      path: { enterpriseId },
      query: { Id: id, Skip: skip, Limit: limit, Status: status, Key: key },
      label: '获取复工审批',
      options,
    });
  }

  /** 导出复工审批 PDF或DOC */
  getReviewApprovalFile(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<unknown>('getReviewApprovalFile', 'GET', `${AREA}/ReWork/GetReviewApprovalFile/{id}/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '导出复工审批 PDF或DOC',
      options,
    });
  }

  /** 添加/修改 复工审批 */
  postReviewApproval(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postReviewApproval', 'POST', `${AREA}/ReWork/PostReviewApproval`, {
      path: { enterpriseId },
      body,
      label: '添加/修改 复工审批',
      options,
    });
  }

  /** 删除复工审批 */
  deleteReviewApproval(enterpriseId: PathValue, id: PathValue, creatorUserId: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteReviewApproval', 'POST', `${AREA}/ReWork/DeleteReviewApproval/{id}/{creatorUserId}`, {
      path: { enterpriseId, id, creatorUserId },
      label: '删除复工审批',
      options,
    });
  }

  /** 获取复工通知 */
  getReviewNoticeList(
    enterpriseId: PathValue,
    id?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    status?: QueryValue,
    key?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getReviewNoticeList', 'GET', `${AREA}/ReWork/GetReviewNoticeList`, {
      path: { enterpriseId },
      query: { Id: id, Skip: skip, Limit: limit, Status: status, Key: key },
      label: '获取复工通知',
      options,
    });
  }

  /** 导出复工通知 PDF或DOC */
  getReviewNoticeFile(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<unknown>('getReviewNoticeFile', 'GET', `${AREA}/ReWork/GetReviewNoticeFile/{id}/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '导出复工通知 PDF或DOC',
      options,
    });
  }

  /** 添加/修改 复工通知 */
  postReviewNotice(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postReviewNotice', 'POST', `${AREA}/ReWork/PostReviewNotice`, {
      path: { enterpriseId },
      body,
      label: '添加/修改 复工通知',
      options,
    });
  }

  /** 删除复工通知 */
  deleteReviewNotice(enterpriseId: PathValue, id: PathValue, creatorUserId: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteReviewNotice', 'POST', `${AREA}/ReWork/DeleteReviewNotice/{id}/{creatorUserId}`, {
      path: { enterpriseId, id, creatorUserId },
      label: '删除复工通知',
      options,
    });
  }

  /** 获取监督工作计划书 */
  getWorkPlanList(
    enterpriseId: PathValue,
    status?: QueryValue,
    engineeringId?: QueryValue,
    limit?: QueryValue,
    skip?: QueryValue,
    keyWord?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getWorkPlanList', 'GET', `${AREA}/WorkPlan`, {
      path: { enterpriseId },
      query: { Status: status, EngineeringId: engineeringId, Limit: limit, Skip: skip, KeyWord: keyWord },
      label: '获取监督工作计划书',
      options,
    });
  }

  /** 获取单个监督工作计划书 */
  getWorkPlan(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getWorkPlan', 'GET', `${AREA}/WorkPlan/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个监督工作计划书',
      options,
    });
  }

  /** 获取单个监督工作计划书(导出Word) */
  getWorkPlanWord(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getWorkPlanWord', 'GET', `${AREA}/WorkPlan/{id}/word`, {
      path: { enterpriseId, id },
      label: '获取单个监督工作计划书(导出Word)',
      options,
    });
  }

  /** 添加监督工作计划书 */
  postWorkPlan(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postWorkPlan', 'POST', `${AREA}/WorkPlan`, {
      path: { enterpriseId },
      body,
      label: '添加监督工作计划书',
      options,
    });
  }

  /** 修改监督工作计划书 */
  patchWorkPlan(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patchWorkPlan', 'PATCH', `${AREA}/WorkPlan/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改监督工作计划书',
      options,
    });
  }

  /** 删除监督工作计划书 */
  deleteWorkPlan(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteWorkPlan', 'POST', `${AREA}/WorkPlan/{id}`, {
      path: { enterpriseId, id },
      label: '删除监督工作计划书',
      options,
    });
  }

  /** 获取监督存档单位人员信息 */
  supervisionShip(enterpriseId: PathValue, planId?: QueryValue, options?: CallOptions) {
    return this.call<ProjectCompanyRecord[]>('supervisionShip', 'GET', `${AREA}/WorkPlan/SupervisionShip`, {
      path: { enterpriseId },
      query: { planId },
      label: '获取监督存档单位人员信息',
      options,
    });
  }
}
