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
      await lastValueFrom<unknown>(copies ? this.copies.addOrUpdate(copies) : this.copies.delete(plan.id));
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
    for (const { id, engineeringId } of await firstValueFrom(this.copies.findAll(({ type }) => type === store.type))) {
      if (!(await lastValueFrom(store.isFinished({ id, engineeringId })))) continue;
      this.transfer.begin(store, { id }, async () => {
        const copies = await firstValueFrom(this.copies.get(id));
        if (copies) await this.copyAgain(store, copies, list);
      });
    }
  }

  /** The plan is finished by now, so a failure concerns the copies alone. */
  private async copy(store: SupervisionPlanStore, copies: PlanCopies, list: Element | null): Promise<void> {
    try {
      await lastValueFrom(this.api.businessPlan.copyPlan(store.enterpriseId, copies.id, copies.relate));
      this.copies.deleteInvoke(copies.id);
    } catch {
      await this.copyAgain(store, copies, list);
    }
  }

  /**
   * Some copies may be there, only the answer was lost. To ask for them again would make second plans of them. Over another page
   * than the list the question would be answered by mistake: it waits for the next visit to the list.
   */
  private async copyAgain(store: SupervisionPlanStore, copies: PlanCopies, list: Element | null): Promise<void> {
    if (frontOfScreen() !== list) return;
    if (!(await this.transfer.ask('计划已完成，但复制到关联工程失败', '重试'))) {
      this.copies.deleteInvoke(copies.id);
      return;
    }
    const ids = copies.relate.split(',');
    const plansOf = (id: string) => this.api.businessPlan.getPlan(store.enterpriseId, null, id, store.type);
    try {
      const plans = await lastValueFrom(forkJoin(ids.map(plansOf)));
      const missing = ids.filter((_, index) => !itemsOf(plans[index]).some(({ relationPlanId }) => sameId(relationPlanId, copies.id)));
      if (missing.length) await this.copy(store, { ...copies, relate: missing.join(',') }, list);
      else this.copies.deleteInvoke(copies.id);
    } catch {
      await this.copyAgain(store, copies, list);
    }
  }
}
