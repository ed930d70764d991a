/*
 * Drives the offline package list against a stub of its `local` input, where each test chooses
 * what `query` gives and `download` only records its arguments. A download therefore stays running
 * until the test itself calls one of the recorded callbacks.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Observable, of, throwError } from 'rxjs';
import type { OfflineListRecord } from '@offline/offline-list';
import { hearToasts } from '@testing/toasts';
import { OfflinePackageComponent } from './offline-package.component';

describe('OfflinePackageComponent', () => {
  const item = { id: 'P', name: '示范小区' };
  // Without the `sourceId` 'local' the group counts as the server's, so a refresh never needs
  // `getItem`, which the stub lacks.
  const group = { id: 'D', name: '城区', children: [item] };

  function show(query: () => Observable<OfflineListRecord[]>) {
    const local = { query: vi.fn(query), download: vi.fn(), isRunning: () => false };
    const fixture = TestBed.createComponent(OfflinePackageComponent);
    fixture.componentRef.setInput('local', local);
    return { local, fixture, list: fixture.componentInstance, refresher: { complete: vi.fn() }, toasts: hearToasts() };
  }

  it('is not refreshed during a download, and is again after that has failed', () => {
    const { local, list, refresher, toasts } = show(() => of([group]));
    list.download(group, item);
    list.doRefresh(refresher);
    expect(list.projectList).toEqual([]);
    // Argument 3 is the failure callback, argument 2 the one for success.
    local.download.mock.calls[0][3]();
    list.doRefresh(refresher);
    // Two completions: one at once for the refresh turned away, one when the second query ends.
    expect([list.projectList, toasts, refresher.complete.mock.calls.length]).toEqual([[group], ['发生错误'], 2]);
  });

  it('offers no project for a second download while it reads where the first has gone', () => {
    const { local, fixture, list } = show(() => NEVER);
    list.projectList = [{ ...group, expand: true }];
    fixture.detectChanges();
    const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-button')].map((one) => one.textContent);
    expect(buttons()).toEqual(['下载']);
    list.download(group, item);
    // Success drops the server's groups and queries again; `NEVER` gives no answer, so the list
    // stays empty.
    local.download.mock.calls[0][2]();
    // The callback changes plain fields, which don't notify Angular.
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    expect(buttons()).toEqual([]);
  });

  it.each([
    ['is empty', () => of([])],
    ['can’t be read', () => throwError(() => 'broken')],
  ])('ends the refresh of a list that %s', (_, query) => {
    const { fixture, list, refresher } = show(query);
    list.doRefresh(refresher);
    fixture.detectChanges();
    expect(refresher.complete).toHaveBeenCalledOnce();
    expect(fixture.nativeElement.textContent).toMatch(/^\s*未下载\s*暂未安排任何项目\s*$/);
  });
});
