/*
 * Tests one check form over a plan package on an in-memory device: which record it begins with,
 * what it counts, and what is left after changing, saving, dropping or closing. A fresh device,
 * plan and package are made before each test. `open` puts rows into the package's tables, opens an
 * `OpenCheck` over them and refreshes it. Opening again over the same package shows what was
 * really kept, because the new form knows only what the tables hold.
 */
import { Observable, lastValueFrom } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import { RESULT_REPLIES, type RoutineRecord, type ServerRoutineRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { SupervisionPlanPackage } from '@offline/check/plan-package';
import { newRoutine } from '@offline/check/routine.rules';
import { FakeStation } from '@testing/fake-station';
import { type MemoryFiles, newDevice } from '@testing/memory-files';
import { OpenCheck } from './open-check';

const PROJECT = '990100120240001';
/**
 * An answer with these fields alone has no `checkTime`; the form then starts a new record and
 * takes the people over into it.
 */
const PEOPLE = { checkPersonId: '1001', checkPersonName: '李工', supervisionGroupId: 'T1', supervisionGroupName: '监督一组' };

let files: MemoryFiles;
let plan: PlanRecord;
let local: SupervisionPlanPackage;
/**
 * Never reset, so each test has a plan id of its own (C1, C2 and so on) and meets no rows of an
 * earlier plan.
 */
let planNumber = 0;

beforeEach(() => {
  files = newDevice();
  const engineeringId = `${PROJECT}001`;
  plan = { id: `C${++planNumber}`, planType: 1, planName: '教学楼', planTime: '2026-03-02', projectId: PROJECT, engineeringId };
  local = new SupervisionPlanPackage(new FakeStation().api, 'QXBUR07', plan.id, PROJECT, engineeringId, PlanType.Special);
  // The row of the project supplies the place, the row of the engineering the `type` and the
  // progress that a new record starts with.
  local.project.replaceInvoke([
    { id: PROJECT, latitudeAndLongitude: '116.1,39.1' },
    { id: engineeringId, progressType: '1024', type: '1' },
  ]);
});

/**
 * `lastValueFrom` rejects when a stream completes without a value; the default turns that into
 * undefined, so work that only completes can be awaited too.
 */
const done = <T>(work: Observable<T>) => lastValueFrom(work, { defaultValue: undefined });

/**
 * With no arguments the tables stay as they are, which is how a second opening meets the rows of
 * the first. The counts and the place are filled by `refresh` alone, so it follows `open`.
 */
async function open(server?: ServerRoutineRecord, saved?: Partial<RoutineRecord>): Promise<OpenCheck> {
  if (server) local.routine.replaceInvoke([{ id: plan.id, ...server }]);
  if (saved) local.localPutRoutine.replaceInvoke([{ ...newRoutine(plan), ...saved }]);
  const check = new OpenCheck(local, plan);
  await done(check.open());
  await done(check.refresh());
  return check;
}

const reopened = async () => (await open()).saveData;

// The rows follow the order of precedence: the device's record, then the server's, then a new one.
// In the first row both exist and 'mine' wins over 'server'. In the fourth, 1024 comes from the
// `progressType` of the engineering.
it.each([
  ['the record saved on this device', { checkTime: '2026-03-03T10:00:00+08:00', remark: 'server' }, { remark: 'mine' }, { remark: 'mine' }],
  ['a saved record whose lists are missing', {}, { checkItemInputs: null! }, { checkItemInputs: [] }],
  [
    'what the server has',
    { checkTime: '2026-03-03T10:00:00+08:00', remark: 'server', problemRecoreds: [] },
    undefined,
    { remark: 'server', isFinish: false, checkItemInputs: [] },
  ],
  [
    'a new record, where the server knows only the people',
    PEOPLE,
    undefined,
    { ...PEOPLE, graphicProgress: '1024', resultReplyMode: RESULT_REPLIES[2] },
  ],
  ['a new record, where the server knows nothing', undefined, undefined, { checkPersonName: '' }],
])('begins with %s', async (_, server, saved, expected) => {
  expect((await open(server, saved)).saveData).toMatchObject({ ...expected, planId: plan.id });
});

it('issues an opinion letter with a new record, later as the record says', async () => {
  // With no known record the flag is true without any field being looked at.
  expect((await open()).isOpinion).toBe(true);
  // Now the server's record is used, so its own flag decides: 2 reads as no letter, 1 as a letter.
  expect((await open({ checkTime: '2026-03-03', isOpinion: 2 })).isOpinion).toBe(false);
  expect((await open({ checkTime: '2026-03-03', isOpinion: 1 })).isOpinion).toBe(true);
});

it('counts what the server had and what was added, and finds the place of the project', async () => {
  const photo = (id: string): FileRecord => ({ id, uniqueId: id, name: `${id}.jpg`, group: scenePhotoGroup(plan) });
  local.files.replaceInvoke([photo('new')]);
  // Only photos in the scene group count: 'new' on the device and 'old' on the server make 2,
  // while 'other' lies in another group.
  local.serverFiles.replaceInvoke([photo('old'), { ...photo('other'), group: 'problem' }]);
  const check = await open({ checkTime: '2026-03-03', problemRecoreds: [{ id: 'crack', bid: plan.id, status: 1 }] });
  expect(check).toMatchObject({ problemNum: '1个问题', docNum: '', picNum: '2张照片', latitudeAndLongitude: '116.1,39.1' });
  // `refresh` writes the type of the engineering into the plan that was passed in.
  expect(plan.type).toBe('1');

  // `locate` only stores a row; the field changes with the next `refresh`, where this position
  // goes before the 116.1,39.1 of the project.
  await done(check.locate([116.41, 39.92]));
  await done(check.refresh());
  expect(check.latitudeAndLongitude).toBe('116.41,39.92');
});

it('does not bring back what was deleted from the check', async () => {
  local.wenshu_down.replaceInvoke([{ id: 'order', bid: plan.id, type: 1 }]);
  expect(await open({ checkTime: '2026-03-03', problemRecoreds: [{ id: 'crack', bid: plan.id, status: 1 }] })).toMatchObject({
    problemNum: '1个问题',
    docNum: '1条文书',
  });
  await done(local.localIssues_up.delete('crack'));
  await done(local.localWenshu.delete('order'));
  // The server's rows are still in the package, so this opening meets the same problem and
  // document again and must not count them anew.
  expect(await open()).toMatchObject({ problemNum: '', docNum: '' });
});

it('shows the day of an older check until another one is chosen', async () => {
  const check = await open(undefined, { checkTime: '2026-03-03T12:50:00+08:00' });
  expect(check.checkDate).toBe('2026-03-03');
  check.setDay('2026-03-05');
  // `setDay` goes through `change`, which keeps the record at once, so the new day is found
  // without `save`. The time of day is left open here.
  expect((await reopened())!.checkTime).toMatch(/^2026-03-05T\d\d:\d\d:\d\d/);
});

describe('what was entered', () => {
  it('is there when the app was closed before it was saved, and is sent', async () => {
    const check = await open(PEOPLE);
    // Opening takes the record's text as already kept, so nothing is written until something
    // differs from it.
    expect(await done(local.hasOffline())).toBe(false);
    check.change({ remark: '整改中' });
    // `isOpinion` was never entered: it is the form's own flag, put into the record whenever that
    // is written.
    expect(await reopened()).toMatchObject({ remark: '整改中', isOpinion: 1 });
    expect(await done(local.hasOffline())).toBe(true);
  });

  it('leaves no trace when the user drops it', async () => {
    const check = await open(PEOPLE);
    check.change({ remark: '整改中' });
    // Nothing was ever saved, so there is no record to go back to and the table is emptied.
    await done(check.discard());
    expect(await done(local.savedRoutine())).toBeUndefined();
    expect(await done(local.hasOffline())).toBe(false);
  });

  it('stays dropped where the device takes nothing, and when the phone dies then', async () => {
    const check = await open(PEOPLE);
    check.change({ remark: 'first' });
    await done(check.save());
    check.markSaved();
    check.change({ remark: 'dropped' });
    // Brings the dropped text onto the device first, so that there is something stored that must
    // not come back.
    await done(local.localPutRoutine.local.saveAll());
    // From here each write of a blob fails, so `discard` has to work on a device that takes
    // nothing.
    const full = vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
    await done(check.discard());
    // Emptying the cache stands for the death of the phone: what was held only there is gone.
    // Writes work again before the form is reopened.
    CoreService.cache = new Map();
    full.mockRestore();
    expect(await reopened()).toMatchObject({ remark: 'first' });
  });

  it('goes back to the record that was saved last when the user drops it', async () => {
    const check = await open(PEOPLE);
    check.change({ remark: 'first' });
    await done(check.save());
    check.markSaved();
    check.change({ remark: 'second' });
    // Pushing into the list goes past `change`, so `keep` is called by hand. It also proves that
    // the record remembered by `markSaved` shares no list with the form.
    check.saveData!.personnalRandomChecks.push({ type: '4', person1: '3', person2: '', supervisionId: plan.id });
    check.keep();
    await done(check.discard());
    expect(await reopened()).toMatchObject({ remark: 'first', personnalRandomChecks: [] });
  });

  it('counts as saved only while the record is as the user saved it', async () => {
    const check = await open(PEOPLE);
    expect(check.isSaved()).toBe(false);
    await done(check.save());
    // `save` alone does not change the state; the caller confirms with `markSaved` once the write
    // is through.
    expect(check.isSaved()).toBe(false);
    check.markSaved();
    expect(check.isSaved()).toBe(true);
    check.change({ thisCorrection: 1 });
    expect(check.isSaved()).toBe(false);
    // JSON leaves out undefined fields, so the text equals the saved one again, although the field
    // still exists on the object. The kept text differs, so the row is written once more without
    // the 1.
    check.change({ thisCorrection: undefined });
    expect(check.isSaved()).toBe(true);
    expect((await reopened())?.thisCorrection).toBeUndefined();
  });
});

it('can leave special checks that the server has without saving them, and keeps nothing by looking at them', async () => {
  const server = { ...PEOPLE, checkTime: '2026-03-03' };
  // Without special checks the server's record still asks for a confirmation.
  expect((await open(server)).isSaved()).toBe(false);
  const check = await open({ ...server, supervisorTypes: [{ type: '2', supervisionId: plan.id }] });
  expect([check.isSaved(), await done(local.hasOffline())]).toEqual([true, false]);
  check.change({ remark: '整改中' });
  expect(check.isSaved()).toBe(false);
  // The record came from the server and not from this device, so dropping removes the row instead
  // of putting one back.
  await done(check.discard());
  expect(await done(local.savedRoutine())).toBeUndefined();
});
