/*
 * Tests the store of inspection plans against a fake server and files held in memory: download,
 * finish, sending as it stands, and deletion. Every test gets new files, a new station, a new
 * store and a plan with an id of its own. The tests drive the store's observables to their end,
 * then compare three things: the requests the station recorded, the plans listed, and the text of
 * the files. Finishing and deleting start from a plan that has already been downloaded, filled in
 * and saved.
 */
import { Observable, lastValueFrom } from 'rxjs';
import type { InspectionPlanRecord } from '@api/records/inspection.record';
import { PlanStatus } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { FakeStation } from '@testing/fake-station';
import { type MemoryFiles, newDevice } from '@testing/memory-files';
import { carryFiles } from '@testing/transfers';
import { InspectionPlanStore } from './inspection-plan-store';

let station: FakeStation;
let files: MemoryFiles;
let store: InspectionPlanStore;
let row: InspectionPlanRecord;

/**
 * Resolves when the work completes, with undefined if it emitted nothing, and rejects when it
 * fails.
 */
const done = <T>(work: Observable<T>) => lastValueFrom(work, { defaultValue: undefined });
/**
 * Taking the requests also empties the record, so a second call tells only of what came after the
 * first.
 */
const names = () => station.takeRequests().map(({ name }) => name);
const listed = async () => (await done(store.findAll()))?.map(({ id }) => id);
const stored = () => done(store.packageOf(row).Plan.stored());
/**
 * The text of the first file whose path contains the name of the table, or undefined where there
 * is none.
 */
const fileOf = (table: string) => [...files.contents].find(([path]) => path.includes(table))?.[1].text();

beforeEach(() => {
  files = newDevice();
  station = new FakeStation();
  carryFiles(station.carry);
  station.answer('dailySupervise.planById', (_, id) => ({ id, messageTracateId: 'table' }));
  station.answer('libraries.categories', () => [{ id: 'table', children: [{ id: 'fence' }] }]);
  station.libraries = [{ id: 'height', name: '围挡高度', type: 2048, categoryId: 'fence' }];
  store = new InspectionPlanStore(station.api, 'E', 1, 1001);
  // The name of the plan's table is made from this id, so a fresh one keeps the tests from sharing
  // a table.
  row = { id: CoreService.uuid(), messageTracateId: 'table' };
});

afterEach(async () => {
  // Mocks go first: one test makes `writeBlob` fail, and the saving below should meet the ordinary
  // files again.
  vi.restoreAllMocks();
  await done(store.local.saveAll());
});

/**
 * Leaves a plan with one entry on the device and in its files. The requests of the download are
 * discarded at the end, so that the tests count only their own.
 */
async function scored(): Promise<void> {
  await done(store.download(row));
  await done(store.packageOf(row).Plan.enter(row, { planServiceAddressText: '加高围挡' }));
  await done(store.local.saveAll());
  station.takeRequests();
}

describe('the download of an inspection plan', () => {
  it.each(['dailySupervise.planById', 'libraries.categories', 'libraries.query'])(
    'lists nothing when %s fails, spares the other plans, and works the next time',
    async (request) => {
      const other = { id: 'other', messageTracateId: 'table' };
      await done(store.download(other));
      // Each of the three requests fails in turn, and only once, so the second download of the
      // same row can succeed. The other plan shares the check table and items, which must survive
      // the failure.
      station.failOnce = [request];
      await expect(done(store.download(row))).rejects.toThrow();
      expect(await listed()).toEqual(['other']);
      expect(await done(store.packageOf(other).sectionsOf(other))).toHaveLength(1);
      expect(await done(store.packageOf(other).libraries.findAll())).toHaveLength(1);

      await done(store.download(row));
      expect(await listed()).toEqual(['other', row.id]);
      expect(await fileOf(`plan-up-${row.id}`)).toContain(row.id);
    },
  );

  it('fails where the server answers with no plan', async () => {
    station.answer('dailySupervise.planById', () => null);
    await expect(done(store.download(row))).rejects.toThrow();
    expect(await listed()).toEqual([]);
  });

  it('keeps an id with slashes inside the folder of the tables', async () => {
    await done(store.download({ id: '../../x' }));
    // Exactly one file, directly under the data folder: the pattern allows no further slash after
    // it.
    expect([...files.contents.keys()].filter((path) => path.includes('plan-up-'))).toEqual([expect.stringMatching(/^data\/[^/]+$/)]);
  });
});

describe('the finish of an inspection plan', () => {
  beforeEach(scored);

  it('sends the plan, then its files, then their removals, and leaves only the check table behind', async () => {
    const local = store.packageOf(row);
    await files.writeBlob('file', 'photo.jpg', new Blob(['photo']));
    await done(local.files.addOrUpdate({ id: 'photo', uniqueId: 'photo', group: 'g', name: 'photo.jpg', __upload: true }));
    await done(local.removeFiles.addOrUpdate({ id: 'old', uniqueId: 'old', group: 'g', name: 'old.jpg' }));

    await done(store.upload(row));
    // The arguments are the enterprise, the mark for finished, and the stored plan with the text
    // entered on site. `toEqual` treats an undefined property like a missing one, so `extends`
    // needn't be there.
    expect(station.requests[0].args).toEqual(['E', true, { ...row, extends: undefined, planServiceAddressText: '加高围挡' }]);
    expect(names()).toEqual(['dailySupervise.postPlan', 'files.upload', 'files._delete']);
    expect(await fileOf('model_Localinspection-1')).toBe('[]');
    expect(await stored()).toBeUndefined();
    expect(await done(local.sectionsOf(row))).toHaveLength(1);
  });

  it('keeps the plan listed after a lost answer, until a second try has sent its photos too', async () => {
    const local = store.packageOf(row);
    await files.writeBlob('file', 'photo.jpg', new Blob(['photo']));
    await done(local.files.addOrUpdate({ id: 'photo', uniqueId: 'photo', group: 'g', name: 'photo.jpg', __upload: true }));
    // The request reaches the station but its answer doesn't come back. So `postPlan` appears
    // twice below, while the photo, whose turn comes after the plan, is sent once.
    station.loseOnce = ['dailySupervise.postPlan'];
    await expect(done(store.upload(row))).rejects.toThrow();
    expect(await done(store.findAll())).toMatchObject([{ id: row.id, ending: true }]);

    await done(store.upload(row));
    expect(names()).toEqual(['dailySupervise.postPlan', 'dailySupervise.postPlan', 'files.upload']);
    expect(await listed()).toEqual([]);
  });

  it('needs no room on the device, and nothing of the plan comes back', async () => {
    vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
    expect(await done(store.upload(row))).toBe(true);
    // With an empty cache the list and the plan have to be read from the files again, which shows
    // that the removal reached them and not just memory.
    CoreService.cache = new Map();
    expect([await listed(), await stored()]).toEqual([[], undefined]);
  });

  // The row is still listed but its table is empty. `requirePlan` throws before `postPlan` is
  // called, so no request is recorded.
  it.each(['upload', 'syncuploads'] as const)('sends nothing by %s without the plan', async (run) => {
    await done(store.packageOf(row).Plan.clear());
    await expect(done(store[run](row))).rejects.toThrow();
    expect(names()).toEqual([]);
  });
});

describe('the deletion of an inspection plan', () => {
  /** The statuses for which the server was asked, before anything was deleted there. */
  const asked = () => station.takeRequests().map(({ name, args }) => (name === 'dailySupervise.getPlan' ? args[2] : name));
  // The server returns the row under one status and an empty page under any other.
  const listedAs = (listed: PlanStatus) =>
    station.answer('dailySupervise.getPlan', (_, __, status) => ({ items: status === listed ? [row] : [] }));

  it('needs only the open plans where it is among them', async () => {
    listedAs(PlanStatus.Open);
    await scored();
    await done(store.deletePlan({ ...row, sourceId: 'local' }));
    // Found among the open plans, so the finished ones are never asked for.
    expect(asked()).toEqual([PlanStatus.Open, 'dailySupervise.deletePlan']);
    expect(await listed()).toEqual([]);
  });

  it('is refused where a colleague has finished it since it was listed', async () => {
    listedAs(PlanStatus.Finished);
    await scored();
    await expect(done(store.deletePlan({ ...row, sourceId: 'local' }))).rejects.toThrow();
    // Missing from the open plans, the row is looked for among the finished ones. Finding it there
    // stops the deletion: no delete request follows and the plan stays on the device.
    expect(asked()).toEqual([PlanStatus.Open, PlanStatus.Finished]);
    expect(await listed()).toEqual([row.id]);
  });
});
