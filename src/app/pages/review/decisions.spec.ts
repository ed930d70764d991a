/*
 * Runs Decisions on a review package whose files are kept in memory. The tests put the server's
 * rows in place with replaceInvoke(), then decide, close, mirror or withdraw, and compare two
 * views: tables() for what is stored on the device, and listed() for the rows as the review
 * presents them. Each test starts with a new package.
 */
import { Observable, firstValueFrom, forkJoin, lastValueFrom } from 'rxjs';
import { WriteRefused } from '@platform/device-files';
import type { MemoryFiles } from '@testing/memory-files';
import { Decisions } from './decisions';
import type { ReviewPlanPackage } from './package/review-plan-package';
import { found, issued, newReview } from './testing';

let local: ReviewPlanPackage;
let decisions: Decisions;
let files: MemoryFiles;

beforeEach(() => {
  ({ local, files } = newReview());
  decisions = new Decisions(local);
});

/**
 * Without the default, lastValueFrom would reject when the work completes without emitting a
 * value.
 */
const done = <T>(work: Observable<T>) => lastValueFrom(work, { defaultValue: undefined });
const listed = () => firstValueFrom(decisions.list());
/**
 * The `unsent` flag is read along with the three tables, because a withdrawal can leave them empty
 * and still be work to send.
 */
const tables = () =>
  firstValueFrom(
    forkJoin({
      problems: local.localProblemRecored.findAll(),
      documents: local.localDocument.findAll(),
      ships: local.problemRecoredsShips.findAll(),
      unsent: local.hasOffline(),
    }),
  );
const FEEDBACK = { remark: '已复查', groupId: 'feedback' };
/**
 * Matches any text, for the ids that are not known beforehand.
 */
const id = expect.any(String);

it('keeps a decision on a problem as its copy with one log entry, and ties it to the review', async () => {
  const problem = found('crack', { status: 2, compareValue: 2 });
  await done(decisions.decide(problem, 1, FEEDBACK));
  // The copy takes the decided status 1 but keeps compareValue 2 from the problem as it was found.
  expect(await tables()).toEqual({
    problems: [
      { ...problem, status: 1, description: '已复查', logs: [{ id, bid: 'check', status: 1, problemRecoredId: 'crack', ...FEEDBACK }] },
    ],
    documents: [],
    ships: [{ id, bid: local.planId, problemRecordId: 'crack', bizType: 64 }],
    unsent: true,
  });
});

// A source of 2 and one of null both lead to the document table. An empty remark leaves the
// decision without a description.
it.each([
  [2, '已复查', { id: 'order', status: 4, description: '已复查' }],
  [null, '', { id: 'order', status: 4 }],
])('keeps a decision on what has the source %j as a decision on a document', async (sourceType, remark, decision) => {
  await done(decisions.decide(issued('order', { sourceType }), 4, { remark }));
  const { problems, documents, ships } = await tables();
  expect([problems, documents, ships.length]).toEqual([[], [decision], 1]);
});

// The numbers are the compareValue of the listed rows after the withdrawal: 2 stays 2, while a row
// closed by the server, here with the text '4', comes back as 1.
it.each([
  ['one that waits for acceptance as it was', [found('crack', { status: 2 })], [2]],
  ['one that the server has closed as open', [found('crack', { status: '4' })], [1]],
  ['no row of one that is not listed any more', [], []],
])('a withdrawal leaves %s, and neither decision nor relation', async (_, stored, statuses) => {
  local.businessPlanRoutine.replaceInvoke(stored);
  await done(decisions.decide(found('crack'), 4, FEEDBACK));
  // The problem 'other' is closed too and never withdrawn, so its decision and relation must
  // survive.
  await done(decisions.closeAll([found('crack'), found('other')]));
  await done(decisions.withdraw(found('crack')));
  // Mirroring runs once more after the withdrawal, to show that it does not bring the withdrawn
  // close back.
  await done(decisions.mirrorClosed());
  expect((await listed()).map(({ compareValue }) => compareValue)).toEqual(statuses);
  expect(await tables()).toMatchObject({ problems: [{ id: 'other' }], ships: [{ problemRecordId: 'other' }] });
});

it('withdraws nothing where the device refuses to begin with it', async () => {
  local.businessPlanRoutine.replaceInvoke([found('crack', { status: 4 })]);
  await done(decisions.mirrorClosed());
  await done(local.problemRecoredsShips.local.saveAll());
  // Only the next write is refused, so the relations are saved before this. The refusal comes
  // after 10 ms: a withdrawal that did not wait for the write would resolve, and the test would
  // fail.
  vi.spyOn(files, 'writeBlob').mockImplementationOnce(async () => {
    await new Promise((passed) => setTimeout(passed, 10));
    throw new WriteRefused('full');
  });
  await expect(done(decisions.withdraw(found('crack')))).rejects.toThrow('full');
  await done(local.problemRecoredsShips.local.saveAll());
  // The row is still listed as closed, so the failed withdrawal has changed nothing.
  expect(await listed()).toMatchObject([{ status: 4, compareValue: 4 }]);
});

// The last value is the number of relations added to the four from the decisions: closing all
// makes 8 of them, while opening the form leaves 4.
describe.each([
  ['closing all', async () => done(decisions.closeAll(await listed())), 4],
  ['opening the form', () => done(decisions.mirrorClosed()), 0],
])('%s', (_, close, newShips) => {
  it('keeps the closes that were made here, and replaces every other decision', async () => {
    const rows = [found('kept'), found('returned'), issued('kept order'), issued('returned order')];
    local.businessPlanRoutine.replaceInvoke(rows.map((row) => ({ ...row, status: 4 })));
    // The server has closed all four rows. Those whose id begins with 'kept' are closed here as
    // well, with a remark of their own; the others are decided as 1 and must end as 4.
    for (const row of rows) await done(decisions.decide(row, row.id.startsWith('kept') ? 4 : 1, FEEDBACK));
    await close();
    const { problems, documents, ships } = await tables();
    // The kept problem still has its remark 已复查, while the returned one takes the text and photos
    // of the problem itself.
    expect(problems).toMatchObject([
      { status: 4, description: '已复查', logs: [FEEDBACK] },
      { status: 4, description: '立即整改', logs: [{ status: 4, remark: '立即整改', groupId: 'photos of returned' }] },
    ]);
    expect(documents).toEqual([
      { id: 'kept order', status: 4, description: '已复查' },
      { id: 'returned order', status: 4 },
    ]);
    expect(ships).toHaveLength(4 + newShips);
  });
});

it('counts mirrored closes as no work, but their withdrawal', async () => {
  local.businessPlanRoutine.replaceInvoke([found('closed', { status: 4 }), found('open'), issued('order', { status: 4 })]);
  await done(decisions.mirrorClosed());
  // The second run must not double anything: one problem and one document remain, and the open row
  // is not mirrored. Withdrawing an empty list changes nothing either.
  await done(decisions.mirrorClosed());
  await done(decisions.withdrawAll([]));
  expect(await tables()).toMatchObject({ problems: [{ id: 'closed' }], documents: [{ id: 'order' }], ships: [], unsent: false });

  await done(decisions.withdrawAll(await listed()));
  // Nothing is stored any more, yet `unsent` is true, because the withdrawal itself has to reach
  // the server.
  expect(await tables()).toEqual({ problems: [], documents: [], ships: [], unsent: true });
  expect((await listed()).map(({ compareValue }) => compareValue)).toEqual([4, 1, 4]);
});
