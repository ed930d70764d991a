import { Observable, concat, map, of } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { InspectionPlanRecord } from '@api/records/inspection.record';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import { PlanStatus } from '@api/records/plan.record';
import { DownloadedPlans } from '@offline/downloaded-plans';
import { InspectionPlanPackage } from './inspection-plan-package';

/** The inspection plans that are on this device. */
export class InspectionPlanStore extends DownloadedPlans<InspectionPlanRecord, InspectionPlanPackage> {
  /** @param userId whose open plans the server is asked for; null for everybody's */
  constructor(
    api: ApiRegistry,
    enterpriseId: string,
    type: number,
    private readonly userId: number | null = null,
  ) {
    super(api, enterpriseId, type, `Localinspection-${type}`);
  }

  getItem(planId: string, projectId?: string | null, engineeringId?: string | null): InspectionPlanPackage {
    return new InspectionPlanPackage(this.api, this.enterpriseId, planId, projectId, engineeringId);
  }

  /** Sends a plan as finished, and only then takes it off this device. */
  upload(plan: InspectionPlanRecord): Observable<true> {
    return this.alone(plan, concat(this.beginEnd(plan), this.run(plan, this.packageOf(plan).getUploadTasks()), this.forget(plan, true)));
  }

  /** Sends a plan as it stands. It stays open, and on this device. */
  syncuploads(plan: InspectionPlanRecord): Observable<true> {
    return this.alone(plan, concat(this.run(plan, this.packageOf(plan).syncgetUploadTasks()), of(true as const)));
  }

  protected openPlans(): Observable<InspectionPlanRecord[]> {
    return this.plansThatAre(PlanStatus.Open).pipe(map(itemsOf));
  }

  protected merged(downloaded: InspectionPlanRecord): InspectionPlanRecord {
    return downloaded;
  }

  protected deleteOnServer({ id }: InspectionPlanRecord): Observable<unknown> {
    return this.api.dailySupervise.deletePlan(this.enterpriseId, id);
  }

  protected plansThatAre(status: PlanStatus): Observable<PagedResultRecord<InspectionPlanRecord>> {
    return this.api.dailySupervise.getPlan(this.enterpriseId, this.userId, status);
  }
}
