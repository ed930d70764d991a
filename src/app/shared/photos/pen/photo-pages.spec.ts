/*
 * Runs the two pen pages, the video list and the defect package against files in memory. The
 * sketch's `open` and `toJpeg` are replaced, so no picture is decoded or drawn, while the real
 * file service does the writing. What a page ends with is read from `dismiss`, what the user is
 * told from `said`, and both start empty for each test.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ModalController } from '@ionic/angular/modal-controller';
import { of, throwError } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { TargetRecord } from '@api/records/library.record';
import type { RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { FileService } from '@offline/file.service';
import { type MemoryFiles, newDevice } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { CameraEditPage } from './camera-edit.page';
import { PhotoEditPage } from './photo-edit.page';
import { PhotoSketchComponent } from './photo-sketch.component';
import { PhotoService } from '../photo.service';
import { VideoListPage } from '../viewer/video-list.page';

/**
 * Months count from 0, so 2 is March. The time is local, as is the page's display of it, so the
 * expected text holds in any time zone.
 */
const photo = { id: 'u1', uniqueId: 'u1', group: '', name: '1.jpg', url: 'file:///file/u1.jpg', creationTime: new Date(2019, 2, 7, 14, 5) };
const getPhoto = vi.fn();
const dismiss = vi.fn();
let files: MemoryFiles;
let said: string[];

beforeEach(() => {
  // Clears the recorded calls but not the return values, so a test that needs a photo sets
  // `getPhoto` itself.
  vi.clearAllMocks();
  files = newDevice();
  vi.spyOn(PhotoSketchComponent.prototype, 'open').mockResolvedValue();
  // A text that can be recognised later in the written file.
  vi.spyOn(PhotoSketchComponent.prototype, 'toJpeg').mockResolvedValue(new Blob(['marked']));
  TestBed.configureTestingModule({
    providers: [
      { provide: PhotoService, useValue: { getPhoto, file: new FileService() } },
      { provide: ApiRegistry, useValue: {} },
      { provide: ModalController, useValue: { dismiss } },
    ],
  });
  said = hearToasts();
});

/**
 * A timer runs after the promise callbacks that are already waiting, so short chains of them are
 * done by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('marking a new photo', () => {
  function open() {
    const fixture = TestBed.createComponent(CameraEditPage);
    // Set before the first change detection, because `ngOnInit` splits the text into items.
    fixture.componentInstance.questions = 'a^b^c,裂缝,空鼓';
    fixture.detectChanges();
    const view = fixture.nativeElement as HTMLElement;
    const tap = (text: string) => {
      // Takes the first element with exactly this text. A text that isn't on the page makes the
      // test fail at the click.
      const found = [...view.querySelectorAll<HTMLElement>('button, select-item *')].find(
        (element) => element.textContent?.trim() === text,
      );
      found!.click();
      fixture.detectChanges();
    };
    return { fixture, view, tap, page: fixture.componentInstance };
  }

  it('gives the marked picture and the chosen items', async () => {
    getPhoto.mockReturnValue(of(photo));
    const { fixture, view, tap, page } = open();
    // Called by hand, since no Ionic modal is there to fire the hook.
    page.ionViewDidEnter();
    await settled();
    fixture.detectChanges();
    expect(view.querySelector('time')!.textContent).toBe('2019年03月07日 14:05');
    tap('请选择哪条标准出现的问题');
    // Tapped in the reverse of the list's order; the result below still names "a^b^c" first.
    tap('空鼓');
    tap('a^b^c');
    tap('确认');
    expect(view.querySelector('.questions')!.textContent).toBe('已选择2项');
    tap('保存');
    await settled();
    // `img` equals the first record even in its address, as the marked picture went into the same
    // file.
    expect(dismiss).toHaveBeenCalledWith({ img: photo, sel: 'a、b^c<br />空鼓' });
    expect(await files.readText('file', 'u1.jpg')).toBe('marked');
  });

  it('draws in the tapped colour, at first in red', () => {
    const { fixture, view } = open();
    const pad = fixture.debugElement.query(By.directive(PhotoSketchComponent)).componentInstance as PhotoSketchComponent;
    const inks = [pad.colour()];
    for (const label of ['蓝色', '黄色']) {
      view.querySelector<HTMLElement>(`[aria-label=${label}]`)!.click();
      // The sketch gets the new ink through its input, which changes only with change detection.
      fixture.detectChanges();
      inks.push(pad.colour());
    }
    expect(inks).toEqual(['#DE3031', '#2C91FC', '#FECB2F']);
  });

  it('does not close as if a picture that nobody deletes were gone', () => {
    open().page.delete();
    expect(dismiss).not.toHaveBeenCalled();
  });

  it('closes without a result when no photo is taken', () => {
    getPhoto.mockReturnValue(throwError(() => 'canceled'));
    open().page.ionViewDidEnter();
    // Exactly one call, with `undefined` as the result. `throwError` fails at once, so there is
    // nothing to wait for.
    expect(dismiss.mock.calls).toEqual([[undefined]]);
  });
});

it('saves a marked picture beside the first one, and never over another', async () => {
  const fixture = TestBed.createComponent(PhotoEditPage);
  fixture.detectChanges();
  const page = fixture.componentInstance;
  // Set after `ngOnInit`, which is enough here: `open` is replaced, and saving reads the path only
  // when it runs.
  page.path = 'file:///file/a.jpg';
  await files.writeBlob('file', 'ma.jpg', new Blob(['older']));
  await page.save();
  await settled();
  expect(said).toEqual(['文件ma.jpg已存在']);
  await files.remove('file', 'ma.jpg');
  // The refused save left `path` alone, so this one aims at "ma.jpg" again and not at "mma.jpg".
  await page.save();
  await settled();
  expect(dismiss).toHaveBeenCalledWith('file:///file/ma.jpg');
});

it('tells of a video that cannot be played', () => {
  const fixture = TestBed.createComponent(VideoListPage);
  fixture.detectChanges();
  // Fired by hand in place of a real playback failure.
  (fixture.nativeElement as HTMLElement).querySelector('video')!.dispatchEvent(new Event('error'));
  expect(said).toEqual(['播放视频失败，请稍后重试！']);
});

it('narrows the package of photographed defects to its regions and targets', () => {
  CoreService.config.set({ 'measure:select:biz1': 31 });
  // The package is made with the page's fields, so no change detection is needed.
  const local = TestBed.createComponent(CameraEditPage).componentInstance.local;
  const regions = [16, 32, 48].map((regionType) => ({ regionType }) as RegionRecord);
  // 31 covers the bits 1 to 16; 32 and 48 both hold bit 32.
  expect(regions.filter(local.regions.filter())).toEqual([regions[0]]);
  // A caller's own test narrows further and can't let a region back in.
  expect(regions.filter(local.regions.filter(() => false))).toEqual([]);
  expect(['评估专用,A', 'A'].map((tags) => local.libraryTargetCtrl.isVisible({ tags } as TargetRecord, []))).toEqual([false, true]);
  local.whenSelected({ targets: [{ options: 33 } as TargetRecord] });
  expect(local.config.mark).toBe(false);
});
