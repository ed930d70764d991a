import { Observable, forkJoin, map, of, switchMap } from 'rxjs';
import { CoreService } from '@core/core.service';
import type { RowTest } from '@core/local/local-store';
import type { LocalTable } from '@core/local/local-table';
import { toText } from '@core/local/row-text';
import { IdSet, sameId } from '@core/values/same-id';

// Hazardous works and their supervision each lie in two tables: "down" holds the server's rows, "up" those that the check has changed.

/** The check's rows first, then the server's. Where both have a row, the check's counts. */
export function upThenDown<T extends { id: string }>(up: LocalTable<T>, down: LocalTable<T>, test: RowTest<T>): Observable<T[]> {
  return forkJoin([up.findAll(), down.findAll(test)]).pipe(
    map(([own, all]) => {
      const ids = new IdSet(own.map(({ id }) => id));
      return [...own.filter(test), ...all.filter(({ id }) => !ids.has(id))];
    }),
  );
}

/** Stores a copy of a row that was changed as the check's own. */
export function takeUp<T extends { id: string }>(up: LocalTable<T>, down: LocalTable<T>, row: T): Observable<unknown> {
  return upThenDown(up, down, ({ id }) => sameId(id, row.id)).pipe(
    switchMap(([known]) => (toText(known) === toText(row) ? of(known) : up.addOrUpdate(CoreService.copy(row)))),
  );
}
