import { Component } from '@angular/core';
import { Observable } from 'rxjs';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { type PlanRecord, PlanStatus, type PlanType } from '@api/records/plan.record';
import { PLAN_LIST, PlanList } from '@shared/lists';
import { openPage } from '@shared/open-page';
import { BizPlanOfflineStore } from './biz-plan-store';
import { CreatePlanPage } from './create-plan.page';

/** A list of business plans beside those of supervision. They are created, noted and deleted here, but not carried out. */
@Component({
  selector: 'problem-plan-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/plan-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class BizPlanListPage extends PlanList<BizPlanOfflineStore> {
  readonly title = '日常监督';
  override readonly changesPeople = false;
  override readonly hasPages = false;
  type!: PlanType;

  protected createStore(): BizPlanOfflineStore {
    return new BizPlanOfflineStore(this.api, this.auth.enterpriseId, this.type);
  }

  protected override finishedPlans(): Observable<PagedResultRecord<PlanRecord>> {
    return this.local.plansThatAre(PlanStatus.Finished);
  }

  creatPlan(): void {
    void openPage(this.nav, async () => CreatePlanPage, { type: this.type, list: this.local.table });
  }

  goTo(_plan: PlanRecord): void {
    // No check belongs to these plans.
  }

  watch(_plan: PlanRecord): void {
    // Nor a record.
  }

  done(_plan: PlanRecord): void {
    // Nor an end that this device could set.
  }
}
