import { Observable, tap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EngStateRecord } from '@api/records/eng-state.record';

/** A state setting as the server has it now. Fails where it has none. */
export function storedState(api: ApiRegistry, enterpriseId: string, id: string): Observable<EngStateRecord> {
  return api.routineSupervision.getEngState(enterpriseId, id).pipe(
    tap((task) => {
      if (!task) throw new Error(`There is no state setting ${id}`);
    }),
  );
}
