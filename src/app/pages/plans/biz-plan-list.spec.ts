/*
 * Runs the list page without its template, against a fake station and an empty device in memory.
 * Each spec starts with the three open plans listed, then changes what the station holds and
 * enters the page again. Loading is asynchronous, so the rows are polled until they match.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { lastValueFrom } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { PlanRecord, PlanType } from '@api/records/plan.record';
import { AuthService } from '@auth/auth.service';
import { EventBus } from '@core/event-bus';
import { NetworkService, NetworkState } from '@core/network.service';
import { FakeStation } from '@testing/fake-station';
import { newDevice } from '@testing/memory-files';
import { answeredOverlays } from '@testing/overlays';
import { BizPlanListPage } from './biz-plan-list.page';

/**
 * Status 1 is open and 2 is finished. Only a plan with a check time gets a routine.
 */
const plan = (id: string, status: 1 | 2, checkTime?: string): PlanRecord => ({
  id,
  planType: 128,
  planName: id,
  planTime: '2026-03-02',
  projectId: 'P',
  engineeringId: 'E',
  status,
  routine: checkTime ? { id, checkTime } : null,
});

describe('the list of business plans', () => {
  let station: FakeStation;
  let page: BizPlanListPage;
  // A row with a sourceId is one noted on the device, and is marked "here".
  const rows = () => page.plans.rows.map(({ id, sourceId }) => `${id}${sourceId ? ' here' : ''}`);
  const show = async (expected: string[]) => vi.waitFor(() => expect(rows()).toEqual(expected));

  beforeEach(async () => {
    station = new FakeStation();
    station.plans = [plan('a', 1), plan('old', 2, '2026-01-05'), plan('b', 1), plan('new', 2, '2026-02-05'), plan('c', 1)];
    newDevice();
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiRegistry, useValue: station.api },
        { provide: AuthService, useValue: { enterpriseId: 'E' } },
        { provide: NetworkService, useValue: { getStates: () => NetworkState.Wifi } },
        { provide: IonNav, useValue: {} },
        { provide: ElementRef, useValue: new ElementRef(document.body) },
        answeredOverlays(
          () => undefined,
          () => [],
        ),
      ],
    });
    TestBed.inject(EventBus);
    page = TestBed.runInInjectionContext(() => new BizPlanListPage());
    // Set before the hooks run, because the store is created with the type that the page has by
    // then.
    page.type = 128 as PlanType;
    page.ngOnInit();
    page.ionViewWillEnter();
    await show(['a', 'b', 'c']);
  });

  it('tells open from finished plans by itself, and shows the latest check first', () => {
    // Neither request names a status, so the page itself has to sort the plans.
    expect(station.takeRequests().map(({ args }) => args)).toEqual([
      ['E', null, null, 128],
      ['E', null, null, 128],
    ]);
    expect(page.donePlans.rows.map(({ id }) => id)).toEqual(['new', 'old']);
  });

  it('deletes no plan that was finished since it was listed', async () => {
    const [row] = page.plans.rows;
    // The listed row still says open. The deletion must notice the change at the station, and fail
    // before it sends anything.
    station.plans[0].status = 2;
    await expect(lastValueFrom(page.local.deletePlan(row))).rejects.toThrow('finished');
    expect(station.takeRequests().map(({ name }) => name)).not.toContain('businessPlan.deletePlan');
  });

  it('notes plans on the device as they were, and drops those that have left the list', async () => {
    page.download(page.plans.rows[0]);
    await show(['a here', 'b', 'c']);
    page.download(page.plans.rows[1]);
    await show(['a here', 'b here', 'c']);
    // a is gone and b has a new name. The noted a is dropped as well, while b keeps the name it
    // was noted with.
    station.plans = [{ ...plan('b', 1), planName: 'renamed' }, plan('c', 1)];
    page.ionViewWillEnter();
    await show(['b here', 'c']);
    expect(page.plans.rows[0].planName).toBe('b');

    page.download(page.plans.rows[1]);
    await show(['b here', 'c here']);
    // A failed answer must not be taken for an empty list, which would drop both noted plans.
    station.failOnce = ['businessPlan.getPlan'];
    page.ionViewWillEnter();
    // Waits until the failure has been used up. The rows already look as expected, so the check
    // below would otherwise pass before the request was made.
    await vi.waitFor(() => expect(station.failOnce).toEqual([]));
    await show(['b here', 'c here']);
  });
});
