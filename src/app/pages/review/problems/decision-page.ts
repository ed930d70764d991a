import { Directive, OnInit } from '@angular/core';
import { Observable, defer, tap } from 'rxjs';
import { type ProblemRecord, ProblemStatus } from '@api/records/problem.record';
import { tellFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { type Decision, Decisions, type Feedback, feedbackOn } from '../decisions';
import type { ReviewPlanPackage } from '../package/review-plan-package';
import { isClosed } from '../problem.rules';
import { type Offer, WITHDRAW } from './decision-bar.component';
import { storeDecision } from './store-decision';

const CLOSE: Offer[] = [{ code: ProblemStatus.Closed, label: '关闭问题' }];
const ACCEPTANCE: Offer[] = [
  { code: ProblemStatus.ToRectify, label: '退回整改' },
  { code: ProblemStatus.Closed, label: '确认整改完成' },
];

/** A page on which one problem is decided. Its feedback area and its bar show what the tables of the package hold. */
@Directive()
export abstract class DecisionPage implements OnInit {
  local!: ReviewPlanPackage;
  planId?: string;

  /** The decision that was made on this device. */
  value?: Decision;
  remark = '';
  /** File group of the feedback; empty until the decision has been read, and where it came without any. */
  groupId = '';
  protected decisions!: Decisions;

  /** The row of the list of problems. */
  protected abstract get problem(): ProblemRecord;

  ngOnInit(): void {
    this.decisions = new Decisions(this.local, this.planId);
    this.setStatus().subscribe({ error: tellFailure('加载失败') });
  }

  get offers(): Offer[] {
    return sameId(this.problem.compareValue, ProblemStatus.ToAccept) ? ACCEPTANCE : CLOSE;
  }

  get outcome(): string | undefined {
    return this.value && `该问题点已${this.isClosed ? '关闭' : '退回整改'}`;
  }

  get isClosed(): boolean {
    return isClosed(this.value);
  }

  /** @param code the problem's new status, or `WITHDRAW` */
  rectifyStatus(code: number): void {
    const { problem, remark, groupId } = this;
    const write = defer(() => (code === WITHDRAW ? this.withdraw() : this.decide(code as ProblemStatus, { remark, groupId })));
    const show = this.setStatus().pipe(tap((decision) => (problem.compareValue = (decision ?? problem).status)));
    void storeDecision(write, show);
  }

  setStatus(): Observable<Decision | undefined> {
    return this.decisions.on(this.problem).pipe(tap((decision) => this.show(decision)));
  }

  protected decide(status: ProblemStatus, feedback: Feedback): Observable<unknown> {
    return this.decisions.decide(this.problem, status, feedback);
  }

  protected withdraw(): Observable<unknown> {
    return this.decisions.withdraw(this.problem);
  }

  protected show(decision: Decision | undefined): void {
    const { groupId = '', remark } = feedbackOn(this.problem, decision);
    // After a decision that could not be written, the photos taken for it stay in sight.
    if (decision || this.value || !this.groupId) this.groupId = groupId;
    if (decision) this.remark = remark ?? '';
    this.value = decision;
  }
}
