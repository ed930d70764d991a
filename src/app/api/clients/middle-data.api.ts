import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type QueryValue } from '../api-base';

const AREA = '/api/v2/enterprise/CollectData';

/** Collected data that is sent on. */
@Injectable({ providedIn: 'root' })
export class MiddleDataApi extends ApiBase {
  protected readonly className = 'MiddleDataApi';

  postProject(body: unknown, options?: CallOptions) {
    return this.call<unknown>('postProject', 'POST', `${AREA}/PostProject`, { body, options });
  }

  postProjectCompany(engineeringId: QueryValue, engSourceId: QueryValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('postProjectCompany', 'POST', `${AREA}/PostProjectCompany`, {
      query: { engineeringId, engSourceId },
      body,
      options,
    });
  }

  pushProjectInfo(type?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('pushProjectInfo', 'POST', `${AREA}/PushProjectInfo`, { query: { type }, options });
  }
}
