/*
 * Exercises FileTable against a device held in memory and a scripted server: listing, clearing,
 * downloading and uploading. Tables made with different suffixes keep separate rows but share the
 * pictures under "file/", so several tests check that one table's clean-up spares what another
 * still names. The setup before a test renews the device, the request log and the scripted answer;
 * a test then replaces the answer, and reads the log to see how often and with what the server was
 * called.
 */
import { lastValueFrom, of, throwError, toArray } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { Connection } from '@core/connection';
import { CoreService } from '@core/core.service';
import { endSession } from '@core/session';
import { TaskRunner } from '@core/task-runner';
import { type MemoryFiles, newDevice } from '@testing/memory-files';
import { carryFiles } from '@testing/transfers';
import { FileStoreClients, FileTable, UploadFailure } from './file-table';

/**
 * The stored picture is looked for as "file/0-a.jpg": the id with the extension of the name. The
 * name itself matters again when the file is sent.
 */
const photo: FileRecord = {
  id: '0-a',
  uniqueId: '0-a',
  group: 'scene-E-P',
  name: '1700000000000.jpg',
  creationTime: new Date(0),
  uid: 7,
  __upload: true,
};
/**
 * Here id and uniqueId differ, so the tests can tell them apart: the row is found under "r9", the
 * picture and the addresses use "u9".
 */
const plan: FileRecord = {
  id: 'r9',
  uniqueId: 'u9',
  group: 'P-P',
  name: 'plan.png',
  url: 'https://station.example/api/v2/files/u9/content',
};

let files: MemoryFiles;
let requests: { address: string; init: RequestInit; at: number }[];
/**
 * A function, because the body of a Response can be read once and a retried request needs a fresh
 * one.
 */
let answer: () => Response;

/**
 * By default the server lists nothing, and get answers with the plan whatever id is asked for. A
 * test overrides just the call it is about.
 */
function clients(overrides: Partial<FileStoreClients['files']> = {}): FileStoreClients {
  return { files: { query: () => of([]), get: () => of(plan), _delete: () => of(null), ...overrides } };
}

beforeEach(() => {
  files = newDevice();
  CoreService.nApi = 'https://station.example';
  Connection.token = 'token-1';
  requests = [];
  answer = () => new Response('content');
  carryFiles(async (address, init) => {
    // Logged before the answer is made, so an answer that reads requests.length counts its own
    // request: the first one sees 1.
    requests.push({ address, init, at: performance.now() });
    return answer();
  });
});

afterEach(() => vi.restoreAllMocks());

/** The tables of the test are written by and by into the same memory. */
const pictures = () => [...files.contents.keys()].filter((path) => path.startsWith('file/')).sort();

/**
 * The default value lets a stream complete without emitting; lastValueFrom alone would reject
 * there with an EmptyError.
 */
const run = <T>(stream: Parameters<typeof lastValueFrom<T>>[0]) => lastValueFrom(stream, { defaultValue: undefined });

describe('listing a group', () => {
  it('gives the local files, then the merged list in which a local file wins', async () => {
    // The server also lists "0-a", with the plan's address. In the second list the local row must
    // replace it, while "r9" gets the address of a thumbnail instead of its full content.
    const table = new FileTable(clients({ query: () => of([{ ...plan, id: '0-a', group: photo.group }, plan]) }), undefined, 'list');
    await run(table.addOrUpdate(photo));
    await run(table.addOrUpdate({ ...photo, id: 'other', group: 'elsewhere' }));
    const [first, second] = await lastValueFrom(table.query(photo.group).pipe(toArray()));
    expect(first.map(({ url }) => url)).toEqual(['file:///file/0-a.jpg']);
    expect(second.map(({ id, url }) => [id, url])).toEqual([
      ['0-a', 'file:///file/0-a.jpg'],
      ['r9', 'https://station.example/api/v2/files/u9/thumb?size=200'],
    ]);
  });

  it('keeps to the local files without a network', async () => {
    const table = new FileTable(clients({ query: () => throwError(() => new Error('offline')) }), undefined, 'offline');
    await run(table.addOrUpdate(photo));
    // One list with one row: the failed query adds no second list and does not reach the
    // subscriber as an error.
    expect((await lastValueFrom(table.query(photo.group).pipe(toArray()))).map((rows) => rows.length)).toEqual([1]);
  });
});

it.each([
  ['leaves no picture of a new photo whose row the device refuses', 'refusing', []],
  ['leaves that which a row names already', 'naming', ['file/0-a.jpg']],
  ['leaves that which another table names', 'other', ['file/0-a.jpg']],
])('%s', async (_, named, left) => {
  await files.writeBlob('file', '0-a.jpg', new Blob(['jpeg']));
  // Sets up who names the picture before the device fills up: nobody (the table "none" holds just
  // the plan), the same table that is written to below, or a different one. The failed write may
  // take the picture along in the first case alone.
  await run(new FileTable(null, undefined, named === 'refusing' ? 'none' : named).addOrUpdate(named === 'refusing' ? plan : photo));
  vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
  await expect(run(new FileTable(null, undefined, 'naming').addOrUpdate(photo))).rejects.toThrow('full');
  expect(pictures()).toEqual(left);
});

it('leaves that which a table names for which the device had no room, though it was empty before', async () => {
  await files.writeBlob('file', '0-a.jpg', new Blob(['jpeg']));
  const tables = ['emptied', 'leaving first'].map((suffix) => new FileTable(null, undefined, suffix));
  for (const table of tables) await run(table.addOrUpdate(photo));
  await run(tables[0].delete(photo.id));
  const full = vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
  // The enforced write succeeds although the device refuses the blob, so this row is not yet
  // stored when the other table goes. The picture has to survive on the strength of that row;
  // saveAll stores it once writing works again.
  await run(tables[0].enforced.addOrUpdate(photo));
  await run(tables[1].deleteFiles());
  full.mockRestore();
  await run(tables[0].local.saveAll());
  expect(pictures()).toEqual(['file/0-a.jpg']);
});

it('the tables that were emptied leave no file, nor do the copies of an earlier version, and one that is filled meanwhile stays', async () => {
  const lists = () => [...files.contents.keys()].filter((path) => path.startsWith('data/files'));
  const [emptied, filled] = ['emptied before_serve', 'filled'].map((suffix) => new FileTable(null, undefined, suffix));
  // Both tables lie on the device as empty lists, which makes them candidates for clearing. The
  // name is encoded because a suffix may contain a space.
  for (const { table } of [emptied, filled]) await files.writeText('data', `${encodeURIComponent(table)}.bin`, '[]');
  const leaving = new FileTable(null, undefined, 'leaving last');
  await run(leaving.addOrUpdate(photo));
  // The table "filled" gets its first row while the clearing runs. Having been empty at the start
  // must not cost it its file or, as the last check shows, its row.
  await Promise.all([run(leaving.deleteFiles()), run(filled.addOrUpdate(plan))]);
  expect(lists()).toEqual(['data/filesfilled.bin']);
  expect(await run(filled.findAll())).toEqual([plan]);
});

it('a picture goes with the last of the tables that name it, also where all go at once', async () => {
  await files.writeBlob('file', '0-a.jpg', new Blob(['jpeg']));
  const tables = ['leaving', 'going'].map((suffix) => new FileTable(null, undefined, suffix));
  for (const table of tables) await run(table.addOrUpdate(photo));
  // Run together, each removal could find the picture still named by the other table and leave it,
  // and then nothing would ever delete it.
  await Promise.all(tables.map((table) => run(table.deleteFiles())));
  expect(pictures()).toEqual([]);
});

describe('keeping a server file on the device', () => {
  it('stores it under the name by which it is looked for, once', async () => {
    const table = new FileTable(clients(), undefined, 'down');
    // Called with an id and true, it fetches the content and a large tile, stored as "u9.png" and
    // "u9_1.png". The calls that follow find the picture on the device, so the log stays at two
    // requests.
    await run(table.downFile('u9', true));
    await run(table.downFile(plan));
    expect(pictures()).toEqual(['file/u9.png', 'file/u9_1.png']);
    expect(table.toLocal(plan)).toBe('file:///file/u9.png');
    expect(await run(table.downUniqueFile('u9'))).toBe('file:///file/u9.png');
    expect(requests.map(({ address }) => address)).toEqual([
      'https://station.example/api/v2/files/u9/content',
      'https://station.example/api/v2/files/u9/content/tile.png?size=4096',
    ]);
    expect(await run(table.get('r9'))).toMatchObject({ name: 'plan.png' });
  });

  it('leaves nothing behind when the download breaks off', async () => {
    // A hand-made response, since the failure has to come after a good status, while the body is
    // being read.
    answer = () => ({ ok: true, blob: () => Promise.reject(new Error('connection lost')) }) as Response;
    await expect(run(new FileTable(clients()).downFile(plan))).rejects.toThrow('connection lost');
    expect(pictures()).toEqual([]);
  });

  // In both cases the row is kept without a picture and the download counts as done. The id
  // "../u9" would lead out of the picture folder, so it fails to name a file even though the
  // server answers 200.
  it.each([
    ['whose content the server has lost', plan, 404],
    ["whose id can't name a file", { ...plan, uniqueId: '../u9' }, 200],
  ])('goes on without a file %s', async (name, record, status) => {
    answer = () => new Response(null, { status });
    const table = new FileTable(clients(), undefined, name);
    await run(table.downFile(record));
    expect(pictures()).toEqual([]);
    expect(await run(table.findAll())).toEqual([record]);
  });

  // Unlike 404, these statuses do not mean that the content is lost, so the download rejects and
  // names the status.
  it.each([401, 500, 503])('fails on the status %i', async (status) => {
    answer = () => new Response(null, { status });
    await expect(run(new FileTable(clients()).downFile(plan))).rejects.toThrow(String(status));
  });

  it('does without the tile of a drawing', async () => {
    // The first request, for the content, gets 200 and the second, for the tile, 404; the record
    // is still returned.
    answer = () => new Response(null, { status: requests.length > 1 ? 404 : 200 });
    expect(await run(new FileTable(clients(), undefined, 'tile').downFile(plan, true))).toEqual(plan);
  });

  it('shows the token to its own server only', async () => {
    const table = new FileTable(clients());
    await run(table.downUniqueFile('u1'));
    table.uri = 'https://elsewhere.example/api/v2/files';
    // A new id, because "u1" is on the device by now and would cause no request whose headers
    // could be compared.
    await run(table.downUniqueFile('u2'));
    expect(requests.map(({ init }) => init.headers)).toEqual([{ Authorization: 'token-1' }, {}]);
  });
});

describe('sending a file', () => {
  let table: FileTable;

  // Runs after the outer setup, so row and picture are put on the new device.
  beforeEach(async () => {
    table = new FileTable(clients(), undefined, 'up');
    await run(table.addOrUpdate(photo));
    await files.writeBlob('file', '0-a.jpg', new Blob(['jpeg']));
  });

  // Turns the rejection into a value to inspect. An upload that succeeds gives null, which fails
  // the toMatchObject checks below.
  const failure = () =>
    run(table.uploadFile(photo)).then(
      () => null,
      (error: UploadFailure) => error,
    );

  it('sends the record with the file, then forgets both here', async () => {
    await run(table.uploadFile(photo));
    const { address, init } = requests[0];
    const form = init.body as FormData;
    expect([address, init.method, init.headers]).toEqual(['https://station.example/api/v2/files', 'POST', { Authorization: 'token-1' }]);
    expect([form.get('id'), form.get('group'), form.get('creationTime')]).toEqual(['0-a', 'scene-E-P', '1970-01-01T00:00:00.000Z']);
    // The file travels under the name in the record, not under "0-a.jpg", its name on the device.
    expect((form.get('file') as File).name).toBe('1700000000000.jpg');
    expect(pictures()).toEqual([]);
    expect(await run(table.findAll())).toEqual([]);
  });

  it('gets through at the fifth attempt, 50 ms after the fourth', async () => {
    answer = () => new Response('', { status: requests.length < 5 ? 500 : 200 });
    await run(table.uploadFile(photo));
    expect(requests).toHaveLength(5);
    // Four pauses of 50 ms lie between the first and the fifth attempt, 200 ms together; 195
    // leaves some slack for the timers.
    expect(requests[4].at - requests[0].at).toBeGreaterThanOrEqual(195);
    expect(await run(table.findAll())).toEqual([]);
  });

  it('does not go on under the name of another person who signs in', async () => {
    answer = () => {
      endSession();
      Connection.token = 'token of another person';
      return new Response('', { status: 401 });
    };
    expect(await failure()).toMatchObject({ tips: '上传文件', file: photo });
    // Waits longer than the 50 ms pause between attempts, so that a second request under the new
    // token would have shown up in the log.
    await new Promise((resolve) => setTimeout(resolve, 80));
    expect(requests).toHaveLength(1);
    expect(await run(table.findAll())).toHaveLength(1);
  });

  // A status of 200 is not enough: a body that carries an error counts as a failure too, and is
  // tried five times like a 500.
  it.each([
    ['the server fails every time', () => new Response('', { status: 500 }), 5],
    ['the server refuses the file', () => new Response('{"error":"too large"}'), 5],
  ])('keeps the photo when %s', async (_, given, attempts) => {
    answer = given;
    expect(await failure()).toMatchObject({ tips: '上传文件', file: photo });
    expect(requests).toHaveLength(attempts);
    expect(pictures()).toEqual(['file/0-a.jpg']);
    expect(await run(table.findAll())).toHaveLength(1);
  });

  it('keeps a photo that is taken while the others are being sent', async () => {
    const runner = new TaskRunner();
    runner.append(table.upload());
    const late = { ...photo, id: '1-b', uniqueId: '1-b' };
    answer = () => {
      // Adds the second photo while the request for the first is under way, after the upload was
      // appended to the runner. Clearing must therefore go by what was sent; emptying the whole
      // table would lose this one.
      table.addOrUpdateInvoke(late);
      return new Response('{}');
    };
    await run(runner.create());
    table.clearSent();
    expect(await run(table.findAll())).toMatchObject([{ id: '1-b' }]);
  });

  it('takes a photo as sent when the app was closed before it forgot the row', async () => {
    // The server already knows the photo and its picture is gone here, which together mean that it
    // was sent. The leftover row is dropped without a request.
    table = new FileTable(clients({ get: () => of(photo) }), undefined, 'up');
    files.contents.clear();
    await run(table.uploadFile(photo));
    expect(requests).toEqual([]);
    expect(await run(table.findAll())).toEqual([]);
  });

  // Differs from the test above in what get answers: the plan, a different record, which is no
  // proof that the photo arrived. The row therefore stays until deleteFile removes it, which works
  // without a picture.
  it('reports a photo whose file is lost, without a request', async () => {
    files.contents.clear();
    expect(await failure()).toMatchObject({ tips: '上传文件', file: photo });
    expect(requests).toEqual([]);
    expect(await run(table.findAll())).toHaveLength(1);
    await run(table.deleteFile(photo));
    expect(await run(table.findAll())).toEqual([]);
  });
});
