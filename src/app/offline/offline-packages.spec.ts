/*
 * Runs whole packages, their tables and their upload and download tasks against a device in memory
 * and a server that is only a recorder. `server` answers by operation name and notes each call in
 * `asked`, `carryFiles` stands in for the transfer of files, and `run` puts tasks through a
 * TaskRunner to their end. Most checks compare `asked` with what the tables hold afterwards. The
 * order of an upload matters throughout: records are entered, the tasks run, and only then does
 * `clearBatchs` drop what was sent, so a test that leaves out the last step shows an upload that
 * broke off.
 */
import { delay, firstValueFrom, forkJoin, isObservable, lastValueFrom, of, throwError, toArray } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { FileRecord } from '@api/records/file.record';
import type { MatterRecord } from '@api/records/batch.record';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { RunnerTask, TaskRunner } from '@core/task-runner';
import { onDevice } from '@core/local/on-device';
import { WriteRefused } from '@platform/device-files';
import { newDevice } from '@testing/memory-files';
import { carryFiles } from '@testing/transfers';
import { LibrariesTable } from './library-tables';
import { forgetPoint } from './measure/arrived-rows';
import { LocalMeasure } from './measure/local-measure';
import { removalsTask } from './check/package-upload';
import { OfflineProject } from './offline-project';

/** A server that answers each operation as told, and lists with nothing. */
function server(answers: Record<string, unknown>) {
  // Holds the operation's full name followed by its arguments, in the order of the calls. Tests
  // that upload repeatedly empty it in between, so that each attempt is judged alone.
  const asked: [string, ...unknown[]][] = [];
  const client = (name: string) =>
    new Proxy(
      {},
      {
        // Any name gives a function, so tasks may call operations that a test does not mention;
        // these answer with an empty list.
        get:
          (_, operation: string) =>
          (...args: unknown[]) => {
            asked.push([`${name}.${operation}`, ...args]);
            // Looks for the key and not for a value, so that an answer of null stays null instead
            // of becoming the empty list. It is read at each call, which lets a test change
            // `answers` between two uploads.
            const answer = `${name}.${operation}` in answers ? answers[`${name}.${operation}`] : [];
            // An observable goes through as it is, so an answer can come late; an Error becomes a
            // stream that fails when it is subscribed.
            return isObservable(answer) ? answer : answer instanceof Error ? throwError(() => answer) : of(answer);
          },
      },
    );
  return { asked, api: new Proxy({}, { get: (_, name: string) => client(name) }) as ApiRegistry };
}

const run = (tasks: RunnerTask[]) => {
  const runner = new TaskRunner();
  runner.append(tasks);
  // Tasks may end without giving a value, and `lastValueFrom` would reject that without a default.
  return lastValueFrom(runner.create(), { defaultValue: null });
};
/**
 * The name follows from the id, so `tried` belongs to the blob `tried.jpg` that a test writes.
 */
const file = (id: string, group = 'G'): FileRecord => ({ id, uniqueId: id, group, name: `${id}.jpg` });

let regions = 0;
let regionId: string;

beforeEach(() => {
  newDevice();
  CoreService.nApi = 'https://station.example';
  CoreService.user = { id: 7, name: 'lg', enterprise: { id: 'E', name: 'E', mid: 'M', type: 8 } };
  // The region's id goes into table names, so a new one for each test keeps their rows apart.
  regionId = `QXBUR07001${regions++}`;
  carryFiles(async () => new Response('content'));
});

afterEach(() => {
  // Both have to be undone even when a test fails halfway: a fake clock would stall later waits,
  // and a spy would go on refusing writes.
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('download', () => {
  it('fetches each drawing of a region once and passes over what can not be had', async () => {
    // Four links with one empty and one repeated drawing leave two files to ask for, d1 and d2.
    const links = ['d1', null, 'd1', 'd2'].map((drawingId) => ({ regionId, drawingId }));
    const { api, asked } = server({ 'regions.darwings': links, 'files.get': new Error('gone') });
    const project = new OfflineProject(api, 'E', regionId, 'test');
    // Both files answer with an error, and still the run has to end well.
    await run(project.getDownloadTasks());
    expect(asked).toEqual([
      ['regions.sections', 'E', regionId, 1, 'regions'],
      ['regions.query', 'E', regionId, 12285],
      ['regions.darwings', 'E', regionId, 2047],
      ['files.get', 'd1'],
      ['files.get', 'd2'],
    ]);
    // The rows are kept as the server gave them, the repeated one and the one without a drawing
    // included; only the fetching of files leaves these out.
    expect(await firstValueFrom(project.drawings.findAll())).toHaveLength(4);
  });

  it('keeps the old rows when something else answers in the place of the server', async () => {
    // Null is no list of rows. Taken for an empty one, it would wipe out what the table holds.
    const { api } = server({ 'regions.sections': null });
    const { sections } = new OfflineProject(api, 'E', regionId, 'test');
    sections.replaceInvoke([{ id: 'S' }]);
    await expect(run([sections.download()])).rejects.toThrow();
    expect(await firstValueFrom(sections.findAll())).toEqual([{ id: 'S' }]);
  });

  it('keeps the first attached file of a library, under the type of the table and not its alias', async () => {
    // Only L1 has a group, so a single query for files goes out, and of its two answers f1 stays.
    const libraries = [{ id: 'L1', groupId: 'g' }, { id: 'L2' }];
    const { api, asked } = server({ 'libraries.query': libraries, 'files.query': [file('f1'), file('f2')] });
    const table = new LibrariesTable(api, 'E', 64, regionId);
    await run([table.download()]);
    expect(asked.filter(([name]) => name === 'files.query')).toHaveLength(1);
    expect((await firstValueFrom(table.files.findAll())).map(({ id }) => id)).toEqual(['f1']);
    // The libraries are named after the region, their files after the type 64.
    expect([table.table, table.files.table]).toEqual([`libraries_${regionId}`, 'fileslibraries_files_64']);
  });

  it('asks for the links of another type, but keeps them in its own table', async () => {
    const { api, asked } = server({ 'libraries.queryTargetShips': [{ libraryId: 'L', targetId: 'T' }] });
    const { libraryTargetShips } = new LibrariesTable(api, 'E', 64, regionId);
    // The number passed here goes into the question only. The rows are then found through the same
    // table object, which was made for 64.
    await run([libraryTargetShips.download(67108864)]);
    expect(asked).toEqual([['libraries.queryTargetShips', 'E', '', 67108864, 'targets']]);
    expect(await firstValueFrom(libraryTargetShips.findAll())).toHaveLength(1);
  });
});

describe('files of a package', () => {
  it('are listed on the device as soon as they are made', async () => {
    const { files } = new OfflineProject(server({}).api, 'E', regionId, 'test');
    await firstValueFrom(files.addOrUpdate(file('photo')));
    // Reads the device directly, past the tables, because a row that is still only in memory would
    // be lost if the app ended now.
    expect(await CoreService.File.readText('data', `${files.table}.bin`)).toContain('photo.jpg');
  });

  it('show the copied server files too, and remove nothing on the server before the next upload', async () => {
    const { api, asked } = server({});
    const project = new OfflineProject(api, 'E', regionId, 'test');
    // The query answers twice, and both answers have to agree. Neither asks the server, as the
    // empty `asked` further down shows.
    const listed = async () => (await firstValueFrom(project.files.query('G').pipe(toArray()))).map((rows) => rows.map(({ id }) => id));
    project.files.replaceInvoke([file('own'), file('elsewhere', 'H')]);
    project.serverFiles.replaceInvoke([file('copied'), file('removed')]);
    // This file is one of the copies from the server. It leaves the list at once, but its removal
    // there is only noted until `removalsTask` runs.
    await firstValueFrom(project.files.delete('removed'));
    expect(await listed()).toEqual([
      ['own', 'copied'],
      ['own', 'copied'],
    ]);
    // A file that was made here and not yet tried for upload needs no removal on the server, so
    // `own` does not turn up in the calls at the end.
    await firstValueFrom(project.files.delete('own'));
    // Deleting an unknown id may end without a value, hence the default.
    await lastValueFrom(project.files.delete('unknown'), { defaultValue: null });
    expect(await listed()).toEqual([['copied'], ['copied']]);
    expect(asked).toEqual([]);
    await run([removalsTask(project)]);
    expect(asked).toEqual([['files._delete', 'removed']]);
  });

  it('are deleted on the server too when an upload was tried, whose answer may have been lost', async () => {
    const { api, asked } = server({});
    const project = new OfflineProject(api, 'E', regionId, 'test');
    const { files } = project;
    for (const id of ['tried', 'untouched']) await firstValueFrom(files.addOrUpdate(file(id)));
    await CoreService.File.writeBlob('file', 'tried.jpg', new Blob(['photo']));
    const forms: FormData[] = [];
    // Keeps the form before it fails, as the server could have received the photo although no
    // answer came back.
    carryFiles(async (_, { body }) => {
      forms.push(body as FormData);
      throw new Error('connection lost');
    });
    await expect(lastValueFrom(files.uploadFile(file('tried')))).rejects.toBeDefined();
    // The second try starts from the stored row, which the first may have marked. Equal form keys
    // show that no such mark goes out with the photo.
    await expect(lastValueFrom(files.uploadFile((await firstValueFrom(files.get('tried')))!))).rejects.toBeDefined();
    expect([...forms.at(-1)!.keys()]).toEqual([...forms[0].keys()]);
    for (const id of ['tried', 'untouched']) await firstValueFrom(files.delete(id));
    expect(await firstValueFrom(files.findAll())).toEqual([]);
    await run(project.getUploadTasks());
    // The removal was done by the first upload, so the second must not ask for it again.
    // `untouched` was not tried and causes no call.
    await run(project.getUploadTasks());
    expect(asked.filter(([name]) => name === 'files._delete')).toEqual([['files._delete', 'tried']]);
  });

  it('are deleted on the server too when the device had no room to note that they were sent', async () => {
    const { api, asked } = server({});
    const project = new OfflineProject(api, 'E', regionId, 'test');
    await firstValueFrom(project.files.addOrUpdate(file('sent')));
    await CoreService.File.writeBlob('file', 'sent.jpg', new Blob(['photo']));
    // The row and the photo are stored before this, since no blob can be written from here on. The
    // upload itself gets through, but the note that it happened does not.
    const full = vi.spyOn(CoreService.File, 'writeBlob').mockRejectedValue(new WriteRefused('full'));
    await lastValueFrom(project.files.uploadFile(file('sent'), false));
    // Writes work again before the file is deleted, so that only the note of the upload is
    // affected by the full device.
    full.mockRestore();
    await firstValueFrom(project.files.delete('sent'));
    await run(project.getUploadTasks());
    expect(asked.filter(([name]) => name === 'files._delete')).toEqual([['files._delete', 'sent']]);
  });
});

describe('measurement package', () => {
  const region = { id: 'R1', name: 'R1', regionType: 512 } as RegionRecord;
  const library = { id: 'L1', name: 'L1' } as LibraryRecord;
  const targets = [{ id: 'T1', name: 'T1' }] as TargetRecord[];
  // Tests that do not look at the calls get a server of their own. The `m` is the first part of
  // the text from which ids are made.
  const measure = (api = server({}).api) => new LocalMeasure(api, 'E', regionId, 64, 'm', 4, 1);

  it('makes the ids that other devices make', () => {
    const local = measure();
    // MD5 of m-R1-L1-1, m-R1-L1-2 and m-R1-L1-2-1-3
    expect([
      local.getBatchId(region, library, targets, 2, 'M', 1),
      local.getMatterId(region, library, targets, 2, 'M'),
      local.getMatterId(region, library, targets, 2, 'other', 1, 3),
    ]).toEqual(['edeefe7028f9bf615a8a7e85dc57789a', 'ee90fad527e3e48ac30c85b0a701b0ea', '53bd3886cabdaf919fc362a09c3374c2']);
  });

  it('begins each record of a matter once', () => {
    const local = measure();
    const matter = local.newMatter('B', region, library, targets, 2);
    const value = local.newLibraryValue(matter, region, 'L1');
    // The same object has to come back and not an equal one, because callers go on to change it in
    // place.
    expect(local.newLibraryValue(matter, region, 'L1')).toBe(value);
    // The region itself has the type 512, so the value does not take its type from there.
    expect(value.regionType).toBe(8);
    const target = local.newTargetValue(value, region, 'T1');
    expect(local.newTargetValue(value, region, 'T1')).toBe(target);
    expect(local.getTarget(matter, 'L1', region, 'T1')).toBe(target);
    const point = local.newTargetValuePoint(target, 'G1', 'photos');
    // With `false` at the end the new point is handed back without joining `target.values`, which
    // is why only the point of G1 is left in the check.
    local.newTargetValuePoint(target, 'G2', 'photos', 1, 2, 'D', 'V2', false);
    expect(target.values).toEqual([point]);
  });

  // A 4 wins wherever it stands: 1, 4, 2 gives red although a 2 comes after it. Without a 4, the 2
  // makes the point yellow, and without results there is no `hasValue` either.
  it.each([
    [[1, 2], { 'tk-square': true, yellow: true, hasValue: true }],
    [[1, 4, 2], { 'tk-square': true, red: true, hasValue: true }],
    [[], { 'tk-square': true }],
  ] as const)('marks a point with the results %o as %o', (results, classes) => {
    const local = measure();
    const matter = local.newMatter('B', region, library, targets, 2);
    const target = local.newTargetValue(local.newLibraryValue(matter, region, 'L1'), region, 'T1');
    // Each call adds a further point at the same place, unlike the library and target values,
    // which exist once. Were the point reused, the last result would replace the 4 and the second
    // case would turn yellow.
    for (const result of results) local.newTargetValuePoint(target, 'G1', 'photos').result = result;
    // A bad result at another place must not colour G1, or all three cases would be red.
    local.newTargetValuePoint(target, 'G2', 'photos').result = 4;
    expect(local.pointIcon([target], targets, 'G1', 16)).toEqual(classes);
  });

  it('sends everything in its order, even nothing, and keeps what is entered meanwhile', async () => {
    const { api, asked } = server({});
    const local = measure(api);
    // With this word set, the upload also asks for the accepted targets, which is the last call
    // below. Without it that call is not made.
    local.config.checkedTarget = '已验收';
    local.localGeo.replaceInvoke([
      { id: 'g1', uniqueId: 'D', geometry: '1,2' },
      { id: 'g2', uniqueId: 'D' },
    ]);
    const batch = local.newBatch(region, library, targets, 2, 'M', 1);
    local.batchs.replaceInvoke([batch]);
    await run(local.getUploadTasks());
    // There are no matters, yet their call goes out with an empty list. Of the two geometries only
    // g1 is sent, as g2 has none to give.
    expect(asked).toEqual([
      ['batchs.batchBatchs', 'E', [batch], { timeout: 90000 }],
      ['batchs.batchMatterBatchs', 'E', [], { timeout: 90000 }],
      ['drawings.batchs', 'E', [{ id: 'g1', uniqueId: 'D', geometry: '1,2' }], { timeout: 90000 }],
      ['batchs.batchTargetInfo', 'E', 4, 8, regionId],
    ]);
    // Comes after the sending and before the clearing, like something entered while the upload was
    // under way. `clearBatchs` may drop only what was sent, so this batch stays and counts as
    // unsent.
    const later = local.newBatch(region, library, targets, 2, 'M', 2);
    await firstValueFrom(local.batchs.addOrUpdate(later));
    local.clearBatchs();
    expect(await firstValueFrom(local.batchs.findAll())).toEqual([later]);
    expect([await firstValueFrom(local.localGeo.findAll()), await firstValueFrom(local.hasOffline())]).toEqual([[], true]);
    // Unlike `clearBatchs`, this also drops what was not sent.
    local.clear();
    expect(await firstValueFrom(local.hasOffline())).toBe(false);
  });

  it('leaves nothing to send on a full device, and photos go although the accepted targets find no room', async () => {
    const { api, asked } = server({ 'batchs.batchTargetInfo': [{ regionId: 'R1', targetId: 'T1' }] });
    carryFiles(async () => new Response('null'));
    const local = measure(api);
    local.config.checkedTarget = '已验收';
    await firstValueFrom(local.batchs.addOrUpdate(local.newBatch(region, library, targets, 2, 'M', 1)));
    await CoreService.File.writeBlob('file', 'photo.jpg', new Blob(['photo']));
    await firstValueFrom(local.files.addOrUpdate({ id: 'photo', uniqueId: 'photo', group: 'G', name: 'photo.jpg', __upload: true }));
    // Set only after the batch and the photo are stored. During the upload the answer about
    // accepted targets can not be written, and this must stop neither the photo nor the clearing
    // afterwards.
    const full = vi.spyOn(CoreService.File, 'replaceText').mockRejectedValue(new WriteRefused('full'));
    await run(local.getUploadTasks());
    local.clearBatchs();
    expect(asked.map(([name]) => name)).toContain('batchs.batchTargetInfo');
    expect([await firstValueFrom(local.hasOffline()), await firstValueFrom(local.files.findAll())]).toEqual([false, []]);
    full.mockRestore();
  });

  it('takes its unsent photos along when it leaves the device', async () => {
    const local = measure(server({}).api);
    await CoreService.File.writeBlob('file', 'photo.jpg', new Blob(['photo']));
    await firstValueFrom(local.files.addOrUpdate({ id: 'photo', uniqueId: 'photo', group: 'G', name: 'photo.jpg', __upload: true }));
    // Both the row and the blob have to go; a photo without its row could no longer be found
    // through the package.
    await lastValueFrom(local.remove(false));
    expect([await firstValueFrom(local.files.findAll()), await CoreService.File.exists('file', 'photo.jpg')]).toEqual([[], false]);
  });

  it('still has work to send when only the check of a sent batch was changed during the upload', async () => {
    const local = measure(server({}).api);
    const batch = local.newBatch(region, library, targets, 2, 'M', 1);
    const matter = local.newMatter(batch.id, region, library, targets, 2);
    local.batchs.replaceInvoke([batch]);
    local.matters.replaceInvoke([matter]);
    await run(local.getUploadTasks());
    // The batch was sent and stays unchanged, so only the matter can tell that work is left.
    // Asking the batches alone would lose the new description when the sent records are cleared.
    await firstValueFrom(local.matters.patch(matter.id, { description: '补充' }));
    local.clearBatchs();
    expect(await firstValueFrom(local.hasOffline())).toBe(true);
    await run(local.getUploadTasks());
    local.clearBatchs();
    expect(await firstValueFrom(local.hasOffline())).toBe(false);
  });

  it('knows on later days which forms and places the station has, and which of its values others have followed', async () => {
    const { api, asked } = server({});
    const local = measure(api);
    const matter = local.newMatter('B', region, library, targets, 2);
    const values = local.newLibraryValue(matter, region, 'L1');
    // This is the array inside the matter, so replacing its content in `send` changes what the
    // next upload takes from there.
    const forms = values.libraryExtends;
    const target = local.newTargetValue(values, region, 'T1');
    // Both values follow an earlier one, but only the completed one may be remembered as followed;
    // `begun` has to stay out.
    for (const [id, isComplete] of Object.entries({ repaired: true, begun: false })) {
      local.newTargetValuePoint(target, 'P1', '').follows = { states: [id], isComplete };
    }
    const send = async (...places: string[]) => {
      forms.splice(0, forms.length, ...places.map((geomeryPointId) => ({ geomeryPointId })));
      local.localGeo.replaceInvoke(places.map((id) => ({ id, uniqueId: 'D', geometry: '1,2' })));
      // The check has an id of its own but carries the same forms. These must not be remembered a
      // second time under `check`.
      const check = { ...matter, id: 'check', batchTimes: 1, libraries: [{ ...values, targets: [] }] };
      local.matters.replaceInvoke([matter, check]);
      await run(local.getUploadTasks());
      local.clearBatchs();
    };
    const known = async () =>
      (await firstValueFrom(forkJoin([local.sentForms, local.remoteGeo, local.followedValues].map((table) => table.findAll())))).map(
        (rows) => rows.map(({ id }) => id),
      );
    await send('P1', 'P2');
    // The second upload has to succeed although its notes about P3 can not be written at that
    // moment.
    const full = vi.spyOn(CoreService.File, 'replaceText').mockRejectedValue(new Error('full'));
    await send('P2', 'P3');
    full.mockRestore();
    await firstValueFrom(onDevice(of(null), local.sentForms, local.remoteGeo, local.followedValues));
    // The next package of the same site goes on from there, too.
    local.clear();
    // P1 was part of the first upload only and is still known, P2 went twice and is listed once,
    // and P3 was sent while writes failed. What the station has is added up and not replaced.
    expect(await known()).toEqual([['P1', 'P2', 'P3'].map((id) => `${matter.id}-${id}`), ['P1', 'P2', 'P3'], ['repaired']]);
    expect(JSON.stringify(asked)).not.toContain('follows');
  });

  it('sends what a library proposes only where the station has nothing, and remembers the fields of each category', async () => {
    // The id follows from region and library, so a matter made by another instance already has the
    // id that the server's answer needs.
    const matter = measure(server({}).api).newMatter('B', region, library, targets, 2);
    const { api, asked } = server({ 'batchs.targetValues': [{ matterId: matter.id, geomeryPointId: 'accepted by a colleague' }] });
    const local = measure(api);
    const forms = local.newLibraryValue(matter, region, 'L1').libraryExtends;
    const send = async (isProposed: boolean, fields: string[], ...places: string[]) => {
      const fieldsOf = fields.map((name) => ({ name, value: '1' }));
      forms.splice(0, forms.length, ...places.map((geomeryPointId) => ({ geomeryPointId, isProposed, fields: fieldsOf })));
      local.matters.replaceInvoke([matter]);
      await run(local.getUploadTasks());
      local.clearBatchs();
      // Takes the latest call with matters and from it the only matter, whose first library holds
      // the forms that went out.
      const [, , [{ libraries }]] = asked.filter(([name]) => name === 'batchs.batchMatterBatchs').at(-1) as [
        string,
        string,
        MatterRecord[],
      ];
      return libraries[0].libraryExtends;
    };
    const withLock = [{ name: '锁', value: '1' }];
    // The station has the colleague's place already, so the proposal for it is held back. The
    // other goes without `isProposed`, which concerns only the device.
    expect(await send(true, ['锁'], 'new', 'accepted by a colleague')).toEqual([{ geomeryPointId: 'new', fields: withLock }]);
    // Nothing about the station's answer has changed. The form is held back because the upload
    // before has sent it.
    expect(await send(true, ['锁'], 'new')).toEqual([]);
    // What is no longer a mere proposal goes out for both places, even over something that the
    // station has.
    expect(await send(false, ['玻璃'], 'new', 'accepted by a colleague')).toHaveLength(2);
    const known = await firstValueFrom(local.sentForms.findAll());
    // The field 锁 was not sent for the colleague's place, yet both rows name it next to 玻璃: fields
    // are gathered for the category and not for each place.
    expect(known.map(({ fields }) => fields!.map(({ name }) => name))).toEqual([
      ['玻璃', '锁'],
      ['玻璃', '锁'],
    ]);
  });

  it('sends no untouched form before the station has told, however late, that it has none of the place', async () => {
    vi.useFakeTimers();
    const matter = measure().newMatter('B', region, library, targets, 2);
    const known = [{ matterId: matter.id, geomeryPointId: 'P' }];
    // The answer takes 80 seconds and the test lets 90 pass, so an upload that gave up waiting
    // earlier would send the untouched form.
    const answers: Record<string, unknown> = { 'batchs.targetValues': of(known).pipe(delay(80_000)) };
    const { api, asked } = server(answers);
    const local = measure(api);
    local.newLibraryValue(matter, region, 'L1').libraryExtends.push({ geomeryPointId: 'P', isProposed: true });
    local.matters.replaceInvoke([matter]);
    const upload = async () => {
      // Both outcomes are handled before the clock moves, because a rejection during the advance
      // would otherwise count as unhandled.
      const ended = run(local.getUploadTasks()).then(
        () => 'sent',
        () => 'failed',
      );
      await vi.advanceTimersByTimeAsync(90_000);
      const sent = asked.splice(0).filter(([name]) => name === 'batchs.batchMatterBatchs');
      return [
        await ended,
        sent.flatMap(([, , matters]) => (matters as MatterRecord[]).map(({ libraries }) => libraries[0].libraryExtends)),
      ];
    };
    // The matter itself is sent, with its list of forms empty, since the station knows the place
    // P.
    expect(await upload()).toEqual(['sent', [[]]]);
    answers['batchs.targetValues'] = new Error('busy');
    // Without an answer it is unknown whether the form may go, so no matter is sent at all. The
    // answer of the upload before does not stand in for it.
    expect(await upload()).toEqual(['failed', []]);
  });

  it('sends again after an upload that broke off what was changed since it arrived, and nothing else', async () => {
    const answers: Record<string, unknown> = {};
    const { api, asked } = server(answers);
    let local = measure(api);
    const batch = local.newBatch(region, library, targets, 2, 'M', 1);
    const matter = local.newMatter(batch.id, region, library, targets, 2);
    const values = local.newLibraryValue(matter, region, 'L1');
    const target = local.newTargetValue(values, region, 'T1');
    // Both points join the target, but only the first is needed by name, to change its result
    // later.
    const [verdict] = ['verdict', 'finding'].map((id) => local.newTargetValuePoint(target, 'P', 'photos', 1, 2, 'D', id));
    const form = { geomeryPointId: 'P', fields: [{ name: '长', value: '2' }] };
    // Another role's form may read the same.
    const other = { ...matter, id: 'other', libraries: [{ ...values, matterId: 'other', targets: [], libraryExtends: [form] }] };
    // Stores a copy, so that changing `matter` or `verdict` reaches the tables only with the next
    // call.
    const enter = (...matters: MatterRecord[]) =>
      firstValueFrom(local.stored(forkJoin([local.batchs.addOrUpdate(batch), local.matters.append(CoreService.copy(matters))])));
    await CoreService.File.writeBlob('file', 'photo.jpg', new Blob(['photo']));
    await firstValueFrom(local.files.addOrUpdate({ id: 'photo', uniqueId: 'photo', group: 'G', name: 'photo.jpg', __upload: true }));

    /** Gives what goes out until the photo fails, or something before it. The phone dies each time. */
    const attempt = async () => {
      await expect(run(local.getUploadTasks())).rejects.toBeDefined();
      // An empty cache and a new instance leave only what is on the device, so the notes about
      // what has arrived must have been written during the upload.
      CoreService.cache = new Map();
      local = measure(api);
      expect(await firstValueFrom(local.hasOffline())).toBe(true);
      const sent = asked.splice(0).filter(([name]) => name.startsWith('batchs.batch'));
      // Gives one list for each call. A batch has no libraries and shows as its id alone; a matter
      // is followed by the values of its first target and by its forms.
      return sent.map(([, , rows]) =>
        (rows as MatterRecord[]).flatMap(({ id, libraries }) => [
          id,
          ...(libraries ?? []).flatMap(({ targets: [own], libraryExtends }) => [...(own?.values ?? []), ...libraryExtends]),
        ]),
      );
    };
    carryFiles(async () => {
      throw new Error('connection lost');
    });
    await enter(matter);
    expect(await attempt()).toEqual([[batch.id], [matter.id, ...target.values]]);
    // Both calls are still made, but with empty lists, as everything arrived the first time and
    // only the photo is left.
    expect(await attempt()).toEqual([[], []]);

    values.libraryExtends.push(form);
    await enter(matter, other);
    // The matter goes again with the form alone, without its two values. The equal form of `other`
    // has to go as well: what has arrived is known for each matter, not by content only.
    expect(await attempt()).toEqual([[], [matter.id, form, 'other', form]]);

    // The station may have it, although its answer was lost.
    Object.assign(verdict, { result: 4 });
    answers['batchs.batchMatterBatchs'] = new Error('no answer');
    await enter(matter);
    const switched = [[], [matter.id, verdict]];
    // The second attempt repeats the change because nobody confirmed the first. The unchanged
    // `finding` stays out of both.
    expect([await attempt(), await attempt()]).toEqual([switched, switched]);
    delete answers['batchs.batchMatterBatchs'];
    // This time the station answers, so the new result goes out once and the next attempt has
    // nothing to send.
    Object.assign(verdict, { result: 1 });
    await enter(matter);
    expect([await attempt(), await attempt()]).toEqual([
      [[], [matter.id, verdict]],
      [[], []],
    ]);

    // Once it has ended, the same may be entered again, over what a colleague has made of it.
    carryFiles(async () => new Response('null'));
    await run(local.getUploadTasks());
    local.clearBatchs();
    await firstValueFrom(onDevice(of(null)));
    expect(await firstValueFrom(local.hasOffline())).toBe(false);
    asked.length = 0;
    await enter(matter);
    await run(local.getUploadTasks());
    // The whole batch and the whole matter go, not just differences, since the notes of what had
    // arrived end with the finished upload.
    expect(asked.filter(([name]) => name.startsWith('batchs.batch')).map(([, , rows]) => rows)).toEqual([[batch], [matter]]);
  });

  // The last entry of a case names the points that must go again. The target goes in each case:
  // with fewer values its result changes from 2 to 1 but no point is sent, a forgotten P0 takes
  // only itself along, and a new date takes both points.
  it.each([
    ['the verdict of a target from which a value was taken out', ({ libraries: [{ targets }] }) => void targets[0].values.pop(), []],
    ['what was deleted and given again', (_, { matters }) => firstValueFrom(forgetPoint(matters, 'P0')), ['P0']],
    ['what reads the same on a later day', (matter) => void (matter.checkedDate = '2027-01-02'), ['P0', 'P1']],
  ] as [string, (matter: MatterRecord, local: LocalMeasure) => unknown, string[]][])(
    'sends again after an upload that broke off %s',
    async (_, change, points) => {
      const { api, asked } = server({});
      const local = measure(api);
      const matter = local.newMatter('B', region, library, targets, 2);
      const target = local.newTargetValue(local.newLibraryValue(matter, region, 'L1'), region, 'T1');
      for (const point of ['P0', 'P1']) local.newTargetValuePoint(target, point, '');
      const attempt = async () => {
        // Tied to the number of values, so that taking one out changes the verdict while the
        // values that remain are as before.
        target.result = target.values.length;
        await firstValueFrom(local.stored(local.matters.append(CoreService.copy([matter]))));
        // No `clearBatchs` follows, which leaves the package as an upload that broke off would.
        await run(local.getUploadTasks());
        const sent = asked.splice(0).filter(([name]) => name === 'batchs.batchMatterBatchs');
        return sent.flatMap(([, , rows]) => (rows as MatterRecord[]).flatMap(({ libraries }) => libraries.flatMap((one) => one.targets)));
      };
      await attempt();
      await change(matter, local);
      const again = await attempt();
      expect(again.map(({ result, values }) => [result, values.map(({ geomeryPointId }) => geomeryPointId)])).toEqual([
        [target.values.length, points],
      ]);
    },
  );

  it('keeps the values of the server apart for each part of the region', async () => {
    const value = { id: 'v', regionId: 'R1', libraryId: 'L', geomeryPointId: 'G', groupId: 'g', targetId: 'T', lat: 1, lng: 2, result: 4 };
    // The server's row has `compareValue` in addition, which is not among the fields kept in the
    // table.
    const { api } = server({ 'regions.query': [{ id: 'R1' }], 'batchs.targetValues': [{ ...value, compareValue: 4 }] });
    const { remoteValues } = measure(api);
    await run([remoteValues.download()]);
    expect(await firstValueFrom(remoteValues.findAll(null, true, 'R1'))).toEqual([value]);
    // Without the part's id nothing is found, so the values do not land in a common table of the
    // region as well.
    expect(await firstValueFrom(remoteValues.findAll())).toEqual([]);
  });

  it('marks targets that were accepted in the region with its word', async () => {
    const local = measure();
    local.config.checkedTarget = '已验收';
    // The ids join region and target. T2 was accepted in R2 only and therefore keeps its plain
    // name in R1, while T1 gets the configured word as its tag.
    local.checkedTarget.replaceInvoke([{ id: 'R1-T1' }, { id: 'R2-T2' }]);
    await firstValueFrom(local.libraryCategoryCtrl.getChildren({ id: 'C', name: 'C', type: 1 }, [[region]]));
    const names = ['T1', 'T2'].map((id) => local.libraryTargetCtrl.name({ id, name: id }, [[region]]));
    expect(names).toEqual([{ id: 'T1', name: 'T1', tag: '已验收' }, 'T2']);
  });
});
