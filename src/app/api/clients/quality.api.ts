import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/quality`;

/** Quality index, scores and safe days. */
@Injectable({ providedIn: 'root' })
export class QualityApi extends ApiBase {
  protected readonly className = 'QualityApi';

  /** 获取公司 */
  avgScore(enterpriseId: PathValue, regionId?: QueryValue, isQualityIndex?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('avgScore', 'GET', `${AREA}/avgScore`, {
      path: { enterpriseId },
      query: { regionId, IsQualityIndex: isQualityIndex },
      label: '获取公司',
      options,
    });
  }

  /** 获取质量指数历史数据 */
  history(enterpriseId: PathValue, regionId: PathValue, regionType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('history', 'GET', `${AREA}/region/{regionId}`, {
      path: { enterpriseId, regionId },
      query: { regionType },
      label: '获取质量指数历史数据',
      options,
    });
  }

  /** 创建质量指数 */
  qualityPost(enterpriseId: PathValue, body: unknown, versionId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('qualityPost', 'POST', AREA, {
      path: { enterpriseId },
      query: { versionId },
      body,
      label: '创建质量指数',
      options,
    });
  }

  /** 获取质量指数数据 */
  query(enterpriseId: PathValue, regionType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('query', 'GET', AREA, { path: { enterpriseId }, query: { regionType }, label: '获取质量指数数据', options });
  }

  /** 获取天数 */
  queryDays(enterpriseId: PathValue, regionId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryDays', 'GET', `${AREA}/safedays/queryDays`, {
      path: { enterpriseId },
      query: { regionId },
      label: '获取天数',
      options,
    });
  }

  /** 查询安全天数数据 */
  querySafedays(enterpriseId: PathValue, type?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('querySafedays', 'GET', `${AREA}/safedays`, {
      path: { enterpriseId },
      query: { type },
      label: '查询安全天数数据',
      options,
    });
  }

  /** 获取区域形象进度得分数据 */
  regionScore(enterpriseId: PathValue, regionId: PathValue, options?: CallOptions) {
    return this.call<unknown>('regionScore', 'GET', `${AREA}/region/{regionId}/score`, {
      path: { enterpriseId, regionId },
      label: '获取区域形象进度得分数据',
      options,
    });
  }

  /** 获取操作记录 */
  safedaysHistory(enterpriseId: PathValue, regionId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('safedaysHistory', 'GET', `${AREA}/safedays/safedaysHistory`, {
      path: { enterpriseId },
      query: { regionId },
      label: '获取操作记录',
      options,
    });
  }

  /** 设置计时时间 */
  safedaysPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('safedaysPost', 'POST', `${AREA}/safedays`, { path: { enterpriseId }, body, label: '设置计时时间', options });
  }

  /** 查询公司下的的每个系数平均分 */
  score(enterpriseId: PathValue, regionId: PathValue, options?: CallOptions) {
    return this.call<unknown>('score', 'GET', `${AREA}/enterprises/{regionId}/score`, {
      path: { enterpriseId, regionId },
      label: '查询公司下的的每个系数平均分',
      options,
    });
  }

  /** 获取该企业下历史记录版本数据 */
  version(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('version', 'GET', `${AREA}/version`, {
      path: { enterpriseId },
      label: '获取该企业下历史记录版本数据',
      options,
    });
  }
}
