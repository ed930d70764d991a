/*
 * Shows a problem found in a check and takes the decision on it. ngOnInit puts the plan type and
 * the deadline into words for the facts, fills in the remark and then lets DecisionPage start. The
 * bar appears once there is a group or a decision.
 */
import { Component, OnInit } from '@angular/core';
import { CHECK_TYPES, PLAN_TYPE_LABELS } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import { PAGE } from '@shared/page';
import { deadlineText } from '../problem.rules';
import { DecisionBarComponent } from './decision-bar.component';
import { DecisionPage } from './decision-page';
import { FeedbackAreaComponent } from './feedback-area.component';
import { ProblemFactsComponent } from './problem-facts.component';

/** Decides on a problem that was found in a check. */
@Component({
  selector: 'super-problem-view-detail',
  imports: [PAGE, DecisionBarComponent, FeedbackAreaComponent, ProblemFactsComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>问题详情</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <problem-facts [problem]="data" [local]="local" [source]="source" [limit]="limit" />
      <feedback-area [local]="local" [group]="groupId" [locked]="isClosed" [(remark)]="remark" />
    </ion-content>
    @if (groupId || value) {
      <ion-footer><decision-bar [offers]="offers" [outcome]="outcome" (chosen)="rectifyStatus($event)" /></ion-footer>
    }
  `,
})
export class SuperProblemViewDetailPage extends DecisionPage implements OnInit {
  data!: ProblemRecord;

  source?: string;
  limit = '';

  protected get problem(): ProblemRecord {
    return this.data;
  }

  override ngOnInit(): void {
    const { planType, description, rectificationTimeLimit } = this.data;
    // The plan type may be text, so it is compared as a number: '16' gives 飞行监督, while 64 is not
    // among the check types and leaves the source empty.
    if (CHECK_TYPES.includes(Number(planType))) this.source = PLAN_TYPE_LABELS[planType!];
    // Seven days from 2 March give 2026.03.09（7天); without a limit only （天) remains.
    this.limit = `${deadlineText(this.data)}（${rectificationTimeLimit ?? ''}天)`;
    // The problem's description is the first remark. It is set before the base class starts, so it
    // can't overwrite a remark that is set there.
    this.remark = description ?? '';
    super.ngOnInit();
  }
}
