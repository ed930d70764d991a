import { Observable } from 'rxjs';

export const TableMode = { OfflineFirst: 0, OnlineFirst: 1 } as const;
export type TableMode = (typeof TableMode)[keyof typeof TableMode];

/** What follows the table's name in a key; a function is asked each time the key is formed. */
export type Suffix = string | (() => string) | null;

export type RowTest<T> = (row: T, index: number, rows: T[]) => unknown;

/** The settings of one table. */
export class TableSettings {
  /** The field that identifies a row. */
  id = 'id';
  type: TableMode = TableMode.OfflineFirst;
  /** Milliseconds between the last change and the save. */
  timeout = 1000;
  /** Milliseconds that unused rows stay in memory. */
  clearTimeout = 60_000;

  constructor(public table = '') {}

  key(suffix?: Suffix): string {
    return this.table + ((typeof suffix === 'function' ? suffix() : suffix) || '');
  }
}

/**
 * The rows of local tables. Every operation answers through a stream of one value, never within the call itself.
 * Rows are handed out as copies unless the copy flag is false.
 */
export class LocalStore<T extends object = object> {
  settings = new TableSettings();

  findAll(filter?: RowTest<T> | null, copy?: boolean, suffix?: Suffix): Observable<T[]> {
    throw pending(filter, copy, suffix);
  }

  find(test: RowTest<T>, copy?: boolean, suffix?: Suffix): Observable<T | undefined> {
    throw pending(test, copy, suffix);
  }

  get(id: unknown, copy?: boolean, suffix?: Suffix): Observable<T | undefined> {
    throw pending(id, copy, suffix);
  }

  delete(id: unknown, suffix?: Suffix): Observable<T | null> {
    throw pending(id, suffix);
  }

  addOrUpdate(row: T, suffix?: Suffix): Observable<T> {
    throw pending(row, suffix);
  }

  patch(id: unknown, part: Partial<T>, suffix?: Suffix): Observable<Partial<T>> {
    throw pending(id, part, suffix);
  }

  append(rows: readonly T[], suffix?: Suffix): Observable<T[]> {
    throw pending(rows, suffix);
  }

  replace(rows: T[], suffix?: Suffix): void {
    throw pending(rows, suffix);
  }

  removeAll(filter?: RowTest<T> | null, suffix?: Suffix): Observable<T[]> {
    throw pending(filter, suffix);
  }

  clear(suffix?: Suffix): Observable<void> {
    throw pending(suffix);
  }

  clear_observable<V>(value: V, suffix?: Suffix): Observable<V> {
    throw pending(value, suffix);
  }

  /** The space that the offline data takes, as texts for the user. */
  checkSpace(): Observable<string> {
    throw pending();
  }

  /** Removes all offline data; fails when anything is left. */
  danger_clear_all_local_data(): Observable<void> {
    throw pending();
  }
}

function pending(..._: unknown[]): Error {
  return new Error('The local store is still being built');
}
