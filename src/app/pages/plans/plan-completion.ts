import { Injectable, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { ModalController } from '@ionic/angular/modal-controller';
import { firstValueFrom, forkJoin, lastValueFrom } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { itemsOf } from '@api/records/paged-result.record';
import type { PlanRecord } from '@api/records/plan.record';
import { LocalTable } from '@core/local/local-table';
import { sameId } from '@core/values/same-id';
import { type SupervisionPlanStore } from '@offline/check/supervision-plan-store';
import { type Approval, approvalPages } from '@pages/supervise';
import { frontOfScreen } from '@platform/front';
import { bringIn, showDialog, untilRest } from '@platform/movement';
import { PlanTransfer } from '@shared/lists/plan-transfer';

/** Copies of a plan that were asked for together with its end. */
interface PlanCopies extends Pick<PlanRecord, 'id' | 'engineeringId'> {
  type: number;
  /** The ids of the engineerings that get one. */
  relate: string;
}

/** Finishes supervision plans, with the pages, questions and messages that belong to it. */
@Injectable({ providedIn: 'root' })
export class PlanCompletion {
  private readonly api = inject(ApiRegistry);
  private readonly modals = inject(ModalController);
  private readonly transfer = inject(PlanTransfer);
  /** Each stays until the plan is finished and its copies are there, or given up: the app may be closed at any moment. */
  private readonly copies = new LocalTable<PlanCopies>('plan-copies');

  constructor() {
    this.copies.local.settings.timeout = 0;
  }

  /** Shows the check of a downloaded plan. Once it is approved there, the plan is finished. Its list is in front. */
  complete(store: SupervisionPlanStore, plan: PlanRecord): void {
    const list = frontOfScreen();
    this.transfer.begin(store, plan, async () => {
      const approval = await this.approve(store, plan);
      if (!approval) return;
      const copies = approval === true ? null : { id: plan.id, engineeringId: plan.engineeringId, type: store.type, ...approval };
      await lastValueFrom<unknown>(copies ? this.copies.enforced.addOrUpdate(copies) : this.copies.enforced.delete(plan.id));
      await this.transfer.complete(store, plan, () => copies && this.copy(store, copies, list));
    });
  }

  private async approve(store: SupervisionPlanStore, plan: PlanRecord): Promise<Approval | undefined> {
    const modal = await bringIn(() => showDialog(async () => this.modals.create(await this.recordOf(store, plan))));
    return (await modal?.onDidDismiss<Approval | undefined>())?.data;
  }

  private async recordOf(store: SupervisionPlanStore, plan: PlanRecord): Promise<ModalOptions> {
    const local = store.packageOf(plan);
    const routine = await firstValueFrom(local.savedRoutine());
    if (!routine) {
      return {
        component: await approvalPages.recordDetail(),
        componentProps: { local, data: { ...plan, type: plan.planType }, done: true },
      };
    }
    await firstValueFrom(local.openCheck());
    return { component: await approvalPages.recordSheet(), componentProps: { local, data: routine, type: store.type, done: true, plan } };
  }

  /**
   * Offers the copies of plans that turn out to be finished, although the end of their completion was never seen here, or not on
   * their list. Its list is in front, or on its way there.
   */
  async offerCopies(store: SupervisionPlanStore): Promise<void> {
    await untilRest();
    const list = frontOfScreen();
    for (const copies of await firstValueFrom(this.copies.findAll(({ type }) => type === store.type))) {
      const { id } = copies;
      if (!(await lastValueFrom(store.isFinished(copies)))) continue;
      if ((await this.missing(store, copies)).length) {
        this.transfer.begin(store, { id }, async () => {
          const left = await firstValueFrom(this.copies.get(id));
          if (left) await this.copyAgain(store, left, list);
        });
      } else this.copies.deleteInvoke(id);
    }
  }

  /** The plan is finished by now, so a failure concerns the copies alone. */
  private async copy(store: SupervisionPlanStore, copies: PlanCopies, list: Element | null): Promise<void> {
    try {
      const missing = await this.missing(store, copies);
      if (missing.length) await lastValueFrom(this.api.businessPlan.copyPlan(store.enterpriseId, copies.id, missing.join(',')));
      this.copies.deleteInvoke(copies.id);
    } catch {
      await this.copyAgain(store, copies, list);
    }
  }

  /** Over another page than the list the question would be answered by mistake: it waits for the next visit to the list. */
  private async copyAgain(store: SupervisionPlanStore, copies: PlanCopies, list: Element | null): Promise<void> {
    if (frontOfScreen() !== list) return;
    if (await this.transfer.ask('计划已完成，但复制到关联工程失败', '重试')) await this.copy(store, copies, list);
    else this.copies.deleteInvoke(copies.id);
  }

  /**
   * The engineerings without their copy. To ask for one that is there would make a second plan of it: the answer of an earlier
   * request may have been lost, and a colleague may have finished the plan for the same engineering.
   */
  private async missing(store: SupervisionPlanStore, { id, relate }: PlanCopies): Promise<string[]> {
    const engineerings = relate.split(',');
    const plansOf = (engineering: string) => this.api.businessPlan.getPlan(store.enterpriseId, null, engineering, store.type);
    const plans = await lastValueFrom(forkJoin(engineerings.map(plansOf)));
    return engineerings.filter((_, index) => !itemsOf(plans[index]).some(({ relationPlanId }) => sameId(relationPlanId, id)));
  }
}
