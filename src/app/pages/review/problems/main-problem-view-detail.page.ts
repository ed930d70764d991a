/*
 * Shows a problem's progress and facts, and lets the user submit its rectification or take that
 * back. The overrides give DecisionPage the offer, the outcome text and the two writes, which go
 * to decisions. Stage and limit are getters over the record, so they follow when its compareValue
 * changes.
 */
import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable } from 'rxjs';
import { type ProblemRecord, ProblemStatus } from '@api/records/problem.record';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import type { Decision, Feedback } from '../decisions';
import { ProblemRecordsPage } from '../log/problem-records.page';
import { deadlineText } from '../problem.rules';
import { DecisionBarComponent, type Offer } from './decision-bar.component';
import { DecisionPage } from './decision-page';
import { FeedbackAreaComponent } from './feedback-area.component';
import { ProblemFactsComponent } from './problem-facts.component';

const SUBMIT: Offer[] = [{ code: ProblemStatus.ToAccept, label: '提交整改' }];

/** Shows how far a problem has come, and reports its rectification. Nothing leads here yet. */
@Component({
  selector: 'main-problem-view-detail',
  imports: [PAGE, DecisionBarComponent, FeedbackAreaComponent, ProblemFactsComponent],
  templateUrl: './main-problem-view-detail.page.html',
  styleUrl: './main-problem-view-detail.page.scss',
})
export class MainProblemViewDetailPage extends DecisionPage {
  private readonly nav = inject(IonNav);

  data!: ProblemRecord;
  readonly stages = ['待整改', '待验证', '已关闭'];

  protected get problem(): ProblemRecord {
    return this.data;
  }

  /** The last of the stages that the problem has reached. */
  get stage(): number {
    // The result is an index into stages. The status may be text, hence Number(): 4 gives 2, 2
    // gives 1, and the rest, such as 8 or a missing status, gives 0.
    const status = Number(this.data.compareValue);
    return status === ProblemStatus.Closed ? 2 : status === ProblemStatus.ToAccept ? 1 : 0;
  }

  get limit(): string {
    // Seven days from 2 March read （7天）2026.03.09, with the days before the date; the page for
    // found problems has them the other way round.
    return `（${this.data.rectificationTimeLimit ?? ''}天）${deadlineText(this.data)}`;
  }

  override get offers(): Offer[] {
    return SUBMIT;
  }

  override get outcome(): string | undefined {
    // Stays undefined for as long as no submission stands, so there is no outcome to show then.
    return this.value && '该问题点已整改完成';
  }

  viewLog(): void {
    void openPage(this.nav, async () => ProblemRecordsPage, { data: this.data });
  }

  protected override decide(status: ProblemStatus, feedback: Feedback): Observable<unknown> {
    return this.decisions.submit(this.data, status, feedback);
  }

  protected override withdraw(): Observable<unknown> {
    return this.decisions.withdrawSubmission(this.data);
  }

  /** The remark goes with its submission. */
  protected override show(submission: Decision | undefined): void {
    // Tested before super.show takes in the new state. On submitting, no earlier value stands and
    // the typed text is left alone; on withdrawing, the old value is still here and its remark is
    // emptied.
    if (this.value) this.remark = '';
    super.show(submission);
  }
}
