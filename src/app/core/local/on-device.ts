import { Observable, defer, map, switchMap, toArray } from 'rxjs';
import { tableKeeper } from './table-keeper';

/**
 * Makes changes to local tables and gives the last answer only when they lie in their files, where a phone that dies can't
 * lose them. Fails where that can't be done. A change that nobody waits for (`…Invoke`) may come too late to be among them.
 */
export function onDevice<T>(write: Observable<T>): Observable<T | undefined> {
  return write.pipe(
    toArray(),
    switchMap((answers) => defer(() => tableKeeper.saveAll()).pipe(map(() => answers.at(-1)))),
  );
}
