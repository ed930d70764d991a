import { Observable, Subject, defer, filter, takeUntil, tap } from 'rxjs';
import { SessionMap } from '@core/session';

/** What each plan is for that may have been created although no answer came, by its id. */
const begun = new SessionMap<string, string>();

/** The id of each plan whose creation is being sent. */
const sending = new Subject<string>();

/** Sends a creation. An earlier one of the same plan that is still on its way ends, as it would undo this one by coming later. */
export function beginPlan<T>(id: string, matter: string, creation: Observable<T>): Observable<T> {
  return defer(() => {
    begun.set(id, matter);
    sending.next(id);
    return creation.pipe(tap({ complete: () => begun.delete(id) }), takeUntil(sending.pipe(filter((other) => other === id))));
  });
}

/** Begun anew, from whichever page, such a plan keeps its id, so that it never comes twice. */
export function begunPlan(matter: string): string | undefined {
  return [...begun].find(([, other]) => other === matter)?.[0];
}

/** Who begins a plan for the same matter after these have come wants one more. */
export function confirmPlans(plans: readonly { id: string }[]): void {
  for (const { id } of plans) begun.delete(id);
}
