/*
 * Builds the packages of supervision plans and settles a downloaded plan for which the server has
 * an approved routine: that routine finishes the local package, and the tasks still to be run are
 * handed back.
 */
import { firstValueFrom } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { PlanRecord } from '@api/records/plan.record';
import type { RoutineRecord } from '@api/records/routine.record';
import { RunnerTask } from '@core/task-runner';
import { SupervisionPlanPackage, planListModel } from './plan-package';
import { RoutinePlanStore } from './routine-plan-store';
import { ownedBy } from './routine.rules';

/** The downloaded supervision plans of one type. */
export class SupervisionPlanStore extends RoutinePlanStore<SupervisionPlanPackage> {
  constructor(api: ApiRegistry, enterpriseId: string, type: number) {
    super(api, enterpriseId, type, planListModel(type));
  }

  getItem(planId: string, projectId: string, engineeringId: string, type: number): SupervisionPlanPackage {
    return new SupervisionPlanPackage(this.api, this.enterpriseId, planId, projectId, engineeringId, type);
  }

  /**
   * Without an approved routine the result is null and the package stays unfinished, because
   * finishWith comes after that check.
   */
  protected async adoptServerRoutine(plan: PlanRecord, local: SupervisionPlanPackage): Promise<RunnerTask[] | null> {
    // Asked before finishWith works on the package, since this answer picks between upload and
    // publish tasks at the end.
    const unsent = await firstValueFrom(local.hasEntries());
    const routine = await this.approvedRoutine(plan);
    if (!routine) return null;

    const personnalRandomChecks = ownedBy(plan.id, routine.personnalRandomChecks);
    local.finishWith({ ...routine, personnalRandomChecks } as RoutineRecord);
    return unsent ? local.getUploadTasks(true) : local.getPublishTasks();
  }
}
