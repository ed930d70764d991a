import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type PathValue, type QueryValue } from '../api-base';
import type { MessageRecord } from '../records/message.record';
import type { PagedResultRecord } from '../records/paged-result.record';

const AREA = '/api/v2/push';

/** Messages to the user, bound devices and message templates. */
@Injectable({ providedIn: 'root' })
export class PushApi extends ApiBase {
  protected readonly className = 'PushApi';

  /** 标志全部信息为已读 */
  checkAllMessage(options?: CallOptions) {
    return this.call<unknown>('checkAllMessage', 'PATCH', `${AREA}/Message/CheckAll`, { label: '标志全部信息为已读', options });
  }

  /** 标志已读信息 */
  checkMessage(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('checkMessage', 'PATCH', `${AREA}/Message/{id}/Check`, { path: { id }, label: '标志已读信息', options });
  }

  /** 清空消息 */
  clearMessage(options?: CallOptions) {
    return this.call<unknown>('clearMessage', 'POST', `${AREA}/Message/Clear`, { label: '清空消息', options });
  }

  /** 删除绑定 */
  deleteDevice(alias?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('deleteDevice', 'DELETE', `${AREA}/Device`, { query: { alias }, label: '删除绑定', options });
  }

  /** 删除消息 */
  deleteMessage(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('deleteMessage', 'DELETE', `${AREA}/Message/{id}`, { path: { id }, label: '删除消息', options });
  }

  /** 删除消息范围 */
  deleteSceneMessage(body: { start: Date; end: Date }, options?: CallOptions) {
    return this.call<unknown>('deleteSceneMessage', 'DELETE', `${AREA}/Message/Scene`, { body, label: '删除消息范围', options });
  }

  /** 获取全部 */
  getDevice(alias?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getDevice', 'GET', `${AREA}/Device`, { query: { alias }, label: '获取全部', options });
  }

  /** 获取单个 */
  getDeviceById(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getDeviceById', 'GET', `${AREA}/Device/{id}`, { path: { id }, label: '获取单个', options });
  }

  /** 获取单个 */
  getMessageById(id: PathValue, bid?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getMessageById', 'GET', `${AREA}/Message/{id}`, {
      path: { id },
      query: { bid },
      label: '获取单个',
      options,
    });
  }

  /** 获取全部 */
  getMessages(
    checked?: QueryValue,
    bid?: QueryValue,
    businessType?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<MessageRecord>>('getMessages', 'GET', `${AREA}/Message`, {
      query: { Checked: checked, Bid: bid, BusinessType: businessType, Skip: skip, Limit: limit },
      label: '获取全部',
      options,
    });
  }

  /** 获取消息通知模板列表 */
  getTemplate(skip?: QueryValue, limit?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getTemplate', 'GET', `${AREA}/MessageTemplate`, {
      query: { Skip: skip, Limit: limit },
      label: '获取消息通知模板列表',
      options,
    });
  }

  /** 获取指定消息通知模板 */
  getTemplateById(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('getTemplateById', 'GET', `${AREA}/MessageTemplate/{id}`, {
      path: { id },
      label: '获取指定消息通知模板',
      options,
    });
  }

  jpushDemo(options?: CallOptions) {
    return this.call<unknown>('jpushDemo', 'GET', `${AREA}/Message/jpushDemo`, { options });
  }

  /** 修改消息通知模板 */
  putTemplate(id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('putTemplate', 'PUT', `${AREA}/MessageTemplate/{id}`, {
      path: { id },
      body,
      label: '修改消息通知模板',
      options,
    });
  }

  /** 发送信息 */
  sendMessage(body: unknown, options?: CallOptions) {
    return this.call<unknown>('sendMessage', 'POST', `${AREA}/Message`, { body, label: '发送信息', options });
  }
}
