/*
 * Sorts evaluations into open and finished, names their level and prepares the record that hands
 * one over for approval. Statuses are compared with `sameId`, so a number and its text count
 * alike. A status outside the four named here is neither open nor finished.
 */
import { EVALUATION_LEVEL_LABELS, EvaluationStatus, type StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import { dayText } from '@core/values/day-text';
import { sameId } from '@core/values/same-id';
import { type HandOff, flowTitle } from '@shared/tasks';

export const isOpen = ({ status }: StandardizationEvaluationRecord): boolean =>
  sameId(status, EvaluationStatus.Open) || sameId(status, EvaluationStatus.Reopened);

export const isFinished = ({ status }: StandardizationEvaluationRecord): boolean =>
  sameId(status, EvaluationStatus.HandedOver) || sameId(status, EvaluationStatus.Closed);

/**
 * Undefined where the table has no such level, so the flow then goes without one.
 */
export const levelLabel = ({ level }: StandardizationEvaluationRecord): string | undefined => EVALUATION_LEVEL_LABELS[level ?? ''];

/** A copy of the evaluation that starts its approval when it is sent. What is missing is left out of the flow, never null. */
export function handedOver(evaluation: StandardizationEvaluationRecord, handOff: HandOff): StandardizationEvaluationRecord {
  const { engineeringName, status, remark, deptName, evaluationDate } = evaluation;
  // The new status stands after the spread, which would otherwise bring the old one back. The flow
  // keeps the old one: a reopened evaluation sends `flStatus` 8 beside its own status 2.
  return {
    ...evaluation,
    postWorkFlow: 1,
    flowModule: {
      flowTitle: flowTitle('标准化考评', engineeringName),
      flStatus: status,
      flSecurityLeve: levelLabel(evaluation),
      flRemarks: remark ?? undefined,
      flDepartment: deptName ?? undefined,
      flDate: dayText(evaluationDate) || undefined,
      ...handOff,
      flEngineeringName: engineeringName ?? undefined,
    },
    status: EvaluationStatus.HandedOver,
  };
}
