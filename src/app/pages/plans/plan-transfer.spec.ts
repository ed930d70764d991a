/*
 * Checks which steps PlanTransfer takes for a sync or a completion, and in what order. The stubs
 * for store, server, alerts and modal pages read their answers from `world` and write what was
 * called into `did`, together with the messages and refresh events. A test changes `world` first,
 * then starts the transfer twice, waits, and compares `did` with the expected list. Both variables
 * are renewed before a test, so cases do not affect one another.
 */
import { TestBed } from '@angular/core/testing';
import { AlertController, ModalController } from '@ionic/angular';
import { Observable, of, throwError } from 'rxjs';
import { ApiRegistry } from '../../api/api-registry';
import type { PlanRecord } from '../../api/records/plan.record';
import { EventBus } from '../../core/event-bus';
import { NetworkService, NetworkState } from '../../core/network.service';
import { type SupervisionPlanStore, approvalPages } from '../supervise';
import { PlanTransfer } from './plan-transfer';

const plan = { id: 'P', planType: 1, projectId: 'A', engineeringId: 'A001' } as PlanRecord;
/**
 * Fails anew at each subscription, so a repeated copy fails as well.
 */
const failure = throwError(() => new Error('no network'));

interface World {
  network: NetworkState;
  /** What the user answers: the roles of alerts and the results of modal pages, in turn. */
  answers: unknown[];
  /** Whether the package holds unsent work. */
  unsent: boolean;
  /** The record that was saved on this device. */
  saved?: object;
  /** What the server and the store make of it, where it is not simply a success. */
  outcome: Record<string, Observable<unknown>>;
}

let world: World;
let did: string[];
let transfer: PlanTransfer;

/**
 * The name serves as the log entry and as the key of a special outcome. It is logged before the
 * answer is given, so failed calls show up too.
 */
const act = (name: string) => {
  did.push(name);
  return world.outcome[name] ?? of(true);
};
const store = {
  type: 1,
  enterpriseId: 'E',
  // With the store reporting nothing as running, only the transfer's own lock can stop a second
  // call.
  isRunning: () => false,
  // These read `world` when they are called, so values a test assigns after the setup still count.
  packageOf: () => ({ hasOffline: () => of(world.unsent), savedRoutine: () => of(world.saved), openCheck: () => of(undefined) }),
  upload: () => act('upload'),
  download: () => act('download'),
  complete: () => act('complete'),
} as unknown as SupervisionPlanStore;

/**
 * Alerts and modal pages draw from the same answers, in the order they are dismissed. With
 * [related, 'confirm', 'cancel'] the page returns `related`, the first question is confirmed and
 * the second declined. An empty list gives undefined, which counts as going back or declining.
 */
const overlay = (shown: string, answer: (value: unknown) => object) => {
  did.push(shown);
  return { present: async () => undefined, onDidDismiss: async () => answer(world.answers.shift()) };
};

beforeEach(() => {
  did = [];
  world = { network: NetworkState.Wifi, answers: [], unsent: false, outcome: {} };
  // The modal stub logs the name of the component, so these class names are the entries the tests
  // expect.
  vi.spyOn(approvalPages, 'recordSheet').mockResolvedValue(class RecordSheet {});
  vi.spyOn(approvalPages, 'recordDetail').mockResolvedValue(class RecordDetail {});
  TestBed.configureTestingModule({
    providers: [
      { provide: ApiRegistry, useValue: { businessPlan: { copyPlan: (...args: unknown[]) => act(`copy ${args.join(' ')}`) } } },
      { provide: NetworkService, useValue: { getStates: () => world.network } },
      {
        provide: AlertController,
        useValue: { create: async ({ message }: { message: string }) => overlay(message, (role) => ({ role })) },
      },
      {
        provide: ModalController,
        useValue: { create: async ({ component }: { component: { name: string } }) => overlay(component.name, (data) => ({ data })) },
      },
    ],
  });
  const events = TestBed.inject(EventBus);
  events.un('message:toast');
  events.un('offline:refresh');
  events.on<{ message: string }>('message:toast', ({ message }) => did.push(message));
  events.on('offline:refresh', () => did.push('refresh'));
  transfer = TestBed.inject(PlanTransfer);
});

afterEach(() => vi.restoreAllMocks());

/**
 * A short fixed wait is enough because the stubs answer without timers of their own.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 5));
const QUESTION = '非WIFI网络，是否同步';

describe('syncing a plan', () => {
  it.each([
    ['fetches a plan without unsent work', { unsent: false }, ['download']],
    ['sends unsent work, whatever the row said', { unsent: true }, ['upload', '同步完成', 'refresh']],
    [
      'asks on other networks',
      { unsent: true, network: NetworkState.FOUR_G, answers: ['confirm'] },
      [QUESTION, 'upload', '同步完成', 'refresh'],
    ],
    ['sends nothing when the user declines', { unsent: true, network: NetworkState.None, answers: ['cancel'] }, [QUESTION]],
    ['tells of a failed upload', { unsent: true, outcome: { upload: failure } }, ['upload', '同步失败']],
    ['tells of a failed download', { outcome: { download: failure } }, ['download', '发生错误']],
  ] satisfies [string, Partial<World>, string[]][])('%s', async (_, given, expected: string[]) => {
    Object.assign(world, given);
    // The row claims the opposite of what the package holds. With unsent work it says offline:
    // false, and still 'upload' must follow, since the package decides.
    transfer.sync(store, { ...plan, offline: !world.unsent });
    // Comes while the first sync is under way and must add no step.
    transfer.sync(store, plan);
    await settled();
    expect(did).toEqual(expected);
  });
});

describe('finishing a plan', () => {
  const COPY_FAILED = '计划已完成，但复制到关联工程失败';
  // The stub joins its arguments with spaces: enterprise E, plan P, then the engineerings exactly
  // as the approval gave them.
  const copy = 'copy E P A002,A003';
  const related = { relate: 'A002,A003' };

  it.each([
    ['shows the local record where there is one', { saved: {}, answers: [true] }, ['RecordSheet', 'complete', '计划完成', 'refresh']],
    ['else the record of the server', { answers: [true] }, ['RecordDetail', 'complete', '计划完成', 'refresh']],
    ['does nothing when the user goes back', { answers: [undefined] }, ['RecordDetail']],
    [
      'asks for a filled-in record',
      { answers: [true], outcome: { complete: of(false) } },
      ['RecordDetail', 'complete', '完成计划时请填写完整信息'],
    ],
    ['tells of a failure', { answers: [related], outcome: { complete: failure } }, ['RecordDetail', 'complete', '计划完成失败']],
    ['copies the finished plan', { answers: [related] }, ['RecordDetail', 'complete', copy, '计划完成', 'refresh']],
    [
      'offers to repeat the copy alone when it fails',
      { answers: [related, 'confirm', 'cancel'], outcome: { [copy]: failure } },
      ['RecordDetail', 'complete', copy, COPY_FAILED, copy, COPY_FAILED, '计划完成', 'refresh'],
    ],
  ] satisfies [string, Partial<World>, string[]][])('%s', async (_, given, expected: string[]) => {
    Object.assign(world, given);
    const ended = vi.fn();
    // Subscribed before the start, because a Subject does not repeat earlier values to late
    // subscribers.
    transfer.ended.subscribe(ended);
    transfer.complete(store, plan);
    transfer.complete(store, plan);
    await settled();
    expect(did).toEqual(expected);
    // One completion ends the transfer once, however often the copy is repeated, because copying
    // does not report to `ended`. The list is searched for the whole entry '计划完成', so '计划完成失败'
    // gives completed: false, as does an incomplete record. If the user goes back, nothing is
    // emitted.
    expect(ended.mock.calls).toEqual(expected.includes('complete') ? [[{ completed: expected.includes('计划完成') }]] : []);
  });
});
