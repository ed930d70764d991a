import { Component, inject } from '@angular/core';
import { EMPTY, Observable, catchError, map, of, switchMap } from 'rxjs';
import type { StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import { PLAN_LIST, TaskList } from '@shared/lists';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { whileInFront } from '@shared/taps/while-in-front';
import { openPage } from '@shared/open-page';
import { Approvers, type HandOff, ifOpen } from '@shared/tasks';
import { CreateEvaluationTaskPage } from './create-evaluation-task.page';
import { EvaluationDetailSettingPage } from './evaluation-detail-setting.page';
import { EvaluationRecordPage } from './evaluation-record.page';
import { handedOver, isFinished, isOpen } from './evaluation.rules';
import { storedEvaluation } from './stored-evaluation';

/** The evaluations (标准化考评) of the enterprise that the app is set up for. The server gives all of them in one answer. */
@Component({
  selector: 'evaluation-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/task-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class EvaluationListPage extends TaskList<StandardizationEvaluationRecord> {
  private readonly approvers = inject(Approvers);
  private readonly server = this.api.routineSupervision;
  private readonly openings = new OneAtATime();

  readonly title = '标准化考评';
  override readonly hasPages = false;
  protected override readonly deleteQuestion = '是否删除计划';
  protected override readonly finishFailed = '任务完成失败';

  creatPlan(): void {
    void openPage(this.nav, async () => CreateEvaluationTaskPage, { list: this });
  }

  /** The sheet of a finished evaluation names its department alone, without the one above it. */
  watch(evaluation: StandardizationEvaluationRecord): void {
    this.openings.run(this.ask(this.api.enterprises.teams(CoreService.enterpriseId))).subscribe((teams) => {
      const deptName = teams?.find(({ id }) => sameId(id, evaluation.deptId))?.name ?? evaluation.deptName;
      void openPage(this.nav, async () => EvaluationRecordPage, { data: { ...evaluation, deptName } });
    });
  }

  override tapFinished(_evaluation: StandardizationEvaluationRecord): void {
    // Only the row's button leads to the sheet.
  }

  override openedOn({ evaluationDate }: StandardizationEvaluationRecord) {
    return evaluationDate;
  }

  finishedOn({ evaluationDate }: StandardizationEvaluationRecord) {
    return evaluationDate;
  }

  /** The form sends the whole record, and the listed row may be older than the last save. */
  protected openForm({ id }: StandardizationEvaluationRecord): void {
    this.openings.run(this.ask(storedEvaluation(this.api, id))).subscribe((item) => {
      void openPage(this.nav, async () => EvaluationDetailSettingPage, { item });
    });
  }

  protected openTasks(): Observable<StandardizationEvaluationRecord[]> {
    return this.evaluations(isOpen);
  }

  protected finishedTasks(): Observable<PagedResultRecord<StandardizationEvaluationRecord>> {
    return this.evaluations(isFinished).pipe(map((items) => ({ items, totalNum: items.length })));
  }

  protected remove({ id }: StandardizationEvaluationRecord): Observable<unknown> {
    const { enterpriseId } = CoreService;
    return storedEvaluation(this.api, id).pipe(ifOpen(isFinished, () => this.server.deleteStandardizationEvaluation(enterpriseId, id)));
  }

  protected finish(tapped: StandardizationEvaluationRecord): Observable<StandardizationEvaluationRecord> {
    return this.approvers
      .choose(this.ask(this.approvers.offered(CoreService.enterpriseId, 'EVALUATION-APPROVERS')))
      .pipe(switchMap((handOff) => this.handOver(tapped.id, handOff)));
  }

  protected override async conclude(): Promise<void> {
    // The row moves to the other tab without a message.
  }

  /** The whole record is sent, so it is read anew: the listed row may be older than the last save, or than a hand-off whose answer was lost. */
  private handOver(id: string, handOff: HandOff): Observable<StandardizationEvaluationRecord> {
    return storedEvaluation(this.api, id).pipe(
      switchMap((row) => {
        if (isFinished(row)) return of(row);
        return this.server.patchStandardizationEvaluation(CoreService.enterpriseId, id, handedOver(row, handOff)).pipe(map(() => row));
      }),
    );
  }

  private evaluations(test: (row: StandardizationEvaluationRecord) => boolean): Observable<StandardizationEvaluationRecord[]> {
    return this.server.getStandardizationEvaluation(CoreService.enterpriseId).pipe(map((rows) => rows?.filter(test) ?? []));
  }

  /** Gives nothing after a failure, which the user is told, nor where they have turned to something else meanwhile. */
  private ask<T>(request: Observable<T>): Observable<T> {
    return this.withSpinner(request.pipe(whileInFront())).pipe(catchError(() => EMPTY));
  }
}
