import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type PathValue, type QueryValue } from '../api-base';

const AREA = '/api/v2/etpr';

/** Report forms that enterprises fill in, the tasks that ask for them, and notices. */
@Injectable({ providedIn: 'root' })
export class EnterpriseReportApi extends ApiBase {
  protected readonly className = 'EnterpriseReportApi';

  /** 添加字段 */
  addField(tableId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('addField', 'POST', `${AREA}/table/addField/{tableId}`, {
      path: { tableId },
      body,
      label: '添加字段',
      options,
    });
  }

  /** 添加表单 */
  addTable(body: unknown, options?: CallOptions) {
    return this.call<unknown>('addTable', 'POST', `${AREA}/table/addTable`, { body, label: '添加表单', options });
  }

  /** 删除公告 */
  deleteNotice(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteNotice', 'GET', `${AREA}/notice/{id}/deleteNotice`, { path: { id }, label: '删除公告', options });
  }

  /** 获取单个公告详情 */
  getNotice(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getNotice', 'GET', `${AREA}/notice/{id}`, { path: { id }, label: '获取单个公告详情', options });
  }

  /** 获取已阅读公告的工程用户 */
  getNoticeEngineeringUserList(id: PathValue, engineeringId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getNoticeEngineeringUserList', 'GET', `${AREA}/notice/{id}/GetNoticeEngineeringUserList`, {
      path: { id },
      query: { EngineeringId: engineeringId },
      label: '获取已阅读公告的工程用户',
      options,
    });
  }

  /** 获取通知公告列表 */
  getNoticeList(
    title?: QueryValue,
    state?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    startTime?: QueryValue,
    endTime?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getNoticeList', 'GET', `${AREA}/notice`, {
      query: { Title: title, State: state, Skip: skip, Limit: limit, StartTime: startTime, EndTime: endTime },
      label: '获取通知公告列表',
      options,
    });
  }

  /** 获取已阅读公告的工程列表 */
  getNoticeReadList(
    id: PathValue,
    engineeringName?: QueryValue,
    companyReadType?: QueryValue,
    notCompanyReadType?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getNoticeReadList', 'GET', `${AREA}/notice/{id}/GetNoticeEngineeringList`, {
      path: { id },
      query: { engineeringName, CompanyReadType: companyReadType, NotCompanyReadType: notCompanyReadType, Skip: skip, Limit: limit },
      label: '获取已阅读公告的工程列表',
      options,
    });
  }

  /** 企业用户获取已读和未读公告列表 */
  getNoticeUserRoleList(
    title?: QueryValue,
    engineeringId?: QueryValue,
    userId?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getNoticeUserRoleList', 'GET', `${AREA}/notice/GetNoticeUserRoleList`, {
      query: { Title: title, EngineeringId: engineeringId, userId, Skip: skip, Limit: limit },
      label: '企业用户获取已读和未读公告列表',
      options,
    });
  }

  /** 提交数据 */
  inputCommit(body: unknown, options?: CallOptions) {
    return this.call<unknown>('inputCommit', 'POST', `${AREA}/input/commit`, { body, label: '提交数据', options });
  }

  /** 获取录入批次 */
  inputGetBatch(taskId?: QueryValue, tableId?: QueryValue, pid?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('inputGetBatch', 'GET', `${AREA}/input/getBatch`, {
      query: { taskId, tableId, pid },
      label: '获取录入批次',
      options,
    });
  }

  /** 获取表单历史记录 */
  inputGetBeforeCommits(tableId?: QueryValue, pid?: QueryValue, taskId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('inputGetBeforeCommits', 'GET', `${AREA}/input/getBeforeCommits`, {
      query: { tableId, pid, taskId },
      label: '获取表单历史记录',
      options,
    });
  }

  inputGetData(batchId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('inputGetData', 'GET', `${AREA}/input/getData`, { query: { batchId }, options });
  }

  /** 获取上报任务 */
  inputGetReportTable(
    role?: QueryValue,
    pid?: QueryValue,
    type?: QueryValue,
    status?: QueryValue,
    taskName?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('inputGetReportTable', 'GET', `${AREA}/input/getReportTable`, {
      query: { Role: role, Pid: pid, Type: type, Status: status, TaskName: taskName },
      label: '获取上报任务',
      options,
    });
  }

  /** 企业录入基础数据报表 */
  lrjcsj(
    projectType?: QueryValue,
    status?: QueryValue,
    startTime?: QueryValue,
    endTime?: QueryValue,
    projects?: QueryValue,
    tableId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('lrjcsj', 'GET', `${AREA}/statistic/lrjcsj`, {
      query: { ProjectType: projectType, Status: status, StartTime: startTime, EndTime: endTime, Projects: projects, TableId: tableId },
      label: '企业录入基础数据报表',
      options,
    });
  }

  /** 企业录入数据自定义报表 */
  lrzdy(body: unknown, options?: CallOptions) {
    return this.call<unknown>('lrzdy', 'POST', `${AREA}/statistic/lrzdy`, { body, label: '企业录入数据自定义报表', options });
  }

  /** 提交通知公告 */
  post(body: unknown, options?: CallOptions) {
    return this.call<unknown>('post', 'POST', `${AREA}/notice`, { body, label: '提交通知公告', options });
  }

  /** 用户阅读通知公告 */
  postUserRead(id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postUserRead', 'POST', `${AREA}/notice/{id}/postUserRead`, {
      path: { id },
      body,
      label: '用户阅读通知公告',
      options,
    });
  }

  /** 施工安全监理周报台账 */
  sgaqjlzbtz(
    tableId?: QueryValue,
    startTime?: QueryValue,
    endTime?: QueryValue,
    projects?: QueryValue,
    jdzs?: QueryValue,
    projectType?: QueryValue,
    status?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('sgaqjlzbtz', 'GET', `${AREA}/statistic/sgaqjlzbtz`, {
      query: {
        TableId: tableId,
        StartTime: startTime,
        EndTime: endTime,
        Projects: projects,
        JDZs: jdzs,
        ProjectType: projectType,
        Status: status,
        Skip: skip,
        Limit: limit,
      },
      label: '施工安全监理周报台账',
      options,
    });
  }

  /** 删除表单 */
  tableDelete(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('tableDelete', 'POST', `${AREA}/table/{id}/delete`, { path: { id }, label: '删除表单', options });
  }

  tableGetDetail(id?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('tableGetDetail', 'GET', `${AREA}/table/getDetail`, { query: { id }, options });
  }

  /** 获取表单列表 */
  tableGetList(options?: CallOptions) {
    return this.call<unknown>('tableGetList', 'GET', `${AREA}/table/getList`, { label: '获取表单列表', options });
  }

  /** 新建任务 */
  taskAdd(body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskAdd', 'POST', `${AREA}/task/add`, { body, label: '新建任务', options });
  }

  /** 获取任务信息 */
  taskGetDetail(id?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('taskGetDetail', 'GET', `${AREA}/task/getDetail`, { query: { id }, label: '获取任务信息', options });
  }

  /** 获取任务列表 */
  taskGetList(options?: CallOptions) {
    return this.call<unknown>('taskGetList', 'GET', `${AREA}/task/getList`, { label: '获取任务列表', options });
  }

  /** 结束任务 */
  taskStop(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('taskStop', 'POST', `${AREA}/task/stop/{id}/delete`, { path: { id }, label: '结束任务', options });
  }

  /** 结束所有已到结束日期的任务 */
  taskStopAll(options?: CallOptions) {
    return this.call<unknown>('taskStopAll', 'GET', `${AREA}/task/stopAll`, { label: '结束所有已到结束日期的任务', options });
  }

  /** 修改任务 */
  taskUpdate(body: unknown, options?: CallOptions) {
    return this.call<unknown>('taskUpdate', 'POST', `${AREA}/task/update`, { body, label: '修改任务', options });
  }

  /** 获取最新上报数据 */
  tzzxsbsj(
    projectType?: QueryValue,
    status?: QueryValue,
    tableId?: QueryValue,
    jdzs?: QueryValue,
    projects?: QueryValue,
    taskId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('tzzxsbsj', 'GET', `${AREA}/statistic/tzzxsbsj`, {
      query: { ProjectType: projectType, Status: status, TableId: tableId, JDZs: jdzs, Projects: projects, TaskId: taskId },
      label: '获取最新上报数据',
      options,
    });
  }

  /** 更新字段 */
  updateField(body: unknown, options?: CallOptions) {
    return this.call<unknown>('updateField', 'POST', `${AREA}/table/updateField`, { body, label: '更新字段', options });
  }

  /** 更新表单 */
  updateTable(body: unknown, options?: CallOptions) {
    return this.call<unknown>('updateTable', 'POST', `${AREA}/table/updateTable`, { body, label: '更新表单', options });
  }

  /** 应急响应计划统计报表 */
  yjxyjh(
    projectType?: QueryValue,
    status?: QueryValue,
    tableId?: QueryValue,
    jdzs?: QueryValue,
    projects?: QueryValue,
    types?: QueryValue,
    typeField?: QueryValue,
    skipFields?: QueryValue,
    taskId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('yjxyjh', 'GET', `${AREA}/statistic/yjxyjh`, {
      query: {
        ProjectType: projectType,
        Status: status,
        TableId: tableId,
        JDZs: jdzs,
        Projects: projects,
        Types: types,
        TypeField: typeField,
        skipFields,
        TaskId: taskId,
      },
      label: '应急响应计划统计报表',
      options,
    });
  }

  /** 应急响应计划台账统计报表  ------------------------  最后一行为合计 */
  yjxyjhtz(
    projectType?: QueryValue,
    status?: QueryValue,
    tableId?: QueryValue,
    jdzs?: QueryValue,
    projects?: QueryValue,
    types?: QueryValue,
    typeField?: QueryValue,
    skipFields?: QueryValue,
    taskId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('yjxyjhtz', 'GET', `${AREA}/statistic/yjxyjhtz`, {
      query: {
        ProjectType: projectType,
        Status: status,
        TableId: tableId,
        JDZs: jdzs,
        Projects: projects,
        Types: types,
        TypeField: typeField,
        skipFields,
        TaskId: taskId,
      },
      label: '应急响应计划台账统计报表  ------------------------  最后一行为合计',
      options,
    });
  }
}
