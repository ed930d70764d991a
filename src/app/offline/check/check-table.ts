import { EMPTY, Observable, defer, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { RoutineBasics } from '@api/records/routine.record';
import { LocalTable } from '@core/local/local-table';
import { RunnerTask } from '@core/task-runner';

/** There while a package holds something that was entered and not yet sent. */
export class UnsentMark extends LocalTable<{ id: string }> {
  private static readonly changes = new Map<string, number>();

  constructor(owner: string) {
    super(`unsent-${owner}`);
  }

  /** Grows with every entry: tells whether something was entered while a transfer ran. */
  get changes(): number {
    return UnsentMark.changes.get(this.table) ?? 0;
  }

  set(): Observable<unknown> {
    return defer(() => {
      UnsentMark.changes.set(this.table, this.changes + 1);
      return this.replaceAll([{ id: this.table }]);
    });
  }
}

/** Sends all rows of a table. `completes` is given, and true, only when the plan is being finished. */
export type Send<T> = (rows: T[], completes?: true) => Observable<unknown>;

/**
 * A table into which people enter something.
 *
 * Pages change it with the operations that every table has: `addOrUpdate`, `patch`, `append`, `delete`, `removeAll` and their
 * `…Invoke` forms. Each of them marks the package as unsent, so that its next transfer is an upload: there is nothing else to
 * call and nothing to forget. Only `replaceAll`, `replaceInvoke` and `clear` leave the mark alone. They are for rows that came from the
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

  /** The mark comes first: a mark without an entry costs an upload, an entry without a mark would be lost. */
  protected override changing<R>(change: Observable<R>): Observable<R> {
    return this.unsent.set().pipe(switchMap(() => change));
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
    return this.changing(this.replaceAll([routine])).pipe(map(() => routine));
  }
}
