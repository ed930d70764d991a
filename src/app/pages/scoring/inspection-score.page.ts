/*
 * Shows open and finished inspection plans in one list and starts what can be done with them:
 * creating, scoring, sending and finishing. The open ones come from the store that `createStore`
 * makes, the finished ones page by page from the server through `donePlans`. Transfers go through
 * `transfer.begin` with that store. A successful finish is announced on `transfer.finished`, which
 * makes the finished plans load again.
 */
import { Component } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, forkJoin } from 'rxjs';
import { INSPECTION_TYPE, type InspectionPlanRecord } from '@api/records/inspection.record';
import { PlanStatus } from '@api/records/plan.record';
import { toast, toastFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { DonePages, OfflinePlanList, PLAN_LIST } from '@shared/lists';
import { openPage } from '@shared/open-page';
import { forgetPlans } from '@shared/tasks/begun-plans';
import { hasEntries, isScored } from './inspection.rules';
import { InspectionPlanStore } from './package/inspection-plan-store';
import { AddInspectionPlanPage } from './plan/add-inspection-plan.page';
import { InspectItemPage } from './score/inspect-item.page';

/** Whoever has this role, and no other beside it, sees everybody's open plans. */
const ADMINISTRATOR = 2;
const FINISH_FAILED = '任务完成失败';

/** The inspection plans: the user's open ones, which are scored on site once downloaded, and the finished ones of their team. */
@Component({
  selector: 'inspection-score',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/plan-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class InspectionScorePage extends OfflinePlanList<InspectionPlanRecord, InspectionPlanStore> {
  readonly title = '检查评分';
  readonly changesPeople = false;
  readonly syncs = false;
  protected override readonly keepsUnsent = false;
  readonly donePlans = new DonePages(
    (skip, limit) => {
      // Only the first team of the user counts. It is read anew for every page of rows, so a
      // change of user is noticed at the next load.
      const teamId = this.auth.current()?.teams?.[0]?.teamId;
      const { dailySupervise } = this.api;
      const { enterpriseId } = this.auth;
      return this.readDone(
        dailySupervise.getPlan(enterpriseId, null, PlanStatus.Finished, null, null, teamId, skip, limit, INSPECTION_TYPE),
      );
    },
    undefined,
    { onRows: forgetPlans },
  );

  constructor() {
    super();
    // `takeUntilDestroyed` without an argument needs an injection context, so this subscription
    // belongs in the constructor. It ends with the page.
    this.transfer.finished.pipe(takeUntilDestroyed()).subscribe(() => this.donePlans.load());
  }

  nameOf(plan: InspectionPlanRecord) {
    return plan.name;
  }

  planTimeOf(plan: InspectionPlanRecord) {
    return plan.checkDate;
  }

  checkTimeOf(plan: InspectionPlanRecord) {
    return plan.checkDate;
  }

  creatPlan(): void {
    void openPage(this.nav, async () => AddInspectionPlanPage, { list: this.local.table });
  }

  goTo(plan: InspectionPlanRecord): void {
    if (!this.isDownloaded(plan)) return;
    this.transfer.begin(this.local, plan, () => openPage(this.nav, async () => InspectItemPage, { item: plan }));
  }

  watch(plan: InspectionPlanRecord): void {
    void openPage(this.nav, async () => AddInspectionPlanPage, { item: plan, type: 'details' });
  }

  /** Only a plan with results in every section of its check table is sent. */
  done(row: InspectionPlanRecord): void {
    // The order matters: the check table must be on the device before the question is worth
    // asking, and the sections are examined only after a yes. With sections 1 and 2 and entries
    // for 1 alone, `find` returns section 2, its number is shown and nothing is sent.
    this.transfer.begin(this.local, row, async () => {
      const local = this.local.packageOf(row);
      const [sections, plan] = await firstValueFrom(forkJoin([local.sectionsOf(row), local.Plan.stored()]));
      // Undefined means that the device lacks the check table. An empty list of sections is
      // something else and passes.
      if (!sections) return toastFailure(FINISH_FAILED);
      if (!(await this.transfer.ask('是否完成计划', '确定'))) return;
      const unscored = sections.find((section) => !isScored(plan, section));
      if (unscored) return toast(`第${unscored.orderNo ?? ''}项未完成`);
      // Announced only after a successful attempt, so a failed one leaves the finished plans as
      // they are shown.
      if (await this.transfer.attempt(this.local.upload(row), FINISH_FAILED)) this.transfer.finished.next();
    });
  }

  async sync(plan: InspectionPlanRecord): Promise<void> {
    if (!(await this.transfer.maySync())) return;
    // A plan that is on the device is sent as it stands and remains open; one that isn't is
    // fetched.
    if (plan.offline) this.upload(plan);
    else this.download(plan);
  }

  upload(plan: InspectionPlanRecord): void {
    this.transfer.begin(this.local, plan, () => this.transfer.send(this.local.syncuploads(plan)));
  }

  protected createStore(): InspectionPlanStore {
    const user = this.auth.current();
    // Null makes the store ask for the plans of all users, a number for those of that user.
    const userId = sameId(user?.enterprise?.role, ADMINISTRATOR) ? null : user?.id;
    return new InspectionPlanStore(this.api, this.auth.enterpriseId, INSPECTION_TYPE, userId);
  }

  /** Whatever can't be read may hold work. */
  protected override holdsUnsent(plan: InspectionPlanRecord): Promise<boolean> {
    // A plan that was read but isn't there gives false, since `hasEntries` accepts undefined. Only
    // a failed read takes the second handler.
    return firstValueFrom(this.local.packageOf(plan).Plan.stored()).then(hasEntries, () => true);
  }
}
