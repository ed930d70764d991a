import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/Business`;

/** Administrative penalties and notices. */
@Injectable({ providedIn: 'root' })
export class BusinessPunishApi extends ApiBase {
  protected readonly className = 'BusinessPunishApi';

  /** 删除公告通知 */
  deleteNoticeBulletin(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteNoticeBulletin', 'POST', `${AREA}/Notice/{id}`, {
      path: { enterpriseId, id },
      label: '删除公告通知',
      options,
    });
  }

  /** 删除行政惩罚 */
  deletePunish(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deletePunish', 'POST', `${AREA}/Punish/{id}`, {
      path: { enterpriseId, id },
      label: '删除行政惩罚',
      options,
    });
  }

  /** 检查编号是否存在 */
  existsPunishCode(enterpriseId: PathValue, id?: QueryValue, code?: QueryValue, type?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('existsPunishCode', 'GET', `${AREA}/Punish/ExistsPunishCode`, {
      path: { enterpriseId },
      query: { id, code, type },
      label: '检查编号是否存在',
      options,
    });
  }

  /** 获取单个行政惩罚 */
  getPunish(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getPunish', 'GET', `${AREA}/Punish/{id}`, {
      path: { enterpriseId, id },
      label: '获取单个行政惩罚',
      options,
    });
  }

  /** 获取行政惩罚 */
  getPunishList(
    enterpriseId: PathValue,
    limit?: QueryValue,
    skip?: QueryValue,
    type?: QueryValue,
    keys?: QueryValue,
    checkInsert?: QueryValue,
    teamId?: QueryValue,
    outType?: QueryValue,
    outDay?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getPunishList', 'GET', `${AREA}/Punish`, {
      path: { enterpriseId },
      query: {
        Limit: limit,
        Skip: skip,
        Type: type,
        Keys: keys,
        CheckInsert: checkInsert,
        TeamId: teamId,
        OutType: outType,
        OutDay: outDay,
      },
      label: '获取行政惩罚',
      options,
    });
  }

  /** 获取单个材料移送表(导出Word) */
  getPunishMaterialWord(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getPunishMaterialWord', 'GET', `${AREA}/Punish/{id}/material/word`, {
      path: { enterpriseId, id },
      label: '获取单个材料移送表(导出Word)',
      options,
    });
  }

  /** 获取单个行政惩罚(导出Word) */
  getPunishWord(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getPunishWord', 'GET', `${AREA}/Punish/{id}/word`, {
      path: { enterpriseId, id },
      label: '获取单个行政惩罚(导出Word)',
      options,
    });
  }

  /** 获取通知公告 */
  noticeBulletin(
    enterpriseId: PathValue,
    id?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    keyWord?: QueryValue,
    userId?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('noticeBulletin', 'GET', `${AREA}/Notice`, {
      path: { enterpriseId },
      query: { Id: id, Skip: skip, Limit: limit, KeyWord: keyWord, UserId: userId },
      label: '获取通知公告',
      options,
    });
  }

  /** 修改行政惩罚 */
  patchPunish(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patchPunish', 'PATCH', `${AREA}/Punish/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改行政惩罚',
      options,
    });
  }

  /** 添加公告通知 */
  postNoticeBulletin(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postNoticeBulletin', 'POST', `${AREA}/Notice`, {
      path: { enterpriseId },
      body,
      label: '添加公告通知',
      options,
    });
  }

  /** 添加行政惩罚 */
  postPunish(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postPunish', 'POST', `${AREA}/Punish`, { path: { enterpriseId }, body, label: '添加行政惩罚', options });
  }

  /** 查询处罚模块台账报表 */
  punishReport(
    enterpriseId: PathValue,
    engineeringName?: QueryValue,
    lawSupervisionGroupIds?: QueryValue,
    registDateBegin?: QueryValue,
    registDateEnd?: QueryValue,
    advanceNoticeSignForDateBegin?: QueryValue,
    advanceNoticeSignForDateEnd?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('punishReport', 'GET', `${AREA}/Punish/PunishReport`, {
      path: { enterpriseId },
      query: {
        EngineeringName: engineeringName,
        LawSupervisionGroupIds: lawSupervisionGroupIds,
        RegistDateBegin: registDateBegin,
        RegistDateEnd: registDateEnd,
        AdvanceNoticeSignForDateBegin: advanceNoticeSignForDateBegin,
        AdvanceNoticeSignForDateEnd: advanceNoticeSignForDateEnd,
      },
      label: '查询处罚模块台账报表',
      options,
    });
  }

  /** 更新是否超期处理数据 */
  updateOutPunish(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('updateOutPunish', 'POST', `${AREA}/Punish/UpdateOutPunish`, {
      path: { enterpriseId },
      label: '更新是否超期处理数据',
      options,
    });
  }
}
