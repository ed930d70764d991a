/*
 * Checks that opening a plan and transferring it exclude each other. The page is built without its
 * template, and its two possible effects, a pushed form and a started download, write into one log
 * that is compared at the end.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { ApiRegistry } from '@api/api-registry';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import { AuthService } from '@auth/auth.service';
import { NetworkService, NetworkState } from '@core/network.service';
import { FakeStation } from '@testing/fake-station';
import { newDevice } from '@testing/memory-files';
import { answeredOverlays } from '@testing/overlays';
import { SupervisionPlanListPage } from './supervision-plan-list.page';

const PLAN: PlanRecord = {
  id: 'P',
  planType: PlanType.Daily,
  planName: '教学楼',
  planTime: '2026-03-02',
  projectId: 'A',
  engineeringId: 'A001',
  status: 1,
  sourceId: 'local',
};

// Each row gives the taps in order and the one effect allowed: `goTo` before `sync` may only push
// the form, `sync` before `goTo` may only download.
it.each([
  ['opens', ['goTo', 'sync'], ['form']],
  ['is transferred', ['sync', 'goTo'], ['download']],
] as const)('a plan that %s does nothing else, however fast the taps follow each other', async (_, taps, expected) => {
  const did: string[] = [];
  const station = new FakeStation();
  newDevice();
  TestBed.configureTestingModule({
    providers: [
      { provide: ApiRegistry, useValue: station.api },
      { provide: AuthService, useValue: { enterpriseId: 'E' } },
      { provide: NetworkService, useValue: { getStates: () => NetworkState.Wifi } },
      { provide: ElementRef, useValue: new ElementRef(document.body) },
      { provide: IonNav, useValue: { push: async () => did.push('form') } },
      answeredOverlays(
        () => undefined,
        () => [],
      ),
    ],
  });
  const page = TestBed.runInInjectionContext(() => new SupervisionPlanListPage());
  // Stands in for the input that navigation would set; it must precede `ngOnInit`, since the store
  // is made for this type.
  page.type = PlanType.Daily;
  page.ngOnInit();
  // Bound because the method is replaced on the object below and the real download still has to
  // run with its own `this`.
  const transfer = page.local.download.bind(page.local);
  page.local.download = (plan) => {
    did.push('download');
    return transfer(plan);
  };

  // Both taps run in the same turn, so the second one arrives before anything asynchronous of the
  // first can finish.
  for (const tap of taps) page[tap](PLAN);
  // The form is fetched first.
  await vi.waitFor(() => expect(did).not.toEqual([]), 5000);
  // The first effect has been logged by now; the pause gives a wrongly admitted second one time to
  // appear.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(did).toEqual(expected);
});
