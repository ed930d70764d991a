import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/QXCredit`;

/** The way to the credit system. */
@Injectable({ providedIn: 'root' })
export class QXCreditApi extends ApiBase {
  protected readonly className = 'QXCreditApi';

  qXCreditGetHHMDInfo(enterpriseId: PathValue, certNo?: QueryValue, name?: QueryValue, queryType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('qXCreditGetHHMDInfo', 'GET', `${AREA}/qXCreditGetHHMDInfo`, {
      path: { enterpriseId },
      query: { certNo, name, queryType },
      options,
    });
  }

  qXCreditGetToken(enterpriseId: PathValue, enterprise?: QueryValue, userName?: QueryValue, key?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('qXCreditGetToken', 'POST', `${AREA}/qXCreditGetToken`, {
      path: { enterpriseId },
      query: { enterprise, userName, key },
      options,
    });
  }
}
