import { EMPTY, Observable, Subscription, catchError, concat, defer, map, of, switchMap, take, tap, throwError } from 'rxjs';
import { WriteRefused } from '@platform/device-files';
import { CoreService } from '../core.service';
import { IdSet } from '../values/same-id';
import { DelayedStore, EnforcedStore, LocalStore, RowTest, Suffix, TableSettings } from './local-store';
import { toText } from './row-text';
import { serverRows } from './server-rows';
import { tableKeeper } from './table-keeper';

/**
 * One local table. A change answers when it lies on the device: whatever the user is shown as done waits for that answer. The
 * `…Invoke` forms are for what is typed or downloaded: no one waits for them, they are saved a moment later, and their failures
 * go to "error:unknow". Changes through `enforced` need no room: they are for notes of what has happened already, and for whatever
 * makes room. Made with `new`, as often as one likes: all objects of one name share their rows.
 */
export class LocalTable<T extends object = any> {
  readonly local = new LocalStore<T>();
  readonly delayed = new DelayedStore<T>();
  readonly enforced = new EnforcedStore<T>();

  constructor(readonly table: string) {
    this.local.settings = this.delayed.settings = this.enforced.settings = new TableSettings(table);
  }

  /** Every test of the table's rows passes here; an owner may replace it to narrow what its table shows. */
  filter(test?: RowTest<T> | null): RowTest<T> {
    return test ?? (() => true);
  }

  /** Every change that is made to a row passes here; a table may have something to do before. */
  protected changing<R>(change: Observable<R>): Observable<R> {
    return change;
  }

  findAll(filter?: RowTest<T> | null, copy?: boolean, suffix?: Suffix): Observable<T[]> {
    return this.local.findAll(this.filter(filter), copy, suffix);
  }

  find(test: RowTest<T>): Observable<T | undefined> {
    return this.local.find(this.filter(test));
  }

  get(id: unknown, copy?: boolean, suffix?: Suffix): Observable<T | undefined> {
    return this.local.get(id, copy, suffix);
  }

  delete(id: unknown, suffix?: Suffix): Observable<T | null> {
    return this.changing(this.local.delete(id, suffix));
  }

  addOrUpdate(row: T): Observable<T> {
    return this.changing(this.local.addOrUpdate(row));
  }

  patch(id: unknown, part: Partial<T>, suffix?: Suffix): Observable<Partial<T>> {
    return this.changing(this.local.patch(id, part, suffix));
  }

  append(rows: readonly T[], suffix?: Suffix): Observable<T[]> {
    return this.changing(this.local.append(rows, suffix));
  }

  removeAll(filter?: RowTest<T> | null, suffix?: Suffix): Observable<T[]> {
    return this.changing(this.local.removeAll(this.filter(filter), suffix));
  }

  /** The given list becomes the table. */
  replaceAll(rows: T[], suffix?: Suffix): Observable<T[]> {
    return this.local.replaceAll(rows, suffix);
  }

  /** The rows that the server has given become the table. */
  receive(rows: T[], suffix?: Suffix): Observable<T[]> {
    return this.received(this.enforced.replaceAll(rows, suffix), suffix);
  }

  /**
   * What the server has given counts, whether or not the device has room for it. Without room this fails in the end: a first download
   * is incomplete then, and any other run goes on.
   */
  protected received<R>(change: Observable<R>, suffix?: Suffix): Observable<R> {
    const hasRoom = defer(() => tableKeeper.isOnDevice(this.local.settings.key(suffix)));
    const confirmed = hasRoom.pipe(switchMap((has) => (has ? EMPTY : throwError(() => new WriteRefused(`No room for ${this.table}`)))));
    return concat(change, confirmed);
  }

  clear(suffix?: Suffix): Observable<void> {
    return this.local.clear(suffix);
  }

  deleteInvoke(id: unknown, suffix?: Suffix): Subscription {
    return invoke(this.changing(this.delayed.delete(id, suffix)));
  }

  addOrUpdateInvoke(row: T): void {
    invoke(this.changing(this.delayed.addOrUpdate(row)));
  }

  patchInvoke(id: unknown, part: Partial<T>, suffix?: Suffix): void {
    invoke(this.changing(this.delayed.patch(id, part, suffix)));
  }

  appendInvoke(rows: readonly T[], suffix?: Suffix): void {
    invoke(this.changing(this.delayed.append(rows, suffix)));
  }

  /** The given list becomes the table at once. */
  replaceInvoke(rows: T[], suffix?: Suffix): void {
    this.local.replace(rows, suffix);
  }

  removeAllInvoke(filter?: RowTest<T> | null, suffix?: Suffix): void {
    invoke(this.changing(this.delayed.removeAll(this.filter(filter), suffix)));
  }

  /** All rows, to be sent. Remembers how they look now, for `clearSent`. */
  findToSend(): Observable<T[]> {
    return this.local.findAll().pipe(tap((rows) => sentRows.set(this.table, new Set(rows.map((row) => toText(row))))));
  }

  /** Drops what `findToSend` gave. What was entered or changed since then stays. If it was never asked, the whole table goes. */
  clearSent(): void {
    const sent = sentRows.get(this.table);
    this.forgetSent();
    if (sent) invoke(this.enforced.removeAll((row) => sent.has(toText(row))));
    else this.clear();
  }

  forgetSent(): void {
    sentRows.delete(this.table);
  }

  /** The local rows, then the local rows with those that only the server has. Nothing is stored. */
  offlineAndOnline(server: Observable<T[]>, filter?: RowTest<T> | null, suffix?: Suffix): Observable<T[]> {
    return this.localRows(filter, suffix).pipe(
      switchMap((local) =>
        concat(
          of(local),
          server.pipe(
            take(1),
            map((rows) => withoutRepeats([...local, ...(rows ?? [])])),
            catchError(() => []),
          ),
        ),
      ),
    );
  }

  /** The local rows, then the server's, which take the place of the filtered local rows. */
  offlineFirst(server: Observable<T[]>, filter?: RowTest<T> | null, suffix?: Suffix): Observable<T[]> {
    const fresh = serverRows(() => server).pipe(
      take(1),
      switchMap((rows) =>
        this.delayed.removeAll(filter, suffix).pipe(
          tap(() => this.appendInvoke(rows, suffix)),
          map(() => rows),
        ),
      ),
      catchError(() => []),
    );
    return this.localRows(filter, suffix).pipe(switchMap((local) => concat(of(local), fresh)));
  }

  /** The server's rows, which take the place of the filtered local rows; without an answer the local rows. */
  onlineFirst(server: Observable<T[]>, filter?: RowTest<T> | null): Observable<T[]> {
    return serverRows(() => server).pipe(
      take(1),
      tap((rows) => invoke(this.delayed.removeAll(filter).pipe(switchMap(() => this.delayed.append(rows))))),
      catchError(() => this.localRows(filter)),
    );
  }

  private localRows(filter?: RowTest<T> | null, suffix?: Suffix): Observable<T[]> {
    return defer(() => this.findAll(filter, true, suffix)).pipe(catchError(() => of([])));
  }
}

/** How the rows of each table looked when they were last sent. */
const sentRows = new Map<string, Set<string>>();

function invoke(work: Observable<unknown>): Subscription {
  return work.subscribe({ next: CoreService.ok, error: CoreService.error() });
}

/** The first row of each id stays. */
function withoutRepeats<T extends object>(rows: T[]): T[] {
  const ids = new IdSet();
  return rows.filter((row) => {
    const isNew = !ids.has(idOf(row));
    ids.add(idOf(row));
    return isNew;
  });
}

const idOf = (row: object) => (row as { id?: unknown }).id;
