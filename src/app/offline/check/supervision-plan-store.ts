import { Observable, concat, defer, firstValueFrom, lastValueFrom, map, of, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { itemsOf } from '@api/records/paged-result.record';
import { type PlanRecord, PlanStatus } from '@api/records/plan.record';
import type { RoutineRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/same-id';
import { RunnerTask } from '@core/task-runner';
import { PlanStore } from '../plan-store';
import { SupervisionPlanPackage, planListModel } from './plan-package';
import { isFilledIn, ownedBy } from './routine.rules';

/** The downloaded supervision plans of one type. */
export class SupervisionPlanStore extends PlanStore<SupervisionPlanPackage> {
  constructor(api: ApiRegistry, enterpriseId: string, type: number) {
    super(api, enterpriseId, type, planListModel(type));
  }

  getItem(planId: string, projectId: string, engineeringId: string, type: number): SupervisionPlanPackage {
    return new SupervisionPlanPackage(this.api, this.enterpriseId, planId, projectId, engineeringId, type);
  }

  /**
   * A plan that is not known to be open may be finished: by a colleague, or by a completion whose answer never came. Then the
   * record must not go out as unfinished again, and the plan leaves this device.
   */
  override upload(plan: PlanRecord): Observable<true> {
    const { id, projectId, engineeringId } = plan;
    return (this.open?.has(id) ? of(false) : this.isFinished(plan)).pipe(
      switchMap((finished) =>
        finished ? concat(super.upload(plan, true), this.clearItem(id, projectId, engineeringId)) : super.upload(plan),
      ),
    );
  }

  /** What the server says of a plan now. */
  isFinished({ id, engineeringId }: Pick<PlanRecord, 'id' | 'engineeringId'>): Observable<boolean> {
    const { businessPlan } = this.api;
    return businessPlan
      .getPlan(this.enterpriseId, null, engineeringId, this.type, PlanStatus.Finished, null)
      .pipe(map((answer) => itemsOf(answer).some((plan) => sameId(plan.id, id))));
  }

  /**
   * Finishes a plan: sends its check as finished, closes the plan, and only then takes it off this device.
   * Gives false, and has changed nothing, where the record of the check was never filled in.
   */
  complete(plan: PlanRecord): Observable<boolean> {
    return this.alone(
      plan,
      defer(() => this.finish(plan)),
    );
  }

  private async finish(plan: PlanRecord): Promise<boolean> {
    const { id, projectId, engineeringId } = plan;
    const local = this.packageOf(plan);
    const tasks = await this.completionTasks(plan, local);
    if (!tasks) return false;
    // The record goes out as finished. If the phone dies before the plan is, the next transfer takes that back with what lies here.
    await ended(this.local.saveAll()).catch(CoreService.error());
    await ended(this.run(plan, tasks));
    await ended(this.api.businessPlan.patchPlan(this.enterpriseId, id, { projectId, engineeringId, status: PlanStatus.Finished }));
    // The plan is finished, whatever becomes of its package.
    await ended(this.forget(plan)).catch(CoreService.error());
    local.deleteServerFiles();
    return true;
  }

  private async completionTasks(plan: PlanRecord, local: SupervisionPlanPackage): Promise<RunnerTask[] | null> {
    if (await firstValueFrom(local.savedRoutine())) return local.getUploadTasks(true);

    // The user has approved what the server shows now, which may be newer than what was downloaded.
    const unsent = await firstValueFrom(local.hasOffline());
    if (!(await firstValueFrom(local.isEdited()))) local.clearBatchs();
    await ended(this.run(plan, [local.routine.download(), local.wenshu_down.download()]));
    const routine = await firstValueFrom(local.serverRoutine());
    if (!isFilledIn(routine)) return null;

    const personnalRandomChecks = ownedBy(plan.id, routine.personnalRandomChecks);
    await ended(local.localPutRoutine.addOrUpdate({ ...routine, personnalRandomChecks } as RoutineRecord));
    if (!unsent) return local.getPublishTasks();
    await ended(local.openCheck());
    return local.getUploadTasks(true);
  }
}

const ended = (work: Observable<unknown>): Promise<unknown> => lastValueFrom(work, { defaultValue: null });
