/*
 * Opens the two point-by-point photo pages on a real map with stubbed data, taps their markers and
 * looks at what is stored, said and marked; the list of photos by day is tested here too. The
 * `open` helper stands in for the navigation: it sets the fields, calls the entry hook and
 * renders. The stubbed sources answer synchronously, so the markers are there after one rendering.
 * Time is faked, which fixes the day written on a photo and lets `tap` run the waits of a click.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, of } from 'rxjs';
import { DrawingsApi } from '@api/clients/drawings.api';
import { FilesApi } from '@api/clients/files.api';
import type { FileRecord } from '@api/records/file.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { Overlays } from '@core/overlays';
import { prepareMaps } from '@shared/maps/testing';
import { PhotoService } from '@shared/photos';
import { StackedPage } from '@shared/stacked-page';
import { hearToasts } from '@testing/toasts';
import { PhotoDaysComponent } from './photo-days.component';
import { ScenePortOnlinePage } from './scene-port-online.page';
import { ScenePortPage } from './scene-port.page';

/**
 * A row with a GeoJSON point as its geometry; `more` replaces single fields.
 */
const point = (id: string, more: Partial<GeometryRecord> = {}): GeometryRecord => ({
  id,
  uniqueId: 'plan',
  geometry: '{"type":"Feature","properties":{},"geometry":{"type":"Point","coordinates":[20,-20]}}',
  ...more,
});
/**
 * Four rows of which two become markers: c1 with a camera icon and v1 with a video icon. The row
 * with `extend` and the one whose geometry is not JSON must give none.
 */
const ROWS = [
  point('c1'),
  point('v1', { geometry: point('v1').geometry!.replace('{}', '{"kind":"video"}') }),
  point('outline', { extend: 'E1' }),
  point('broken', { geometry: '116.4,39.9' }),
];
/**
 * Still waiting for its upload, and without a group: the page under test has to fill that in.
 */
const taken: FileRecord = { id: 'p1', uniqueId: 'p1', group: '', name: '1.jpg', __upload: true };

const nav = { push: vi.fn() };
/**
 * Stands in for the action sheet. `tap` reads the buttons from the recorded call, since nothing is
 * really shown.
 */
const sheets = { create: vi.fn(async () => ({ present: vi.fn(), onWillDismiss: async () => ({}) })) };
let said: string[];

beforeEach(() => {
  // Months count from 0, so 2 is March and a photo taken now gets `des` 2026-3-5. Noon keeps the
  // day clear of midnight.
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 12) });
  // `nav` and `sheets` live as long as the module; without this, `lastCall` could come from the
  // test before.
  vi.clearAllMocks();
  prepareMaps();
  CoreService.config = new ConfigStore();
  said = hearToasts();
  TestBed.configureTestingModule({
    providers: [
      { provide: IonNav, useValue: nav },
      { provide: ActionSheetController, useValue: sheets },
      { provide: PhotoService, useValue: { getPhoto: () => of(taken) } },
      { provide: FilesApi, useValue: { query: () => of([{ id: 'f', uniqueId: 'plan' }]) } },
      { provide: DrawingsApi, useValue: { query: () => of(ROWS) } },
      { provide: Overlays, useValue: { showWhile: (work: Observable<unknown>) => work } },
    ],
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function open<T extends object>(page: Type<T>, fields: Partial<T>) {
  const fixture = TestBed.createComponent(page);
  // Must come before the first change detection, in which `ngOnInit` and the template read these
  // fields.
  Object.assign(fixture.componentInstance, fields);
  // No navigation runs here, so the hook is called by hand; a page without one is just rendered.
  (fixture.componentInstance as { ionViewWillEnter?: () => void }).ionViewWillEnter?.();
  fixture.detectChanges();
  vi.advanceTimersByTime(0);
  const icons = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLImageElement>('.leaflet-marker-icon')];
  const tap = async (icon: HTMLElement, choice: string) => {
    icon.click();
    // Lets the timers and promises between the click and the sheet run; until then there is no
    // call to read.
    await vi.advanceTimersByTimeAsync(100);
    const [{ buttons }] = sheets.create.mock.lastCall as unknown as [{ buttons: { text: string; handler: () => void }[] }];
    // Calls the handler as a tap on the button would. A label that is not on the sheet fails here.
    buttons.find(({ text }) => text === choice)!.handler();
  };
  return { icons, tap };
}

it('keeps the photos of a point in the package, and marks the point', async () => {
  const files = { addOrUpdate: vi.fn((photo: FileRecord) => of(photo)) };
  const drawings = { findAll: () => of(ROWS) };
  const local = { files, filesdownload: { drawings } } as unknown as ScenePortPage['local'];
  const { icons, tap } = open(ScenePortPage, { local, plan: { projectId: 'P1' }, pic: 'plan.png', uniqueId: 'plan' });
  expect(icons.map((icon) => icon.getAttribute('src'))).toEqual(['shared/images/camera.png', 'shared/images/video.png']);

  await tap(icons[0], '拍照');
  // The page's prefix and the point's id make the group, and the faked day becomes `des`.
  expect(files.addOrUpdate).toHaveBeenCalledWith({ ...taken, group: 'sceneP1-c1', des: '2026-3-5' });
  expect(said).toEqual(['照片添加成功']);
  // These are the elements found at opening, so the point has to be marked in place. The untouched
  // v1 keeps its look.
  expect(icons.map((icon) => icon.style.borderRadius)).toEqual(['14px', '']);

  await tap(icons[1], '已拍照片查看');
  // The second argument of the push holds the fields for the opened page: the same package, and
  // the group of v1.
  expect(nav.push.mock.lastCall![1]).toEqual({ local, group: 'sceneP1-v1' });
});

it('closes where there is no operation picture', () => {
  const close = vi.spyOn(StackedPage.prototype, 'close').mockResolvedValue();
  // Without `pic` the page must turn back before it reads the package; an empty `local` would
  // throw otherwise.
  open(ScenePortPage, { plan: { projectId: 'P1' }, local: {} as ScenePortPage['local'] });
  expect(said).toEqual(['无项目运营图']);
  expect(close).toHaveBeenCalled();
});

it('calls a photo added only when the server has it', async () => {
  // This store gives the photo back once, still with `__upload` set, which means it is kept but
  // not yet sent.
  const photos = { addOrUpdate: vi.fn((photo: FileRecord) => of(photo)), resend: vi.fn(() => of()), sending: () => 0, failed: () => [] };
  const img = [{ ...taken, group: 'sceneP1-L1-v1' }];
  const { icons, tap } = open(ScenePortOnlinePage, { data: { id: 'L1', projectId: 'P1' }, img, photos: photos as never });
  // v1 is marked from the start because the group of the earlier photo in `img` contains its id.
  expect(icons.map((icon) => icon.style.borderRadius)).toEqual(['', '14px']);
  expect(photos.resend).toHaveBeenCalledWith('sceneP1-L1-', true);
  await tap(icons[0], '从相册选择');
  expect(photos.addOrUpdate).toHaveBeenCalledWith(expect.objectContaining({ group: 'sceneP1-L1-c1' }));
  // The only value so far was the unsent photo, so nothing may be announced yet.
  expect(said).toEqual([]);
  // Now two values follow each other, first the unsent photo and then the sent one. One message
  // must come of them, not two.
  photos.addOrUpdate.mockImplementation((photo) => of(photo, { ...photo, __upload: false }));
  await tap(icons[0], '拍照');
  expect(said).toEqual(['照片添加成功']);
});

it('lists photos by the day on which they were taken', () => {
  const fixture = TestBed.createComponent(PhotoDaysComponent);
  // The first and the third share a day although another lies between them, so grouping neighbours
  // alone would give three headings.
  const photos = ['2026-3-5', '2026-3-6', '2026-3-5'].map((des, index) => ({ ...taken, id: `${index}`, des }));
  for (const [name, value] of Object.entries({ photos, local: {}, titled: true })) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const view = fixture.nativeElement as HTMLElement;
  expect([...view.querySelectorAll('h2')].map(({ textContent }) => textContent)).toEqual(['2026-3-5', '2026-3-6']);
  // One button for each photo: ids 0 and 2 under the first day, id 1 under the second.
  expect([...view.querySelectorAll('play-photo')].map((row) => row.querySelectorAll('button').length)).toEqual([2, 1]);
});
