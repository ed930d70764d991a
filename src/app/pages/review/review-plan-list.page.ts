/*
 * Sets up the shared plan list for reviews and decides what each action on a row opens. Work on a
 * plan runs through `transfer.begin` with the list's store, while a plan that is merely looked at
 * opens its record directly. Pages that are likely to come next are loaded ahead once the list has
 * been initialised.
 */
import { Component, OnInit, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import { fetchAhead } from '@core/fetch-ahead';
import { whileMoving } from '@platform/movement';
import { PLAN_LIST, PlanList } from '@shared/lists';
import { openPage } from '@shared/open-page';
import { photoCode } from '@shared/photos';
import { Pickers } from '@shared/pickers';
import { ProblemPlanDetailPage } from './form/problem-plan-detail.page';
import { ReviewPlanStore } from './package/review-plan-store';
import { PlanDoneDetailPage } from './record/plan-done-detail.page';

/** The plans of reviews: downloaded here, they can be carried out on site. */
@Component({
  selector: 'problem-plan-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/plan-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class ReviewPlanListPage extends PlanList<ReviewPlanStore> implements OnInit {
  private readonly pickers = inject(Pickers);

  readonly title = '复查监督';
  readonly type = PlanType.Review;
  override readonly asksWithoutWifi = false;

  override ngOnInit(): void {
    super.ngOnInit();
    fetchAhead(
      () => import('@shared/projects/project-detail.page'),
      () => import('@pages/supervise/pages'),
      () => import('@pages/problems'),
      ...photoCode,
    );
  }

  protected createStore(): ReviewPlanStore {
    return new ReviewPlanStore(this.api, this.auth.enterpriseId, this.type);
  }

  creatPlan(): void {
    void openPage(this.nav, async () => (await import('@pages/plans')).CreatePlanPage, { type: this.type, list: this.local.table });
  }

  goTo(plan: PlanRecord): void {
    if (!this.isDownloaded(plan)) return;
    this.transfer.begin(this.local, plan, () => openPage(this.nav, async () => ProblemPlanDetailPage, { item: plan }));
  }

  watch(plan: PlanRecord): void {
    // This changes the row of the list itself, not a copy, and the record page is handed the same
    // object.
    plan.type = plan.planType;
    void openPage(this.nav, async () => PlanDoneDetailPage, { data: plan });
  }

  /** Shows the review with what was entered here, or else as the server has it. Once it is approved, the plan is finished. */
  done(plan: PlanRecord): void {
    // The package is handed over only if something was entered here; otherwise `local` is
    // undefined. Closing the page without an answer counts as false through `defaultValue`,
    // without which `firstValueFrom` would reject, and the plan is then not completed.
    this.transfer.begin(this.local, plan, async () => {
      const local = this.local.packageOf(plan);
      const edited = await whileMoving(() => firstValueFrom(local.isEdited()));
      const approval = this.pickers.open(PlanDoneDetailPage, { local: edited ? local : undefined, data: plan, done: true });
      if (await firstValueFrom(approval, { defaultValue: false })) await this.transfer.complete(this.local, plan);
    });
  }
}
