import { filter } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import { ServerTable } from '@core/local/server-table';

/** The enterprise's data dictionary, one for all packages; each download of a package renews it, but an empty answer leaves it. */
export class DataDictionaryTable extends ServerTable<DataDictionaryRecord> {
  constructor(api: ApiRegistry, enterpriseId: string) {
    super('dataDictionary', () => api.enterprises.dataDictionary(enterpriseId).pipe(filter(Boolean)));
  }
}
