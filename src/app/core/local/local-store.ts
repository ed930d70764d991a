import { Observable, concat, defer, from, map, mergeMap, of, scan, startWith } from 'rxjs';
import { CoreService } from '../core.service';
import { IdSet, sameId } from '../values/same-id';
import { formatSizeUnits } from '../values/size-units';
import { stopTransfers } from './run-tasks';
import { SAVE_DELAY } from './save-delay';
import { type Edit, tableKeeper } from './table-keeper';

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
  timeout = SAVE_DELAY;
  /** For tables into which values are typed in quick succession: whoever shows one of them as done asks `onDevice`. */
  savesLater = false;
  /** Milliseconds that unused rows stay in memory. */
  clearTimeout = 60_000;

  constructor(public table = '') {}

  /** Takes over the given settings, but none that is empty. */
  settting(options: Partial<Omit<TableSettings, 'key' | 'settting'>>): void {
    Object.assign(this, Object.fromEntries(Object.entries(options).filter(([, value]) => value)));
  }

  key(suffix?: Suffix): string {
    return this.table + ((typeof suffix === 'function' ? suffix() : suffix) || '');
  }
}

/**
 * The rows of local tables. Every operation does its work when it is subscribed to and answers with one value, never within
 * the call itself. Rows are handed out as copies unless the copy flag is false; what is stored is the given object itself.
 *
 * A change answers when it lies on the device, where a phone that dies can't lose it. One that the device refuses fails, and
 * leaves the rows as they were. `replace` alone is saved later, as are the changes of a `DelayedStore`.
 */
export class LocalStore<T extends object = object> {
  settings = new TableSettings();

  static utf8ByteToUnicodeStr(bytes: ArrayLike<number>): string {
    return new TextDecoder().decode(Uint8Array.from(bytes));
  }

  /** A deep copy, or with the flag false the value itself. */
  copy<V>(value: V, copy = true): V {
    return CoreService.copy(value, copy);
  }

  findAll(filter?: RowTest<T> | null, copy = true, suffix?: Suffix): Observable<T[]> {
    return this.read(suffix, (rows) => this.copy(filter ? rows.filter(filter) : [...rows], copy));
  }

  find(test: RowTest<T>, copy = true, suffix?: Suffix): Observable<T | undefined> {
    return this.read(suffix, (rows) => this.copy(rows.find(test), copy));
  }

  /** Here alone ids are compared strictly: 12 does not find "12". */
  get(id: unknown, copy = true, suffix?: Suffix): Observable<T | undefined> {
    return this.find((row) => this.idOf(row) === id, copy, suffix);
  }

  delete(id: unknown, suffix?: Suffix): Observable<T | null> {
    return this.change(suffix, (rows) => {
      const index = this.indexOf(rows, id);
      return { rows, answer: index < 0 ? null : rows.splice(index, 1)[0] };
    });
  }

  addOrUpdate(row: T, suffix?: Suffix): Observable<T> {
    return this.change(suffix, (rows) => {
      const index = row ? this.indexOf(rows, this.idOf(row)) : -1;
      if (index >= 0) rows[index] = row;
      else if (row) rows.push(row);
      return { rows, answer: row };
    });
  }

  /** Lays the fields over the stored row; where there is none, they become a row. */
  patch(id: unknown, part: Partial<T>, suffix?: Suffix): Observable<Partial<T>> {
    Object.assign(part, { [this.settings.id]: id });
    return this.change(suffix, (rows) => {
      const index = this.indexOf(rows, id);
      if (index >= 0) rows[index] = { ...rows[index], ...part };
      else rows.push(part as T);
      return { rows, answer: part };
    });
  }

  /** Rows that are known already move to the end. */
  append(added: readonly T[], suffix?: Suffix): Observable<T[]> {
    return this.change(suffix, (stored) => {
      const ids = new IdSet(added.map((row) => this.idOf(row)));
      const rows = [...stored.filter((row) => row && !ids.has(this.idOf(row))), ...added];
      return { rows, answer: rows };
    });
  }

  /** The rows that are made of copies of the present ones take their place. */
  rewrite(edit: (rows: T[]) => T[]): Observable<T[]> {
    return this.change(null, (stored) => {
      const rows = edit(this.copy(stored));
      return { rows, answer: rows };
    });
  }

  /** The given list becomes the table. */
  replaceAll(rows: T[], suffix?: Suffix): Observable<T[]> {
    return this.change(suffix, () => ({ rows, answer: rows }), true);
  }

  /** The given list becomes the table at once, and is saved later. */
  replace(rows: T[], suffix?: Suffix): void {
    tableKeeper.replace(this.settings.key(suffix), rows, this.settings);
  }

  /** Removes the rows for which the filter answers exactly true; without a filter all of them. */
  removeAll(filter?: RowTest<T> | null, suffix?: Suffix): Observable<T[]> {
    return this.change(suffix, (stored) => {
      const rows = filter ? stored.filter((...row) => filter(...row) !== true) : [];
      return { rows, answer: rows };
    });
  }

  /** Empties the table and deletes its file. Needs no subscriber: the answer only tells the end. */
  clear(suffix?: Suffix): Observable<void> {
    return from(tableKeeper.clear(this.settings.key(suffix)).catch(CoreService.error()));
  }

  clear_observable<V>(value: V, suffix?: Suffix): Observable<V> {
    return defer(() => this.clear(suffix)).pipe(map(() => value));
  }

  /** Saves what was changed in any table without the usual delay. Ends when all of it is on the device, and fails where it can't be. */
  saveAll(): Observable<void> {
    return defer(() => tableKeeper.saveAll());
  }

  /** The space that the offline data takes, as texts for the user: a running total over the files. */
  checkSpace(): Observable<string> {
    if (!CoreService.File.available) return of('浏览器不支持');
    const files = defer(async () => [...(await CoreService.File.list('data')), ...(await CoreService.File.list('file'))]);
    const totals = files.pipe(
      mergeMap((entries) =>
        from(entries).pipe(
          scan((total, { size }) => total + size, 0),
          startWith(0),
        ),
      ),
    );
    return concat(of('扫描中'), totals.pipe(map((total) => this.formatSizeUnits(total))));
  }

  formatSizeUnits(bytes: number): string {
    return formatSizeUnits(bytes);
  }

  /** Removes all offline data from the device; fails when anything is left. No transfer may bring back a part of it. */
  danger_clear_all_local_data(): Observable<void> {
    return defer(() => {
      stopTransfers();
      return tableKeeper.clearAll();
    });
  }

  /** The rows themselves, for a reader that changes nothing; null where there are none. */
  fetch(suffix?: Suffix): Observable<T[] | null> {
    return defer(() => this.load(this.settings.key(suffix)));
  }

  private read<R>(suffix: Suffix | undefined, look: (rows: T[]) => R): Observable<R> {
    return this.fetch(suffix).pipe(map((rows) => look(rows ?? [])));
  }

  protected get isDelayed(): boolean {
    return this.settings.savesLater;
  }

  protected change<R>(suffix: Suffix | undefined, edit: Edit<T, R>, renews = false): Observable<R> {
    return defer(() => {
      const key = this.settings.key(suffix);
      if (this.isDelayed && !renews) return tableKeeper.changeLater(key, this.settings, edit);
      return tableKeeper.change(key, this.settings, edit, renews);
    });
  }

  /** The rows are taken in the moment in which they are handed on: another change may have replaced them while this one waited. */
  private load(key: string): Observable<T[] | null> {
    return from(tableKeeper.load(key, this.settings)).pipe(map(() => (CoreService.cache.get(key) as T[] | undefined) ?? null));
  }

  private idOf(row: T): unknown {
    return (row as Record<string, unknown>)[this.settings.id];
  }

  private indexOf(rows: T[], id: unknown): number {
    return rows.findIndex((row) => sameId(this.idOf(row), id));
  }
}

/** The same rows, for what is typed or downloaded: changes are seen at once, and saved together a moment after the last of them. */
export class DelayedStore<T extends object = object> extends LocalStore<T> {
  protected override get isDelayed(): boolean {
    return true;
  }
}

/**
 * The same rows, for what needs no room: notes of what has happened already, and whatever makes room. A change that the device
 * refuses counts all the same, outlasts the application, and goes on being saved.
 */
export class EnforcedStore<T extends object = object> extends LocalStore<T> {
  protected override change<R>(suffix: Suffix | undefined, edit: Edit<T, R>, renews = false): Observable<R> {
    return defer(() => tableKeeper.enforce(this.settings.key(suffix), this.settings, edit, renews));
  }
}
