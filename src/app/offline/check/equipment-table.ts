import { EMPTY, Observable, defer, switchMap } from 'rxjs';
import type { EquipmentRecord } from '@api/records/equipment.record';
import type { Suffix } from '@core/local/local-store';
import { LocalTable } from '@core/local/local-table';
import { RunnerTask } from '@core/task-runner';
import { CheckTable, type Send, type UnsentMark } from './check-table';

/**
 * The machines of an engineering. They are edited in the very rows that the server gave, and all of them are sent: from a check
 * that has stored none, they would bring back what a colleague or another check has changed since.
 */
export class EquipmentTable extends CheckTable<EquipmentRecord> {
  /** There while every row is as the server gave it. */
  private readonly untouched: LocalTable<{ id: string }>;

  constructor(table: string, unsent: UnsentMark, send: Send<EquipmentRecord>) {
    super(table, unsent, send);
    this.untouched = new LocalTable(`untouched-${table}`);
  }

  /** The server's rows take the place of those that are here. */
  renew(rows: EquipmentRecord[]): void {
    this.replaceInvoke(rows);
    this.untouched.replaceInvoke([{ id: this.table }]);
  }

  override upload(): RunnerTask {
    const { observe } = super.upload();
    return { observe: defer(() => this.untouched.findAll()).pipe(switchMap((marks) => (marks.length ? EMPTY : observe))) };
  }

  override clear(suffix?: Suffix): Observable<void> {
    this.untouched.clear();
    return super.clear(suffix);
  }

  /** The mark leaves the device before the edit comes: if the phone dies in between, the edit must not be taken for none. */
  protected override changing<R>(change: Observable<R>): Observable<R> {
    return super.changing(this.untouched.replaceAll([]).pipe(switchMap(() => change)));
  }
}
