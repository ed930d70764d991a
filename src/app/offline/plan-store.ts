import { EMPTY, Observable, catchError, concat, defer, forkJoin, ignoreElements, map, of, switchMap, tap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { type PlanRecord, PlanStatus } from '@api/records/plan.record';
import type { ParticipantFields } from '@api/records/routine.record';
import { goneAlready } from '@core/gone-already';
import { LocalTable } from '@core/local/local-table';
import { isRunning, progressOf, runAlone, showProgress } from '@core/local/run-tasks';
import { IdSet, sameId } from '@core/same-id';
import { RunnerTask } from '@core/task-runner';
import type { OfflineProject } from './offline-project';

export const isDownloaded = (plan: PlanRecord): boolean => plan.sourceId === 'local';

/** The offline package of one plan. */
export interface PlanPackage extends OfflineProject {
  getUploadTasks(finished?: boolean): RunnerTask[];
  /** Whether anything that was entered still waits to be sent. */
  hasOffline(): Observable<boolean>;
  /** Forgets what the last upload of this object has sent. */
  clearSent(): void;
  /** The inspectors were changed on the server, and so in every copy of the record. */
  setParticipants(people: ParticipantFields): Observable<void>;
}

/**
 * The plans of one type that are on this device. All objects of a type share their rows and know of each other's transfers:
 * a plan has one at a time, whose progress shows on its row in every list.
 */
export abstract class PlanStore<P extends PlanPackage> extends LocalTable<PlanRecord> {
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

  abstract getItem(planId: string, projectId: string, engineeringId: string, type: number): P;

  packageOf({ id, projectId, engineeringId }: PlanRecord): P {
    return this.getItem(id, projectId, engineeringId, this.type);
  }

  /** While this is true, the plan must not be opened, edited, finished or deleted. */
  isRunning(plan: Pick<PlanRecord, 'id'>): boolean {
    return isRunning(plan, this.table);
  }

  /** The plans of this device, then the server's open plans. Without the server only the first. */
  query(): Observable<PlanRecord[]> {
    return this.findAll().pipe(
      map((plans) => plans.map((plan) => ({ ...plan, sourceId: 'local' }))),
      switchMap((local) =>
        concat(
          of(local),
          defer(() => this.openPlans()).pipe(
            tap((plans) => (this.open = new IdSet(plans.map(({ id }) => id)))),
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

  /** Whether any plan of this device holds something that waits to be sent. */
  hasOffline(): Observable<boolean> {
    return this.findAll().pipe(
      switchMap((plans) => (plans.length ? forkJoin(plans.map((plan) => this.packageOf(plan).hasOffline())) : of([]))),
      map((answers) => answers.includes(true)),
    );
  }

  /** Fetches the plan's package. The plan joins the list when everything is there. */
  download(plan: PlanRecord): Observable<PlanRecord> {
    const file = defer(() => this.addOrUpdate({ ...plan, extends: '' }));
    return this.alone(plan, concat(this.run(plan, this.packageOf(plan).getDownloadTasks()), this.saved(), file));
  }

  /**
   * Sends what was entered. Gives true when all of it has arrived and is forgotten here.
   * @param finished the plan is finished already, and what is sent must leave it so
   */
  upload(plan: PlanRecord, finished = false): Observable<true> {
    return defer(() => {
      const local = this.packageOf(plan);
      const forget = defer(() => {
        local.clearSent();
        return of(true as const);
      });
      return this.alone(plan, concat(this.run(plan, local.getUploadTasks(finished)), this.saved(), forget));
    });
  }

  /** Names other people for a plan: on the server, then in its package, whose next upload would bring back the old ones. */
  setParticipants(plan: PlanRecord, people: ParticipantFields): Observable<unknown> {
    const onServer = defer(() => this.api.businessPlan.putRoutine(this.enterpriseId, plan.id, people));
    const onDevice = defer(() => this.packageOf(plan).setParticipants(people));
    return this.alone(plan, isDownloaded(plan) ? concat(onServer, onDevice) : onServer);
  }

  /** Deletes a plan on the server. What was entered here for it goes only when the plan has gone. */
  deletePlan(plan: PlanRecord): Observable<unknown> {
    const onServer = defer(() => this.api.businessPlan.deletePlan(this.enterpriseId, plan.id)).pipe(goneAlready());
    return this.alone(plan, isDownloaded(plan) ? concat(onServer, this.forget(plan)) : onServer);
  }

  /** Takes a plan off this device: first its row, then its package with all that was entered, but not its photos. */
  clearItem(planId: string, projectId: string, engineeringId: string): Observable<true> {
    const plan = { id: planId, projectId, engineeringId };
    return this.alone(plan, this.forget(plan));
  }

  protected forget({ id, projectId, engineeringId }: Pick<PlanRecord, 'id' | 'projectId' | 'engineeringId'>): Observable<true> {
    const empty = defer(() => {
      const local = this.getItem(id, projectId, engineeringId, this.type);
      local.clear();
      local.removeFiles.replaceInvoke([]);
      return of(true as const);
    });
    return concat(this.delete(id).pipe(ignoreElements()), this.saved(), empty);
  }

  /**
   * Stands between two steps of which the second may only be seen with the first. A phone that dies in between must never wake
   * up with a listed plan whose package is empty, or without both what was sent and what the server made of it.
   */
  private saved(): Observable<never> {
    return this.local.saveAll().pipe(ignoreElements());
  }

  /** The open plans as the server knows them. */
  protected openPlans(): Observable<PlanRecord[]> {
    const { businessPlan } = this.api;
    return businessPlan.getPlan(this.enterpriseId, null, null, this.type, PlanStatus.Open, null).pipe(map(({ items }) => items));
  }

  /** A plan of this device with what the server says of it now. */
  protected merged(downloaded: PlanRecord, plan: PlanRecord): PlanRecord {
    return { ...downloaded, ...plan };
  }

  protected alone<T>(plan: Pick<PlanRecord, 'id' | 'extends'>, work: Observable<T>): Observable<T> {
    return runAlone(plan, work, this.table);
  }

  /** A part of the work that `alone` does for a plan. */
  protected run(plan: PlanRecord, tasks: readonly RunnerTask[]): Observable<never> {
    return progressOf(plan, tasks, this.table).pipe(ignoreElements());
  }
}
