/*
 * Keeps the downloaded reviews of one type, builds the package that holds a plan's tables, and
 * says what to send when a plan is finished with the server's record instead of one entered here.
 */
import { firstValueFrom } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { PlanRecord } from '@api/records/plan.record';
import type { ReviewRoutineRecord } from '@api/records/routine.record';
import { RunnerTask } from '@core/task-runner';
import { RoutinePlanStore } from '@offline/check/routine-plan-store';
import { REVIEW_MODEL, ReviewPlanPackage } from './review-plan-package';

/** The downloaded reviews. */
export class ReviewPlanStore extends RoutinePlanStore<ReviewPlanPackage> {
  constructor(api: ApiRegistry, enterpriseId: string, type: number) {
    super(api, enterpriseId, type, `${REVIEW_MODEL}${type}`);
  }

  getItem(planId: string, projectId: string, engineeringId: string, type: number): ReviewPlanPackage {
    return new ReviewPlanPackage(this.api, this.enterpriseId, planId, projectId, engineeringId, type);
  }

  /**
   * Gives null where there is no approved record to finish with. `hasEntries` is asked before
   * `finishWith` puts the server's record in place, so that this record does not count as an
   * entry; without entries, it is all that is sent.
   */
  protected async adoptServerRoutine(plan: PlanRecord, local: ReviewPlanPackage): Promise<RunnerTask[] | null> {
    const unsent = await firstValueFrom(local.hasEntries());
    const routine = await this.approvedRoutine(plan);
    if (!routine) return null;
    local.finishWith(routine as ReviewRoutineRecord);
    return unsent ? local.getUploadTasks(true) : [local.localPutRoutine.upload(true)];
  }
}
