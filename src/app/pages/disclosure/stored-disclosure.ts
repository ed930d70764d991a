/*
 * Fetches one disclosure from the server and tells whether a disclosure is done.
 */
import { Observable, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { DisclosureStatus, type SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import { itemsOf } from '@api/records/paged-result.record';
import { sameId } from '@core/values/same-id';
import { storedTask } from '@shared/tasks';

/** A disclosure as the server has it now. Fails where it has none. */
export function storedDisclosure(api: ApiRegistry, enterpriseId: string, id: string): Observable<SupervisionDisclosureRecord> {
  // The answer is a list of which the first item counts; an empty list hands undefined to
  // storedTask.
  return storedTask(api.routineSupervision.getSupervisionDisclosure(enterpriseId, id).pipe(map((answer) => itemsOf(answer)[0])));
}

export const isDone = ({ status }: SupervisionDisclosureRecord): boolean => sameId(status, DisclosureStatus.Done);
