/*
 * Tests `DesktopPage` in two respects: the push registration that its constructor starts, and the
 * enter events that it passes on to the selected tab. `open` builds the desktop with a fake push
 * service and a fixed user, and makes the tabs load the small `Tab` class. The mocks are shared by
 * the tests, so their calls are cleared before each one.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AuthService } from '@auth/auth.service';
import { PushService } from '@core/push.service';
import { AppCenterPage } from './app-centre';
import { DesktopPage } from './desktop.page';

const entered = vi.fn();

@Component({ template: '' })
class Tab {
  ionViewWillEnter = entered;
}

describe('work desktop', () => {
  // The methods answer with observables because the desktop chains them: `setBadge` and then the
  // icon number run only after an alias has come through.
  const push = {
    setAlias: vi.fn((_: number, alias: number): unknown => of(String(alias))),
    isIos: () => true,
    setBadge: vi.fn(() => of(0)),
    setApplicationIconBadgeNumber: vi.fn(() => of(undefined)),
  };

  function open() {
    TestBed.configureTestingModule({
      providers: [
        { provide: PushService, useValue: push },
        { provide: AuthService, useValue: { current: () => ({ id: 1001 }) } },
      ],
    });
    TestBed.overrideComponent(AppCenterPage, { set: { template: '', imports: [], providers: [] } });
    const { componentInstance: desktop } = TestBed.createComponent(DesktopPage);
    // With `page` unset and a new loader, opening a tab takes the loading path and yields `Tab`
    // instead of a real page.
    for (const tab of desktop.tabs) Object.assign(tab, { page: undefined, load: async () => Tab });
    return desktop;
  }

  beforeEach(() => vi.clearAllMocks());

  it.each([
    ['an iPhone', of('1001'), true, 1],
    ['another phone', of('1001'), false, 0],
    ['a browser', of(undefined), true, 0],
  ])('registers the user for messages, and clears the number on the icon of %s', (_, alias, isPlatformIOS, times) => {
    push.setAlias.mockReturnValueOnce(alias);
    // The desktop asks `isIos` when the alias arrives, which is at once with `of`, so this must be
    // set before `open`.
    push.isIos = () => isPlatformIOS;
    open();
    expect(push.setAlias).toHaveBeenCalledWith(1, 1001);
    expect([push.setBadge, push.setApplicationIconBadgeNumber].map(({ mock }) => mock.calls.length)).toEqual([times, times]);
  });

  it('tells a tab that it is opened, and that a page above it has closed', async () => {
    const desktop = open();
    await desktop.open(desktop.tabs[3]);
    expect(entered).toHaveBeenCalledTimes(1);
    // No tab is selected anew here: the desktop's own event reaches the tab already shown, hence
    // the second call.
    desktop.ionViewWillEnter();
    expect(entered).toHaveBeenCalledTimes(2);
  });
});
