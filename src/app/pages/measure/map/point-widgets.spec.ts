/*
 * Drives two map components through their rendered DOM: the share ring under a faked clock, and
 * the point search by clicks on its buttons.
 */
import { TestBed } from '@angular/core/testing';
import { point } from '../testing';
import { MapSearchComponent } from './map-search.component';
import { PieCharComponent } from './pie-char.component';

it('turns the ring back when its share falls before the second plate has begun', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(PieCharComponent);
  const turnsAt = (percent: number, wait: number) => {
    fixture.componentRef.setInput('percent', percent);
    fixture.detectChanges();
    vi.advanceTimersByTime(wait);
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('.pie > div')].map(({ style }) => style.transform);
  };
  // The 800 ms outlast the 100 ms before the first turn. Of 0.75 the first plate takes 0.5 and the
  // second the remaining 0.25.
  expect(turnsAt(0.75, 800)).toEqual(['rotate(0.5turn)', 'rotate(0.25turn)']);
  expect(turnsAt(1, 100)).toEqual(['rotate(0.5turn)', '']);
  // 0.3 is below one half, so the first plate carries it alone.
  expect(turnsAt(0.3, 800)).toEqual(['rotate(0.3turn)', '']);
  vi.useRealTimers();
});

it('finds points by what is typed, until one is chosen or the user taps elsewhere', () => {
  const fixture = TestBed.createComponent(MapSearchComponent);
  const search = fixture.componentInstance;
  const tap = (text: string) => {
    fixture.detectChanges();
    // Labels are compared whole, so '2' presses that key and not the entry '21'.
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')].find((one) => one.textContent.trim() === text)!.click();
  };
  // The last point has no text, which the filter must bear.
  const points = ['10', '21', 'A2', undefined].map((text) => Object.assign(point(String(text)), { tag: { text } }));
  const chosen: unknown[] = [];
  fixture.componentRef.setInput('markers', points);
  search.outPut.subscribe((one) => chosen.push(one));
  tap('搜索');
  tap('2');
  expect(search.filterMarker()).toEqual([points[1], points[2]]);
  tap('A2');
  expect([chosen, search.keyValue, search.showKey]).toEqual([[points[2]], 'A2', false]);
  tap('A2');
  document.body.click();
  expect(search.showKey).toBe(false);
});
