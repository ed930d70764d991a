import { Observable, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import { itemsOf } from '@api/records/paged-result.record';

/** A disclosure as the server has it now. Fails where it has none. */
export function storedDisclosure(api: ApiRegistry, enterpriseId: string, id: string): Observable<SupervisionDisclosureRecord> {
  return api.routineSupervision.getSupervisionDisclosure(enterpriseId, id).pipe(
    map((answer) => {
      const [task] = itemsOf(answer);
      if (!task) throw new Error(`There is no disclosure ${id}`);
      return task;
    }),
  );
}
