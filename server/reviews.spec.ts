/*
 * Checks over real HTTP requests how a station hands problems to a review and records the
 * decisions on them. Each test gets a freshly started station, so decisions made in one do not
 * show in the next. The helpers ask as one signed-in user, and a few lookups read the station's
 * data directly to learn an engineering or to tell documents from problems.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { PlanType } from '@api/records/plan.record';
import type { ProblemLogRecord, ProblemRecord } from '@api/records/problem.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';
import { planId } from './data/plans';
import { UNDER_REVIEW } from './data/reviews';
import { SCHOOL_BUILDING } from './data/sites';
import { type Station, startStation } from './station';
import { KeyPair } from './support/key-pair';

const { order, finding, rectified, overdue } = UNDER_REVIEW;
let station: Station;

beforeEach(async () => {
  station = await startStation();
});
afterEach(() => station.close());

/**
 * Any status but 200 fails the test here, so callers deal with answers alone. Without a body
 * JSON.stringify gives undefined, which a GET needs because fetch refuses one that has a body.
 */
async function ask<T>(path: string, method = 'GET', body?: unknown): Promise<T> {
  const headers = { Authorization: `Bearer ${KeyPair.shared().makeToken(1001)}`, 'Content-Type': 'application/json' };
  const answer = await fetch(`${station.address}/api/v2/enterprise/QXBUR07/Business/${path}`, {
    method,
    headers,
    body: JSON.stringify(body),
  });
  expect(answer.status).toBe(200);
  return (await answer.json()) as T;
}

const problems = (query: Record<string, string>) => ask<ProblemRecord[]>(`Problem/ProblemRecoredClose?${new URLSearchParams(query)}`);
/**
 * Reduces the log of a problem to its status numbers, in the order in which the station returns
 * them.
 */
const steps = async (id: string) =>
  (await ask<ProblemLogRecord[]>(`Problem/ProblemRecoredsLogs?problemRecoredId=${id}`)).map(({ status }) => status);

/** What a phone lists for a review, with the status of each problem. */
async function listed(review: string): Promise<[string, number][]> {
  // The review must already be in the station's data, since its engineering is looked up there and
  // not asked for.
  const EngineeringId = station.data.plans.get(review)!.engineeringId;
  const { creationTime } = await ask<ServerRoutineRecord>(`Plan/${review}/routine`);
  // The first query is bounded by the creation time of the review's routine; of its rows only
  // unclosed ones with source type 2 count.
  const open = (await problems({ EngineeringId, EndTime: creationTime! })).filter(
    ({ sourceType, status }) => sourceType === 2 && status !== 4,
  );
  // Problems that carry the review's own id follow the open ones, which is why "order" is expected
  // before "crack" further down.
  return [...open, ...(await problems({ EngineeringId, Bid: review }))].map(({ id, status }) => [id, status]);
}

it('has an open review of four problems, and a finished one that closed one', async () => {
  expect(await listed(planId(PlanType.Review, 'new'))).toEqual([
    [order, 2],
    [finding, 1],
    [rectified, 2],
    [overdue, 1],
  ]);
  // toMatchObject compares the length of an array too, so this also proves that the finished
  // review has exactly one problem.
  expect(await problems({ Bid: planId(PlanType.Review, 'done') })).toMatchObject([{ status: 4 }]);
});

it('gives a new review what a check has just sent, and lets no older copy undo its decision', async () => {
  // An engineering that no sample record needs to know keeps the lists down to what this test
  // sends.
  const engineeringId = 'elsewhere';
  const found = [{ id: 'crack', bid: 'check', engineeringId, status: 1 }];
  await ask('Problem', 'POST', found);
  await ask('Plan/Document', 'POST', [{ id: 'order', bid: 'check', engineeringId, type: 1 }]);
  await ask('Plan', 'POST', { id: 'review', planType: PlanType.Review, engineeringId });
  await ask('Plan/review/routine', 'POST', { checkPersonName: '李工' });
  expect(await listed('review')).toEqual([
    ['order', 1],
    ['crack', 1],
  ]);
  // Only the problem is part of the routine; the document reaches the list through the first query
  // of listed.
  expect(await ask('Plan/review/routine')).toMatchObject({ problemRecoreds: [{ id: 'crack' }] });

  await ask('Problem/PatchProblemRecoreds', 'PATCH', [{ id: 'crack', status: 4, logs: [{ id: 'log', status: 4 }] }]);
  // The same rows as at the start, still with status 1, arrive after the decision; the problem
  // must stay at 4.
  await ask('Problem', 'POST', found);
  expect(await problems({ Bid: 'review' })).toMatchObject([{ id: 'crack', status: 4 }]);
});

// Each row names the problem, the status sent and the step expected in the log. The step depends
// on the status before as well: 4 logs 4 for the rectified problem, which stood at 2, but 16 for
// the overdue one, which stood at 1.
it.each([
  ['a return', rectified, 1, 8],
  ['a confirmation', rectified, 4, 4],
  ['a close', overdue, 4, 16],
  ['a submission', overdue, 2, 2],
  ['the return of a document', order, 1, 8],
  ['the close of a document', finding, 4, 16],
])('logs %s once, however often it is sent', async (_, id, status, step) => {
  const before = await steps(id);
  const isDocument = !!station.data.documents.get(id);
  // A document's decision carries a description, a problem's carries its own log entry with the
  // same id on both sends.
  const decision = isDocument ? { id, status, description: '已复查' } : { id, status, logs: [{ id: 'log', status }] };
  const send = () => ask(`Problem/PatchProblem${isDocument ? 'Document' : ''}Recoreds`, 'PATCH', [decision]);
  await send();
  await send();
  // Two sends may add one step only, and the earlier steps must stay as they were.
  expect(await steps(id)).toEqual([...before, step]);
  expect((await problems({ EngineeringId: SCHOOL_BUILDING })).find((problem) => problem.id === id)?.status).toBe(status);
});
