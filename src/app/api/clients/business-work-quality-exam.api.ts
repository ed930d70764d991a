import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/Business/WorkQualityExam`;

/** Examinations of the quality of supervision work. */
@Injectable({ providedIn: 'root' })
export class BusinessWorkQualityExamApi extends ApiBase {
  protected readonly className = 'BusinessWorkQualityExamApi';

  /** 获取基础的工作质量监督 */
  baseChecItem(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('baseChecItem', 'GET', `${AREA}/BaseChecItem`, {
      path: { enterpriseId },
      label: '获取基础的工作质量监督',
      options,
    });
  }

  /** 删除工作质量监督 */
  deleteWorkQualityExam(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteWorkQualityExam', 'POST', `${AREA}/{id}`, {
      path: { enterpriseId, id },
      label: '删除工作质量监督',
      options,
    });
  }

  /** 删除工作质量监督综合考核 */
  deleteWorkQualityExamAssess(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteWorkQualityExamAssess', 'POST', `${AREA}/Assess/{id}`, {
      path: { enterpriseId, id },
      label: '删除工作质量监督综合考核',
      options,
    });
  }

  /** 删除工作质量监督通知 */
  deleteWorkQualityExamNotice(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteWorkQualityExamNotice', 'POST', `${AREA}/Notice/{id}`, {
      path: { enterpriseId, id },
      label: '删除工作质量监督通知',
      options,
    });
  }

  /** 获取不合格整改与通知（WORD） */
  getWord(enterpriseId: PathValue, id: PathValue, fileType: PathValue, options?: CallOptions) {
    return this.call<unknown>('getWord', 'GET', `${AREA}/Notice/{id}/word/fileType/{fileType}`, {
      path: { enterpriseId, id, fileType },
      label: '获取不合格整改与通知（WORD）',
      options,
    });
  }

  /** 获取单个工作质量监督 */
  getWorkQualityExam(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getWorkQualityExam', 'GET', `${AREA}/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个工作质量监督',
      options,
    });
  }

  /** 获取单个工作质量监督综合考核 */
  getWorkQualityExamAssess(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getWorkQualityExamAssess', 'GET', `${AREA}/Assess/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个工作质量监督综合考核',
      options,
    });
  }

  /** 获取工作质量监督综合考核 */
  getWorkQualityExamAssessList(enterpriseId: PathValue, limit?: QueryValue, skip?: QueryValue, keys?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getWorkQualityExamAssessList', 'GET', `${AREA}/Assess`, {
      path: { enterpriseId },
      query: { Limit: limit, Skip: skip, Keys: keys },
      label: '获取工作质量监督综合考核',
      options,
    });
  }

  /** 获取工作质量监督（检查） */
  getWorkQualityExamCheck(enterpriseId: PathValue, input?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getWorkQualityExamCheck', 'GET', `${AREA}/check`, {
      path: { enterpriseId },
      query: { input },
      label: '获取工作质量监督（检查）',
      options,
    });
  }

  /** 获取工作质量监督 */
  getWorkQualityExamList(
    enterpriseId: PathValue,
    limit?: QueryValue,
    skip?: QueryValue,
    type?: QueryValue,
    keys?: QueryValue,
    checkInsert?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getWorkQualityExamList', 'GET', AREA, {
      path: { enterpriseId },
      query: { Limit: limit, Skip: skip, Type: type, Keys: keys, CheckInsert: checkInsert },
      label: '获取工作质量监督',
      options,
    });
  }

  /** 获取单个工作质量监督通知 */
  getWorkQualityExamNotice(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getWorkQualityExamNotice', 'GET', `${AREA}/Notice/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个工作质量监督通知',
      options,
    });
  }

  /** 获取工作质量监督通知 */
  getWorkQualityExamNoticeList(
    enterpriseId: PathValue,
    limit?: QueryValue,
    skip?: QueryValue,
    type?: QueryValue,
    keys?: QueryValue,
    checkInsert?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getWorkQualityExamNoticeList', 'GET', `${AREA}/Notice`, {
      path: { enterpriseId },
      query: { Limit: limit, Skip: skip, Type: type, Keys: keys, CheckInsert: checkInsert },
      label: '获取工作质量监督通知',
      options,
    });
  }

  /** 获取单个工作质量监督(Word) */
  getWorkQualityExamWord(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getWorkQualityExamWord', 'GET', `${AREA}/{id}/word`, {
      path: { enterpriseId, id },
      label: '获取单个工作质量监督(Word)',
      options,
    });
  }

  /** 修改工作质量监督 */
  patchWorkQualityExam(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patchWorkQualityExam', 'PATCH', `${AREA}/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改工作质量监督',
      options,
    });
  }

  /** 修改工作质量监督综合考核 */
  patchWorkQualityExamAssess(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patchWorkQualityExamAssess', 'PATCH', `${AREA}/Assess/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改工作质量监督综合考核',
      options,
    });
  }

  /** 修改工作质量监督通知 */
  patchWorkQualityExamNotice(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patchWorkQualityExamNotice', 'PATCH', `${AREA}/Notice/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改工作质量监督通知',
      options,
    });
  }

  /** 添加工作质量监督 */
  postWorkQualityExam(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postWorkQualityExam', 'POST', AREA, { path: { enterpriseId }, body, label: '添加工作质量监督', options });
  }

  /** 添加工作质量监督综合考核 */
  postWorkQualityExamAssess(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postWorkQualityExamAssess', 'POST', `${AREA}/Assess`, {
      path: { enterpriseId },
      body,
      label: '添加工作质量监督综合考核',
      options,
    });
  }

  /** 添加工作质量监督通知 */
  postWorkQualityExamNotice(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postWorkQualityExamNotice', 'POST', `${AREA}/Notice`, {
      path: { enterpriseId },
      body,
      label: '添加工作质量监督通知',
      options,
    });
  }
}
