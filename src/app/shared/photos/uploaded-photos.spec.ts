import { Observable, lastValueFrom, of, throwError, toArray } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { MemoryFiles } from '@testing/memory-files';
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
  files = new MemoryFiles();
  CoreService.File = files;
  CoreService.config = new ConfigStore();
  CoreService.cache = new Map();
  CoreService.nApi = 'https://station.example';
  onServer = [];
  isDown = false;
  said = hearToasts();
  carryFiles(async (_, { body }) => {
    if (isDown) throw new Error('offline');
    onServer.push(photo((body as FormData).get('id') as string));
    return new Response('{}');
  });
  for (const id of ['a', 'b']) await files.writeBlob('file', `${id}.jpg`, new Blob([id]));
});

afterEach(() => vi.restoreAllMocks());

const all = <T>(stream: Observable<T>) => lastValueFrom(stream.pipe(toArray()));

function open() {
  const _delete = vi.fn(() => of(true));
  const query = () => (isDown ? throwError(() => new Error('offline')) : of(onServer));
  const photos = new UploadedPhotos({ files: { query, get: () => of(null), _delete } });
  const listed = async () => {
    const lists: string[][] = [];
    const add = (rows: FileRecord[]) => lists.push(rows.map(({ id }) => id));
    await new Promise<void>((done) => photos.query('scene-E-P').subscribe({ next: add, error: () => done(), complete: done }));
    return lists;
  };
  return { photos, listed, _delete };
}

it('sends a photo as it is taken, and then shows it from the server', async () => {
  const { photos, listed, _delete } = open();
  const [kept, sent] = await all(photos.addOrUpdate(photo('a')));
  expect([kept.url, sent.url]).toEqual(['file:///file/a.jpg', 'https://station.example/api/v2/files/a/thumb?size=100&name=a.jpg']);
  expect(await files.exists('file', 'a.jpg')).toBe(false);
  expect(await listed()).toEqual([['a']]);
  await all(photos.delete('a'));
  expect(_delete).toHaveBeenCalledWith('a');
});

it('keeps a photo that the server does not get until it does, over a restart too', async () => {
  isDown = true;
  const before = open();
  await all(before.photos.addOrUpdate(photo('a')));
  await all(before.photos.addOrUpdate(photo('b')));
  expect(said).toEqual(['上传失败', '上传失败']);
  expect(before.photos.failed.length).toBe(2);

  const { photos, listed, _delete } = open();
  expect(await listed()).toEqual([['a', 'b']]);
  await all(photos.delete('b'));
  expect(_delete).not.toHaveBeenCalled();
  isDown = false;
  await all(photos.resend('scene-E-P'));
  expect(await listed()).toEqual([['a']]);
  expect([photos.failed.length, photos.sending]).toEqual([0, 0]);
});
