import { Observable, defer, map, switchMap, toArray } from 'rxjs';
import type { LocalTable } from './local-table';
import { tableKeeper } from './table-keeper';

/**
 * Gives the last answer of the work only when what the given tables hold lies on the device, and fails where that can't be done.
 * For tables whose changes are saved later: any other change waits by itself.
 */
export function onDevice<T>(work: Observable<T>, ...tables: LocalTable[]): Observable<T | undefined> {
  const saved = defer(() => tableKeeper.saveAll(tables.map(({ table }) => table)));
  return work.pipe(
    toArray(),
    switchMap((answers) => saved.pipe(map(() => answers.at(-1)))),
  );
}
