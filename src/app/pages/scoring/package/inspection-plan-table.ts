import { Observable, defer, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { InspectionPlanRecord } from '@api/records/inspection.record';
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import type { RunnerTask } from '@core/task-runner';

/** Holds one downloaded plan, with all that was entered for it. */
export class InspectionPlanTable extends LocalTable<InspectionPlanRecord> {
  constructor(
    private readonly api: ApiRegistry,
    private readonly enterpriseId: string,
    private readonly planId: string,
  ) {
    super(`plan-up-${planId}`);
  }

  /** A copy of the plan, if it is there. */
  stored(): Observable<InspectionPlanRecord | undefined> {
    return this.find(() => true);
  }

  /** Stores copies of these fields and no others: a page that was opened earlier knows an older plan. */
  enter({ id }: InspectionPlanRecord, fields: Partial<InspectionPlanRecord>): Observable<unknown> {
    return this.patch(id, CoreService.copy(fields));
  }

  download(): RunnerTask<InspectionPlanRecord> {
    const plan = defer(() => this.api.dailySupervise.planById(this.enterpriseId, this.planId)).pipe(map(requirePlan));
    return { observe: plan.pipe(switchMap((fetched) => this.addOrUpdate(fetched))) };
  }

  /** Sends the plan and leaves it open. */
  upload(): RunnerTask {
    return { observe: this.postPlan(null) };
  }

  /** Sends the plan as finished. */
  publish(): RunnerTask {
    return { observe: this.postPlan(true) };
  }

  private postPlan(isFinish: true | null): Observable<unknown> {
    return this.stored().pipe(
      map(requirePlan),
      switchMap((plan) => this.api.dailySupervise.postPlan(this.enterpriseId, isFinish, plan)),
    );
  }
}

/** Nothing can be scored or sent without the plan. */
export function requirePlan(plan: InspectionPlanRecord | null | undefined): InspectionPlanRecord {
  if (!plan) throw new Error('没有找到计划');
  return plan;
}
