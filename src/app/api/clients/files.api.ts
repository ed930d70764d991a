import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type PathValue, type QueryValue } from '../api-base';
import type { FileRecord } from '../records/file.record';

const AREA = '/api/v2/files';

/** The file store: photos, PDFs, drawings and attachments, found by their group. */
@Injectable({ providedIn: 'root' })
export class FilesApi extends ApiBase {
  protected readonly className = 'FilesApi';

  /** 删除文件 */
  _delete(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('_delete', 'POST', `${AREA}/{id}`, { path: { id }, label: '删除文件', options });
  }

  /** 根据uniqueId获取的文件 */
  content(uniqueId: PathValue, fileName?: QueryValue, outFormat?: QueryValue, size?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('content', 'GET', `${AREA}/{uniqueId}/content`, {
      path: { uniqueId },
      query: { fileName, outFormat, size },
      label: '根据uniqueId获取的文件',
      options,
    });
  }

  /** 根据uniqueId获取的文件 */
  content_1(uniqueId: PathValue, fileName: PathValue, outFormat?: QueryValue, size?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('content_1', 'GET', `${AREA}/{uniqueId}/content/{fileName}`, {
      path: { uniqueId, fileName },
      query: { outFormat, size },
      label: '根据uniqueId获取的文件',
      options,
    });
  }

  /** 获取图片文件切片后的原图 */
  content_2(uniqueId: PathValue, size?: QueryValue, flag?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('content_2', 'GET', `${AREA}/{uniqueId}/content/tile.png`, {
      path: { uniqueId },
      query: { size, flag },
      label: '获取图片文件切片后的原图',
      options,
    });
  }

  /** 获取图片文件切片 */
  content_3(uniqueId: PathValue, x: PathValue, y: PathValue, z: PathValue, size?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('content_3', 'GET', `${AREA}/{uniqueId}/content/tile/{x}/{y}/{z}`, {
      path: { uniqueId, x, y, z },
      query: { size },
      label: '获取图片文件切片',
      options,
    });
  }

  /** 获取图片文件切片 */
  content_4(uniqueId: PathValue, x: PathValue, y: PathValue, z: PathValue, size?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('content_4', 'GET', `${AREA}/{uniqueId}/content/tile/{x}/{y}/{z}.png`, {
      path: { uniqueId, x, y, z },
      query: { size },
      label: '获取图片文件切片',
      options,
    });
  }

  /** 复制文件根据文件组 */
  copy(body: unknown, startWith?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('copy', 'POST', `${AREA}/copy`, { query: { startWith }, body, label: '复制文件根据文件组', options });
  }

  /** 获取指定Id的信息 */
  get(id: PathValue, options?: CallOptions) {
    return this.call<FileRecord>('get', 'GET', `${AREA}/{id}`, { path: { id }, label: '获取指定Id的信息', options });
  }

  /** 生成二维码 */
  get_5(size?: QueryValue, content?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('get_5', 'GET', `${AREA}/QrCoder`, { query: { size, content }, label: '生成二维码', options });
  }

  /** 获取文件的历史替换记录 */
  history(id: PathValue, options?: CallOptions) {
    return this.call<unknown>('history', 'GET', `${AREA}/{id}/historyfiles`, { path: { id }, label: '获取文件的历史替换记录', options });
  }

  /** 替换文件 */
  modify(id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('modify', 'POST', `${AREA}/{id}/modify`, { path: { id }, body, label: '替换文件', options });
  }

  /** 移动文件 */
  move(id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('move', 'POST', `${AREA}/{id}/move`, { path: { id }, body, label: '移动文件', options });
  }

  /** 修改文件信息 */
  patch(id: PathValue, body: Partial<FileRecord>, options?: CallOptions) {
    return this.call<unknown>('patch', 'PATCH', `${AREA}/{id}`, { path: { id }, body, label: '修改文件信息', options });
  }

  /** 发布前端 */
  publish(archive: QueryValue, userName?: QueryValue, options?: CallOptions) {
    this.checkParam('FilesApi.publish', 'zIP压缩包', archive);
    return this.call<unknown>('publish', 'POST', `${AREA}/Publish`, {
      query: { userName },
      form: { ZIP压缩包: archive },
      label: '发布前端',
      options,
    });
  }

  /** 获取备份目录 */
  publishGet(options?: CallOptions) {
    return this.call<unknown>('publishGet', 'GET', `${AREA}/PublishGet`, { label: '获取备份目录', options });
  }

  /** 回滚指定版本 */
  publishRollBack(userName?: QueryValue, pathName?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('publishRollBack', 'GET', `${AREA}/PublishRollBack`, {
      query: { userName, pathName },
      label: '回滚指定版本',
      options,
    });
  }

  /** 获取文件组 */
  query(group?: QueryValue, startWith?: QueryValue, options?: CallOptions) {
    return this.call<FileRecord[]>('query', 'GET', AREA, { query: { group, startWith }, label: '获取文件组', options });
  }

  /** 获取图片缩略图 */
  thumb(uniqueId: PathValue, size?: QueryValue, flag?: QueryValue, outFormat?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('thumb', 'GET', `${AREA}/{uniqueId}/thumb`, {
      path: { uniqueId },
      query: { size, flag, outFormat },
      label: '获取图片缩略图',
      options,
    });
  }
}
