import { Observable, defer, map, switchMap, toArray } from 'rxjs';
import { tableKeeper } from './table-keeper';

/**
 * Gives the last answer only when everything that the work has put into local tables lies on the device, that of the `…Invoke`
 * forms too. Fails where that can't be done. A single change of a table waits by itself.
 */
export function onDevice<T>(work: Observable<T>): Observable<T | undefined> {
  return defer(() => {
    const refused = tableKeeper.refused();
    return work.pipe(
      toArray(),
      switchMap((answers) => defer(() => tableKeeper.saveAll(refused)).pipe(map(() => answers.at(-1)))),
    );
  });
}
