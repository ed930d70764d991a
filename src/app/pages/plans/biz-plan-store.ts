import { EMPTY, Observable, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import type { PlanRecord, PlanStatus } from '@api/records/plan.record';
import { RunnerTask } from '@core/task-runner';
import { LocalMeasure } from '@offline/measure/local-measure';
import { type PlanPackage, PlanStore } from '@offline/plan-store';

/** A package without content: its plan is only noted on the device. */
export class BizPlanOfflineItem extends LocalMeasure implements PlanPackage {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string) {
    super(api, enterpriseId, planId, 1, 'aj-daily-supervise', 4, 1);
  }

  override getDownloadTasks(): RunnerTask[] {
    return [];
  }

  override getUploadTasks(): RunnerTask[] {
    return [];
  }

  clearSent(): void {
    this.clearBatchs();
  }

  /** There is no record here that names them. */
  setParticipants(): Observable<never> {
    return EMPTY;
  }
}

/** The plans of the business list that are noted on this device. */
export class BizPlanOfflineStore extends PlanStore<BizPlanOfflineItem> {
  constructor(api: ApiRegistry, enterpriseId: string, type: number) {
    super(api, enterpriseId, type, `LocalAjDailySupervise-${type}`);
  }

  getItem(planId: string): BizPlanOfflineItem {
    return new BizPlanOfflineItem(this.api, this.enterpriseId, planId);
  }

  /** The server does not tell open from finished plans for this list. */
  override plansThatAre(status: PlanStatus): Observable<PagedResultRecord<PlanRecord>> {
    return this.api.businessPlan.getPlan(this.enterpriseId, null, null, this.type).pipe(
      map((answer) => itemsOf(answer).filter((plan) => plan.status === status)),
      map((items) => ({ items, totalNum: items.length })),
    );
  }

  /** Plans that have left the list leave the device with the next download. */
  override download(plan: PlanRecord): Observable<PlanRecord> {
    const isGone = ({ id }: PlanRecord) => id !== plan.id && this.open?.has(id) === false;
    return super.download(plan).pipe(switchMap((noted) => this.delayed.removeAll(isGone).pipe(map(() => noted))));
  }

  protected override merged(noted: PlanRecord): PlanRecord {
    return noted;
  }
}
