import { EMPTY, Observable, defer, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { RoutineBasics } from '@api/records/routine.record';
import type { RowTest, Suffix } from '@core/local/local-store';
import { LocalTable } from '@core/local/local-table';
import { RunnerTask } from '@core/task-runner';

/** There while a package holds something that was entered and not yet sent. */
export class UnsentMark extends LocalTable<{ id: string }> {
  private static readonly changes = new Map<string, number>();

  constructor(owner: string) {
    super(`unsent-${owner}`);
    // On the device before any entry is: further entries would put off the save of the mark alone.
    this.local.settings.timeout = 0;
  }

  /** Grows with every entry: tells whether something was entered while a transfer ran. */
  get changes(): number {
    return UnsentMark.changes.get(this.table) ?? 0;
  }

  set(): void {
    UnsentMark.changes.set(this.table, this.changes + 1);
    this.replaceInvoke([{ id: this.table }]);
  }
}

/** Sends all rows of a table. `completes` is given, and true, only when the plan is being finished. */
export type Send<T> = (rows: T[], completes?: true) => Observable<unknown>;

/**
 * A table into which people enter something.
 *
 * Pages change it with the operations that every table has: `addOrUpdate`, `patch`, `append`, `delete`, `removeAll` and their
 * `…Invoke` forms. Each of them marks the package as unsent, so that its next transfer is an upload: there is nothing else to
 * call and nothing to forget. Only `replaceInvoke` and `clear` leave the mark alone. They are for rows that came from the
 * server, never for something that was entered.
 */
export class CheckTable<T extends object> extends LocalTable<T> {
  constructor(
    table: string,
    private readonly unsent: UnsentMark,
    protected readonly send: Send<T>,
  ) {
    super(table);
  }

  upload(completes?: true): RunnerTask {
    return { observe: defer(() => this.findAll()).pipe(switchMap((rows) => this.send(rows, completes))) };
  }

  override addOrUpdate(row: T): Observable<T> {
    return this.entered(() => super.addOrUpdate(row));
  }

  override patch(id: unknown, part: Partial<T>, suffix?: Suffix): Observable<Partial<T>> {
    return this.entered(() => super.patch(id, part, suffix));
  }

  override append(rows: readonly T[], suffix?: Suffix): Observable<T[]> {
    return this.entered(() => super.append(rows, suffix));
  }

  override delete(id: unknown, suffix?: Suffix): Observable<T | null> {
    return this.entered(() => super.delete(id, suffix));
  }

  override removeAll(filter?: RowTest<T> | null, suffix?: Suffix): Observable<T[]> {
    return this.entered(() => super.removeAll(filter, suffix));
  }

  /** The mark comes first: a mark without an entry costs an upload, an entry without a mark would be lost. */
  protected entered<R>(change: () => Observable<R>): Observable<R> {
    return defer(() => {
      this.unsent.set();
      return change();
    });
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

  override upload(completes?: true): RunnerTask {
    const { standIn } = this;
    return standIn ? { observe: defer(() => this.send([standIn], completes)) } : super.upload(completes);
  }

  /** Takes the place of the earlier record, whether or not one of them has an id from the server. */
  override addOrUpdate(routine: Routine): Observable<Routine> {
    return defer(() => {
      this.replaceInvoke([routine]);
      return super.addOrUpdate(routine);
    });
  }
}
