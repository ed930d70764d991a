import { Observable, forkJoin, map } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import type { ReviewRoutineRecord } from '@api/records/routine.record';
import { sameId } from '@core/values/same-id';
import { editableBasics, isFilledIn, newBasics } from '@offline/check/routine.rules';
import type { ReviewPlanPackage } from '../package/review-plan-package';

/** The record that the form goes on with: that of this device, else the server's, else a new one. */
export function openRecord(local: ReviewPlanPackage, plan: PlanRecord): Observable<ReviewRoutineRecord> {
  return forkJoin([local.savedRoutine(), local.serverRoutine(), local.project.find(({ id }) => sameId(id, plan.engineeringId))]).pipe(
    map(([saved, server, engineering]) => {
      if (saved) return saved;
      return isFilledIn(server) ? { ...editableBasics(server, plan), status: server.status } : newBasics(plan, server, engineering);
    }),
  );
}

/** The remark and the date may be missing. */
export function isComplete({ graphicProgress, status, checkPersonName }: ReviewRoutineRecord): boolean {
  return !!graphicProgress && !!status && !!checkPersonName;
}
