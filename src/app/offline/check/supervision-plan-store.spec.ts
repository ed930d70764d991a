/*
 * Runs the real plan store against a fake station that logs requests and holds the server's rows,
 * and against files kept in memory, so that a transfer can be broken off at a chosen request or
 * write. Most tests download the plan, enter something, let one step fail, and compare the
 * station, the package and the files afterwards. The station, files, store and plan are shared
 * variables that are made anew before each test. A restart replaces the store and its cache but
 * keeps station and files, which shows what was really saved.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Observable, firstValueFrom, lastValueFrom, toArray } from 'rxjs';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { EquipmentRecord, RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import type { FileRecord } from '@api/records/file.record';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import { CoreService } from '@core/core.service';
import { WriteRefused } from '@platform/device-files';
import { FileTransfer } from '@platform/file-transfer';
import { FakeStation, merged } from '@testing/fake-station';
import { type MemoryFiles, newDevice } from '@testing/memory-files';
import { carryFiles } from '@testing/transfers';
import type { ListedPlan } from '../downloaded-plans';
import { operationPictureGroup, scenePhotoGroup } from './file-groups';
import { newRoutine } from './routine.rules';
import type { SupervisionPlanPackage } from './plan-package';
import { SupervisionPlanStore } from './supervision-plan-store';

const PROJECT = '990100120240001';
const ENTERPRISE = 'QXBUR07';

let station: FakeStation;
let files: MemoryFiles;
let store: SupervisionPlanStore;
let plan: PlanRecord;
let planNumber = 0;

beforeEach(() => {
  files = newDevice();
  station = new FakeStation();
  carryFiles(station.carry);
  // The store comes last because it takes the api of this test's station. It is not the only one:
  // a restart and some tests make further stores over the same station.
  store = new SupervisionPlanStore(station.api, ENTERPRISE, PlanType.Daily);
  // The tables of the run know each other by their keys, so every test has a plan of its own.
  const id = `P${++planNumber}`;
  plan = { id, planType: 1, planName: '教学楼', planTime: '2026-03-02', projectId: PROJECT, engineeringId: `${PROJECT}001`, status: 1 };
  // A copy, so that what a download writes on the row in hand, such as the count in extends, does
  // not show up on the server's row.
  station.plans = [{ ...plan }];
  // This record names the inspectors but has no planId and no checkTime, as for a plan that nobody
  // has checked yet. It is therefore not filled in, and a plan can not be finished with it alone.
  station.routine = { id, checkPersonId: '1001', checkPersonName: '李工', supervisionGroupId: 'T1', supervisionGroupName: '监督一组' };
  // The third project begins like the others but belongs to neither the plan's project nor its
  // engineering. It is there so that a test can see the download leave it out.
  station.projects = [PROJECT, `${PROJECT}001`, '990100120249999'].map((project) => ({
    id: project,
    name: project,
    extend: { id: project, exportStatus: 4, status: 4 },
  }));
  station.equipment = [{ id: 'crane', remark: null }];
});

afterEach(async () => {
  // What a test leaves unsaved must not get among the files of the next.
  await settled();
  // The mocks have to go before the last save. A test that left writeBlob refusing would otherwise
  // make that save fail as well, and its tables would stay unsaved.
  vi.restoreAllMocks();
  await done(store.local.saveAll());
});

/**
 * Much of the store's work completes without a value, and lastValueFrom would reject that with an
 * EmptyError. The default turns it into undefined, so only a real failure rejects.
 */
const done = <T>(work: Observable<T>) => lastValueFrom(work, { defaultValue: undefined });
/**
 * Takes the first value and unsubscribes. For the list of plans that is the device's own list,
 * since the one merged with the server's plans comes as a second value; done gives that last one.
 */
const first = <T>(work: Observable<T>) => firstValueFrom(work);
const file = (id: string, group: string): FileRecord => ({ id, uniqueId: id, group, name: `${id}.jpg` });
/**
 * The group names the problem's photos. A file put into the group "photos of old" is thus fetched
 * along with the problem old.
 */
const problem = (id: string): ProblemRecord => ({ id, bid: plan.id, status: 1, groupId: `photos of ${id}` });
const issued = (id: string): EnforcementDocumentRecord => ({ id, bid: plan.id, type: 1 });
/**
 * Takes the requests out of the log, so a second call gives only what has come since. A test that
 * also reads station.requests or bodyOf has to do that first.
 */
const names = () => station.takeRequests().map(({ name }) => name);
/**
 * Finds the first request of that name still in the log, not the latest, and gives its last
 * argument. After two transfers it therefore speaks of the earlier one.
 */
const bodyOf = (name: string) => station.requests.find((request) => request.name === name)?.args.at(-1);

/**
 * Leaves the plan as an inspector finds it: downloaded, listed, and with the check opened, which
 * makes the copies that are edited. The log is emptied at the end, so that a test counts only its
 * own requests.
 */
async function download(): Promise<void> {
  await done(store.download(plan));
  await done(store.query());
  await done(store.packageOf(plan).openCheck());
  station.takeRequests();
}

/** A problem, an order, a remark on the crane, a photo and the position, but no saved record. */
async function enter(): Promise<void> {
  const local = store.packageOf(plan);
  await done(local.localIssues_up.addOrUpdate(problem('crack')));
  await done(local.localWenshu.addOrUpdate(issued('stop')));
  await done(local.equipment.addOrUpdate({ id: 'crane', remark: '已检查' }));
  // The file is written before its row, under the name that file() gives the row. A row marked for
  // upload whose file is missing makes the transfer fail.
  await files.writeBlob('file', 'photo.jpg', new Blob(['photo']));
  await done(local.files.addOrUpdate({ ...file('photo', scenePhotoGroup(plan)), __upload: true }));
  // The position is stored under the plan's id, although it is the project's row on the server
  // that receives it.
  await done(local.engineeringGeolocation.addOrUpdate({ id: plan.id, latitudeAndLongitude: '116.41,39.92' }));
}

/**
 * The inspectors are taken from the station's record, and the time of the check is now, which
 * makes the record a filled-in one. A saved record is what lets a plan be finished without asking
 * for the server's.
 */
const save = () => done(store.packageOf(plan).localPutRoutine.addOrUpdate(newRoutine(plan, station.routine)));

/** What the server must hold after `enter`. */
const ENTERED = {
  problems: [{ id: 'crack' }],
  documents: [{ id: 'stop' }],
  equipment: [{ id: 'crane', remark: '已检查' }],
  files: [{ id: 'photo' }],
};

/** The requests that bring it there. */
const SENDING = [
  'businessPlan.postDocument',
  'businessPlan.putRoutine',
  'businessProblem.postProblemRecoreds',
  'files.upload',
  'regions.projectsPatch',
  'routineSupervision.patchEquipment',
];

/** Only what was saved outlives the application. */
async function restart(): Promise<void> {
  // A browser fires pagehide when the page goes away. The short wait gives writes time to end
  // before the memory is dropped.
  window.dispatchEvent(new Event('pagehide'));
  await new Promise((resolve) => setTimeout(resolve, 20));
  // Cache and store are replaced together. With the old cache the new store could answer from
  // memory, and the tests after a restart would say nothing about the files.
  CoreService.cache = new Map();
  store = new SupervisionPlanStore(station.api, ENTERPRISE, PlanType.Daily);
}

describe('downloading a plan', () => {
  it('asks for everything in order, with the growing count on the row, and lists the plan at the end', async () => {
    const picture = '9901001-990100120240001';
    // Each file is reached in a different way: by the picture group of the project, by the group
    // of a library entry, by the scene group of the plan, and by the group of the problem old.
    station.files = [
      file('site', picture),
      file('manual', 'manuals'),
      file('scene', scenePhotoGroup(plan)),
      file('detail', 'photos of old'),
    ];
    station.libraries = [{ id: 'L1', name: '条款', type: 1024, groupId: 'manuals' }];
    station.problems = [problem('old')];
    const shown = new Set<string>();
    // Runs before each request and notes the count that the row shows at that moment. The set
    // keeps the order of first appearance and drops repeats, so several requests under one count
    // leave one entry.
    station.before = () => shown.add(plan.extends!);

    await done(store.download(plan));

    const engineering = plan.engineeringId;
    expect(station.takeRequests().map(({ name, args }) => [name, ...args])).toEqual([
      ['files.query', picture],
      ['enterprises.dataDictionary', ENTERPRISE],
      ['libraries.query', ENTERPRISE, null, 1151337472, 'targets', 2],
      ['libraries.categories', ENTERPRISE, 1151337472, null, 'libraries', 2],
      ['libraries.queryTargetShips', ENTERPRISE, '', 67108864, 'targets'],
      ['regions.projects', 'QXBUR07000', null, 'extends', 14, 4],
      ['businessPlan.getRoutine', ENTERPRISE, plan.id],
      ['routineSupervision.queryEquipment', ENTERPRISE, engineering],
      ['businessPlan.getRiskConstruction', ENTERPRISE],
      ['businessPlan.getGreaterRiskSupervise', ENTERPRISE, engineering],
      ['businessPlan.queryMember', ENTERPRISE, engineering],
      ['businessPlan.getDocuments', ENTERPRISE, null, plan.id],
      ['regions.projectCompanyQuery', ENTERPRISE, engineering],
      ['businessPlan.getEngDocumentLibrary', ENTERPRISE, engineering, 30],
      ['businessPlan.getEngineeringAllDoc', ENTERPRISE, engineering],
      ['enterprises.teams', ENTERPRISE],
      ['businessPlan.queryCheckItem', ENTERPRISE, engineering],
      ['files.get', 'site'],
      ['files.content', '/api/v2/files/site/content'],
      ['files.content', '/api/v2/files/site/content/tile.png?size=4096'],
      ['drawings.query', 'site', picture],
      ['files.query', 'manuals'],
      ['files.content', '/api/v2/files/manual/content'],
      ['files.query', `scene-${engineering}-${plan.id}`],
      ['files.query', 'photos of old'],
      ['files.content', '/api/v2/files/scene/content'],
      ['files.content', '/api/v2/files/detail/content'],
    ]);
    // The seventeenth task and the last but two only read the device.
    const counts = ['0/18', '1/20', '2/20', ...range(3, 15, 21), '17/22', ...range(18, 21, 22), '23/25', '24/25'];
    // Counting starts at 0, so the two tasks that send no request leave out 16 and 22. The total
    // grows from 18 to 25 because running tasks add others. The 27 requests show only 23 different
    // counts, since some of them share one.
    expect([...shown]).toEqual(counts);
    const [listed] = await first(store.query());
    expect(listed).toMatchObject({ id: plan.id, sourceId: 'local', extends: null });
    // The station offers three projects, and the package keeps just the plan's project and its
    // engineering.
    const projects = await first(store.packageOf(plan).project.findAll());
    expect(projects.map(({ id }) => id)).toEqual([PROJECT, engineering]);
  });

  it('does not list a plan whose photos are missing, and frees its row for another try', async () => {
    station.files = [file('scene', scenePhotoGroup(plan))];
    // Only the first request for a content fails, so the second download below goes through
    // without any change to the station.
    station.failOnce = ['files.content'];
    await expect(done(store.download(plan))).rejects.toThrow('files.content failed');
    // The row must be usable again after the failure: no count is left on it, the plan no longer
    // counts as running, and the list, which is written at the end, does not have it.
    expect([plan.extends, store.isRunning(plan), await first(store.findAll())]).toEqual(['', false, []]);
    await done(store.download(plan));
    expect(await first(store.findAll())).toHaveLength(1);
  });

  it('takes a plan along for which the server has next to nothing, so that its check can begin', async () => {
    const local = store.packageOf(plan);
    // These tables serve more than one plan. The server answers null for them here, and the rows
    // that an earlier plan brought must survive that, since a check needs them to offer its
    // choices.
    const shared = [local.dataDictionary, local.localLibrary, local.localLibrary.categories, local.localLibrary.libraryTargetShips];
    for (const table of shared) table.replaceInvoke([{ id: 'of an earlier plan' } as never]);
    station.routine = null;
    station.documents = null!;
    for (const name of ['libraries.query', 'libraries.categories', 'libraries.queryTargetShips', 'enterprises.dataDictionary'])
      station.answer(name, () => null);
    await done(store.download(plan));
    for (const table of shared) expect(await first<unknown[]>(table.findAll())).toHaveLength(1);
    await done(local.openCheck());
    // No record and null documents become undefined and an empty list, so the code behind an
    // opened check meets neither as a failure.
    expect([await first(local.serverRoutine()), await first(local.localWenshu.findAll())]).toEqual([undefined, []]);
  });
});

it.each([null, ''])('a plan whose project is %j, and a picture that has no content, take nothing away from a check', async (projectId) => {
  const picture = '9901001-990100120240001';
  station.files = [{ ...file('site', picture), uniqueId: null! }];
  // The plan in hand names no project. The id of its engineering, which begins with the project's
  // id, is the only trace of it there, yet the project's row must be kept and the position must
  // reach it.
  const old = { ...plan, projectId: projectId! };
  await done(store.download(old));
  const local = store.packageOf(old);
  expect((await first(local.project.findAll())).map(({ id }) => id)).toEqual([PROJECT, plan.engineeringId]);
  await done(local.engineeringGeolocation.addOrUpdate({ id: plan.id, latitudeAndLongitude: '116.41,39.92' }));
  await done(store.upload(old));
  expect(bodyOf('regions.projectsPatch')).toMatchObject({ id: PROJECT });
});

describe('the copies with which a check begins', () => {
  beforeEach(() => {
    station.problems = [{ ...problem('old'), problems: [{ bid: '', problemId: '', problemDescription: '', problemType: '实体监督' }] }];
    station.documents = [issued('order')];
  });

  it('do not bring back what was deleted from them, and do not count as unsent', async () => {
    await download();
    const local = store.packageOf(plan);
    // The tag is not in the server's row. It comes from the type of the problem's first item when
    // the copy is made.
    expect(await first(local.localIssues_up.findAll())).toMatchObject([{ id: 'old', tags: '实体监督' }]);
    expect(await first(local.hasOffline())).toBe(false);

    // The deletions are followed by a restart and a second opening of the check. If opening copied
    // the server's rows again, both deleted rows would be back and would go out with the
    // completion.
    await done(local.localIssues_up.delete('old'));
    await done(local.localWenshu.delete('order'));
    await save();
    await restart();
    await done(store.packageOf(plan).openCheck());
    await done(store.complete(plan));
    // An empty list is sent, not nothing: only so does the server learn that the last problem and
    // the last order are gone. The true behind the documents says that they go out as finished.
    expect(bodyOf('businessProblem.postProblemRecoreds')).toEqual([]);
    expect(station.requests.find(({ name }) => name === 'businessPlan.postDocument')?.args).toEqual([ENTERPRISE, [], true]);
  });

  it('leave alone what is entered while they are made', async () => {
    await done(store.download(plan));
    await restart();
    const read = files.readText.bind(files);
    let goOn!: () => void;
    const isEntered = new Promise<void>((resolve) => (goOn = resolve));
    // Reading the downloaded tables is held up until the problem has been entered. This opens the
    // gap in which a careless copy would overwrite the entry; the restart before made sure that
    // the tables have to be read from files at all.
    vi.spyOn(files, 'readText').mockImplementation(async (folder, name) => {
      if (name.endsWith('-down.bin')) await isEntered;
      return read(folder, name);
    });
    const local = store.packageOf(plan);
    const opened = done(local.openCheck());
    await done(local.localIssues_up.addOrUpdate(problem('crack')));
    goOn();
    await opened;
    // The station still has the problem old, but the copy comes too late and is given up whole:
    // just the entered row is there.
    expect(await first(local.localIssues_up.findAll())).toMatchObject([{ id: 'crack' }]);
  });

  it('give way to newer rows of the server with the next download', async () => {
    await download();
    // Nothing was entered between the two downloads, so the copies may be replaced. The changed
    // status and the added problem both have to show.
    station.problems = [{ ...station.problems[0], status: 4 }, problem('new')];
    await download();
    expect(await first(store.packageOf(plan).localIssues_up.findAll())).toMatchObject([{ id: 'old', status: 4 }, { id: 'new' }]);
  });
});

describe('sending a check', () => {
  it('sends the record, problems and documents before the photos, and leaves the plan without unsent work', async () => {
    await download();
    await enter();
    await save();
    await done(store.upload(plan));

    const requests = station.requests.map(({ name }) => name);
    // The order carries the meaning. First the plan's state is asked, then the entries go out,
    // with the photos last because they are the likeliest to break off. After that the package
    // reads back what the server made of it. Record, equipment and project are each read right
    // before they are written, so that newer values there can be kept.
    expect(requests).toEqual([
      'businessPlan.getPlan',
      'businessPlan.getRoutine',
      'businessPlan.putRoutine',
      'businessProblem.postProblemRecoreds',
      'businessPlan.postDocument',
      'routineSupervision.queryEquipment',
      'routineSupervision.patchEquipment',
      'businessPlan.patchRiskConstruction',
      'businessPlan.postGreaterRiskSupervise',
      'regions.projectsGet',
      'regions.projectsPatch',
      'files.upload',
      'businessPlan.getRoutine',
      'routineSupervision.queryEquipment',
      'businessPlan.getRiskConstruction',
      'businessPlan.getGreaterRiskSupervise',
      'businessPlan.getDocuments',
      'businessPlan.getEngineeringAllDoc',
      'businessPlan.queryCheckItem',
      'files.query',
      'files.query',
    ]);
    expect(bodyOf('businessPlan.putRoutine')).toMatchObject({ planId: plan.id, isFinish: false });
    // Undefined in the third place marks an unfinished transfer; a completion sends true there.
    expect(station.requests[4].args).toEqual([ENTERPRISE, [issued('stop')], undefined]);
    expect(station.requests[9].args).toEqual([ENTERPRISE, PROJECT]);
    // The export status comes from the project as it was just read, and only the position is new.
    // Patching without that reading would lose what else the extension holds.
    expect(bodyOf('regions.projectsPatch')).toMatchObject({
      id: PROJECT,
      extend: { exportStatus: 4, latitudeAndLongitude: '116.41,39.92' },
    });
    expect(station).toMatchObject(ENTERED);

    const local = store.packageOf(plan);
    expect(await first(local.hasOffline())).toBe(false);
    await done(local.openCheck());
    expect(await first(local.localIssues_up.findAll())).toMatchObject([{ id: 'crack' }]);
    expect((await first(local.files.query(scenePhotoGroup(plan)))).map(({ id }) => id)).toEqual(['photo']);
  });

  it('counts entries without a saved record as unsent, and sends them without a record', async () => {
    await download();
    await enter();
    expect(await first(store.hasOffline())).toBe(true);
    // No record was saved, so none may go out: a made-up one would make an untouched check look
    // carried out. Problems, documents, equipment and photo go all the same.
    await done(store.upload(plan));
    expect(names()).not.toContain('businessPlan.putRoutine');
    expect(station).toMatchObject(ENTERED);
  });

  describe('with the machines of the engineering', () => {
    const CRANE = { id: 'crane', remark: null };
    const REMOVED = { ...CRANE, demolitionTime: '2026-03-02' };
    const LIFT = { id: 'lift', remark: null };
    const noteMachine = (machine: EquipmentRecord) => done(store.packageOf(plan).equipment.addOrUpdate(machine));

    beforeEach(async () => {
      station.equipment = [CRANE, LIFT];
      await download();
      await save();
      // The station changes only after the download. The device now holds the crane without its
      // removal, and sending that old row would undo a colleague's work.
      station.equipment = [REMOVED, LIFT];
    });

    it('sends none where none was stored, so that those of a colleague stay', async () => {
      await done(store.upload(plan));
      expect(station.equipment).toEqual([REMOVED, LIFT]);
      await noteMachine({ ...LIFT, remark: '已检查' });
      await done(store.upload(plan));
      // The third transfer has a record to send but no newly noted machine. The single patch
      // counted below is that of the second transfer, so a sent mark does not linger.
      await save();
      await done(store.upload(plan));
      expect(names().filter((name) => name === 'routineSupervision.patchEquipment')).toHaveLength(1);
    });

    it('sends the others as they are now where one was stored, also after a transfer that broke off', async () => {
      await noteMachine({ ...LIFT, remark: '已检查' });
      // This request comes right after the one for the equipment. The machine has therefore
      // arrived when the transfer breaks off, and the remark is then taken back here, which has to
      // go out too.
      station.failOnce = ['businessPlan.patchRiskConstruction'];
      await expect(done(store.upload(plan))).rejects.toThrow();
      await restart();
      await noteMachine(LIFT);
      await done(store.upload(plan));
      // The body is that of the first transfer, which joined the station's removed crane with the
      // lift noted here. The station's rows below show the second one, after which the lift has no
      // remark again.
      expect(bodyOf('routineSupervision.patchEquipment')).toEqual([REMOVED, { ...LIFT, remark: '已检查' }]);
      expect(station.equipment).toEqual([REMOVED, LIFT]);
    });

    it('brings none back that the station has deleted, unless it was changed here', async () => {
      // Both machines lie on the device, but only the lift was changed here. The crane, which the
      // station no longer has, must not be sent along.
      station.equipment = [];
      await noteMachine({ ...LIFT, remark: '已检查' });
      await done(store.upload(plan));
      expect(station.equipment).toEqual([{ ...LIFT, remark: '已检查' }]);
    });

    it('sends all as they lie here where an older version of the application has marked only their table', async () => {
      const { equipment, unsent } = store.packageOf(plan);
      await done(unsent.addOrUpdate({ id: equipment.table }));
      // Writing to the inner table goes past the marking of single rows, so only the table as a
      // whole is known to be unsent. Nobody can tell then which rows changed, and all of them
      // count, with the crane as it is here.
      await done(equipment.local.addOrUpdate({ ...CRANE, remark: '已检查' }));
      await noteMachine(LIFT);
      await done(store.upload(plan));
      expect(bodyOf('routineSupervision.patchEquipment')).toEqual([{ ...CRANE, remark: '已检查' }, LIFT]);
    });
  });

  it('sends a position once, so that it does not replace one that another phone took later', async () => {
    await download();
    await enter();
    await done(store.upload(plan));
    station.projects[0].extend!.latitudeAndLongitude = 'from another phone';
    // Entering again makes the position a new one, so it replaces that of the other phone. Further
    // down only a problem is entered, and the position, though still on the device, must stay
    // behind.
    await enter();
    const { engineeringGeolocation, localIssues_up } = store.packageOf(plan);
    await done(store.upload(plan));
    expect(station.projects[0].extend!.latitudeAndLongitude).toBe('116.41,39.92');

    station.projects[0].extend!.latitudeAndLongitude = 'from another phone';
    await done(localIssues_up.addOrUpdate(problem('leak')));
    await done(store.upload(plan));
    expect(station.projects[0].extend!.latitudeAndLongitude).toBe('from another phone');
    expect(await first(engineeringGeolocation.get(plan.id))).toMatchObject({ latitudeAndLongitude: '116.41,39.92' });
  });

  it('takes a photo that a colleague has deleted already as deleted', async () => {
    station.files = [file('scene', scenePhotoGroup(plan))];
    await download();
    const local = store.packageOf(plan);
    await done(local.files.delete('scene'));
    expect(await first(local.hasOffline())).toBe(true);
    // A 404 on a deletion means that the wish is fulfilled already. Taken as a failure it would
    // block this and each later transfer of the plan.
    station.before = (name) => {
      if (name === 'files._delete') throw new HttpErrorResponse({ status: 404 });
    };
    station.files = [];
    await done(store.upload(plan));
    expect(await first(local.hasOffline())).toBe(false);
  });

  it.each([
    'businessPlan.putRoutine',
    'businessProblem.postProblemRecoreds',
    'businessPlan.postDocument',
    'routineSupervision.patchEquipment',
    'businessPlan.patchRiskConstruction',
    'businessPlan.postGreaterRiskSupervise',
    'regions.projectsGet',
    'regions.projectsPatch',
    'businessPlan.getRoutine',
    'routineSupervision.queryEquipment',
    'businessPlan.getRiskConstruction',
    'businessPlan.getGreaterRiskSupervise',
    'businessPlan.getDocuments',
    'businessPlan.getEngineeringAllDoc',
    'businessPlan.queryCheckItem',
    'files.query',
  ])('loses nothing when %s fails: after a restart the check shows all of it, and each part arrives once', async (request) => {
    await download();
    await enter();
    await save();
    station.failOnce = [request];
    await expect(done(store.upload(plan))).rejects.toThrow();

    await restart();
    const local = store.packageOf(plan);
    // Where the record lies depends on how far the transfer came: still among the saved ones, or
    // already replaced by what the server returned. It has to be in one of the two places,
    // unfinished.
    expect((await first(local.savedRoutine())) ?? (await first(local.serverRoutine()))).toMatchObject({ planId: plan.id, isFinish: false });
    await done(local.openCheck());
    expect(await first(local.localIssues_up.findAll())).toMatchObject([{ id: 'crack' }]);
    expect(await first(local.localWenshu.findAll())).toMatchObject([{ id: 'stop' }]);
    // A failure late in reading back may leave nothing unsent, and then there is nothing to
    // repeat.
    if (await first(local.hasOffline())) await done(store.upload(plan));
    expect(station).toMatchObject({ ...ENTERED, routine: { planId: plan.id, isFinish: false } });
    // The failed request is in the log as well. Its first appearance is left out, so that what
    // remains must contain each sending request exactly once. For a failed reading request nothing
    // is left out, as it is not among those counted.
    const arrived = names().filter((name, place, all) => SENDING.includes(name) && !(name === request && all.indexOf(name) === place));
    expect(arrived.sort()).toEqual(SENDING);
    expect(await first(local.hasOffline())).toBe(false);
  });

  it.each(['routineSupervision.queryEquipment', 'files.query'])('keeps what is entered while it runs, here during %s', async (moment) => {
    await download();
    await enter();
    const late = store.packageOf(plan);
    station.before = (name) => {
      if (name !== moment) return;
      // Takes itself off at once, so the late entries are made a single time, although the awaited
      // request can come more than once in a transfer.
      station.before = () => undefined;
      // The transfer has already begun when this arrives. Clearing the marks for everything at its
      // end would drop the new remark and the new problem, so they must still count as unsent
      // afterwards.
      late.equipment.addOrUpdateInvoke({ id: 'crane', remark: '需复查' });
      late.localIssues_up.addOrUpdateInvoke(problem('leak'));
    };
    await done(store.upload(plan));
    expect(await first(late.hasOffline())).toBe(true);
    await done(store.upload(plan));
    expect(station.equipment).toEqual([{ id: 'crane', remark: '需复查' }]);
    expect(station.problems.map(({ id }) => id)).toEqual(['crack', 'leak']);
    expect(await first(late.hasOffline())).toBe(false);
  });

  it.each([
    ['leaves a plan finished that a colleague has finished since it was listed, and takes it off the device', 2, true, []],
    ['sends it as unfinished where the plan has only left the list', undefined, false, [{}]],
  ])('%s', async (_, status, isFinish, left) => {
    await download();
    await enter();
    await save();
    // The station's plan changes after the download, so the device still believes it to be open.
    // Status 2 is finished; without a status the plan can not be found as finished, and its record
    // goes out as unfinished.
    station.plans = [{ ...plan, status } as PlanRecord];
    await done(store.upload(plan));
    expect(station).toMatchObject({ ...ENTERED, routine: { isFinish } });
    expect(await first(store.findAll())).toMatchObject(left);
  });

  it('refuses a second transfer of the plan while one runs, from any page', async () => {
    await download();
    await enter();
    const upload = done(store.upload(plan));
    // Another store and a copy of the row show that the refusal hangs on the plan itself, not on
    // an object in memory. Removing the package is refused too, as the running transfer still
    // reads from it.
    const elsewhere = new SupervisionPlanStore(station.api, ENTERPRISE, PlanType.Daily);
    await expect(done(elsewhere.upload({ ...plan }))).rejects.toThrow('正在传输');
    await expect(done(elsewhere.clearItem(plan.id, plan.projectId, plan.engineeringId))).rejects.toThrow('正在传输');
    await upload;
    expect(names().filter((name) => name === 'files.upload')).toHaveLength(1);
  });
});

describe('finishing a plan', () => {
  // The list and a table of the package are looked at together: finishing has to empty both, a
  // failure neither.
  const left = async () => [await first(store.findAll()), await first(store.packageOf(plan).project.findAll())];

  it('sends an edited check as finished, closes the plan, and only then takes it off the device', async () => {
    await download();
    await enter();
    await save();
    expect(await done(store.complete(plan))).toBe(true);
    expect(station).toMatchObject({ ...ENTERED, routine: { isFinish: true }, plans: [{ status: 2 }] });
    // The plan is closed by the very last request, when all photos are up. Nothing is read back
    // after it, as the package leaves the device anyway.
    expect(station.requests.at(-1)).toEqual({
      name: 'businessPlan.patchPlan',
      args: [ENTERPRISE, plan.id, { projectId: PROJECT, engineeringId: plan.engineeringId, status: 2 }],
    });
    expect(await left()).toEqual([[], []]);
    // Files may still be on their way out when the completion answers, so this is tried until no
    // photo and no table of a numbered plan is left.
    await vi.waitFor(() => expect([...files.contents.keys()].filter((path) => /photo|P\d/.test(path))).toEqual([]));
  });

  it('needs no room on the device', async () => {
    station.files = [file('scene', scenePhotoGroup(plan)), file('gone', scenePhotoGroup(plan))];
    await download();
    await enter();
    await save();
    // The file gone disappears from the station after it was downloaded. The completion must not
    // bring it back from the device.
    station.files.pop();
    // Finishing marks itself on the device before it sends. That write fails here like the others,
    // and the completion must go on regardless, since it is what frees the room.
    const full = vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
    expect(await done(store.complete(plan))).toBe(true);
    full.mockRestore();
    expect(station).toMatchObject({
      ...ENTERED,
      files: [{ id: 'scene' }, { id: 'photo' }],
      routine: { isFinish: true },
      plans: [{ status: 2 }],
    });
  });

  it.each(['businessPlan.postDocument', 'businessPlan.patchPlan'])(
    'keeps everything when %s fails, and an ordinary transfer then leaves the record unfinished',
    async (request) => {
      await download();
      await enter();
      await save();
      // The first case breaks off after the record went out as finished, the second when all has
      // arrived and only the plan is still open. In both the package has to be whole and the
      // record must be taken back later.
      station.failOnce = [request];
      await expect(done(store.complete(plan))).rejects.toThrow();
      const local = store.packageOf(plan);
      expect(await left()).toMatchObject([[{ id: plan.id }], [{ id: PROJECT }, {}]]);
      expect(await first(local.localIssues_up.findAll())).toMatchObject([{ id: 'crack' }]);

      // The package knows of the broken completion, so send takes the way through reopen and lets
      // the upload tasks follow, which leaves record and plan open.
      await done(store.upload(plan));
      expect(station).toMatchObject({ ...ENTERED, routine: { isFinish: false }, plans: [{ status: 1 }] });
    },
  );

  it('publishes the record and documents as the server has them now where nothing was entered here', async () => {
    station.routine = {
      ...newRoutine(plan),
      id: plan.id,
      remark: 'downloaded',
      personnalRandomChecks: [{ type: '1', person1: '', person2: '', supervisionId: '' }],
    };
    station.documents = [issued('order')];
    await download();
    // The device has the remark "downloaded" and one order. Since nothing was entered, the newer
    // state of the station is what the user approves, and the old copy must not be sent over it.
    station.routine.remark = 'changed by a colleague';
    station.documents = [issued('order'), issued('second')];

    expect(await done(store.complete(plan))).toBe(true);
    expect(names()).toEqual([
      'businessPlan.getRoutine',
      'businessPlan.putRoutine',
      'businessPlan.getDocuments',
      'businessPlan.postDocument',
      'businessPlan.patchPlan',
    ]);
    // The random check came with an empty supervisionId. On the way out it is given the plan's id,
    // because whatever belongs to a check names its plan.
    expect(station.routine).toMatchObject({
      remark: 'changed by a colleague',
      isFinish: true,
      personnalRandomChecks: [{ supervisionId: plan.id }],
    });
    expect(await left()).toEqual([[], []]);
  });

  describe("with the server's record, after a try that failed", () => {
    async function failThenLetColleagueWork(request: string): Promise<void> {
      station.failOnce = [request];
      await expect(done(store.complete(plan))).rejects.toThrow();
      // The restart comes before the colleague's change, so that the knowledge of the broken
      // completion has to come from what was saved.
      await restart();
      station.routine!.remark = 'changed by a colleague';
      station.takeRequests();
    }

    beforeEach(async () => {
      station.routine = { ...newRoutine(plan), id: plan.id, remark: 'downloaded' };
      station.documents = [issued('order')];
      await download();
    });

    it.each([
      ['完成', 'businessPlan.putRoutine', true],
      ['完成', 'businessPlan.patchPlan', true],
      ['同步', 'businessPlan.putRoutine', false],
      ['同步', 'businessPlan.patchPlan', false],
    ])('%s keeps what a colleague has changed since %s failed', async (_, request, isFinish) => {
      await failThenLetColleagueWork(request);
      station.documents = [{ ...issued('order'), type: 2 }];
      station.equipment = [{ id: 'crane', remark: '已拆除' }];
      // A completion with the server's record must not leave that record behind as a saved one, or
      // the next transfer would send it as the inspector's own work. The plan counts as unsent all
      // the same, because the completion has to be ended or taken back.
      expect(await first(store.packageOf(plan).savedRoutine())).toBeUndefined();
      expect(await first(store.hasOffline())).toBe(true);

      await done<unknown>(isFinish ? store.complete(plan) : store.upload(plan));
      // Neither way may send the downloaded rows: the changed type of the order and the new remark
      // on the crane would be overwritten by them. Only the flag of the record depends on the
      // button that was pressed.
      expect(station).toMatchObject({
        routine: { remark: 'changed by a colleague', isFinish },
        documents: [{ type: 2 }],
        equipment: [{ remark: '已拆除' }],
      });
      expect(await first(store.packageOf(plan).hasOffline())).toBe(false);
    });

    it('同步 still sends what was entered beside the record', async () => {
      await enter();
      await failThenLetColleagueWork('businessPlan.postDocument');
      await done(store.upload(plan));
      const documents = [{ id: 'order' }, { id: 'stop' }];
      // Entries exist this time, so they go out with the reopening. The record is still the
      // station's, as none was saved here, and the order lies beside the newly entered stop.
      expect(station).toMatchObject({ ...ENTERED, documents, routine: { remark: 'changed by a colleague', isFinish: false } });
    });

    it('同步 only takes the plan off the device where it is finished after all', async () => {
      await failThenLetColleagueWork('businessPlan.patchPlan');
      station.plans = [{ ...plan, status: 2 }];
      await done(store.upload(plan));
      // For a finished plan the question about its state takes two requests, for an open one a
      // single one. After that nothing is sent: the completion had gone through, and nothing was
      // entered beside it.
      expect(names()).toEqual(['businessPlan.getPlan', 'businessPlan.getPlan']);
      expect(await left()).toEqual([[], []]);
    });
  });

  it.each([
    ['a saved record', save],
    ["the server's record", async () => undefined],
  ])('takes back with the next download what a failed try with %s did, although its package is gone', async (_, enterRecord) => {
    station.routine = { ...newRoutine(plan), id: plan.id };
    await download();
    await enterRecord();
    station.failOnce = ['businessPlan.patchPlan'];
    await expect(done(store.complete(plan))).rejects.toThrow();
    // Removing the package takes away the entries, but the mark of the broken completion has to
    // outlive it. The server still has the record as finished, and nothing else on the phone would
    // know.
    await done(store.clearItem(plan.id, plan.projectId, plan.engineeringId));
    await restart();
    expect(station.routine).toMatchObject({ isFinish: true });

    await done(store.download(plan));
    // The download sees the mark and an open plan, so fetch takes the record back before it loads.
    // The copy on the device is thus the unfinished record too.
    expect(station.routine).toMatchObject({ isFinish: false });
    expect(await first(store.packageOf(plan).serverRoutine())).toMatchObject({ isFinish: false });
    expect(await first(store.hasOffline())).toBe(false);
  });

  it('is refused without a filled-in record, and what was entered stays', async () => {
    await download();
    await enter();
    // The station's record has no time of a check and enter saves none. So finish gets no tasks
    // and gives false before it marks or sends anything.
    expect(await done(store.complete(plan))).toBe(false);
    expect(station.plans).toMatchObject([{ status: 1 }]);
    expect(await first(store.packageOf(plan).hasOffline())).toBe(true);
  });

  it('sends entries without a saved record along with the record that the server has', async () => {
    station.routine = { ...newRoutine(plan), id: plan.id };
    station.documents = [issued('order')];
    await download();
    await enter();
    expect(await done(store.complete(plan))).toBe(true);
    expect(station).toMatchObject({ ...ENTERED, documents: [{ id: 'order' }, { id: 'stop' }], routine: { isFinish: true } });
    // The order from the server goes out beside the entered one. The list stands for all documents
    // of the plan, so sending stop alone would read as a deletion of the other.
    expect(station.requests.find(({ name }) => name === 'businessPlan.postDocument')?.args).toMatchObject([
      ENTERPRISE,
      [{ id: 'order' }, { id: 'stop' }],
      true,
    ]);
  });
});

describe('a phone that dies at any moment', () => {
  /** The tables as they lay on the device after each change of a file. */
  let moments: Map<string, Blob>[];
  const text = async (moment: Map<string, Blob>, table: string) => (await moment.get(`data/${table}.bin`)?.text()) ?? '';
  // Asks that a rule holds at each recorded moment, not only at the end. With no moments it would
  // hold for nothing, which is why these tests look at the last moment as well.
  const every = async (test: (moment: Map<string, Blob>) => Promise<boolean>) =>
    expect((await Promise.all(moments.map(test))).every((holds) => holds)).toBe(true);

  const watch = () => {
    moments = [];
    // Both kinds of change are watched, since a wrong order shows after a removal as easily as
    // after a write. The copy of the map is made when the change is done, so each moment is what a
    // phone would find if it died right there.
    for (const change of ['writeBlob', 'remove'] as const) {
      const original = files[change].bind(files) as (...args: unknown[]) => Promise<void>;
      vi.spyOn(files, change).mockImplementation(async (...args: unknown[]) => {
        await original(...args);
        moments.push(new Map(files.contents));
      });
    }
  };

  it('has what was sent, until it has what the server made of it', async () => {
    await download();
    await done(store.packageOf(plan).localPutRoutine.addOrUpdate({ ...newRoutine(plan), remark: '已停工' }));
    // Waiting writes are brought to the files before watching begins. Otherwise the first moments
    // would lack the record for reasons that have nothing to do with the transfer.
    await done(store.local.saveAll());
    watch();
    await done(store.upload(plan));
    await settled();
    expect(await text(moments.at(-1)!, `putRoutine-${plan.id}-1`)).toBe('');
    // The remark has to be in the saved record or in the server's copy at each moment. The copy
    // must therefore be written before the sent record is removed; the other way round a death in
    // between would lose it.
    await every(async (moment) => {
      const tables = [`putRoutine-${plan.id}-1`, `routine${plan.id}-1`];
      return (await Promise.all(tables.map((table) => text(moment, table)))).join().includes('已停工');
    });
  });

  it.each([
    ['finished', () => store.complete(plan)],
    ['removed', () => store.clearItem(plan.id, plan.projectId, plan.engineeringId)],
  ])('never lists a plan without its package, here one that is %s', async (_, end) => {
    await download();
    await save();
    await done(store.local.saveAll());
    watch();
    await done<unknown>(end());
    await settled();
    expect(await text(moments.at(-1)!, `routine${plan.id}-1`)).toBe('');
    await every(async (moment) => {
      const rows = JSON.parse((await text(moment, 'model_LocalProblemRegistrer-1')) || '[]') as PlanRecord[];
      // Holds where no row is listed, where the listed ones are marked as leaving, or where the
      // package is still there. So the row has to be marked before the first table goes.
      return !rows.some(({ leaving }: ListedPlan) => !leaving) || (await text(moment, `routine${plan.id}-1`)).includes(plan.id);
    });
  });

  it.each([
    ['', () => Promise.resolve()],
    [', on a full device too', () => Promise.reject(new Error('The disk is full'))],
  ])('completes a removal that broke off, before the plan can be downloaded again%s', async (_, write) => {
    await download();
    await save();
    // Lays the state down by hand that a removal leaves when it breaks off after its first step:
    // the row is marked, the package is still whole.
    await done(store.patch(plan.id, { leaving: true } as Partial<PlanRecord>));
    // Neither version stores anything: one reports success, the other refuses. The list must hide
    // the plan either way, and the later download must not find the old record.
    const writing = vi.spyOn(files, 'writeBlob').mockImplementation(write);
    expect(await first(store.query())).toEqual([]);
    writing.mockRestore();
    await download();
    expect(await first(store.packageOf(plan).savedRoutine())).toBeUndefined();
    expect(await first(store.findAll())).toHaveLength(1);
  });

  it('still knows that the record went out as finished before its plan was', async () => {
    station.routine = { ...newRoutine(plan), id: plan.id };
    await download();
    let kept: Blob | undefined;
    station.before = (name) => {
      // Looks into the files just before the record leaves. The mark has to lie there already, for
      // a death after this request would otherwise leave a finished record that nobody takes back.
      if (name === 'businessPlan.putRoutine') kept = files.contents.get(`data/finishing-${plan.id}-1.bin`);
    };
    await done(store.complete(plan));
    expect(await kept?.text()).toContain(plan.id);
  });

  it('knows that on a full device too, and takes it back with the next transfer', async () => {
    station.routine = { ...newRoutine(plan), id: plan.id };
    await download();
    const full = vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
    station.failOnce = ['businessPlan.patchPlan'];
    await expect(done(store.complete(plan))).rejects.toThrow('patchPlan');
    expect(station.routine).toMatchObject({ isFinish: true });
    // Writing is refused from before the completion until after the next transfer, and now the
    // cache goes too. The mark must therefore have been kept in some way other than a written file
    // or a cached table.
    CoreService.cache = new Map();
    await done(store.upload({ ...plan, sourceId: 'local' }));
    full.mockRestore();
    expect(station.routine).toMatchObject({ isFinish: false });
  });

  it('has marked a package as unsent before its entries are saved', async () => {
    await download();
    watch();
    await done(store.packageOf(plan).localIssues_up.addOrUpdate(problem('crack')));
    await settled();
    // The very first change must be the mark. A mark without an entry costs a needless transfer at
    // most, while an entry without its mark would never be sent.
    expect(await text(moments[0], `unsent-${plan.id}-1`)).not.toBe('');
  });

  it("takes no entry for none, and no missing copy of the server's rows for a deletion", async () => {
    station.documents = [issued('order')];
    await done(store.download(plan));
    await done(store.packageOf(plan).openCheck());
    watch();
    await done(store.packageOf(plan).localWenshu.addOrUpdate(issued('stop')));
    const table = `wenshu-${plan.id}-1`;
    expect(await text(moments.at(-1)!, table)).toContain('stop');
    await every(async (moment) => {
      const [rows, mark] = [await text(moment, table), await text(moment, `unsent-${plan.id}-1`)];
      // Two rules in one. Where the mark names the table, the server's order must be in it, or its
      // absence would pass for a deletion. Where it does not, the new entry must not be there yet,
      // or it would stay unsent unnoticed.
      return mark.includes(table) ? rows.includes('order') : !rows.includes('stop');
    });
  });
});

describe('on a full device', () => {
  const fill = () => vi.spyOn(files, 'writeBlob').mockRejectedValue(new WriteRefused('full'));
  const photos = () => [...files.contents.keys()].filter((path) => path.startsWith('file/'));

  it.each<[string, () => Promise<unknown>, boolean]>([
    ['同步', () => done(store.upload(plan)), false],
    ['完成', () => done(store.complete(plan)), true],
  ])('%s sends all that was entered, and the photos make room; nothing goes out again once there is some', async (_, send, isFinish) => {
    await download();
    await enter();
    await save();
    // From elsewhere others were named for the plan.
    Object.assign(station.routine!, { checkPersonId: '1002', checkPersonName: '王工' });
    const full = fill();
    await send();
    // The saved record names 李工, as downloaded, and nobody changed that here. So the inspectors
    // whom the server names by now stay, while the entries arrive in full.
    expect(station).toMatchObject({ ...ENTERED, routine: { checkPersonName: '王工', isFinish } });
    expect(photos()).toEqual([]);
    expect(await first(store.hasOffline())).toBe(false);

    full.mockRestore();
    // The transfer could write nothing, so the files might still describe all of it as unsent.
    // After the restart the plan must be known as sent, or gone where it was finished.
    await restart();
    expect(await first(store.findAll())).toHaveLength(isFinish ? 0 : 1);
    expect(await first(store.packageOf(plan).hasOffline())).toBe(false);
    await done(store.packageOf(plan).openCheck());
    expect(await first(store.packageOf(plan).localIssues_up.findAll())).toMatchObject(isFinish ? [] : [{ id: 'crack' }]);
  });

  it('同步 without entries goes through, and a package that can not be had does not', async () => {
    await download();
    fill();
    station.files = [file('scene', scenePhotoGroup(plan))];
    station.equipment = [{ id: 'crane', remark: '已检查' }];
    // The row says that the plan is on the device, so its new rows are shown and the missing photo
    // is no reason to fail. The plan with the new id below has no package to fall back on, and its
    // download has to fail.
    await done(store.download({ ...plan, sourceId: 'local' }));
    expect(await first(store.packageOf(plan).equipment.findAll())).toEqual(station.equipment);
    await expect(done(store.download({ ...plan, id: `${plan.id}-new` }))).rejects.toThrow(WriteRefused);
  });

  it('a photo is deleted with its file', async () => {
    station.files = [file('scene', scenePhotoGroup(plan))];
    await download();
    await enter();
    const local = store.packageOf(plan);
    const full = fill();
    for (const id of ['photo', 'scene']) await done(local.files.delete(id));
    expect(photos()).toEqual([]);
    full.mockRestore();
    await restart();
    expect(await first(local.files.query(scenePhotoGroup(plan)))).toEqual([]);
    await done(store.upload(plan));
    // Only one deletion goes to the server. The photo entered here never got there, so removing it
    // on the device is all there is to do; scene had come from the server.
    expect([station.files, names().filter((name) => name.startsWith('files.') && name !== 'files.query')]).toEqual([[], ['files._delete']]);
  });

  it.each<[string, () => Promise<unknown>, string[]]>([
    ['删除离线包', () => done(store.clearItem(plan.id, plan.projectId, plan.engineeringId)), ['file/photo.jpg']],
    ['删除', () => done(store.deletePlan({ ...plan, sourceId: 'local' })), []],
  ])('%s takes the plan off for good, with the files that nothing leads to', async (_, remove, left) => {
    station.files = [file('scene', scenePhotoGroup(plan)), file('site', operationPictureGroup(PROJECT))];
    await download();
    await enter();
    await save();
    const full = fill();
    await remove();
    full.mockRestore();
    await restart();
    // Removing the package leaves the file of the photo that was never sent, as it exists nowhere
    // else. Deleting the plan itself takes that one along. The downloaded files go in both cases.
    expect([await first(store.findAll()), photos()]).toEqual([[], left]);
    expect(await first(store.packageOf(plan).isEdited())).toBe(false);
  });

  it.each<[string, (local: SupervisionPlanPackage) => Observable<unknown>[]]>([
    ['a problem', ({ localIssues_up }) => [localIssues_up.addOrUpdate(problem('crack'))]],
    ['a machine', ({ equipment }) => [equipment.addOrUpdate({ id: 'crane', remark: '已检查' })]],
    ['two at once', ({ localIssues_up }) => ['crack', 'leak'].map((id) => localIssues_up.addOrUpdate(problem(id)))],
  ])('%s that is refused leaves nothing to send', async (_, enterAll) => {
    await download();
    const write = files.writeBlob.bind(files);
    vi.spyOn(files, 'writeBlob').mockImplementation(async (folder, name, content) => {
      // The mark can be written and the entry can not, so the mark stands alone when the refusal
      // comes. It has to be withdrawn, or the plan would ask for a transfer with nothing in it.
      if (!name.startsWith('unsent-')) throw new WriteRefused('full');
      await write(folder, name, content);
    });
    // allSettled waits for both entries even though both are refused. Promise.all would give up at
    // the first refusal, while the second entry might still be withdrawing its mark.
    const entries = await Promise.allSettled(enterAll(store.packageOf(plan)).map(done));
    expect(entries.every(({ status }) => status === 'rejected')).toBe(true);
    expect(await first(store.hasOffline())).toBe(false);
  });

  it('a refused entry leaves the mark of another', async () => {
    await download();
    const { localIssues_up } = store.packageOf(plan);
    await done(localIssues_up.addOrUpdate(problem('crack')));
    fill();
    await expect(done(localIssues_up.addOrUpdate(problem('leak')))).rejects.toThrow();
    // The mark belongs to the first problem as well, which is saved but not sent. Withdrawing it
    // with the second would leave that one behind unnoticed.
    expect(await first(store.hasOffline())).toBe(true);
  });
});

it('a photo whose file went before its row counts as sent, also where somebody has deleted it on the server', async () => {
  await download();
  await enter();
  station.before = (name) => {
    // The upload gets through, but the first removal of a file afterwards fails. The file is then
    // deleted by hand, which leaves the row without it, as when the phone dies between the two
    // steps.
    if (name === 'files.upload') vi.spyOn(files, 'remove').mockRejectedValueOnce(new Error('The phone dies'));
  };
  const { files: photos } = store.packageOf(plan);
  await done(photos.uploadFile((await first(photos.get('photo')))!, false));
  vi.restoreAllMocks();
  files.contents.delete('file/photo.jpg');
  // The colleague's deletion makes the station look as if the photo had never come. The package
  // must rely on its own knowledge of the earlier try, and neither fail nor bring the photo back.
  station.files = [];
  await done(store.upload(plan));
  expect([station.files, await first(store.hasOffline())]).toEqual([[], false]);
});

it.each([
  ['whose file is lost before the first try', () => files.contents.delete('file/photo.jpg')],
  [
    'that was tried before and can not be read at the moment',
    async () => {
      station.before = (name) => {
        if (name === 'files.upload') throw new Error('connection lost');
      };
      await expect(done(store.upload(plan))).rejects.toBeDefined();
      vi.spyOn(files, 'readBlob').mockRejectedValue(new Error('The disk does not answer'));
    },
  ],
])('a photo %s never counts as sent', async (_, lose) => {
  await download();
  await enter();
  await lose();
  // Tried twice on purpose. After the first failure the photo has been tried before, and that
  // alone must not make the second transfer take a missing or unreadable file for one that was
  // sent.
  for (let times = 2; times; times--) await expect(done(store.upload(plan))).rejects.toMatchObject({ tips: '上传文件' });
  expect(await first(store.hasOffline())).toBe(true);
});

describe('what has arrived when a photo breaks off', () => {
  let works: RiskConstructionRecord[];
  let filings: RiskSuperviseRecord[];
  /** What the check shows of all that was entered. */
  const shown = async () => {
    const local = store.packageOf(plan);
    await done(local.openCheck());
    const saved = await first(local.savedRoutine());
    // The record is the saved one or, once it has been replaced, the server's. Works and filings
    // are gathered from the entered and the downloaded table, because this test asks only what is
    // visible, not where it lies.
    return {
      remark: (saved ?? (await first(local.serverRoutine())))?.remark,
      problems: await first(local.localIssues_up.findAll()),
      documents: await first(local.localWenshu.findAll()),
      equipment: await first(local.equipment.findAll()),
      works: [...(await first(local.riskConstruction_up.findAll())), ...(await first(local.riskConstruction_down.findAll()))],
      filings: [...(await first(local.riskSupervise_up.findAll())), ...(await first(local.riskSupervise_down.findAll()))],
    };
  };
  const ENTERED_HERE = {
    remark: '已停工',
    problems: [{ id: 'crack', status: 1 }],
    documents: [{ id: 'stop', type: 1 }],
    equipment: [{ id: 'crane', remark: '已检查' }],
    works: [{ id: 'pit', name: '深基坑' }],
    filings: [{ id: 'filing', supervisionOpinion: '同意' }],
  };
  // The same rows by id as those entered here, with another value in each. That way a comparison
  // tells at once whose version of a row has survived.
  const CHANGED_SINCE = {
    remark: '已复工',
    problems: [{ id: 'crack', status: 4 }],
    documents: [{ id: 'stop', type: 2 }],
    equipment: [{ id: 'crane', remark: '已拆除' }],
    works: [{ id: 'pit', name: '已完工' }],
    filings: [{ id: 'filing', supervisionOpinion: '不同意' }],
  };
  const atStation = () => ({ ...station, remark: station.routine?.remark, works, filings });

  beforeEach(async () => {
    works = [{ id: 'pit', name: '基坑' } as RiskConstructionRecord];
    filings = [];
    // The answers read the variable when they are called, so they see what a patch or a colleague
    // puts there later. They are set before the download, which asks for the works already.
    station.answer('businessPlan.getRiskConstruction', () => works);
    station.answer('businessPlan.patchRiskConstruction', (_, rows) => (works = merged(works, rows)));
    station.answer('businessPlan.getGreaterRiskSupervise', () => filings);
    station.answer('businessPlan.postGreaterRiskSupervise', (_, rows) => (filings = merged(filings, rows)));
    await download();
    await enter();
    const { localPutRoutine, riskConstruction_up, riskSupervise_up } = store.packageOf(plan);
    await done(localPutRoutine.addOrUpdate({ ...newRoutine(plan, station.routine), remark: '已停工' }));
    await done(riskConstruction_up.addOrUpdate({ ...works[0], name: '深基坑' }));
    await done(riskSupervise_up.addOrUpdate({ id: 'filing', supervisionOpinion: '同意', new: true } as RiskSuperviseRecord));
  });

  const breakOff = async (transfer: () => Promise<unknown>) => {
    station.before = (name) => {
      // The photos go last, so all else has arrived when this throws. The check of the station at
      // the end confirms it, and the hook is taken off for the next transfer.
      if (name === 'files.upload') throw new Error('connection lost');
    };
    await expect(transfer()).rejects.toMatchObject({ tips: '上传文件' });
    station.before = () => undefined;
    expect(atStation()).toMatchObject(ENTERED_HERE);
  };
  const changeAtStation = () => {
    const { remark, problems, documents, equipment } = CHANGED_SINCE;
    station.routine = { ...station.routine!, remark };
    station.problems = merged(station.problems, problems as ProblemRecord[]);
    station.documents = merged(station.documents, documents as EnforcementDocumentRecord[]);
    station.equipment = merged(station.equipment, equipment);
    works = merged(works, CHANGED_SINCE.works as RiskConstructionRecord[]);
    filings = merged(filings, CHANGED_SINCE.filings as RiskSuperviseRecord[]);
  };

  it('is still shown, and the next 同步 leaves alone what a colleague has changed since', async () => {
    await breakOff(() => done(store.upload(plan)));
    await restart();
    expect(await shown()).toMatchObject(ENTERED_HERE);
    expect(await first(store.hasOffline())).toBe(true);
    changeAtStation();
    // The photo is still to be sent, and the transfer that carries it must carry nothing else. Had
    // the earlier entries stayed marked, they would now overwrite each row that the colleague has
    // changed.
    await done(store.upload(plan));
    expect(atStation()).toMatchObject({ ...CHANGED_SINCE, files: [{ id: 'photo' }], routine: { isFinish: false } });
    expect(await first(store.hasOffline())).toBe(false);
    expect(await shown()).toMatchObject(CHANGED_SINCE);
  });

  it('stays as a colleague has changed it also where the plan is finished then', async () => {
    await breakOff(() => done(store.upload(plan)));
    changeAtStation();
    // Finishing has to send the record again, as it goes out as finished now. Even so it must keep
    // the colleague's remark and not fall back on the one that arrived before.
    expect(await done(store.complete(plan))).toBe(true);
    expect(atStation()).toMatchObject({ ...CHANGED_SINCE, files: [{ id: 'photo' }], routine: { isFinish: true } });
  });

  it('goes out again when it is changed here', async () => {
    await breakOff(() => done(store.upload(plan)));
    changeAtStation();
    // A new entry after the break makes just this problem unsent again. Its description arrives,
    // while the record, document, machine, work and filing stay as the colleague left them.
    await done(store.packageOf(plan).localIssues_up.addOrUpdate({ ...problem('crack'), description: '已扩大' }));
    await done(store.upload(plan));
    expect(atStation()).toMatchObject({ ...CHANGED_SINCE, problems: [{ id: 'crack', description: '已扩大' }] });
  });
});

it('a plan whose package finds no room on the device is not listed as downloaded', async () => {
  vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('The disk is full'));
  // The device fails with a plain Error, but the caller gets a WriteRefused, by which a lack of
  // room can be told from a lost connection.
  await expect(done(store.download(plan))).rejects.toThrow(WriteRefused);
  expect(await first(store.findAll())).toEqual([]);
  vi.restoreAllMocks();
  await done(store.local.saveAll());
});

describe('a first download that fails', () => {
  const PICTURE = operationPictureGroup(PROJECT);
  const contents = () => [...files.contents.keys()].filter((path) => path.startsWith('file/')).sort();
  // An empty table may stay as a file: the text [] has two bytes. Only files with more than that
  // hold rows of a plan.
  const tablesOfPlans = () => [...files.contents].filter(([path, { size }]) => path.includes(plan.id) && size > 2);

  beforeEach(() => {
    const scene = scenePhotoGroup(plan);
    station.files = [file('site', PICTURE), file('first', scene), file('shared', scene), file('last', scene)];
  });

  it('keeps its photos for the next try where the network was lost', async () => {
    const carried = vi.mocked(FileTransfer.download).getMockImplementation()!;
    // Wraps the transfer that the setup put in place, so the other photos really arrive before or
    // beside the one that fails. Site leaves two files, the picture and a tile of it.
    vi.mocked(FileTransfer.download).mockImplementation(async (address, headers) => {
      if (address.includes('last')) throw new Error('connection lost');
      return carried(address, headers);
    });
    await expect(done(store.download(plan))).rejects.toThrow('connection lost');
    expect(contents()).toEqual(['file/first.jpg', 'file/shared.jpg', 'file/site.jpg', 'file/site_1.jpg']);
  });

  it.each<[string, (path: string) => boolean]>([
    ['a photo', (path) => path.startsWith('file/') && files.contents.has('file/shared.jpg')],
    ['the row of a photo', (path) => path.includes('_serve') && files.contents.has('file/last.jpg')],
    ['the list of plans', (path) => path.includes('model_')],
  ])('leaves nothing but what another package shows where the device had no room for %s', async (_, isRefused) => {
    const other = store.packageOf({ ...plan, id: `${plan.id}-other` });
    // Only the row is laid into the other package; the file comes with the download that fails. It
    // must stay then, because that other plan shows it too.
    await done(other.serverFiles.addOrUpdate(file('shared', 'scene of another plan')));
    const write = files.writeBlob.bind(files);
    vi.spyOn(files, 'writeBlob').mockImplementation(async (folder, name, content) => {
      // The three cases refuse ever later: a photo once another has arrived, the row of a photo
      // when the last file is there, and the list when the package is complete. What had been
      // written by then has to be taken back.
      if (isRefused(`${folder}/${name}`)) throw new WriteRefused('full');
      await write(folder, name, content);
    });
    await expect(done(store.download(plan))).rejects.toThrow(WriteRefused);
    expect(contents()).toEqual(['file/shared.jpg']);
    // The other package's id begins with this plan's id, so its table is found here as well. It
    // has to be the one table left with rows.
    expect(tablesOfPlans().map(([path]) => path)).toEqual([expect.stringContaining('-other')]);
  });
});

describe('the list of plans', () => {
  it('gives the plans of the device, then the open plans of the server with the fields of both', async () => {
    await download();
    station.plans = [
      { ...plan, planName: '新名称' },
      { ...plan, id: 'other' },
    ];
    // The query answers twice, and toArray gathers both lists. In the second the server's newer
    // name wins, while the mark of the device is kept, and a plan that is only on the server has
    // no such mark.
    const lists = await done(store.query().pipe(toArray()));
    expect(lists).toMatchObject([
      [{ id: plan.id, sourceId: 'local' }],
      [{ id: plan.id, planName: '新名称', sourceId: 'local' }, { id: 'other' }],
    ]);
    expect(lists![1][1].sourceId).toBeUndefined();
    // When the server can not be asked, the list of the device is all that comes, and the query
    // ends without an error. Plans thus stay reachable without a network.
    station.failOnce = ['businessPlan.getPlan'];
    expect(await done(store.query().pipe(toArray()))).toHaveLength(1);
  });

  it('drops a removed plan with its entries, but keeps its photos and what a sister plan still needs', async () => {
    await download();
    await enter();
    const local = store.packageOf(plan);
    // The sister has another id and lies in the store of another plan type, but shares project and
    // engineering. The document library belongs to the engineering, so it may go only when neither
    // plan needs it.
    const sister = { ...plan, id: `${plan.id}-sister` };
    local.engDocumentLibrary.replaceInvoke([{ problemId: 'p' }]);
    await done(new SupervisionPlanStore(station.api, ENTERPRISE, PlanType.Special).addOrUpdate(sister));

    await done(store.clearItem(plan.id, plan.projectId, plan.engineeringId));
    await settled();
    expect(await first(local.isEdited())).toBe(false);
    expect(await first(local.files.findAll())).toHaveLength(1);
    expect(await first(local.engDocumentLibrary.findAll())).toHaveLength(1);

    await done(new SupervisionPlanStore(station.api, ENTERPRISE, PlanType.Special).delete(sister.id));
    // With the sister gone from her list nobody needs the library any more, and clearing the
    // package again takes it away. The call gives nothing to wait for, hence the pause.
    local.clear();
    await settled();
    expect(await first(local.engDocumentLibrary.findAll())).toEqual([]);
  });
});

it('a package holds one record of the check, whether or not it has an id from the server', async () => {
  const { localPutRoutine } = store.packageOf(plan);
  await done(localPutRoutine.addOrUpdate({ ...newRoutine(plan), id: plan.id }));
  // The first record has an id and the second has none. If rows were told apart by that id, the
  // package would now hold two records, and it would be open which one is sent.
  await done(localPutRoutine.addOrUpdate({ ...newRoutine(plan), remark: 'later' }));
  expect(await first(localPutRoutine.findAll())).toMatchObject([{ remark: 'later' }]);
});

describe('a change of the inspectors', () => {
  const people = { checkPersonId: '1002', checkPersonName: '王工', supervisionGroupId: 'T2', supervisionGroupName: '监督二组' };
  const onDevice = async () => {
    const local = store.packageOf(plan);
    return [await first(local.serverRoutine()), await first(local.savedRoutine())];
  };

  it('reaches the server and every copy of the record, so that no upload brings back the old ones', async () => {
    await download();
    await save();
    await done(store.setParticipants({ ...plan, sourceId: 'local' }, people));
    // Three places have to agree: the server, the downloaded record and the saved one. An old name
    // left in the saved record could go back to the server with the next upload.
    expect([station.routine, ...(await onDevice())]).toMatchObject([people, people, people]);
    // Only the four fields of the inspectors are sent, so the rest of the server's record is not
    // touched.
    expect(bodyOf('businessPlan.putRoutine')).toEqual(people);
  });

  it('leaves the device as it is when the server refuses it, or when the plan is not there', async () => {
    await download();
    await save();
    const before = await onDevice();
    station.failOnce = ['businessPlan.putRoutine'];
    await expect(done(store.setParticipants({ ...plan, sourceId: 'local' }, people))).rejects.toThrow();
    // The plan is downloaded, but this row does not say so. The row decides: the change goes to
    // the server, and the copies on the device are left alone.
    await done(store.setParticipants(plan, people));
    expect(await onDevice()).toEqual(before);
  });

  it('is refused where a colleague has finished the plan since it was listed', async () => {
    await download();
    const { routine } = station;
    station.plans = [{ ...plan, status: 2 }];
    await expect(done(store.setParticipants({ ...plan, sourceId: 'local' }, people))).rejects.toThrow('finished');
    // No request to change the record was sent; the two in the log only asked for the state of the
    // plan.
    expect([station.routine, names()]).toEqual([routine, ['businessPlan.getPlan', 'businessPlan.getPlan']]);
  });

  describe.each<[string, () => Promise<unknown>]>([
    [
      'whose answer was lost',
      async () => {
        // The server takes the change and the answer is lost, so the device keeps the old
        // inspectors while the server has the new ones.
        station.loseOnce = ['businessPlan.putRoutine'];
        await expect(done(store.setParticipants({ ...plan, sourceId: 'local' }, people))).rejects.toThrow('lost');
      },
    ],
    ['from another phone', async () => (station.routine = { ...station.routine!, ...people })],
  ])('%s', (_, change) => {
    it.each<[string, () => Promise<unknown>, boolean]>([
      ['同步', () => done(store.upload(plan)), false],
      ['完成', () => done(store.complete(plan)), true],
      [
        'a 同步 that broke off, and the next one,',
        async () => {
          // This breaks off after the record has gone out. The next transfer starts from the files
          // again and must not send the old names from them either.
          station.failOnce = ['routineSupervision.queryEquipment'];
          await expect(done(store.upload(plan))).rejects.toThrow();
          await restart();
          await done(store.upload(plan));
        },
        false,
      ],
    ])('stays after %s with what was entered here', async (__, transfer, isFinish) => {
      await download();
      // The saved record carries the inspectors as they were downloaded, next to a remark of its
      // own. The remark has to arrive, the unchanged names must give way to the server's.
      await done(store.packageOf(plan).localPutRoutine.addOrUpdate({ ...newRoutine(plan, station.routine), remark: '已停工' }));
      await change();
      await transfer();
      expect(station.routine).toMatchObject({ ...people, remark: '已停工', isFinish });
    });
  });

  it('on this phone alone, in the form of the record, goes out with it, but not over a later one after a photo has broken off', async () => {
    await download();
    await enter();
    // Here the names in the record differ from the downloaded ones, so they are an entry and do go
    // out. After they have arrived they no longer count as one, and 赵工, named later, stays.
    await done(store.packageOf(plan).localPutRoutine.addOrUpdate({ ...newRoutine(plan, station.routine), ...people }));
    station.before = (name) => {
      if (name === 'files.upload') throw new Error('connection lost');
    };
    await expect(done(store.upload(plan))).rejects.toBeDefined();
    expect(station.routine).toMatchObject(people);
    station.before = () => undefined;
    const later = { ...people, checkPersonId: '1003', checkPersonName: '赵工' };
    station.routine = { ...station.routine!, ...later };
    await done(store.upload(plan));
    expect(station.routine).toMatchObject(later);
  });
});

describe('deleting a plan', () => {
  beforeEach(async () => {
    await download();
    await enter();
  });

  const refuse = (status: number) => {
    station.before = (name) => {
      if (name === 'businessPlan.deletePlan') throw new HttpErrorResponse({ status });
    };
  };

  // Takes the second list, the one that has heard the server. The mark of a deletion may be
  // missing or false, and both become false.
  const listed = async () => (await done(store.query()))!.map(({ id, ending }) => [id, !!ending]);

  it.each([
    ['goes with all that was entered once the server has deleted it', undefined, 0],
    ['also when a colleague has deleted it before', 404, 0],
    ['keeps everything when the server refuses', 500, 1],
  ])('%s', async (_, status, left) => {
    if (status) refuse(status);
    // The refusal in the third case is swallowed here, as the counts below tell the cases apart:
    // nothing is left after a deletion or a 404, and plan and problem are both left after a 500.
    await done(store.deletePlan({ ...plan, sourceId: 'local' })).catch(() => undefined);
    expect(names()).toEqual(['businessPlan.getPlan', 'businessPlan.deletePlan']);
    expect(await first(store.findAll())).toHaveLength(left);
    expect(await first(store.packageOf(plan).localIssues_up.findAll())).toHaveLength(left);
  });

  it('is remembered until the server says whether the plan is still there', async () => {
    refuse(500);
    await expect(done(store.deletePlan({ ...plan, sourceId: 'local' }))).rejects.toThrow();
    const [onDevice] = await first(store.query());
    expect(onDevice).toMatchObject({ id: plan.id, ending: true });
    // The server still lists the plan, so the deletion has not taken place, and the mark is taken
    // off on the device too. Before that answer the device's own list shows it as ending.
    expect(await listed()).toEqual([[plan.id, false]]);
    expect(await first(store.findAll())).toMatchObject([{ ending: false }]);
  });

  it('spares a plan that a colleague has finished since it was listed', async () => {
    station.plans = [{ ...plan, status: 2 }];
    await expect(done(store.deletePlan({ ...plan, sourceId: 'local' }))).rejects.toThrow();
    // The state is asked before the deletion, and the deletion itself is never requested. The
    // package stays on the device as well.
    expect(names()).toEqual(['businessPlan.getPlan', 'businessPlan.getPlan']);
    expect(await first(store.findAll())).toHaveLength(1);
  });
});

/**
 * Both ends are included: from 3 to 15 gives 13 counts, the first being 3/21.
 */
function range(from: number, to: number, count: number): string[] {
  return Array.from({ length: to - from + 1 }, (_, index) => `${from + index}/${count}`);
}

/**
 * Gives writes and removals that nobody waits for time to end. It stands below its uses, which
 * works because the tests run only after the whole file has been evaluated.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));
