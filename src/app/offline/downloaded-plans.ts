import { EMPTY, Observable, catchError, concat, defer, ignoreElements, map, of, switchMap, tap, throwError } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import { PlanStatus } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { goneAlready } from '@core/gone-already';
import type { RowTest } from '@core/local/local-store';
import { LocalTable } from '@core/local/local-table';
import { type TransferItem, isRunning, progressOf, runAlone, showProgress } from '@core/local/run-tasks';
import { IdSet, sameId } from '@core/values/same-id';
import { RunnerTask, renewing } from '@core/task-runner';
import type { OfflineProject } from './offline-project';

/*
 * The life of a downloaded plan. Four marks lie on the device, so that a phone that dies at any moment knows how to go on:
 *
 *   mark                 is set                                            goes
 *   unsent-… (a table)   before anything is entered; names its table      when all of it is sent, or the package leaves
 *   finishing-…          before the record goes out as finished           when the plan is finished, or that is taken back
 *   ending (in the row)  before the server is asked to delete the plan    with the row, or when the server calls the plan open
 *   leaving (in the row) before the package is emptied; hides the row     with the row, when the package is gone
 */

/** What a list knows of a plan of any kind. */
export interface ListedPlan extends TransferItem {
  projectId?: string | null;
  engineeringId?: string | null;
  /** "local" on a downloaded plan. */
  sourceId?: string;
  /** What its package answers to `hasOffline`. */
  offline?: boolean;
  /** The server was asked to delete or finish it, and may have done so although no answer came. */
  ending?: boolean;
  /** The plan is no longer listed, but its package may still be on the device. */
  leaving?: boolean;
}

type ListedPackage = OfflineProject & { hasOffline(): Observable<boolean> };

export const isDownloaded = (plan: ListedPlan): boolean => plan.sourceId === 'local';

/**
 * The plans of one type that are on this device. All objects of a type share their rows and know of each other's transfers:
 * a plan has one at a time, whose progress shows on its row in every list.
 */
export abstract class DownloadedPlans<Row extends ListedPlan, P extends ListedPackage = ListedPackage> extends LocalTable<Row> {
  /** The ids of all plans that the server called open when this object last asked; missing where it did not answer. */
  protected open?: IdSet;

  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly type: number,
    model: string,
  ) {
    super(`model_${model}`);
  }

  abstract getItem(planId: string, projectId: Row['projectId'], engineeringId: Row['engineeringId'], type: number): P;

  packageOf({ id, projectId, engineeringId }: Row): P {
    return this.getItem(id, projectId, engineeringId, this.type);
  }

  /** While this is true, the plan must not be opened, edited, finished or deleted. */
  isRunning(plan: Pick<ListedPlan, 'id'>): boolean {
    return isRunning(plan, this.table);
  }

  override filter(test?: RowTest<Row> | null): RowTest<Row> {
    return (row, ...place) => !row.leaving && (!test || test(row, ...place));
  }

  /** The plans of this device, then the server's open plans. Without the server only the first. */
  query(): Observable<Row[]> {
    return concat(this.finishRemovals(), this.findAll()).pipe(
      map((plans) => plans.map((plan) => ({ ...plan, sourceId: 'local' }))),
      switchMap((local) =>
        concat(
          of(local),
          defer(() => this.openPlans()).pipe(
            tap((plans) => {
              this.open = new IdSet(plans.map(({ id }) => id));
              for (const plan of local) if (plan.ending && this.open.has(plan.id)) this.goOn(plan);
            }),
            map((plans) =>
              plans.map((plan) => {
                const downloaded = local.find(({ id }) => sameId(id, plan.id));
                return downloaded ? this.merged(downloaded, plan) : plan;
              }),
            ),
            catchError(() => {
              this.open = undefined;
              return EMPTY;
            }),
          ),
        ),
      ),
      tap((plans) => showProgress(plans, this.table)),
    );
  }

  /** Fetches the plan's package. The plan joins the list when everything is there. */
  download(plan: Row): Observable<Row> {
    const file = defer(() => (isDownloaded(plan) ? this.enforced : this).addOrUpdate({ ...plan, extends: '' }));
    const takenBack = (failure: unknown) =>
      this.find(({ id }) => sameId(id, plan.id)).pipe(
        switchMap((listed) => (listed ? EMPTY : this.packageOf(plan).takeBack(failure))),
        ignoreElements(),
      );
    const download = concat(this.fetch(plan), file).pipe(
      catchError((error: unknown) =>
        concat(
          takenBack(error),
          throwError(() => error),
        ),
      ),
    );
    return this.alone(plan, download);
  }

  /** Deletes a plan on the server. What was entered here for it goes only when the plan has gone. */
  deletePlan(plan: Row): Observable<unknown> {
    const onServer = defer(() => this.deleteOnServer(plan)).pipe(goneAlready());
    return this.ifOpen(plan, isDownloaded(plan) ? concat(this.beginEnd(plan), onServer, this.forget(plan, true)) : onServer);
  }

  /** Changes a plan as a whole, unless it was finished since it was listed: then it is a record of the station by now. */
  protected ifOpen<T>(plan: Row, change: Observable<T>): Observable<T> {
    const unlessFinished = this.isFinished(plan).pipe(
      switchMap((finished) => (finished ? throwError(() => new Error('The plan is finished')) : change)),
    );
    return this.alone(plan, unlessFinished);
  }

  /** What the server says of a plan now. Its open plans are few, and so asked for first: those that are finished come with their records. */
  isFinished(plan: Pick<Row, 'id' | 'engineeringId'>): Observable<boolean> {
    const isAmong = (status: PlanStatus) =>
      this.plansThatAre(status, plan).pipe(map((answer) => itemsOf(answer).some(({ id }) => sameId(id, plan.id))));
    return isAmong(PlanStatus.Open).pipe(switchMap((open) => (open ? of(false) : isAmong(PlanStatus.Finished))));
  }

  /** Takes a plan off this device with all that was entered. */
  clearItem(planId: string, projectId: Row['projectId'], engineeringId: Row['engineeringId']): Observable<true> {
    const plan = { id: planId, projectId, engineeringId };
    return this.alone(plan, this.forget(plan, false));
  }

  /** Keeps a plan in the list until it is known to have ended, also where the server lists it no more. */
  protected beginEnd({ id }: Row): Observable<never> {
    return this.delayed.patch(id, { ending: true } as Partial<Row>).pipe(ignoreElements());
  }

  /** The server calls the plan open, so its end never arrived, unless that is on its way just now. */
  private goOn(plan: Row): void {
    if (this.isRunning(plan)) return;
    plan.ending = false;
    this.patchInvoke(plan.id, { ending: false } as Partial<Row>);
  }

  /**
   * Takes a plan off this device. Needs no room. The plan leaves the list first: a phone that dies in between must never wake up with
   * a listed plan whose package is empty, or with a package that no list leads to.
   * @param ended nobody can download the plan again
   */
  protected forget({ id, projectId, engineeringId }: ListedPlan, ended: boolean): Observable<true> {
    const plan = { projectId, engineeringId, leaving: true, ending: ended };
    return concat(this.enforced.patch(id, plan as Partial<Row>).pipe(ignoreElements()), this.remove({ id, ...plan }), of(true as const));
  }

  private remove({ id, projectId, engineeringId, ending }: ListedPlan): Observable<never> {
    const local = this.getItem(id, projectId, engineeringId, this.type);
    return concat(local.remove(!!ending), this.enforced.delete(id)).pipe(ignoreElements(), catchError(leftForLater));
  }

  /** Completes what a phone that died has left undone. */
  private finishRemovals(): Observable<never> {
    return this.local
      .findAll((plan) => !!plan.leaving && !this.isRunning(plan))
      .pipe(
        switchMap((plans) => concat(...plans.map((plan) => this.alone(plan, this.remove(plan))))),
        catchError(leftForLater),
      );
  }

  /** The open plans as the server knows them. */
  protected abstract openPlans(): Observable<Row[]>;

  /** What the server lists under a status: all plans, or with a plan at least those among which it would be. */
  protected abstract plansThatAre(status: PlanStatus, plan?: Pick<Row, 'id' | 'engineeringId'>): Observable<PagedResultRecord<Row>>;

  /** A plan of this device with what the server says of it now. */
  protected abstract merged(downloaded: Row, plan: Row): Row;

  protected abstract deleteOnServer(plan: Row): Observable<unknown>;

  protected alone<T>(plan: Pick<ListedPlan, 'id' | 'extends'>, work: Observable<T>): Observable<T> {
    return runAlone(plan, work, this.table);
  }

  protected fetch(plan: Row): Observable<never> {
    return this.run(plan, this.downloadTasks(plan));
  }

  /** Only what is new needs room. */
  protected downloadTasks(plan: Row): RunnerTask[] {
    const tasks = this.packageOf(plan).getDownloadTasks();
    return isDownloaded(plan) ? renewing(tasks) : tasks;
  }

  /** A part of the work that `alone` does for a plan. */
  protected run(plan: Row, tasks: readonly RunnerTask[]): Observable<never> {
    return progressOf(plan, tasks, this.table).pipe(ignoreElements());
  }
}

const leftForLater = (error: unknown): Observable<never> => {
  CoreService.error()(error);
  return EMPTY;
};
