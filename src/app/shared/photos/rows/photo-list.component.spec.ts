/*
 * Checks that a tile names the document kind only when its picture fails to load and the file name
 * ends like a document.
 */
import { TestBed } from '@angular/core/testing';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { PhotoListComponent } from './photo-list.component';

it.each([
  ['停工报告.PDF', 'error', 'PDF'],
  ['停工报告.pdf', 'load', ''],
  ['大门.jpg', 'error', ''],
])('says what %s is where the server has no picture of it', async (name, outcome, text) => {
  CoreService.config = new ConfigStore();
  const fixture = TestBed.createComponent(PhotoListComponent);
  fixture.componentRef.setInput('images', [{ id: 'a', uniqueId: 'a', group: 'g', name, url: '/api/v2/files/a/thumb' }]);
  fixture.detectChanges();
  // The picture's address is resolved in a promise, so the `img` is there only after this turn and
  // a second drawing.
  await Promise.resolve();
  fixture.detectChanges();
  const tile = (fixture.nativeElement as HTMLElement).querySelector('.tile')!;
  tile.querySelector('img')!.dispatchEvent(new Event(outcome));
  fixture.detectChanges();
  expect(tile.textContent?.trim()).toBe(text);
});
