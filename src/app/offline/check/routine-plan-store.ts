import { EMPTY, Observable, concat, defer, firstValueFrom, forkJoin, lastValueFrom, map, of, switchMap } from 'rxjs';
import { type PlanRecord, PlanStatus } from '@api/records/plan.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { RunnerTask } from '@core/task-runner';
import { PlanStore } from '../plan-store';
import type { RoutinePackage } from './routine-package';
import { isFilledIn } from './routine.rules';

/** Downloaded plans that end in a record, and are finished from this device. */
export abstract class RoutinePlanStore<P extends RoutinePackage> extends PlanStore<P> {
  /**
   * Finishes a plan: sends its record as finished, closes the plan, and only then takes it off this device.
   * Gives false, and has changed nothing, where the record was never filled in.
   */
  complete(plan: PlanRecord): Observable<boolean> {
    return this.alone(
      plan,
      defer(() => this.finish(plan)),
    );
  }

  /**
   * The plan may be finished by now: by a colleague, or by a completion whose answer never came. Then the record must not go out
   * as unfinished again, and the plan leaves this device.
   */
  protected override sendAll(plan: PlanRecord): Observable<true> {
    return this.isFinished(plan).pipe(
      switchMap((finished) => (finished ? concat(super.sendAll(plan, true), this.leave(plan)) : super.sendAll(plan))),
    );
  }

  /** A completion that broke off is taken back first. Where nothing was entered, no copy of the server's rows goes out with that. */
  protected override send(plan: PlanRecord, local: P, finished: boolean): Observable<never> {
    return forkJoin([local.isHalfFinished(), local.hasEntries()]).pipe(
      switchMap(([halfFinished, entered]) => {
        if (!halfFinished) return super.send(plan, local, finished);
        if (finished) return entered ? super.send(plan, local, finished) : EMPTY;
        return this.reopen(plan, local, entered ? local.getUploadTasks() : this.downloadTasks(plan));
      }),
    );
  }

  /** The package may have been deleted here after a completion that broke off: the plan is open, and its record still out as finished. */
  protected override fetch(plan: PlanRecord): Observable<never> {
    const local = this.packageOf(plan);
    const isReopened = local.isHalfFinished().pipe(switchMap((half) => (half ? this.isFinished(plan).pipe(map((is) => !is)) : of(false))));
    return isReopened.pipe(switchMap((is) => (is ? this.reopen(plan, local, this.downloadTasks(plan)) : super.fetch(plan))));
  }

  /** Readies a package without a saved record to be finished with the server's. Gives what sends it; null where there is none. */
  protected abstract adoptServerRoutine(plan: PlanRecord, local: P): Promise<RunnerTask[] | null>;

  /** The user has approved what the server shows now, which may be newer than what was downloaded. Null unless it is filled in. */
  protected async approvedRoutine(plan: PlanRecord): Promise<ServerRoutineRecord | null> {
    let routine: ServerRoutineRecord | null = null;
    const observe = defer(() => this.api.businessPlan.getRoutine(this.enterpriseId, plan.id));
    await ended(this.run(plan, [{ observe, callback: (found) => (routine = found) }]));
    return isFilledIn(routine) ? routine : null;
  }

  /** Takes back what a completion that broke off did to the record, along with a transfer. */
  private reopen(plan: PlanRecord, local: P, transfer: readonly RunnerTask[]): Observable<never> {
    return concat(this.run(plan, [local.reopenTask(), ...transfer]), local.endFinish());
  }

  /** A finished plan leaves this device. */
  private leave(plan: PlanRecord): Observable<true> {
    return concat(this.forget(plan, true), this.packageOf(plan).endFinish());
  }

  private async finish(plan: PlanRecord): Promise<boolean> {
    const { id, projectId, engineeringId } = plan;
    const local = this.packageOf(plan);
    const tasks = (await firstValueFrom(local.savedRoutine())) ? local.getUploadTasks(true) : await this.adoptServerRoutine(plan, local);
    if (!tasks) return false;
    // The record goes out as finished. If the phone dies before the plan is, the next transfer takes that back with what lies here.
    await ended(local.beginFinish());
    await ended(this.run(plan, tasks));
    await ended(this.api.businessPlan.patchPlan(this.enterpriseId, id, { projectId, engineeringId, status: PlanStatus.Finished }));
    // The plan is finished, whatever becomes of its package.
    await ended(this.leave(plan)).catch(CoreService.error());
    return true;
  }
}

const ended = (work: Observable<unknown>): Promise<unknown> => lastValueFrom(work, { defaultValue: null });
