/*
 * Tests the store that uploads photos and keeps those that did not arrive. The device is in
 * memory, and uploads end in `onServer` unless `isDown` makes them and the server's list fail.
 * Each `open()` builds a new store over the same device, so a second one acts like a restarted app
 * and can know of earlier photos only through what the device kept.
 */
import { Observable, lastValueFrom, of, throwError, toArray } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { type MemoryFiles, newDevice } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { carryFiles } from '@testing/transfers';
import { UploadedPhotos } from './uploaded-photos';

const photo = (id: string): FileRecord => ({
  id,
  uniqueId: id,
  group: 'scene-E-P',
  name: `${id}.jpg`,
  url: `file:///file/${id}.jpg`,
  __upload: true,
});

let files: MemoryFiles;
let onServer: FileRecord[];
let isDown: boolean;
let said: string[];

beforeEach(async () => {
  files = newDevice();
  CoreService.nApi = 'https://station.example';
  onServer = [];
  isDown = false;
  said = hearToasts();
  // Throws before it records anything, so an upload while `isDown` leaves no trace on the server.
  carryFiles(async (_, { body }) => {
    if (isDown) throw new Error('offline');
    onServer.push(photo((body as FormData).get('id') as string));
    return new Response('{}');
  });
  for (const id of ['a', 'b']) await files.writeBlob('file', `${id}.jpg`, new Blob([id]));
});

afterEach(() => vi.restoreAllMocks());

/**
 * Rejects when the stream fails, and gives an empty array for a stream without values.
 */
const all = <T>(stream: Observable<T>) => lastValueFrom(stream.pipe(toArray()));

/**
 * `arrived` is handed to the store as the work that follows an upload. The functions read `isDown`
 * and `onServer` at each call, so a test can change them after opening.
 */
function open(arrived?: () => Observable<unknown>) {
  const _delete = vi.fn((id: string) => {
    onServer = onServer.filter((file) => file.id !== id);
    return of(true);
  });
  const query = () => (isDown ? throwError(() => new Error('offline')) : of(onServer));
  const photos = new UploadedPhotos({ files: { query, get: () => of(null), _delete } }, undefined, arrived);
  // An error ends the wait just as completion does, so lists that came before it are still
  // returned.
  const listed = async () => {
    const lists: string[][] = [];
    const add = (rows: FileRecord[]) => lists.push(rows.map(({ id }) => id));
    await new Promise<void>((done) => photos.query('scene-E-P').subscribe({ next: add, error: () => done(), complete: done }));
    return lists;
  };
  return { photos, listed, _delete };
}

// The stream gives the photo twice: first with its device address, then with the server's. By then
// the device file is gone, and the list has the photo once.
it('sends a photo as it is taken, and then shows it from the server', async () => {
  const { photos, listed, _delete } = open();
  const [kept, sent] = await all(photos.addOrUpdate(photo('a')));
  expect([kept.url, sent.url]).toEqual(['file:///file/a.jpg', 'https://station.example/api/v2/files/a/thumb?size=100&name=a.jpg']);
  expect(await files.exists('file', 'a.jpg')).toBe(false);
  expect(await listed()).toEqual([['a']]);
  await all(photos.delete('a'));
  expect(_delete).toHaveBeenCalledWith('a');
});

// The second store lists both photos while the server is down. Deleting b asks nothing of the
// server, which never had it, so the later resend brings only a.
it('keeps a photo that the server does not get until it does, over a restart too', async () => {
  isDown = true;
  const before = open();
  await all(before.photos.addOrUpdate(photo('a')));
  await all(before.photos.addOrUpdate(photo('b')));
  expect(said).toEqual(['上传失败', '上传失败']);
  expect(before.photos.failed().length).toBe(2);

  const { photos, listed, _delete } = open();
  expect(await listed()).toEqual([['a', 'b']]);
  await all(photos.delete('b'));
  expect(_delete).not.toHaveBeenCalled();
  isDown = false;
  await all(photos.resend('scene-E-P'));
  expect(await listed()).toEqual([['a']]);
  expect([photos.failed().length, photos.sending()]).toEqual([0, 0]);
});

describe('a photo whose answer was lost', () => {
  const ids = () => onServer.map(({ id }) => id);

  // The server records the photo but the answer fails, and from then on it can't be reached. Its
  // record has an id of its own, so only `uniqueId` ties it to the photo a.
  beforeEach(async () => {
    carryFiles(async () => {
      isDown = true;
      if (!onServer.length) onServer.push({ ...photo('of the server'), uniqueId: 'a' });
      throw new Error('connection lost');
    });
    await all(open().photos.addOrUpdate(photo('a')));
  });

  // The first store finds the photo on the server, but the work after arrival fails, so the task
  // must stay. The second store does that work once, uploads nothing more and removes the device
  // file.
  it('is not sent again, and ends its task only when all is done for it', async () => {
    const unfinished = open(() => throwError(() => new Error('refused'))).photos;
    isDown = false;
    await expect(all(unfinished.sendAll('scene-E-P'))).rejects.toThrow();
    const arrived = vi.fn(() => of(true));
    await all(open(arrived).photos.sendAll('scene-E-P'));
    expect([arrived.mock.calls.length, ids()]).toEqual([1, ['of the server']]);
    expect(await files.exists('file', 'a.jpg')).toBe(false);
  });

  // The deletion is accepted while the server is down and outlives the store that took it. Once
  // the server is back, the list leaves the photo out even before `sendAll` runs, and after it the
  // server's record is gone.
  it('is deleted there too, as soon as that can be done', async () => {
    await all(open().photos.delete('a'));
    await expect(all(open().photos.sendAll('scene-E-P'))).rejects.toThrow();
    expect(ids()).toEqual(['of the server']);
    isDown = false;
    const { photos, listed } = open();
    expect(await listed()).toEqual([[]]);
    await all(photos.sendAll('scene-E-P'));
    expect(ids()).toEqual([]);
  });
});

// Three stores share one device while the answer is held back. The second waits for the running
// upload instead of starting its own, and the third deletes the photo meanwhile, so the first
// stream gives only the device's version and no sent one.
it('has one upload at a time, which everyone awaits who asks for it', async () => {
  let answer!: () => void;
  const answered = new Promise<void>((resolve) => (answer = resolve));
  const upload = vi.fn(async () => {
    // The photo must be noted on the device before its upload ends, or closing the app now would
    // lose the task.
    expect(await files.readText('data', 'files.bin')).toContain('a.jpg');
    await answered;
    return new Response('{}');
  });
  carryFiles(upload);
  const taken = all(open().photos.addOrUpdate(photo('a')));
  // The others must ask while the upload is running, not before it has begun.
  await vi.waitFor(() => expect(upload).toHaveBeenCalled());
  const finished = all(open().photos.sendAll('scene-E-P'));
  const deleted = open();
  await all(deleted.photos.delete('a'));
  answer();
  expect((await taken).map(({ __upload }) => __upload)).toEqual([true]);
  await finished;
  expect([upload.mock.calls.length, said]).toEqual([1, []]);
});
