/*
 * Drives the photo grid of one group through its inputs, its drawn page and its public methods,
 * with the photo service, the server's file API and the action sheet replaced by mocks. A test
 * prepares `table` or `filesApi` first and then calls `show`, which creates the grid, collects its
 * counts and moves a fake clock. A listed count comes only after 300 ms of quiet, so the wait
 * given to `show` decides whether a test sees it. Deletion is tested by calling the callback that
 * the grid handed to `viewPhoto`.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NEVER, Observable, Subject, concat, delay, of, throwError } from 'rxjs';
import { FilesApi } from '@api/clients/files.api';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { newDevice } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { ImagesCameraComponent } from './images-camera.component';
import { PhotoViewItem } from '../viewer/photo-viewer.service';
import { PhotoService } from '../photo.service';

const photo = (id: string, more: Partial<FileRecord> = {}): FileRecord => ({ id, uniqueId: id, group: 'g', name: `${id}.jpg`, ...more });
/**
 * The address is relative; the addresses expected below have `CoreService.nApi` in front.
 */
const onServer = (id: string, name = `${id}.jpg`) => photo(id, { name, url: `/api/v2/files/${id}/content` });

const service = { getPhoto: vi.fn(), viewPhoto: vi.fn() };
const sheets = { create: vi.fn(async () => ({ present: vi.fn(), onWillDismiss: async () => ({}) })) };
const filesApi = { query: vi.fn() };
/**
 * The grid asks `files.query` anew at each reload, so a test can swap `table.query` after `show`
 * and change what the next list gives.
 */
let table: {
  query: () => Observable<FileRecord[]>;
  addOrUpdate: (row: FileRecord) => Observable<FileRecord>;
  delete: () => Observable<unknown>;
};
let fixture: ComponentFixture<ImagesCameraComponent>;
let counts: number[];

beforeEach(() => {
  vi.useFakeTimers();
  // Forgets the calls but keeps the implementations, so `sheets.create` still answers in every
  // test.
  vi.clearAllMocks();
  newDevice();
  CoreService.nApi = 'https://station.example';
  table = { query: () => of([]), addOrUpdate: vi.fn((row: FileRecord) => of(row)), delete: vi.fn(() => of(null)) };
  TestBed.configureTestingModule({
    providers: [
      { provide: PhotoService, useValue: service },
      { provide: ActionSheetController, useValue: sheets },
      { provide: FilesApi, useValue: filesApi },
    ],
  });
});

afterEach(() => vi.useRealTimers());

/**
 * Subscribes before the first drawing so that no count is missed, and sets the inputs before it so
 * that `ngOnChanges` sees them together. Even a wait of 0 matters: it lets pending promises
 * settle, and a package's list passes through `Promise.all`. The second drawing then shows the
 * result.
 */
async function show(inputs: Record<string, unknown>, wait = 0): Promise<ImagesCameraComponent> {
  fixture = TestBed.createComponent(ImagesCameraComponent);
  counts = [];
  fixture.componentInstance.imgsContLength.subscribe((count) => counts.push(count));
  for (const [name, value] of Object.entries({ group: 'g', ...inputs })) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  await vi.advanceTimersByTimeAsync(wait);
  fixture.detectChanges();
  return fixture.componentInstance;
}

const text = () => (fixture.nativeElement as HTMLElement).textContent?.trim();
/**
 * The arguments of the first viewer call: the items, whether deleting is allowed, the start index
 * and the delete callback, which takes an index.
 */
const viewed = () => service.viewPhoto.mock.calls[0] as [PhotoViewItem[], boolean, number, (index: number) => void];

it('counts once for the two lists of a package', async () => {
  // The second list comes at 50 ms and restarts the quiet time, so the only count falls at 50 +
  // 300 = 350 ms and is 2, not 1 and then 2.
  table.query = () => concat(of([photo('a')]), of([photo('a'), photo('b')]).pipe(delay(50)));
  await show({ local: { files: table } }, 350);
  expect(counts).toEqual([2]);
});

// Only a list that arrived is counted: the empty one gives 0, while a pending or failed one gives
// no count that a page could take for "no photos".
it.each([
  ['while the list is on its way', NEVER, '正在加载', []],
  ['for a group without photos', of([]), '未上传照片', [0]],
  ['for a list that could not be had', throwError(() => new Error('offline')), '网络异常，请检查', []],
])('says the right thing %s', async (_, answer, said, counted) => {
  filesApi.query.mockReturnValue(answer);
  await show({ isView: true }, 300);
  expect(text()).toBe(said);
  expect(counts).toEqual(counted);
});

// A failing list and an empty group name both bring no new list that could replace the old photos,
// so the grid must clear them itself. The switch happens before the 300 ms are over, so the old
// group's count of 1 must be dropped too.
it.each([
  ['whose photos can not be had', 'other'],
  ['that has no name yet', ''],
])('leaves the photos of a group behind when it goes on to one %s', async (_, next) => {
  filesApi.query.mockImplementation((group: string) => (group === 'g' ? of([onServer('a')]) : throwError(() => new Error('offline'))));
  await show({ isView: true });
  expect((fixture.nativeElement as HTMLElement).querySelectorAll('button')).toHaveLength(1);
  fixture.componentRef.setInput('group', next);
  fixture.detectChanges();
  await vi.advanceTimersByTimeAsync(300);
  expect((fixture.nativeElement as HTMLElement).querySelectorAll('button')).toHaveLength(0);
  expect(counts).toEqual([]);
});

// Without `local` the list comes from `filesApi`, and deleting is not allowed. The second button
// is clicked, hence the start index 1.
it('shows server files to be looked at only, videos by their whole file', async () => {
  filesApi.query.mockReturnValue(of([onServer('a'), onServer('b', 'b.mp4')]));
  await show({ isView: true });
  (fixture.nativeElement as HTMLElement).querySelectorAll('button')[1].click();
  const [items, canDelete, start] = viewed();
  expect(items.map(({ url }) => url)).toEqual([
    'https://station.example/api/v2/files/a/thumb?size=600',
    'https://station.example/api/v2/files/b/content/b.mp4',
  ]);
  expect([canDelete, start]).toEqual([false, 1]);
});

// Only a.jpg is written to the device, so a gets a file address while b keeps the one of the
// server.
it('shows the server picture of a package file that the device has lost', async () => {
  await CoreService.File.writeBlob('file', 'a.jpg', new Blob(['jpeg']));
  table.query = () => of([onServer('a'), onServer('b')]);
  await show({ local: { files: table } });
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  expect(viewed()[0].map(({ url }) => url)).toEqual(['file:///file/a.jpg', 'https://station.example/api/v2/files/b/thumb?size=600']);
});

// Source type 1 leaves a single source, so `addPhoto` asks nothing and all runs synchronously.
// Added photos are counted without the quiet time, one by one: 1, then 2. The photos come with an
// empty group and must be stored under g.
it('adds what the user takes to the package and counts at once', async () => {
  const grid = await show({ local: { files: table }, sourceType: 1 });
  service.getPhoto.mockReturnValue(of(photo('a', { group: '' }), photo('b', { group: '' })));
  const done = vi.fn();
  grid.addPhoto(done);
  expect(table.addOrUpdate).toHaveBeenCalledWith(expect.objectContaining({ id: 'a', group: 'g' }));
  expect(counts).toEqual([1, 2]);
  expect(done.mock.calls).toEqual([[true]]);
});

// The subject holds the photo back until the group has changed. `take` read the group before the
// shot, so the photo is stored under g, and `add` then drops it from the grid because g is not
// other.
it('keeps a late photo under the group that it was taken for, and shows it under no other', async () => {
  const grid = await show({ local: { files: table }, sourceType: 2 });
  const picked = new Subject<FileRecord>();
  service.getPhoto.mockReturnValue(picked);
  grid.addPhoto();
  fixture.componentRef.setInput('group', 'other');
  fixture.detectChanges();
  await vi.advanceTimersByTimeAsync(0);
  picked.next(photo('a', { group: '' }));
  fixture.detectChanges();
  expect(table.addOrUpdate).toHaveBeenCalledWith(expect.objectContaining({ id: 'a', group: 'g' }));
  expect((fixture.nativeElement as HTMLElement).querySelectorAll('preload-image')).toHaveLength(0);
  expect(counts).not.toContain(1);
});

// Source type 0 allows no source, so the camera (1) is used. 0 is a given value and does not fall
// back to the configured choice.
it('tells that nothing was taken', async () => {
  const grid = await show({ local: { files: table }, sourceType: 0 });
  service.getPhoto.mockReturnValue(throwError(() => 'canceled'));
  const done = vi.fn();
  grid.addPhoto(done);
  expect(service.getPhoto.mock.calls.map(([, source]) => source as number)).toEqual([1]);
  expect(done.mock.calls).toEqual([[false]]);
});

// 7 is 1 + 2 + 4, so all three sources are offered. The mock is read without waiting, so the sheet
// must be asked for within the same turn.
it('offers the allowed sources', async () => {
  const grid = await show({ local: { files: table }, sourceType: 7 });
  grid.addPhoto();
  const [{ header, buttons }] = sheets.create.mock.calls[0] as unknown as [{ header: string; buttons: { text: string }[] }];
  expect([header, ...buttons.map((button) => button.text)]).toEqual(['请选择来源', '拍照', '从相册选择', '视频', '取消']);
});

// After the deletion the grid shows the filtered list first and only then reloads. The reload
// fails but leaves the photos alone, so the count goes from 2 to 1. The two buttons are the tile
// of b and the one that adds photos.
it('shows a deleted photo no longer, also where the list can not be had again', async () => {
  table.query = () => of([photo('a'), photo('b')]);
  const row = await show({ local: { files: table } }, 350);
  row.playPhoto(photo('a'));
  table.query = () => throwError(() => new Error('offline'));
  viewed()[3](0);
  await vi.advanceTimersByTimeAsync(350);
  fixture.detectChanges();
  expect([counts, (fixture.nativeElement as HTMLElement).querySelectorAll('button').length]).toEqual([[2, 1], 2]);
});

// Index 1 means the second photo of the list as it was when the viewer opened.
it('deletes through the package, and says when that fails', async () => {
  table.query = () => of([photo('a'), photo('b')]);
  table.delete = vi.fn(() => throwError(() => new Error('full')));
  await show({ local: { files: table } });
  const said = hearToasts();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  viewed()[3](1);
  expect(table.delete).toHaveBeenCalledWith('b');
  expect(said).toEqual(['删除失败!']);
  expect(text()).toContain('拍照');
});
