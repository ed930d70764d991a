import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/redirect`;

/** Reaches services that only the server can reach. */
@Injectable({ providedIn: 'root' })
export class RedirectApi extends ApiBase {
  protected readonly className = 'RedirectApi';

  /** Delete中转 */
  apiV2EnterpriseByEnterpriseIdRedirectDelete(
    enterpriseId: PathValue,
    redirectUrl?: QueryValue,
    webIndex?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('apiV2EnterpriseByEnterpriseIdRedirectDelete', 'DELETE', AREA, {
      path: { enterpriseId },
      query: { redirectUrl, webIndex },
      label: 'Delete中转',
      options,
    });
  }

  /** GET中转 */
  apiV2EnterpriseByEnterpriseIdRedirectGet(
    enterpriseId: PathValue,
    redirectUrl?: QueryValue,
    webIndex?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('apiV2EnterpriseByEnterpriseIdRedirectGet', 'GET', AREA, {
      path: { enterpriseId },
      query: { redirectUrl, webIndex },
      label: 'GET中转',
      options,
    });
  }

  /** POST中转 */
  apiV2EnterpriseByEnterpriseIdRedirectPost(
    enterpriseId: PathValue,
    redirectUrl: QueryValue,
    body: unknown,
    webIndex?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('apiV2EnterpriseByEnterpriseIdRedirectPost', 'POST', AREA, {
      path: { enterpriseId },
      query: { redirectUrl, webIndex },
      body,
      label: 'POST中转',
      options,
    });
  }

  /** Put中转 */
  apiV2EnterpriseByEnterpriseIdRedirectPut(
    enterpriseId: PathValue,
    redirectUrl: QueryValue,
    body: unknown,
    webIndex?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('apiV2EnterpriseByEnterpriseIdRedirectPut', 'PUT', AREA, {
      path: { enterpriseId },
      query: { redirectUrl, webIndex },
      body,
      label: 'Put中转',
      options,
    });
  }

  /** 文件上传中转 */
  uploadFile(enterpriseId: PathValue, redirectUrl?: QueryValue, webIndex?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('uploadFile', 'POST', `${AREA}/UploadFile`, {
      path: { enterpriseId },
      query: { redirectUrl, webIndex },
      label: '文件上传中转',
      options,
    });
  }
}
