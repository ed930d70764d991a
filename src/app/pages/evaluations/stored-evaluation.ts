import { Observable, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import { storedTask } from '@shared/tasks';

/** An evaluation as the server has it now, which gives all of them in one answer. Fails where it has none. */
export function storedEvaluation({ routineSupervision }: ApiRegistry, id: string): Observable<StandardizationEvaluationRecord> {
  const answer = routineSupervision.getStandardizationEvaluation(CoreService.enterpriseId);
  return storedTask(answer.pipe(map((rows) => rows?.find((row) => sameId(row.id, id)))));
}
