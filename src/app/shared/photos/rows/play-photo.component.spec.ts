/*
 * Tests the row of handed-over photos: its texts, its counts and where a deletion goes. Both
 * delete functions are mocks, so a test can see whether the server or the page's own store was
 * asked.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { FilesApi } from '@api/clients/files.api';
import type { FileRecord } from '@api/records/file.record';
import { newDevice } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { PhotoService } from '../photo.service';
import { PlayPhotoComponent } from './play-photo.component';

const onServer: FileRecord = { id: 's', uniqueId: 's', group: 'g', name: 's.jpg', url: '/api/v2/files/s/content' };
const here: FileRecord = { id: 'h', uniqueId: 'h', group: 'g', name: 'h.jpg', url: 'file:///file/h.jpg' };

const viewPhoto = vi.fn();
const deleteOnServer = vi.fn();
const deleteHere = vi.fn();
let said: string[];
let counts: number[];

async function show(source?: FileRecord[]) {
  const fixture = TestBed.createComponent(PlayPhotoComponent);
  counts = [];
  fixture.componentInstance.imgsContLength.subscribe((count) => counts.push(count));
  fixture.componentRef.setInput('local', { files: { delete: deleteHere } });
  if (source) fixture.componentRef.setInput('source', source);
  // Counts are emitted in a microtask, so they are there only after this wait. The text is read
  // from the drawing before it.
  const settle = async () => {
    fixture.detectChanges();
    await Promise.resolve();
    return (fixture.nativeElement as HTMLElement).textContent?.trim();
  };
  return { settle, text: await settle(), fixture };
}

beforeEach(() => {
  vi.clearAllMocks();
  newDevice();
  deleteOnServer.mockReturnValue(of(true));
  deleteHere.mockReturnValue(of(here));
  TestBed.configureTestingModule({
    providers: [
      { provide: PhotoService, useValue: { viewPhoto } },
      { provide: FilesApi, useValue: { _delete: deleteOnServer } },
    ],
  });
  said = hearToasts();
});

// A missing list gives no count, an empty one gives 0. `show` starts `counts` anew, so the 0
// belongs to the second call.
it('tells a row that is still to come from an empty one', async () => {
  expect((await show()).text).toBe('无法联网');
  expect((await show([])).text).toBe('未上传照片');
  expect(counts).toEqual([0]);
});

// The callback's indexes refer to the list as it was when the viewer opened, so 0 still means s
// after h has gone. The failed first attempt changes nothing; the later ones empty the page's own
// array in place, which gives the counts 2, 1, 0.
it('deletes each photo where it lies, and from the list of the page', async () => {
  const source = [onServer, here];
  const { settle, fixture } = await show(source);
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  const remove = viewPhoto.mock.calls[0][3] as (index: number) => void;
  deleteHere.mockReturnValueOnce(throwError(() => new Error('full')));
  remove(1);
  expect(said).toEqual(['删除失败!']);
  expect(source).toHaveLength(2);
  remove(1);
  remove(0);
  expect(await settle()).toBe('未上传照片');
  expect([deleteHere.mock.calls.at(-1), deleteOnServer.mock.calls, source, counts]).toEqual([['h'], [['s']], [], [2, 1, 0]]);
});
