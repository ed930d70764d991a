/*
 * Runs the page with a real map, whose events are fired by hand, under fake timers that cover the
 * tap window and the delayed redraws. `open` returns the tools of a test: `fire` sends a map event
 * and `press` clicks a button, and both end in `wait`, which lets time pass and renders the
 * outcome. Results are read from the dialog's `dismiss`, the spied `close`, the toasts and the
 * caller's `save` object.
 */
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular';
import { IonNav } from '@ionic/angular/ion-nav';
import { asyncScheduler, observeOn, throwError } from 'rxjs';
import type { MockInstance } from 'vitest';
import { MapService, type SheetMapHandle } from '@shared/maps/map.service';
import { prepareMaps } from '@shared/maps/testing';
import { StackedPage } from '@shared/stacked-page';
import { buttonName } from '@testing/buttons';
import { hearToasts } from '@testing/toasts';
import { ProblemLocationPage } from './problem-location.page';

let close: MockInstance;
const dialog = { dismiss: vi.fn() };
let said: string[];

beforeEach(() => {
  vi.useFakeTimers();
  // `dialog` is shared by the tests, so its recorded calls must go before each of them.
  vi.clearAllMocks();
  prepareMaps();
  said = hearToasts();
  close = vi.spyOn(StackedPage.prototype, 'close').mockResolvedValue();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** The marking mode opens as a dialog, the other one on the stack of pages. */
function open(fields: Partial<ProblemLocationPage>) {
  TestBed.configureTestingModule({
    providers: [fields.check ? { provide: IonModalToken, useValue: dialog } : { provide: IonNav, useValue: {} }],
  });
  // The spy lets the real method run and only records the handle it returns, through which `map`
  // reaches the map.
  const pic = vi.spyOn(MapService.prototype, 'pic');
  const fixture = TestBed.createComponent(ProblemLocationPage);
  Object.assign(fixture.componentInstance, { pic: 'plan.png' }, fields);
  fixture.detectChanges();
  // Called by hand, as no Ionic navigation runs the hook here.
  fixture.componentInstance.ionViewWillEnter();
  const view = fixture.nativeElement as HTMLElement;
  const map = () => (pic.mock.results[0].value as SheetMapHandle).map;
  const wait = (time: number) => {
    vi.advanceTimersByTime(time);
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    // Rendering may have passed new markers to the picture, whose redraw waits for a timer of
    // zero; this lets it run before a test counts them.
    vi.advanceTimersByTime(0);
  };
  const fire = (name: string, event: object, time = 0) => {
    map().fire(name, event);
    wait(time);
  };
  const press = (text: string) => {
    [...view.querySelectorAll('ion-button')].find((one) => buttonName(one) === text)!.click();
    wait(0);
  };
  return { view, fire, press, wait, count: (selector: string) => view.querySelectorAll(selector).length };
}

// A position with longitude 0 is expected to draw no marker, just like one with nulls.
it.each([
  [{ lat: -22.5, lng: 100 }, 1],
  [{ lat: 22.5, lng: 0 }, 0],
  [{ lat: null, lng: null }, 0],
])('shows %j with %i markers once the picture is there', (save, markers) => {
  const { view, fire, press, count } = open({ save, data: 'a' });
  expect(count('ion-spinner')).toBe(1);
  fire('sheet:load', { success: true });
  expect([count('ion-spinner'), count('.leaflet-marker-icon')]).toEqual([0, markers]);
  expect(view.textContent).toContain('原位标注');
  expect(view.textContent).not.toContain('清除');
  press('关   闭');
  expect(close).toHaveBeenCalledOnce();
});

it('marks the first tap of a burst, in the object of the caller', () => {
  const save = {};
  const { fire, press, count } = open({ save, check: true });
  // The second tap comes 50 ms after the first, within its window, and is dropped. The first is
  // saved rounded to six decimals, -20.5000004 as -20.5. The third, at 150 ms, starts a new burst
  // and replaces the position.
  fire('click', { latlng: { lat: -20.5000004, lng: 100.25 } }, 50);
  fire('click', { latlng: { lat: -1, lng: 1 } }, 100);
  expect(save).toEqual({ lat: -20.5, lng: 100.25 });
  fire('click', { latlng: { lat: -2, lng: 3 } }, 100);
  expect(count('.leaflet-marker-icon')).toBe(1);
  press('确定');
  // Identity matters: the caller gets back the very object it passed in, changed in place.
  expect(dialog.dismiss.mock.lastCall![0]).toBe(save);
  expect(save).toEqual({ lat: -2, lng: 3 });
});

// Both buttons close the dialog after clearing, but with different results: confirming gives
// nothing, going back gives an object without a position.
it.each([
  ['确定', undefined],
  ['返回', {}],
])('after 清除, %s gives %j', (button, result) => {
  const { fire, press, count } = open({ save: { lat: -1, lng: 1 }, check: true });
  fire('sheet:load', { success: true });
  press('清除');
  expect(count('.leaflet-marker-icon')).toBe(0);
  press(button);
  expect(dialog.dismiss).toHaveBeenCalledWith(result);
});

it('closes where there is no picture', () => {
  open({ pic: undefined, data: 'a' });
  expect([said, close.mock.calls.length]).toEqual([['无项目运营图'], 1]);
});

it.each(['picture', 'library'])('stops waiting for a %s that fails', (what) => {
  // The error is delayed by a timer so that it arrives after the first rendering, as a failed
  // download would, and not in the middle of it.
  if (what === 'library') vi.spyOn(MapService.prototype, 'get').mockReturnValue(throwError(() => 'lost').pipe(observeOn(asyncScheduler)));
  const { fire, wait, count } = open({ data: 'a' });
  if (what === 'picture') fire('sheet:load', { success: false });
  wait(0);
  expect([said, count('ion-spinner')]).toEqual([['加载失败'], 0]);
});
