/*
 * Drives the scoring page as a plain object, without rendering its template: `begin` builds it,
 * sets its fields and calls `ngOnInit` by hand. The plan and the check table live in an
 * `InspectionPlanPackage` on a fresh in-memory device, so the tests can compare what the page
 * holds with what is stored. `open` puts a plan there first and waits until the page has read it;
 * `tick` and `save` then stand for the user.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { firstValueFrom } from 'rxjs';
import type { MockInstance } from 'vitest';
import type { PlanContentRecord } from '@api/records/inspection.record';
import { CoreService } from '@core/core.service';
import { SAVE_FAILED } from '@core/messages';
import { Pickers } from '@shared/pickers';
import { StackedPage } from '@shared/stacked-page';
import { FakeStation } from '@testing/fake-station';
import { newDevice } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { blankResults } from '../inspection.rules';
import { InspectionPlanPackage } from '../package/inspection-plan-package';
import { InspectCheckboxPage } from './inspect-checkbox.page';

describe('scoring a section', () => {
  const section = { id: '7', name: '现场围挡', type: 2048 };
  const item = (id: string, weights: number) => ({ id, name: id, type: 2048, categoryId: section.id, weights });
  let local: InspectionPlanPackage;
  let said: string[];
  let close: MockInstance;

  beforeEach(() => {
    newDevice();
    said = hearToasts();
    // Replaced on the prototype, so a test can see whether the page closes without any real
    // navigation.
    close = vi.spyOn(StackedPage.prototype, 'close').mockResolvedValue();
    local = new InspectionPlanPackage(new FakeStation().api, 'E', 'P');
    // The check table of the section: two items, worth 8 and 6 points.
    local.libraries.replaceInvoke([item('height', 8), item('clean', 6)]);
    TestBed.configureTestingModule({
      providers: [
        { provide: IonNav, useValue: {} },
        { provide: ElementRef, useValue: {} },
        { provide: Pickers, useValue: {} },
      ],
    });
  });

  function begin(): InspectCheckboxPage {
    // The injection context lets the page be made with `new` and still receive the stubs above.
    const page = TestBed.runInInjectionContext(() => new InspectCheckboxPage());
    // `Object.assign` returns the page itself, so its fields are set by the time `ngOnInit` reads
    // them.
    Object.assign(page, { item: section, local, data: { id: 'P' } }).ngOnInit();
    return page;
  }

  async function open(planContentDtos: PlanContentRecord[] | null): Promise<InspectCheckboxPage> {
    local.Plan.replaceInvoke([{ id: 'P', planContentDtos }]);
    const page = begin();
    // The plan arrives asynchronously; ticking before that would find no entries to work on.
    await vi.waitFor(() => expect(page.plan).toBeDefined());
    return page;
  }

  function tick(page: InspectCheckboxPage, isCheck: boolean): void {
    // The new state is written to the entry before the page hears of it.
    for (const entry of page.planContentDtos) page.Selection1(Object.assign(entry, { isCheck }));
  }

  const scores = (entries?: PlanContentRecord[] | null) => entries?.map((entry) => [entry.contentId, entry.shouldScore, entry.realScore]);
  const stored = async () => scores((await firstValueFrom(local.Plan.stored()))?.planContentDtos);

  it('gives an item that is ticked again its points, also when it has left the check table, but not its result', async () => {
    // The stored points of 'height' are 5 while the table now says 8, and 'gone' is no longer in
    // the table. Ticked again, the first takes the 8 of today and the second keeps its 4, and both
    // lose the result 1.
    const earlier = blankResults('P', section, [item('height', 5), item('gone', 4)]);
    const page = await open(earlier.map((entry) => ({ ...entry, realScore: 1 })));
    tick(page, false);
    tick(page, true);
    expect(scores(page.planContentDtos)).toEqual([
      ['height', 8, null],
      ['gone', 4, null],
    ]);
    // Nothing was saved, so the store still reads 5 and 1: ticking must not change the stored
    // entries through a shared object.
    expect((await stored())?.[0]).toEqual(['height', 5, 1]);
  });

  it('stays open when the device fails, and stores each item once at the next try', async () => {
    // Without stored results the page fills its entries from the two items of the check table.
    const page = await open(null);
    tick(page, false);
    // Each write fails from here until `mockRestore`, as on a full device.
    const full = vi.spyOn(CoreService.File, 'writeBlob').mockRejectedValue(new Error('full'));
    page.save();
    await vi.waitFor(() => expect(said).toContain(SAVE_FAILED));
    expect(close).not.toHaveBeenCalled();

    full.mockRestore();
    // Saving is repeated until the page closes. The two rows expected below also show that neither
    // the failed try nor a repeated one leaves an item twice.
    await vi.waitFor(() => {
      page.save();
      expect(close).toHaveBeenCalled();
    });
    // Ticking after the save gives the page's entries points, yet the stored ones must stay
    // without.
    tick(page, true);
    expect(await stored()).toEqual([
      ['height', null, null],
      ['clean', null, null],
    ]);
  });

  it('stores nothing without the plan', async () => {
    local.Plan.replaceInvoke([]);
    const page = begin();
    // The failed load has to be over before saving, or the test would not show what `save` does
    // without a plan.
    await vi.waitFor(() => expect(said).toEqual(['加载失败']));
    page.save();
    expect(await firstValueFrom(local.Plan.findAll())).toEqual([]);
  });

  it('takes back a score above the points of its item', async () => {
    const page = await open(null);
    const [first, second] = page.planContentDtos;
    page.check(first, 1);
    page.onblurs(first, page.planContentDtos);
    // A score of 2 for an item worth 1 falls back to 1. The list of messages holds just one, so
    // the first item has to pass without a word.
    page.onblurs(Object.assign(second, { shouldScore: 1, realScore: 2 }), page.planContentDtos);
    expect([second.realScore, said]).toEqual([1, ['实得分不能大于应得分']]);
  });
});
