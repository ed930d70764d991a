import { Observable, concat, forkJoin, map } from 'rxjs';
import { CoreService } from '@core/core.service';
import type { RowTest } from '@core/local/local-store';
import type { LocalTable } from '@core/local/local-table';

// Hazardous works and their supervision each lie in two tables: "down" holds the server's rows, "up" those that the check has taken.

/** The check's rows first, then the server's. */
export function upThenDown<T extends object>(up: LocalTable<T>, down: LocalTable<T>, test: RowTest<T>): Observable<T[]> {
  return forkJoin([up.findAll(test), down.findAll(test)]).pipe(map((tables) => tables.flat()));
}

/** Stores a copy of the row as the check's own. The server's goes only afterwards, so that the row is never in neither table. */
export function takeUp<T extends { id: string }>(up: LocalTable<T>, down: LocalTable<T>, row: T): Observable<unknown> {
  return concat(up.addOrUpdate(CoreService.copy(row)), down.delete(row.id));
}
