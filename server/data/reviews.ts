import { PlanType } from '@api/records/plan.record';
import { type ProblemLogRecord, type ProblemRecordShipRecord, ProblemStatus } from '@api/records/problem.record';
import { ReviewConclusion } from '@api/records/routine.record';
import { Collection } from '../support/collection';
import { moment } from '../support/dates';
import { onSheet } from './pictures';
import { type makePlans, planId } from './plans';

/** A step that a problem has taken since its registration. */
type ProblemStep = ProblemLogRecord & { id: string; problemRecoredId: string };

/** The codes of the steps in a problem's log. They are not those of its status. */
export const Step = { Registered: 1, Submitted: 2, Confirmed: 4, Returned: 8, Closed: 16 } as const;

const REVIEWED_CHECK = planId(PlanType.Daily, 'done');

/** What the open review lists, in this order. */
export const UNDER_REVIEW = {
  order: `document-${REVIEWED_CHECK}-1`,
  finding: `document-${REVIEWED_CHECK}-4`,
  rectified: `problem-${REVIEWED_CHECK}`,
  overdue: `problem-${REVIEWED_CHECK}-people`,
};

export function tie(review: string, problem: string): ProblemRecordShipRecord {
  return { id: `${review}/${problem}`, bid: review, problemRecordId: problem, bizType: PlanType.Review };
}

/** What has become of the problems and documents of the checks. */
export function makeReviews({ plans, routines, problems, documents }: ReturnType<typeof makePlans>) {
  const { order, finding, rectified, overdue } = UNDER_REVIEW;
  const open = planId(PlanType.Review, 'new');
  const finished = plans.get(planId(PlanType.Review, 'done'))!;

  const older = documents.filter(({ creationTime }) => creationTime < moment(1));
  /** The status of the problem behind a document. One that is missing here is still to be rectified. */
  const documentStatuses = new Collection<{ id: string; status: ProblemStatus }>(
    older.map(({ id }) => ({ id, status: ProblemStatus.Closed })),
  );
  documentStatuses.save({ id: order, status: ProblemStatus.ToAccept });
  documentStatuses.remove(finding);

  const [lng, lat] = onSheet(420, 360);
  problems.save({ id: rectified, status: ProblemStatus.ToAccept, lat, lng });
  problems.save({ id: overdue, status: ProblemStatus.ToRectify });
  const [closed] = problems.filter((one) => one.engineeringId === finished.engineeringId && one.status === ProblemStatus.Closed);
  routines.save({ id: finished.id, status: ReviewConclusion.Passed });

  return {
    documentStatuses,
    problemShips: new Collection([tie(open, rectified), tie(open, overdue), tie(finished.id, closed.id)]),
    problemSteps: new Collection([
      step(rectified, Step.Submitted, 16, '孙经理', '已按要求整改，请验收'),
      step(rectified, Step.Returned, 14, '王工', '整改不到位，请继续整改'),
      step(rectified, Step.Submitted, 9, '孙经理', '已全部整改完毕'),
      step(order, Step.Submitted, 15, '孙经理', '已书面回复'),
      step(closed.id, Step.Closed, 12, '李工', ''),
    ]),
  };
}

function step(problemRecoredId: string, status: number, daysAgo: number, creatorUserName: string, remark: string): ProblemStep {
  return {
    id: `${problemRecoredId}/${daysAgo}`,
    problemRecoredId,
    status,
    creatorUserName,
    remark,
    creationTime: moment(daysAgo, '15:10:00'),
  };
}
