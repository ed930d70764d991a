/*
 * Lists the downloaded and remote plans of one `type`, with the list behaviour itself inherited
 * from `PlanList`. The pages a tap leads to come in through dynamic imports, and `ngOnInit` asks
 * for them early. `goTo` opens the check through `transfer`, whereas `watch` pushes its page
 * directly and `done` hands over to `PlanCompletion`.
 */
import { Component, OnInit, inject } from '@angular/core';
import { PLAN_TYPE_LABELS, type PlanRecord, type PlanType } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { fetchAhead } from '@core/fetch-ahead';
import { SupervisionPlanStore } from '@offline/check/supervision-plan-store';
import { PLAN_LIST, PlanList } from '@shared/lists';
import { openPage } from '@shared/open-page';
import { CreatePlanPage } from './create-plan.page';
import { PlanCompletion } from './plan-completion';

const checkForm = async () => (await import('@pages/supervise/pages')).DailySupervisePage;

/** The plans of one kind of supervision: downloaded here, they can be carried out on site. */
@Component({
  selector: 'problem-plan-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/plan-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class SupervisionPlanListPage extends PlanList<SupervisionPlanStore> implements OnInit {
  private readonly completion = inject(PlanCompletion);
  type!: PlanType;

  get title(): string {
    return PLAN_TYPE_LABELS[this.type] ?? '';
  }

  override ngOnInit(): void {
    super.ngOnInit();
    // Two stages: the outer call loads the module of the supervise pages, and only then can the
    // inner one read `checkCode` from it and fetch what that lists.
    fetchAhead(async () => fetchAhead(...(await import('@pages/supervise/pages')).checkCode));
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.completion.offerCopies(this.local).catch(CoreService.error());
  }

  protected createStore(): SupervisionPlanStore {
    // `type` is read at the moment of this call, so it has to be set before the store is created.
    return new SupervisionPlanStore(this.api, this.auth.enterpriseId, this.type);
  }

  creatPlan(): void {
    void openPage(this.nav, async () => CreatePlanPage, { type: this.type, list: this.local.table });
  }

  /** The check works on the plan's package alone, which no transfer may change while its form is on the way. */
  goTo(plan: PlanRecord): void {
    if (!this.isDownloaded(plan)) return;
    this.transfer.begin(this.local, plan, () => openPage(this.nav, checkForm, { item: plan, type: this.type }));
  }

  watch(plan: PlanRecord): void {
    // A copy, so that the detail page gets `type` filled from `planType` while the row in the list
    // stays unchanged.
    const data = { ...plan, type: plan.planType };
    void openPage(this.nav, async () => (await import('@pages/supervise/pages')).SuperviseDetailPage, { data });
  }

  done(plan: PlanRecord): void {
    this.completion.complete(this.local, plan);
  }
}
