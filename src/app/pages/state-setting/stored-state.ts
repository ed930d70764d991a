import { Observable } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EngStateRecord } from '@api/records/eng-state.record';
import { storedTask } from '@shared/tasks';

/** A state setting as the server has it now. Fails where it has none. */
export function storedState(api: ApiRegistry, enterpriseId: string, id: string): Observable<EngStateRecord> {
  return storedTask(api.routineSupervision.getEngState(enterpriseId, id));
}
