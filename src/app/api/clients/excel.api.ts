import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/excel`;

/** Exports to Excel and imports from it. */
@Injectable({ providedIn: 'root' })
export class ExcelApi extends ApiBase {
  protected readonly className = 'ExcelApi';

  /** 导出Excel */
  _export(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('_export', 'POST', `${AREA}/export`, { path: { enterpriseId }, body, label: '导出Excel', options });
  }

  _import(enterpriseId: PathValue, id?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('_import', 'GET', `${AREA}/Import`, { path: { enterpriseId }, query: { id }, options });
  }

  /** 导出Excel简单快速版（没有样式） */
  exportSimple(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('exportSimple', 'POST', `${AREA}/ExportSimple`, {
      path: { enterpriseId },
      body,
      label: '导出Excel简单快速版（没有样式）',
      options,
    });
  }
}
