import { Component, DestroyRef, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PLAN_TYPE_LABELS, type PlanRecord, type PlanType } from '../../api/records/plan.record';
import { PLAN_LIST, PlanList } from '../../shared/lists';
import { openPage } from '../../shared/open-page';
import { SupervisionPlanStore } from '../supervise';
import { checkPage } from './check-pages';
import { CreatePlanPage } from './create-plan.page';
import { PlanTransfer } from './plan-transfer';

/** The plans of one kind of supervision: downloaded here, they can be carried out on site. */
@Component({
  selector: 'problem-plan-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/plan-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class SupervisionPlanListPage extends PlanList<SupervisionPlanStore> implements OnInit {
  private readonly transfer = inject(PlanTransfer);
  private readonly destroyed = inject(DestroyRef);
  type!: PlanType;

  get title(): string {
    return PLAN_TYPE_LABELS[this.type] ?? '';
  }

  override ngOnInit(): void {
    super.ngOnInit();
    this.transfer.ended.pipe(takeUntilDestroyed(this.destroyed)).subscribe(({ completed }) => {
      this.plans.load();
      if (completed) this.donePlans.load();
    });
  }

  protected createStore(): SupervisionPlanStore {
    return new SupervisionPlanStore(this.api, this.auth.enterpriseId, this.type);
  }

  creatPlan(): void {
    void openPage(this.nav, async () => CreatePlanPage, { type: this.type });
  }

  /** The check works on the plan's package alone. */
  goTo(plan: PlanRecord): void {
    if (!this.isDownloaded(plan) || this.isRunning(plan)) return;
    void openPage(this.nav, () => checkPage('DailySupervisePage'), { item: plan, type: this.type });
  }

  watch(plan: PlanRecord): void {
    plan.type = plan.planType;
    void openPage(this.nav, () => checkPage('SuperviseDetailPage'), { data: plan });
  }

  sync(plan: PlanRecord): void {
    this.transfer.sync(this.local, plan);
  }

  download(plan: PlanRecord): void {
    this.transfer.download(this.local, plan);
  }

  done(plan: PlanRecord): void {
    this.transfer.complete(this.local, plan);
  }
}
