import { Observable, firstValueFrom, lastValueFrom } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import type { ProblemRecord, ProblemStatus } from '@api/records/problem.record';
import { CoreService } from '@core/core.service';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { newBasics } from '@offline/check/routine.rules';
import { carryFiles } from '@testing/transfers';
import { Decisions, feedbackOn } from '../decisions';
import { ENTERPRISE, found, issued, newReview } from '../testing';

const PLANNED = '2026-03-01T09:00:00+08:00';

let { station, files, plan, store, local } = newReview();
/**
 * The station's answer reads this variable at each request, so assigning it after a download
 * changes what the next upload or download is told.
 */
let tied: ProblemRecord[];

/**
 * The default value lets work that completes without a value resolve to undefined; without it
 * `lastValueFrom` would reject.
 */
const done = <T>(work: Observable<T>) => lastValueFrom(work, { defaultValue: undefined });
const file = (id: string, group: string): FileRecord => ({ id, uniqueId: id, group, name: `${id}.jpg` });
/**
 * Takes the first value and does not wait for the stream to complete, unlike `done`.
 */
const ids = async (rows: Observable<{ id: string }[]>) => (await firstValueFrom(rows)).map(({ id }) => id);
const argsOf = (name: string) => station.requests.filter((request) => request.name === name).map(({ args }) => args);
/**
 * Names the writing requests in the order sent and leaves out the reads: `businessPlan.putRoutine`
 * gives `putRoutine`. It takes the requests away, so `argsOf` has to be asked first.
 */
const writes = () => station.takeRequests().flatMap(({ name }) => (/\.(patch|put|upload|_delete)/.test(name) ? [name.split('.')[1]] : []));

beforeEach(() => {
  ({ station, files, plan, store, local } = newReview());
  carryFiles(station.carry);
  station.routine = { id: plan.id, creationTime: PLANNED, checkPersonId: '1001', checkPersonName: '李工' };
  station.problems = [found('crack')];
  // One photo for each kind of group that a download asks for: the scene, the log of a problem
  // found in a check, and the id of a problem that stands for a document.
  station.files = [file('scene', scenePhotoGroup(plan)), file('detail', 'photos of crack'), file('reply', 'order')];
  // The server gives a problem once for each row that ties it to the review.
  tied = [found('crack'), issued('order', { status: 2 }), found('crack')];
  // Of these four, a download keeps `order` and `finding`: `settled` is closed, and `untied` was
  // found in a check and does not belong to this plan.
  const earlier = [issued('order'), issued('finding'), issued('settled', { status: 4 }), found('untied')];
  // Only the question for tied problems carries a plan id, so the fourth argument tells the two
  // questions apart.
  station.answer('businessProblem.problemRecoredClose', (_, __, ___, planId) => (planId ? tied : earlier));
  station.answer('businessPlan.projectDocuments', () => ['order', 'settled'].map((id) => ({ id })));
});

// The mocks go first; a `writeBlob` that still rejects would otherwise meet the saving that
// follows.
afterEach(async () => {
  vi.restoreAllMocks();
  await done(store.local.saveAll());
});

/**
 * Drops the requests of the download itself, so that a test counts from what it does next.
 */
async function download(): Promise<void> {
  await done(store.download(plan));
  await done(store.query());
  station.takeRequests();
}

const decide = () => done(new Decisions(local).decide(found('crack'), 4, { groupId: 'feedback' }));
const save = () => done(local.localPutRoutine.addOrUpdate({ ...newBasics(plan, station.routine), status: 1 }));

/**
 * The row bears the name of the blob and the group given in `decide`, so the photo belongs to the
 * feedback on `crack`; `__upload` marks it as still to be sent.
 */
async function takePhoto(): Promise<void> {
  await files.writeBlob('file', 'photo.jpg', new Blob(['photo']));
  await done(local.files.addOrUpdate({ ...file('photo', 'feedback'), __upload: true }));
}

describe('downloading a review', () => {
  it('lists the open documents, then what is tied to the plan, each once, with their documents and photos', async () => {
    await done(store.download(plan));
    expect(argsOf('businessProblem.problemRecoredClose')).toEqual([
      [ENTERPRISE, plan.engineeringId, PLANNED, undefined],
      [ENTERPRISE, plan.engineeringId, null, plan.id],
    ]);
    // `order` comes in both answers: it keeps its place from the first and takes status 2 from the
    // second. `crack` is tied by two rows and is listed once.
    expect(await done(local.businessPlanRoutine.findAll())).toMatchObject([{ id: 'order', status: 2 }, { id: 'finding' }, { id: 'crack' }]);
    expect(await ids(local.documets.findAll())).toEqual(['order']);
    expect(await ids(local.serverFiles.findAll())).toEqual(['scene', 'detail', 'reply']);
  });

  // Without a record there is no planning time, so the open problems are asked for with an
  // undefined end. The scene photo still comes, as its group depends on no problem.
  it('takes no record and no lists for nothing to take along', async () => {
    station.routine = null;
    for (const name of ['businessProblem.problemRecoredClose', 'businessPlan.projectDocuments']) station.answer(name, () => null);
    await done(store.download(plan));
    expect(argsOf('businessProblem.problemRecoredClose')[0][2]).toBeUndefined();
    expect(await ids(local.businessPlanRoutine.findAll())).toEqual([]);
    expect(await ids(local.serverFiles.findAll())).toEqual(['scene']);
  });

  it('keeps what was entered when it is done again, and forgets the photos that the server has dropped', async () => {
    await download();
    await Promise.all([decide(), save(), takePhoto()]);
    // Takes away `reply`, the last of the station's files; the photo taken here is not among the
    // server's files and must survive the second download.
    station.files.pop();
    await download();
    expect(await ids(local.serverFiles.findAll())).toEqual(['scene', 'detail']);
    await done(store.upload(plan));
    expect(argsOf('businessProblem.patchProblemRecoreds')[0][1]).toMatchObject([{ id: 'crack' }]);
    expect(writes()).toEqual(expect.arrayContaining(['putRoutine', 'upload']));
  });
});

describe('a problem that was closed, and that a colleague has reopened', () => {
  beforeEach(async () => {
    const closed = [found('crack'), found('leak'), issued('order'), found('mine')].map((row) => ({ ...row, status: 4 as const }));
    tied = closed;
    await download();
    // Gives the closed problems a close on this device too, which is why `leak` is sent later
    // although nobody decided it here.
    await done(new Decisions(local).mirrorClosed());
    tied = closed.map((row) => (row.id === 'leak' ? row : { ...row, status: 1 }));
  });

  it('is open here too after the next download', async () => {
    await download();
    const listed = await firstValueFrom(new Decisions(local).list());
    expect(listed.filter(({ compareValue }) => compareValue === 4).map(({ id }) => id)).toEqual(['leak']);
    expect(await done(local.hasOffline())).toBe(false);
  });

  it('is not closed by an upload, unless the reviewer has closed it', async () => {
    await done(new Decisions(local).decide(found('mine'), 4, { remark: '已复查' }));
    await done(store.upload(plan));
    // `leak` is still closed at the station and `mine` was closed by the reviewer; `crack` was
    // reopened and has no decision of its own, so it stays out. `order` would go with the
    // documents, whose request carries no rows.
    expect(argsOf('businessProblem.patchProblemRecoreds')[0][1]).toMatchObject([{ id: 'leak' }, { id: 'mine', description: '已复查' }]);
    expect(argsOf('businessProblem.patchProblemDocumentRecoreds')[0][1]).toEqual([]);
    expect(await done(local.hasOffline())).toBe(false);
  });

  it('is not closed either by a phone that died as it had the news', async () => {
    await done(new Decisions(local).decide(found('mine'), 4, { remark: '已复查' }));
    // Brings the decision into the files before the snapshots begin, or the restored phone would
    // not know of it.
    await done(store.local.saveAll());
    const write = files.writeBlob.bind(files);
    let left: [string, Blob][] = [];
    // Copies all files after each write of the problem table. The last copy is what a phone would
    // hold that stopped right there; `write` was bound before the spy, so the real writing still
    // happens.
    vi.spyOn(files, 'writeBlob').mockImplementation(async (folder, name, content) => {
      await write(folder, name, content);
      if (name.startsWith(local.businessPlanRoutine.table)) left = [...files.contents];
    });
    await done(store.upload(plan));
    files.contents.clear();
    for (const [path, content] of left) files.contents.set(path, content);
    // With the cache emptied, the second upload has to work from the restored files, and it must
    // still leave out `crack`.
    CoreService.cache = new Map();
    await done(store.upload(plan));
    expect(argsOf('businessProblem.patchProblemRecoreds')[1][1]).toMatchObject([{ id: 'leak' }, { id: 'mine' }]);
  });
});

describe('sending a review', () => {
  // The order in which the package sends. The tests below cut it: the first four are decisions and
  // record, the fifth adds a new photo, the sixth a removal.
  const SENT = ['patchProblemDocumentRecoreds', 'patchProblemRecoreds', 'putRoutine', 'patchProblemRecoredsShips', 'upload', '_delete'];

  // Leaves a decision, a record, a new photo and a deleted one, so that photos and removals both
  // have something to send.
  async function enter(): Promise<void> {
    await download();
    await Promise.all([decide(), save(), takePhoto(), done(local.files.delete('scene'))]);
  }

  it('sends the photos last, and then holds what the server made of it', async () => {
    await enter();
    // `order` is no longer named here but stays in the list, since the renewal merges the tied
    // rows into the stored ones: `crack` changes in place and `new` is added at the end.
    tied = [found('crack', { status: 4 }), found('new')];
    await done(store.upload(plan));
    expect(writes()).toEqual(SENT);
    expect(await done(local.hasOffline())).toBe(false);
    expect((await done(new Decisions(local).list()))!.map(({ id, compareValue }) => `${id} ${compareValue}`)).toEqual([
      'order 2',
      'finding 1',
      'crack 4',
      'new 1',
    ]);
  });

  it('keeps what was given with a close until a colleague reopens the problem, and sends the station nothing else for it', async () => {
    const renew = async (status: ProblemStatus, how: () => Promise<unknown>) => {
      tied = [found('crack', { status })];
      await how();
      await done(new Decisions(local).mirrorClosed());
      const [problem] = (await done(new Decisions(local).list()))!.filter(({ id }) => id === 'crack');
      return feedbackOn(problem, await done(new Decisions(local).on(problem)));
    };
    await enter();
    expect(await renew(4, () => done(store.upload(plan)))).toMatchObject({ groupId: 'feedback' });
    expect(await renew(4, download)).toMatchObject({ groupId: 'feedback' });
    station.takeRequests();
    await save();
    await done(store.upload(plan));
    // The second sending carries the remark and photo group from the check, not the group
    // `feedback`, which went out with the first.
    const [[, [resent]]] = argsOf('businessProblem.patchProblemRecoreds') as [[string, ProblemRecord[]]];
    expect(resent).toMatchObject({ description: '立即整改', logs: [{ remark: '立即整改', groupId: 'photos of crack' }] });
    // Reopening ends the hold on what was given, so a later close shows only the remark of the
    // check.
    await renew(1, download);
    expect(await renew(4, download)).toEqual({ remark: '立即整改' });
  });

  it.each([
    ['there is no room for', () => vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'))],
    ['the server fails to tell', () => (station.failOnce = ['businessProblem.problemRecoredClose'])],
  ])('finishes it even where %s what the server has made of it', async (_, fail) => {
    await enter();
    // Set up after the entries, so that the failure meets the completion and not the download.
    fail();
    expect(await done(store.complete(plan))).toBe(true);
    expect([writes(), station.plans]).toMatchObject([[...SENT, 'patchPlan'], [{ status: 2 }]]);
  });

  it.each([
    [
      'an upload that broke off after the record had arrived',
      async () => {
        // The ships follow the record in the sending order, so the station already holds the first
        // choice of inspectors when the upload breaks off.
        station.failOnce = ['businessProblem.patchProblemRecoredsShips'];
        await expect(done(store.upload(plan))).rejects.toThrow();
      },
    ],
    [
      'a colleague has named others',
      async () => {
        Object.assign(station.routine!, { checkPersonId: '1003', checkPersonName: '赵工' });
      },
    ],
  ])('sends the inspectors that were chosen in its form, also where %s', async (_, before) => {
    await download();
    await done(local.localPutRoutine.addOrUpdate({ ...newBasics(plan, station.routine), checkPersonId: '1002', checkPersonName: '王工' }));
    await before();
    const chosen = { checkPersonId: '1002,1003', checkPersonName: '王工,赵工' };
    await done(local.localPutRoutine.addOrUpdate({ ...newBasics(plan, station.routine), ...chosen }));
    await done(store.complete(plan));
    expect(station.routine).toMatchObject(chosen);
  });

  it('forgets a deleted photo of a document on which nothing was decided', async () => {
    // With nothing tied, the renewal does not ask for the group `order` again, so the removal
    // itself has to take the row off the device.
    tied = [];
    await download();
    await done(local.files.delete('reply'));
    await done(store.upload(plan));
    expect(await ids(local.files.query('order'))).toEqual([]);
  });

  it('leaves a photo on the device that another review shows as well', async () => {
    await enter();
    const other = { ...plan, id: `${plan.id}-other` };
    await done(store.download(other));
    await done(store.complete(plan));
    // Files may still be going after `complete` has resolved, hence the wait. `photo` belongs to
    // this review alone, while the other one shows `detail` and `reply`.
    await vi.waitFor(() => expect(files.contents.has('file/photo.jpg')).toBe(false));
    expect([...files.contents.keys()]).toEqual(expect.arrayContaining(['file/detail.jpg', 'file/reply.jpg']));
  });

  it.each([
    'businessProblem.patchProblemDocumentRecoreds',
    'businessPlan.putRoutine',
    'businessProblem.patchProblemRecoredsShips',
    'files._delete',
    'businessPlan.patchPlan',
  ])('loses nothing of a completion in which %s fails, and sends the same again as unfinished', async (failing) => {
    await enter();
    const entered = [await done(local.localProblemRecored.findAll()), await done(local.problemRecoredsShips.findAll())];
    station.failOnce = [failing];
    await expect(done(store.complete(plan))).rejects.toThrow();
    expect(await ids(store.findAll())).toEqual([plan.id]);

    station.takeRequests();
    await done(store.upload(plan));
    // The rows are sent again in full, including those that had arrived before the failure.
    expect(['Recoreds', 'RecoredsShips'].map((kind) => argsOf(`businessProblem.patchProblem${kind}`)[0][1])).toEqual(entered);
    // Where the failure came after the record, the station already had it as finished; the plain
    // upload has to take that back.
    expect(station.routine).toMatchObject({ status: 1, isFinish: false });
    // `photo` is there once, even where it had arrived before the removal failed.
    expect(station.files.map(({ id }) => id)).toEqual(['detail', 'reply', 'photo']);
  });

  it.each([
    ['nothing', async () => undefined, ['putRoutine', 'patchPlan']],
    ['a decision', decide, [...SENT.slice(0, 4), 'patchPlan']],
    ['a photo', takePhoto, [...SENT.slice(0, 5), 'patchPlan']],
  ])("finishes with the server's present record where %s was entered and no record", async (_, work, expected) => {
    await download();
    await work();
    // The station's record has neither check time nor remark yet, so there is nothing to finish
    // with: the result is false and nothing is written.
    expect(await done(store.complete(plan))).toBe(false);
    expect(writes()).toEqual([]);

    Object.assign(station.routine!, { checkTime: PLANNED, remark: '已复查' });
    expect(await done(store.complete(plan))).toBe(true);
    expect(argsOf('businessPlan.putRoutine')[0][2]).toMatchObject({ remark: '已复查', isFinish: true });
    expect(writes()).toEqual(expected);
    expect(await ids(store.findAll())).toEqual([]);
    await vi.waitFor(async () => expect(await ids(local.serverFiles.findAll())).toEqual([]));
  });

  it.each([
    ['完成', true],
    ['同步', false],
  ])("%s after a failed completion with the server's record keeps what a colleague has changed since", async (_, isFinish) => {
    Object.assign(station.routine!, { checkTime: PLANNED, remark: '已复查' });
    await download();
    station.failOnce = ['businessPlan.patchPlan'];
    await expect(done(store.complete(plan))).rejects.toThrow();

    // The failed completion had already sent the server's record. The next attempt must take the
    // record anew, or it would overwrite this remark with the older one.
    station.routine!.remark = '再次复查';
    await done<unknown>(isFinish ? store.complete(plan) : store.upload(plan));
    expect(station.routine).toMatchObject({ remark: '再次复查', isFinish });
    expect(await done(local.hasOffline())).toBe(false);
  });

  it('leaves nothing to send of a package that is deleted, not even a photo', async () => {
    await enter();
    await done(store.clearItem(plan.id, plan.projectId, plan.engineeringId));
    expect(await done(local.hasOffline())).toBe(false);
    expect(await ids(local.businessPlanRoutine.findAll())).toEqual([]);
  });
});
