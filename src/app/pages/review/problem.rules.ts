import dayjs, { type Dayjs } from 'dayjs';
import { type ProblemRecord, ProblemSourceType, ProblemStatus } from '@api/records/problem.record';
import { sameId } from '@core/values/same-id';

/** Whatever was not found in a check stands for an enforcement document, and bears its id. */
export const isDocumentProblem = ({ sourceType }: ProblemRecord): boolean => !sameId(sourceType, ProblemSourceType.Check);

/** Of a problem, or of the decision on one. */
export const isClosed = (row?: Pick<ProblemRecord, 'status'>): boolean => sameId(row?.status, ProblemStatus.Closed);

export function rowOf<T extends { id: string }>(rows: readonly T[], id: unknown): T | undefined {
  return rows.find((row) => sameId(row.id, id));
}

/** The end of the time for the rectification; unknown where the server gave no time of registration. */
function deadline({ creationTime, rectificationTimeLimit }: ProblemRecord): Dayjs | undefined {
  const registered = dayjs(creationTime ?? null);
  return registered.isValid() ? registered.add(Number(rectificationTimeLimit) || 0, 'day') : undefined;
}

export const deadlineText = (problem: ProblemRecord): string => deadline(problem)?.format('YYYY.MM.DD') ?? '';

/** The status under which a review lists a problem. A decision made here wins, however late the problem is. */
export function derivedStatus(problem: ProblemRecord, decision: Pick<ProblemRecord, 'status'> | undefined, now: Date): ProblemStatus {
  const status = Number((decision ?? problem).status) as ProblemStatus;
  const isOverdue = !decision && status === ProblemStatus.ToRectify && deadline(problem)?.isBefore(now);
  return isOverdue ? ProblemStatus.Overdue : status;
}
