/*
 * Runs `sync` once per case against a fake store and writes down, in order, each question,
 * transfer, message and refresh. Comparing the whole list also catches steps that should not have
 * happened. A case names only what differs from the default world: Wi-Fi, nothing unsent and a
 * transfer that succeeds.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import { EventBus } from '@core/event-bus';
import { NetworkService, NetworkState } from '@core/network.service';
import type { PlanPackage, PlanStore } from '@offline/plan-store';
import { answeredOverlays } from '@testing/overlays';
import { PlanTransfer } from './plan-transfer';

const failure = throwError(() => new Error('no network'));
const QUESTION = '非WIFI网络，是否同步';

interface World {
  network: NetworkState;
  answers: unknown[];
  /** Whether the package holds unsent work. */
  unsent: boolean;
  /**
   * What both upload and download give.
   */
  transfer: Observable<unknown>;
}

describe('syncing a plan', () => {
  it.each([
    ['fetches a plan without unsent work', {}, ['download', '同步完成']],
    ['sends unsent work, whatever the row said', { unsent: true }, ['upload', '同步完成', 'refresh']],
    [
      'asks on other networks',
      { unsent: true, network: NetworkState.FOUR_G, answers: ['confirm'] },
      [QUESTION, 'upload', '同步完成', 'refresh'],
    ],
    ['sends nothing when the user declines', { unsent: true, network: NetworkState.None, answers: ['cancel'] }, [QUESTION]],
    ['tells of a failed upload', { unsent: true, transfer: failure }, ['upload', '同步失败']],
    ['tells of a failed download', { transfer: failure }, ['download', '发生错误']],
  ] satisfies [string, Partial<World>, string[]][])('%s', async (_, given, expected: string[]) => {
    const world: World = { network: NetworkState.Wifi, answers: [], unsent: false, transfer: of(true), ...given };
    const did: string[] = [];
    // Notes the step when the store's method is called, before anything subscribes to the result.
    const act = (name: string) => () => {
      did.push(name);
      return world.transfer;
    };
    const store = {
      // Never running, so it is left to `actions` to hold back the second sync.
      isRunning: () => false,
      packageOf: () => ({ hasOffline: () => of(world.unsent) }),
      upload: act('upload'),
      download: act('download'),
    } as unknown as PlanStore<PlanPackage>;
    TestBed.configureTestingModule({
      providers: [
        { provide: NetworkService, useValue: { getStates: () => world.network } },
        answeredOverlays(
          (what) => did.push(what),
          () => world.answers,
        ),
      ],
    });
    const events = TestBed.inject(EventBus);
    events.on('message:toast', ({ message }) => did.push(message), {}, true);
    events.on('offline:refresh', () => did.push('refresh'), {}, true);
    const transfer = TestBed.inject(PlanTransfer);
    const ended = vi.fn();
    transfer.ended.subscribe(ended);

    // The row claims the opposite of what the package holds. A sync that trusted the row would
    // pick the wrong transfer.
    const plan = { id: 'P', offline: !world.unsent } as PlanRecord;
    transfer.sync(store, plan);
    // Starts while the first is under way and must leave no trace in the list.
    transfer.sync(store, plan);
    // `sync` returns nothing to wait for; the timer lets its chain of promises run to the end.
    await new Promise((resolve) => setTimeout(resolve, 5));
    expect(did).toEqual(expected);
    // A transfer tells of its end once, also after a failure. When the user declines, none begins,
    // so the count is 0.
    expect(ended).toHaveBeenCalledTimes(expected.includes('upload') || expected.includes('download') ? 1 : 0);
  });
});
