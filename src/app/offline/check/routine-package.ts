import { EMPTY, Observable, concat, defer, forkJoin, ignoreElements, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { projectOf } from '@api/records/plan.record';
import type { ParticipantFields, RoutineBasics, ServerRoutineRecord } from '@api/records/routine.record';
import { LocalTable } from '@core/local/local-table';
import { toText } from '@core/local/row-text';
import { RunnerTask } from '@core/task-runner';
import type { FileTable } from '../file-table';
import { OfflineProject } from '../offline-project';
import type { PlanPackage } from '../plan-store';
import { type CheckTable, PutRoutineTable, UnsentMark } from './check-table';
import { DataDictionaryTable } from './dictionary-table';
import { type PlanFilesDownloadTable, PlanProjectTable, ProjectCompanyTable, RoutineTable, TeamsTable } from './package-tables';
import { isRoutineOf, participantsOf } from './routine.rules';

/**
 * The package of a plan that ends in a record: that of a check, or of a review. An object holds nothing itself: it can be made
 * anew from the same arguments at any time, and all of them see the same tables.
 */
export abstract class RoutinePackage<Routine extends RoutineBasics = any> extends OfflineProject implements PlanPackage {
  readonly unsent: UnsentMark;
  /** What had been entered when the upload of this object began. */
  protected sent = 0;
  readonly projectId: string;
  /** There from the moment at which the record may go out as finished, until the plan is or that is taken back. It outlives the package. */
  private readonly finishing: LocalTable<{ id: string }>;

  readonly localPutRoutine: PutRoutineTable<Routine>;
  readonly routine: RoutineTable;
  readonly dataDictionary: DataDictionaryTable;
  readonly project: PlanProjectTable;
  readonly projectCompany: ProjectCompanyTable;
  readonly teams: TeamsTable;
  abstract readonly filesdownload: PlanFilesDownloadTable;

  constructor(
    api: ApiRegistry,
    enterpriseId: string,
    readonly planId: string,
    projectId: string | null,
    readonly engineeringId: string,
    readonly type: number,
    model: string,
  ) {
    super(api, enterpriseId, planId, model);
    this.projectId = projectOf({ projectId, engineeringId });
    this.unsent = new UnsentMark(`${planId}-${type}`);
    this.finishing = new LocalTable(`finishing-${planId}-${type}`);
    this.localPutRoutine = new PutRoutineTable(api, enterpriseId, planId, type, this.unsent);
    this.routine = new RoutineTable(api, enterpriseId, planId, type);
    this.dataDictionary = new DataDictionaryTable(api, enterpriseId);
    this.project = new PlanProjectTable(api, enterpriseId, planId, this.projectId);
    this.projectCompany = new ProjectCompanyTable(api, enterpriseId, planId, engineeringId);
    this.teams = new TeamsTable(api, enterpriseId, planId);
  }

  /** @param completes true only when the plan is being finished: what is sent then goes out as final */
  override getUploadTasks(completes = false): RunnerTask[] {
    this.sent = this.unsent.changes;
    return [{ observe: this.renewParticipants() }, ...this.uploadTasks(completes || undefined)];
  }

  protected abstract uploadTasks(completes?: true): RunnerTask[];

  /**
   * Sends a table. What the server has answered for counts as its own from then on, as it does after the whole upload: a photo may break
   * off, and the next try would undo what colleagues have changed since.
   * @param accept puts what was sent among the server's rows in the package
   * @param completes the plan is being finished: until it is, the table stays as it was approved
   */
  sendingTask<T extends object>(
    table: CheckTable<T>,
    accept: (rows: T[]) => Observable<unknown> = () => EMPTY,
    completes?: true,
  ): RunnerTask {
    if (completes) return table.upload();
    const { sent, unsent } = this;
    const accepted = (rows: T[]) => concat(accept(rows), unsent.forget(table.table, sent));
    return { observe: table.upload().observe.pipe(switchMap(accepted)) };
  }

  /** Of a record that finishes its plan, only whom it names is noted. */
  recordTask(completes?: true): RunnerTask {
    const { localPutRoutine } = this;
    if (!completes) return this.sendingTask(localPutRoutine, (rows) => concat(this.noteOnServer(rows[0]), localPutRoutine.release(rows)));
    return { observe: localPutRoutine.upload(completes).observe.pipe(switchMap(([record]) => this.noteOnServer(participantsOf(record)))) };
  }

  /** The transfers of this object finish the plan with the server's own record, for want of one that was saved here. */
  finishWith(routine: Routine): void {
    this.localPutRoutine.standIn = routine;
  }

  beginFinish(): Observable<unknown> {
    return this.finishing.enforced.replaceAll([{ id: this.planId }]);
  }

  endFinish(): Observable<never> {
    return defer(() => this.finishing.clear()).pipe(ignoreElements());
  }

  /** Whether a completion has broken off. */
  isHalfFinished(): Observable<boolean> {
    return this.finishing.findAll().pipe(map(({ length }) => length > 0));
  }

  /** Takes back what such a completion did to the record, and nothing that a colleague has done to it since. */
  reopenTask(): RunnerTask {
    const { businessPlan } = this.api;
    const reopened = defer(() => businessPlan.getRoutine(this.enterpriseId, this.planId)).pipe(
      switchMap((routine) =>
        routine?.isFinish ? businessPlan.putRoutine(this.enterpriseId, this.planId, { ...(routine as Routine), isFinish: false }) : EMPTY,
      ),
    );
    // A record that was saved here does it by itself, with the upload that follows.
    return { observe: this.savedRoutine().pipe(switchMap((saved) => (saved ? EMPTY : reopened))) };
  }

  /** Whether the next transfer has anything to tell the server. */
  hasOffline(): Observable<boolean> {
    return forkJoin([this.hasEntries(), this.isHalfFinished()]).pipe(map((answers) => answers.includes(true)));
  }

  /** Whether anything that was entered waits to be sent, be it a record, a problem, a photo or the removal of one. */
  hasEntries(): Observable<boolean> {
    return forkJoin([this.isEdited(), this.files.findAll(), this.removeFiles.findAll()]).pipe(
      map(([edited, photos, removals]) => edited || photos.length + removals.length > 0),
    );
  }

  /** Whether the tables hold an entry that the server lacks. */
  isEdited(): Observable<boolean> {
    return forkJoin([this.localPutRoutine.findAll(), this.unsent.findAll()]).pipe(map((found) => found.some(({ length }) => length > 0)));
  }

  /** The record as it was last saved on this device and not yet sent. */
  savedRoutine(): Observable<Routine | undefined> {
    return this.localPutRoutine.find(isRoutineOf(this.planId));
  }

  /** The record as the server has it. */
  serverRoutine(): Observable<ServerRoutineRecord | undefined> {
    return this.routine.find(isRoutineOf(this.planId));
  }

  /** The inspectors were changed on the server, and so in every copy of the record. The server's own tells that all of them have it. */
  setParticipants(people: ParticipantFields): Observable<never> {
    const inSaved = this.savedRoutine().pipe(
      switchMap((saved) => (saved ? this.localPutRoutine.enforced.replaceAll([{ ...saved, ...people }]) : EMPTY)),
    );
    return concat(inSaved, this.noteOnServer(people)).pipe(ignoreElements());
  }

  /** The server's record has these fields now. */
  protected noteOnServer(fields: Partial<ServerRoutineRecord>): Observable<unknown> {
    return this.serverRoutine().pipe(switchMap((server) => this.routine.enforced.replaceAll([{ id: this.planId, ...server, ...fields }])));
  }

  /**
   * They may have been changed from another phone, or from this one without an answer. A record that goes out must not undo that,
   * unless others were chosen in its own form.
   */
  private renewParticipants(): Observable<never> {
    return forkJoin([this.savedRoutine(), this.serverRoutine()]).pipe(
      switchMap(([saved, known]) => {
        const before = toText(participantsOf(known));
        if (!saved || toText(participantsOf(saved)) !== before) return EMPTY;
        return this.api.businessPlan.getRoutine(this.enterpriseId, this.planId).pipe(
          map((now) => now && participantsOf(now)),
          switchMap((people) => (people && toText(people) !== before ? this.setParticipants(people) : EMPTY)),
        );
      }),
    );
  }

  /** Forgets what an upload has sent. If something was entered meanwhile, all of it stays and goes out again. */
  clearSent(): void {
    if (this.unsent.changes === this.sent) this.clearBatchs();
  }

  /** Empties the package when its plan leaves the device. What all plans share stays. */
  override clear(): void {
    super.clear();
    this.clearBatchs();
    empty(this.filesdownload.drawings, this.filesdownload, this.project, this.routine, this.projectCompany, this.teams);
  }

  protected override get fetched(): FileTable[] {
    return [...super.fetched, this.filesdownload];
  }
}

export function empty(...tables: LocalTable[]): void {
  for (const table of tables) table.clear();
}
