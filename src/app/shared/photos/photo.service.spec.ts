/*
 * Checks what `getPhoto` writes and returns for each source, with the camera and the media picker
 * replaced and the files kept in memory. The tests compare the record with the stored file, since
 * the caller relies on the file being there once it gets the record.
 */
import { TestBed } from '@angular/core/testing';
import { lastValueFrom, of, throwError, toArray } from 'rxjs';
import { CoreService } from '@core/core.service';
import { MediaPicker } from '@platform/media-picker';
import { type MemoryFiles, newDevice } from '@testing/memory-files';
import { PhotoService } from './photo.service';
import { TkCamera } from './camera/tk-camera';

const getPicture = vi.fn();
let files: MemoryFiles;
let photos: PhotoService;

beforeEach(() => {
  files = newDevice();
  CoreService.user = { id: 1001, name: '李工', enterprise: { id: '', name: '', mid: '', type: 0 } };
  TestBed.configureTestingModule({ providers: [{ provide: TkCamera, useValue: { getPicture } }] });
  photos = TestBed.inject(PhotoService);
});

/**
 * Gathers the records into one array; a failure of the stream rejects the promise.
 */
const take = (source: number) => lastValueFrom(photos.getPhoto(false, source, 600, { text: '3号楼' }).pipe(toArray()));

it('writes the picture of the camera and gives its record', async () => {
  getPicture.mockReturnValue(of(new Blob(['jpeg'])));
  CoreService.config.set({ 'camera:onlydraw': true });
  const [photo] = await take(1);
  // The setting arrives as `drawing`, merged with the caller's own options.
  expect(getPicture).toHaveBeenCalledWith({ drawing: true, text: '3号楼' });
  expect(photo).toMatchObject({ uniqueId: photo.id, group: '', url: `file:///file/${photo.id}.jpg`, uid: 1001, __upload: true });
  // The name is the time in milliseconds, which has 13 digits.
  expect(photo.name).toMatch(/^\d{13}\.jpg$/);
  expect([...files.contents.keys()]).toEqual([`file/${photo.id}.jpg`]);
});

it('writes nothing when the user leaves the camera', async () => {
  getPicture.mockReturnValue(throwError(() => 'canceled'));
  // Source 0 takes the same way as the camera's 1.
  await expect(take(0)).rejects.toBe('canceled');
  expect(files.contents.size).toBe(0);
});

it('keeps one new video under its own extension', async () => {
  const clip = (name: string) => new File(['clip'], name, { type: 'video/mp4' });
  vi.spyOn(MediaPicker, 'video').mockResolvedValue([clip('VID_1.MP4'), clip('VID_2.MP4')]);
  // Of the two clips the first is kept; its id starts with its position, 0, and "MP4" is lowered
  // to "mp4".
  const [video, ...others] = await take(4);
  expect(others).toEqual([]);
  expect(video.id).toMatch(/^0-/);
  expect(video).toMatchObject({ url: `file:///file/${video.id}.mp4`, description: 'video/mp4' });
  expect(video.name).toMatch(/\.mp4$/);
});

it('tells of an album that was closed without a choice', async () => {
  vi.spyOn(MediaPicker, 'pictures').mockResolvedValue([]);
  // An empty choice ends with "cancel", whereas leaving the camera gives "canceled".
  await expect(take(2)).rejects.toBe('cancel');
});

it('reads pictures that come as text, byte for byte', async () => {
  const picture = photos.base64ToBlob('/9j/', 'image/jpeg');
  // Each of these bytes is above 0x7f, so a detour through UTF-8 text would turn it into two.
  expect([picture.type, [...new Uint8Array(await picture.arrayBuffer())]]).toEqual(['image/jpeg', [0xff, 0xd8, 0xff]]);
});
