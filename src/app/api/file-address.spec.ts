/*
 * Checks how file ids and names become device names and server addresses, and how an address is
 * later judged or resolved. The functions under test read the static fields of CoreService
 * whenever they are called, so a test sets those fields, directly or through ConfigModule.forRoot,
 * before it asks for an address.
 */
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { ConfigModule } from '@core/start-up';
import { MemoryFiles } from '@testing/memory-files';
import {
  contentUrl,
  documentUrl,
  fileStore,
  isServerFile,
  isVideo,
  localAddress,
  localName,
  showable,
  thumbUrl,
  tileUrl,
} from './file-address';

// The fields are static and outlive a test, so the REST address and the settings are put back
// before each one.
beforeEach(() => {
  CoreService.nApi = 'https://station.example';
  CoreService.config = new ConfigStore();
});

// Only the last extension counts, with its case kept. The fourth name ends in a path rather than
// an extension, so it falls back to "file" and can't lead out of the folder.
it.each([
  [{ id: 'r7', uniqueId: 'u7', name: 'site.v2.JPG' }, 'u7.JPG'],
  [{ id: 'r7', uniqueId: '', name: 'plan.png' }, 'r7.png'],
  [{ id: 'r7', uniqueId: 'u7', name: 'IMG' }, 'u7.file'],
  [{ id: 'r7', uniqueId: 'u7', name: 'a.jpg/../../data/x' }, 'u7.file'],
  ['u7', 'u7.file'],
])('names the device file of %o', (file, name) => expect(localName(file)).toBe(name));

// The same bad id makes localName throw but localAddress return an empty string, because the
// latter catches the error.
it.each(['../data/plans', 'a\\b', 'a/b', '..', ''])('refuses the id "%s" as a file name', (uniqueId) => {
  expect(() => localName({ uniqueId, name: 'a.jpg' })).toThrow();
  expect(localAddress({ uniqueId, name: 'a.jpg' })).toBe('');
});

it.each([
  ['https://files.example', 'https://files.example'],
  ['', ''],
  [undefined, 'https://station.example'],
])('with the start-up option file = %j, documents come from "%s"', (file, base) => {
  ConfigModule.forRoot({ api: 'https://station.example', file });
  expect(documentUrl('u/7?a=1')).toBe(`${base}/api/v2/files/u%2F7%3Fa%3D1/content`);
});

it('keeps ids and names inside their place in an address', () => {
  expect(contentUrl('u/7', 'a b?.mp4')).toBe('https://station.example/api/v2/files/u%2F7/content/a%20b%3F.mp4');
  expect(thumbUrl('u7', 100, '1&2.jpg')).toBe('https://station.example/api/v2/files/u7/thumb?size=100&name=1%262.jpg');
  expect(thumbUrl('u7', 100, null)).toBe('https://station.example/api/v2/files/u7/thumb?size=100');
  // Zoom 2 gives 256 * 2 ** 2 = 1024; without the setting the default of 4 would give 4096.
  CoreService.config.set({ 'pdf:zoom': 2 });
  expect(tileUrl('u7')).toBe('https://station.example/api/v2/files/u7/content/tile.png?size=1024');
});

// A name in the query outranks the path, and the extension must stand at the end: "remove.jpg"
// contains "mov" and still isn't a video.
it.each([
  ['a.mp4', true],
  ['VID_1.MOV', true],
  ['https://x/api/v2/files/u/thumb?size=100&name=a.mp4', true],
  ['https://x/api/v2/files/u/content/a.mp4', true],
  ['remove.jpg', false],
  ['https://x/mp4/mov/a.jpg?size=1', false],
  ['https://x/api/v2/files/u/thumb?size=100&name=a.mp4.jpg', false],
  ['data:image/png;base64,AAmovBBmp4', false],
])('tells whether %s is a video', (address, video) => expect(isVideo(address)).toBe(video));

// The host is not compared, so a relative address counts as well. The file: address contains "api"
// too, but its scheme rules it out first.
it.each([
  ['https://station.example/api/v2/files/u/content', true],
  ['/api/v2/files/u/content', true],
  ['file:///data/api/file/u.jpg', false],
  ['https://elsewhere.example/u.jpg', false],
  ['', false],
])('tells whether %s lies on the server', (url, server) => expect(isServerFile({ url })).toBe(server));

it('finds a file that is asked for by its id alone under the extension of its record', async () => {
  const files = new MemoryFiles();
  CoreService.File = files;
  // localAddress('u7') ends in "u7.file", which isn't stored; the lookup then takes the entry that
  // starts with "u7.", here "u7.png". For u8 no entry fits, so showable rejects.
  await files.writeBlob('file', 'u7.png', new Blob(['picture']));
  expect(await showable(localAddress('u7'))).toBe('blob:file/u7.png');
  await expect(showable(localAddress('u8'))).rejects.toThrow();
});

it.each([
  ['', 'https://station.example'],
  ['https://rest.example', 'https://rest.example'],
])('with the REST address %j, files go to %s', (nApi, server) => {
  ConfigModule.forRoot({ api: 'https://station.example', nApi });
  expect(fileStore()).toBe(`${server}/api/v2/files`);
});
