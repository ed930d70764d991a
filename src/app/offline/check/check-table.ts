import { EMPTY, Observable, catchError, concat, defer, finalize, ignoreElements, map, of, switchMap, tap, throwError } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EquipmentRecord } from '@api/records/equipment.record';
import type { RoutineBasics } from '@api/records/routine.record';
import { LocalTable } from '@core/local/local-table';
import { onDevice } from '@core/local/on-device';
import { toText } from '@core/local/row-text';
import { RunnerTask } from '@core/task-runner';
import { renewed } from '@core/values/renewed';

/** The entries that are being made at one place. */
interface UnderWay {
  count: number;
  /** The place had no mark before, and none of them has been stored yet. */
  isNew: boolean;
}

/** Names the tables of a package, or single rows of them, that hold something which was entered and not yet sent. */
export class UnsentMark extends LocalTable<{ id: string }> {
  private static readonly changes = new Map<string, number>();
  private static readonly underWay = new Map<string, UnderWay>();

  constructor(owner: string) {
    super(`unsent-${owner}`);
  }

  /** Grows with every entry: tells whether something was entered while a transfer ran. */
  get changes(): number {
    return UnsentMark.changes.get(this.table) ?? 0;
  }

  /**
   * Makes an entry under its mark. The mark comes first: without an entry it costs an upload, an entry without a mark would be lost.
   * An entry that the device refuses takes it back.
   * @param place a table, or a row of one
   * @param ready must be done before the mark is set
   */
  enter<R>(place: string, ready: Observable<unknown>, entry: Observable<R>): Observable<R> {
    return defer(() => {
      UnsentMark.changes.set(this.table, this.changes + 1);
      const underWay = this.begin(place);
      const marked = ready.pipe(
        switchMap(() => this.get(place)),
        tap((mark) => (underWay.isNew ||= !mark)),
        switchMap(() => this.addOrUpdate({ id: place })),
      );
      return marked.pipe(
        switchMap(() => entry),
        tap(() => (underWay.isNew = false)),
        catchError((error: unknown) =>
          concat(
            underWay.isNew && underWay.count === 1 ? this.enforced.delete(place).pipe(ignoreElements()) : EMPTY,
            throwError(() => error),
          ),
        ),
        finalize(() => this.end(place)),
      );
    });
  }

  private begin(place: string): UnderWay {
    const key = rowIn(this.table, place);
    const underWay = UnsentMark.underWay.get(key) ?? { count: 0, isNew: false };
    underWay.count++;
    UnsentMark.underWay.set(key, underWay);
    return underWay;
  }

  private end(place: string): void {
    const key = rowIn(this.table, place);
    const underWay = UnsentMark.underWay.get(key)!;
    if (!--underWay.count) UnsentMark.underWay.delete(key);
  }

  /** Whether a table is named, or any of its rows. An older version of the application set one mark for all tables. */
  names(table: string): Observable<boolean> {
    return this.findAll(({ id }) => isWithin(table, id) || id === this.table).pipe(map(({ length }) => length > 0));
  }

  /**
   * A table was sent.
   * @param changes what they were when that began: if something has been entered since, it stays named
   */
  forget(table: string, changes: number): Observable<unknown> {
    return this.enforced.removeAll(({ id }) => this.changes === changes && isWithin(table, id));
  }
}

const isWithin = (table: string, place: string): boolean => place === table || place.startsWith(rowIn(table, ''));

/** What stands for a row of a table in the mark. */
const rowIn = (table: string, id: string): string => `${table}/${id}`;

/** Sends all rows of a table. `completes` is given, and true, only when the plan is being finished. */
export type Send<T> = (rows: T[], completes?: true) => Observable<unknown>;

/**
 * A table into which people enter something.
 *
 * Pages change it with the operations that every table has: `addOrUpdate`, `patch`, `append`, `delete`, `removeAll` and their
 * `…Invoke` forms. Each of them marks the package as unsent, so that its next transfer is an upload: there is nothing else to
 * call and nothing to forget. `replaceAll`, `replaceInvoke`, `clear`, and whatever goes through `local` or `delayed`, leave the
 * mark alone. They are for rows that came from the server, and for a form that keeps what is being typed.
 */
export class CheckTable<T extends object> extends LocalTable<T> {
  constructor(
    table: string,
    protected readonly unsent: UnsentMark,
    private readonly send: Send<T>,
  ) {
    super(table);
  }

  /** The task that sends the table. It gives the rows for which the server has answered. */
  upload(completes?: true): RunnerTask<T[]> {
    return { observe: defer(() => this.findAll()).pipe(switchMap((rows) => this.sending(rows, completes))) };
  }

  /** Drops rows that the server has. What was changed while they were sent stays. */
  release(rows: readonly T[]): Observable<unknown> {
    const sent = new Set(rows.map((row) => toText(row)));
    return this.enforced.removeAll((row) => sent.has(toText(row)));
  }

  protected sending(rows: T[], completes?: true): Observable<T[]> {
    return this.send(rows, completes).pipe(map(() => rows));
  }

  protected override changing<R>(change: Observable<R>, place = this.table): Observable<R> {
    return this.unsent.enter(place, this.ready(), change);
  }

  /** What must be done before something is entered. */
  protected ready(): Observable<unknown> {
    return of(null);
  }
}

/**
 * A table that begins with the server's rows, which people then change. All of them are sent together: from a check into which
 * nothing was entered, they would bring back what a colleague or another check has changed since.
 */
export class SharedTable<T extends object> extends CheckTable<T> {
  override upload(completes?: true): RunnerTask<T[]> {
    const { observe } = super.upload(completes);
    return { observe: completes ? observe : this.isEntered().pipe(switchMap((entered) => (entered ? observe : EMPTY))) };
  }

  /** The server's rows take the place of those that are here, unless something was entered. They are saved a moment later. */
  renew(rows: T[]): Observable<unknown> {
    return this.findAll(null, false).pipe(
      switchMap((present) =>
        // Nothing may come between the look and the change: something may just have been entered.
        this.isEntered().pipe(map((entered) => entered || toText(present) === toText(rows) || this.replaceInvoke(rows))),
      ),
    );
  }

  /** The same, as a part of a transfer. */
  override receive(rows: T[]): Observable<T[]> {
    return this.received(this.renew(rows).pipe(map(() => rows)));
  }

  /** What will be sent: nothing, unless something was entered. */
  findEntered(): Observable<T[]> {
    return this.isEntered().pipe(switchMap((entered) => (entered ? this.findAll() : of([]))));
  }

  private isEntered(): Observable<boolean> {
    return defer(() => this.unsent.names(this.table));
  }

  /** With the first entry the rows are the check's own, and can't be had from the server's any more: they must be on the device. */
  protected override ready(): Observable<unknown> {
    return this.isEntered().pipe(switchMap((entered) => (entered ? of(null) : onDevice(of(null), this))));
  }
}

/** The machines of an engineering. Its other checks and colleagues change them too, so it is known which of them were changed here. */
export class EquipmentTable extends SharedTable<EquipmentRecord> {
  override addOrUpdate(machine: EquipmentRecord): Observable<EquipmentRecord> {
    return this.changing(this.local.addOrUpdate(machine), rowIn(this.table, machine.id));
  }

  /** The machines as they are to be sent: what the server has now, with those that were changed here. */
  joined(machines: EquipmentRecord[], present: readonly EquipmentRecord[]): Observable<EquipmentRecord[]> {
    return this.unsent.findAll().pipe(
      map((marks) => {
        const places = new Set(marks.map(({ id }) => id));
        // Marks of an older version don't tell the machines apart.
        if (places.has(this.table) || places.has(this.unsent.table)) return machines;
        const changed = machines.filter(({ id }) => places.has(rowIn(this.table, id)));
        return renewed(present, changed);
      }),
    );
  }
}

/** The record of a plan as it is being written: one row at most. */
export class PutRoutineTable<Routine extends RoutineBasics> extends CheckTable<Routine> {
  /** Goes out in place of a row, from this object alone. It is never stored: a later transfer would send it over a newer one. */
  standIn?: Routine;

  constructor(api: ApiRegistry, enterpriseId: string, planId: string, type: number, unsent: UnsentMark) {
    // Only the transfer decides whether the check is finished, so a completion that fails leaves no trace in the record.
    super(`putRoutine-${planId}-${type}`, unsent, ([routine], completes) =>
      routine ? api.businessPlan.putRoutine(enterpriseId, planId, { ...routine, isFinish: !!completes }) : EMPTY,
    );
  }

  override upload(completes?: true): RunnerTask<Routine[]> {
    const { standIn } = this;
    return standIn ? { observe: defer(() => this.sending([standIn], completes)) } : super.upload(completes);
  }

  /** Takes the place of the earlier record, whether or not one of them has an id from the server. */
  override addOrUpdate(routine: Routine): Observable<Routine> {
    return this.changing(this.replaceAll([routine])).pipe(map(() => routine));
  }
}
