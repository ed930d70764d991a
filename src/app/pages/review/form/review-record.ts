import { Observable, forkJoin, of, switchMap } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import type { ReviewRoutineRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import { editableBasics, isFilledIn, newBasics } from '@offline/check/routine.rules';
import type { ReviewPlanPackage } from '../package/review-plan-package';

/** The record that the form goes on with: that of this device, else the server's, else a new one. */
export function openRecord(local: ReviewPlanPackage, plan: PlanRecord): Observable<ReviewRoutineRecord> {
  return forkJoin([local.savedRoutine(), local.serverRoutine(), local.project.find(({ id }) => sameId(id, plan.engineeringId))]).pipe(
    switchMap(([saved, server, engineering]) => {
      if (saved) return of(saved);
      if (!isFilledIn(server)) return of(newBasics(plan, server, engineering));
      const record = { ...editableBasics(server, plan), status: server.status };
      // A conclusion that the server has is taken over for good, whether or not the user confirms it.
      if (record.status) local.localPutRoutine.replaceInvoke([CoreService.copy(record)]);
      return of(record);
    }),
  );
}

/** The remark and the date may be missing. */
export function isComplete({ graphicProgress, status, checkPersonName }: ReviewRoutineRecord): boolean {
  return !!graphicProgress && !!status && !!checkPersonName;
}
