import { Injectable, inject } from '@angular/core';
import { Subject, firstValueFrom, forkJoin } from 'rxjs';
import type { InspectionPlanRecord } from '@api/records/inspection.record';
import { toast } from '@core/messages';
import { PlanTransfer } from '@shared/lists/plan-transfer';
import { Questions } from '@shared/questions';
import { isScored } from './inspection.rules';
import type { InspectionPlanStore } from './package/inspection-plan-store';

const FAILED = '任务完成失败';

/** Finishes inspection plans, with the question and the messages that belong to it. */
@Injectable({ providedIn: 'root' })
export class InspectionFinish {
  private readonly questions = inject(Questions);
  private readonly transfer = inject(PlanTransfer);

  /** After every finish, whichever list began it: lists load their finished plans again. */
  readonly finished = new Subject<void>();

  /** Only a plan with results in every section of its check table is sent. */
  finish(store: InspectionPlanStore, row: InspectionPlanRecord): void {
    this.transfer.begin(store, row, async () => {
      const local = store.packageOf(row);
      const [sections, plan] = await firstValueFrom(forkJoin([local.sectionsOf(row), local.Plan.stored()]));
      if (!sections) return toast(FAILED);
      if (!(await this.questions.confirm({ message: '是否完成计划', yes: '确定' }))) return;
      const unscored = sections.find((section) => !isScored(plan, section));
      if (unscored) return toast(`第${unscored.orderNo ?? ''}项未完成`);
      if (await this.transfer.attempt(store.upload(row), FAILED)) this.finished.next();
    });
  }
}
