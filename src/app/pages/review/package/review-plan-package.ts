import { Observable, defer, forkJoin, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { LibraryCategoryType } from '@api/records/library.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { ReviewRoutineRecord, ServerRoutineRecord } from '@api/records/routine.record';
import { serverRows } from '@core/local/server-rows';
import { RunnerTask, sendThenRenew } from '@core/task-runner';
import { renewed } from '@core/values/renewed';
import { operationPictureGroup } from '@offline/check/file-groups';
import { groupPhotosTask, planPhotosTask } from '@offline/check/package-download';
import { PlanFilesDownloadTable } from '@offline/check/package-tables';
import { photosTask, removalsTask } from '@offline/check/package-upload';
import { RoutinePackage, empty } from '@offline/check/routine-package';
import { LibrariesTable } from '@offline/library-tables';
import { Decisions } from '../decisions';
import { isDocumentProblem, rowOf } from '../problem.rules';
import {
  BusinessPlanRoutineTable,
  LocalDocumentTable,
  LocalProblemRecordTable,
  ProblemDocumentTable,
  ProblemRecordShipsTable,
} from './review-tables';

export const REVIEW_MODEL = 'question-off';

/** Everything that the review of one plan reads or writes on site. Its decisions are written by `Decisions` alone. */
export class ReviewPlanPackage extends RoutinePackage<ReviewRoutineRecord> {
  /** File group of the project's operation picture. */
  readonly group: string;

  readonly localProblemRecored: LocalProblemRecordTable;
  readonly localDocument: LocalDocumentTable;
  readonly problemRecoredsShips: ProblemRecordShipsTable;

  readonly businessPlanRoutine: BusinessPlanRoutineTable;
  readonly documets: ProblemDocumentTable;
  readonly filesdownload: PlanFilesDownloadTable;
  readonly localLibrary: LibrariesTable;

  constructor(api: ApiRegistry, enterpriseId: string, planId: string, projectId: string, engineeringId: string, type: number) {
    super(api, enterpriseId, planId, projectId, engineeringId, type, REVIEW_MODEL);
    this.group = operationPictureGroup(engineeringId);

    this.localProblemRecored = new LocalProblemRecordTable(api, enterpriseId, planId, this.unsent);
    this.localDocument = new LocalDocumentTable(api, enterpriseId, planId, this.unsent);
    this.problemRecoredsShips = new ProblemRecordShipsTable(api, enterpriseId, planId, this.unsent);

    this.businessPlanRoutine = new BusinessPlanRoutineTable(api, enterpriseId, engineeringId, planId);
    this.documets = new ProblemDocumentTable(planId);
    this.filesdownload = new PlanFilesDownloadTable(api, enterpriseId, `burnormal__${planId}_download`, planId);
    this.localLibrary = new LibrariesTable(api, enterpriseId, LibraryCategoryType.DutySubject, `problemOff${planId}`);
  }

  override getDownloadTasks(): RunnerTask[] {
    return [
      this.routine.download(),
      this.filesdownload.download(this.group),
      this.project.download(),
      this.dataDictionary.download(),
      this.projectCompany.download(),
      this.teams.download(),
      this.localLibrary.download(),
      this.afterRoutine((routine) => this.problemsTask(routine?.creationTime)),
      planPhotosTask(this, groupPhotosTask),
    ];
  }

  /**
   * The photos and their removals come last, when the decisions that they belong to are there. A plan that is being
   * finished is about to leave the device, and can do without what the server has made of it.
   */
  protected uploadTasks(completes?: true): RunnerTask[] {
    const sending = [
      { observe: defer(() => new Decisions(this).forgetReopened(this.businessPlanRoutine.askTied())) },
      this.localDocument.upload(),
      this.localProblemRecored.upload(),
      this.recordTask(completes),
      this.problemRecoredsShips.upload(),
      photosTask(this),
      removalsTask(this),
    ];
    const renewals = [this.routine.download(), this.afterRoutine(() => this.renewalTask()), planPhotosTask(this, groupPhotosTask)];
    return sendThenRenew(sending, renewals, completes);
  }

  override clearBatchs(): void {
    super.clearBatchs();
    empty(this.localDocument, this.localProblemRecored, this.localPutRoutine, this.problemRecoredsShips, this.unsent);
  }

  override clear(): void {
    super.clear();
    empty(this.businessPlanRoutine, this.documets, this.localLibrary);
  }

  /** Puts a task behind all that wait, once the server's record is there. */
  private afterRoutine(next: (routine?: ServerRoutineRecord) => RunnerTask): RunnerTask<ServerRoutineRecord[]> {
    return { observe: defer(() => this.routine.findAll()), callback: ([routine], runner) => runner.append(next(routine)) };
  }

  /** The documents that were open when the review was planned, then all that is tied to it. */
  private problemsTask(planned?: string | null): RunnerTask<ProblemRecord[]> {
    const table = this.businessPlanRoutine;
    return {
      observe: forkJoin([table.askOpen(planned), new Decisions(this).tiedNow()]).pipe(
        switchMap(([open, tied]) => this.receive(renewed(open.filter(isDocumentProblem), tied))),
      ),
      callback: (problems, runner) => runner.append(this.documentsTask(problems)),
    };
  }

  private documentsTask(problems: readonly ProblemRecord[]): RunnerTask<EnforcementDocumentRecord[]> {
    const { businessPlan } = this.api;
    return {
      observe: serverRows(() => businessPlan.projectDocuments(this.enterpriseId, this.engineeringId).pipe(map((rows) => rows ?? []))).pipe(
        switchMap((documents) => this.documets.receive(documents.filter(({ id }) => rowOf(problems, id)))),
      ),
      callback: (_, runner) => runner.append(this.feedbackTask(problems)),
    };
  }

  /** What the server has made of the decisions. */
  private renewalTask(): RunnerTask<ProblemRecord[]> {
    const table = this.businessPlanRoutine;
    return {
      observe: forkJoin([defer(() => table.findAll()), table.askTied()]).pipe(
        switchMap(([listed, tied]) => this.receive(renewed(listed, tied)).pipe(map(() => tied))),
      ),
      callback: (tied, runner) => runner.append(this.feedbackTask(tied)),
    };
  }

  private receive(problems: ProblemRecord[]): Observable<ProblemRecord[]> {
    return new Decisions(this).withFeedback(problems).pipe(switchMap((rows) => this.businessPlanRoutine.receive(rows)));
  }

  /** The feedback on a document lies in the group of its problem's id, any other in that of its log. */
  private feedbackTask(problems: readonly ProblemRecord[]): RunnerTask {
    return groupPhotosTask(
      this,
      problems.flatMap(({ id, logs }) => [id, ...(logs ?? []).flatMap(({ groupId }) => groupId || [])]),
    );
  }
}
