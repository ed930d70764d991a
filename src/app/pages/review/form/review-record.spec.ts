/*
 * Checks which source openRecord() takes the form's record from, and what isComplete() demands of
 * it. The tables of a new review are filled directly, and the first answer of openRecord() is
 * compared with what the form should begin with.
 */
import { firstValueFrom } from 'rxjs';
import type { ReviewRoutineRecord } from '@api/records/routine.record';
import { newReview } from '../testing';
import { isComplete, openRecord } from './review-record';

/**
 * People alone don't make a server record count as filled in: with just these, the progress still
 * comes from the engineering.
 */
const PEOPLE = { checkPersonId: '1001', checkPersonName: '李工', supervisionGroupId: 'T1', supervisionGroupName: '监督一组' };
/**
 * Holds isFinish and problemRecoreds on purpose, to show that the form resets the one and leaves
 * out the other.
 */
const FILLED = {
  ...PEOPLE,
  graphicProgress: '16',
  checkTime: '2026-03-01T10:00:00',
  remark: '同事所填',
  isFinish: true,
  problemRecoreds: [],
};

it.each([
  ["the plan's people where the server has no record", undefined, { checkPersonName: '王工', graphicProgress: '1024' }],
  ["the server's people and the engineering's progress", PEOPLE, { ...PEOPLE, graphicProgress: '1024' }],
  [
    "the server's record with its conclusion",
    { ...FILLED, status: 2 as const },
    { graphicProgress: '16', remark: '同事所填', checkTime: FILLED.checkTime, status: 2 },
  ],
])('the form begins with %s, and keeps nothing by that', async (_, server, expected) => {
  const { plan, local } = newReview();
  plan.routine = { checkPersonName: '王工' };
  // The engineering's progressType is the fallback for graphicProgress, hence the 1024 in the
  // first two cases.
  local.project.replaceInvoke([{ id: plan.engineeringId, progressType: '1024' }]);
  if (server) local.routine.replaceInvoke([{ id: plan.id, ...server }]);

  const record = await firstValueFrom(openRecord(local, plan));
  expect(record).toMatchObject({ ...expected, planId: plan.id, engineeringId: plan.engineeringId, isFinish: false });
  // The server row does have an id, so this proves that it is stripped and not merely absent.
  expect(Object.keys(record).filter((field) => ['id', 'problemRecoreds', 'checkItemInputs'].includes(field))).toEqual([]);
  // Opening must not write: a saved record would take precedence over the server's from then on.
  expect(await firstValueFrom(local.savedRoutine())).toBeUndefined();
});

// The two remarks differ, so a mix of both records would fail the comparison.
it('the form goes on with the record of this device, however new that of the server is', async () => {
  const { plan, local } = newReview();
  const saved = { planId: plan.id, remark: '本机所填' } as ReviewRoutineRecord;
  local.localPutRoutine.replaceInvoke([saved]);
  local.routine.replaceInvoke([{ id: plan.id, ...FILLED, status: 1 }]);
  expect(await firstValueFrom(openRecord(local, plan))).toEqual(saved);
});

it.each(['graphicProgress', 'status', 'checkPersonName'])('a record without %s is not complete', (field) => {
  const record = { graphicProgress: '16', status: 1, checkPersonName: '李工' } as ReviewRoutineRecord;
  // The same record passes with the field and fails once it is emptied, so the field alone makes
  // the difference. An empty string counts as missing.
  expect([isComplete(record), isComplete({ ...record, [field]: '' })]).toEqual([true, false]);
});
