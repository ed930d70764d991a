import { EMPTY, Observable, concat, defer, forkJoin, ignoreElements, map, of, switchMap } from 'rxjs';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { type PlanRecord, PlanStatus, projectOf } from '@api/records/plan.record';
import type { ParticipantFields } from '@api/records/routine.record';
import { onDevice } from '@core/local/on-device';
import { RunnerTask } from '@core/task-runner';
import { DownloadedPlans, isDownloaded } from './downloaded-plans';
import type { OfflineProject } from './offline-project';

/** The offline package of one plan. */
export interface PlanPackage extends OfflineProject {
  getUploadTasks(finished?: boolean): RunnerTask[];
  /** Whether anything that was entered still waits to be sent. */
  hasOffline(): Observable<boolean>;
  /** Forgets what the last upload of this object has sent. */
  clearSent(): void;
  /** The inspectors were changed on the server, and so in every copy of the record. */
  setParticipants(people: ParticipantFields): Observable<never>;
}

/** The downloaded plans of the checks and reviews, whose work can be sent piece by piece. */
export abstract class PlanStore<P extends PlanPackage> extends DownloadedPlans<PlanRecord, P> {
  /** Whether any plan of this device holds something that waits to be sent. */
  hasOffline(): Observable<boolean> {
    return this.findAll().pipe(
      switchMap((plans) => (plans.length ? forkJoin(plans.map((plan) => this.packageOf(plan).hasOffline())) : of([]))),
      map((answers) => answers.includes(true)),
    );
  }

  /** Sends what was entered. Gives true when all of it has arrived and is forgotten here. */
  upload(plan: PlanRecord): Observable<true> {
    return this.alone(plan, this.sendAll(plan));
  }

  /** Names other people for a plan: on the server, then in its package, whose form would go on showing the old ones. */
  setParticipants(plan: PlanRecord, people: ParticipantFields): Observable<unknown> {
    const onServer = defer(() => this.api.businessPlan.putRoutine(this.enterpriseId, plan.id, people));
    const onDevice = defer(() => this.packageOf(plan).setParticipants(people));
    return this.ifOpen(plan, isDownloaded(plan) ? concat(onServer, onDevice) : onServer);
  }

  /** @param finished the plan is finished already: what is sent must leave it so, and goes with the whole package */
  protected sendAll(plan: PlanRecord, finished = false): Observable<true> {
    return defer(() => {
      const local = this.packageOf(plan);
      const forgotten = onDevice(defer(() => of(local.clearSent()))).pipe(ignoreElements());
      return concat(this.send(plan, local, finished), finished ? EMPTY : forgotten, of(true as const));
    });
  }

  protected send(plan: PlanRecord, local: P, finished: boolean): Observable<never> {
    return this.run(plan, local.getUploadTasks(finished));
  }

  protected openPlans(): Observable<PlanRecord[]> {
    return this.plansThatAre(PlanStatus.Open).pipe(map(({ items }) => items.map((plan) => ({ ...plan, projectId: projectOf(plan) }))));
  }

  protected plansThatAre(status: PlanStatus, plan?: Pick<PlanRecord, 'engineeringId'>): Observable<PagedResultRecord<PlanRecord>> {
    return this.api.businessPlan.getPlan(this.enterpriseId, null, plan?.engineeringId, this.type, status, null);
  }

  protected merged(downloaded: PlanRecord, plan: PlanRecord): PlanRecord {
    return { ...downloaded, ...plan };
  }

  protected deleteOnServer({ id }: PlanRecord): Observable<unknown> {
    return this.api.businessPlan.deletePlan(this.enterpriseId, id);
  }
}
