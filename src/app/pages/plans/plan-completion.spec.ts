/*
 * Runs PlanCompletion against a stubbed server, store and user, and compares the exact order of
 * what happened. Pages, questions, requests, messages and reloads push a word into one array,
 * `did`, so a missing, doubled or misplaced step fails the comparison. The table covers a
 * completion from the approval to the last copy. The long test after it restarts the services
 * between steps, to follow a noted copy request from a lost answer until it is settled.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { PlanRecord } from '@api/records/plan.record';
import { EventBus } from '@core/event-bus';
import { NetworkService } from '@core/network.service';
import { type SupervisionPlanStore } from '@offline/check/supervision-plan-store';
import { approvalPages } from '@pages/supervise';
import { PlanTransfer } from '@shared/lists/plan-transfer';
import { newDevice } from '@testing/memory-files';
import { answeredOverlays } from '@testing/overlays';
import { PlanCompletion } from './plan-completion';

/**
 * Fails at subscription, so the one constant can fail again on a repeated request.
 */
const failure = throwError(() => new Error('no network'));
/**
 * Both the entry in `did` and the key in `outcome`: enterprise, plan and the joined engineerings.
 * A request for A003 alone has another name, so an outcome set for COPY does not touch it.
 */
const COPY = 'copy E P A002,A003';
const COPY_FAILED = '计划已完成，但复制到关联工程失败';
const related = { relate: 'A002,A003' };

/**
 * One case of the table; fields left out mean that nothing is saved or copied and the requests
 * succeed.
 */
interface World {
  /** What the user answers: the results of modal pages and the roles of alerts, in turn. */
  answers: unknown[];
  /** The record that was saved on this device. */
  saved?: object;
  /** The engineerings that have their copy from before… */
  copied?: string[];
  /** …and those that get it by the first request, whatever is answered. */
  arriving?: string[];
  /** What the server and the store make of it, where it is not simply a success. */
  outcome: Record<string, Observable<unknown>>;
}

/** Waits until nothing is under way for the plan, however long that takes, and then until its last note lies on the device. */
async function settled(): Promise<void> {
  const { actions } = TestBed.inject(PlanTransfer);
  await vi.waitFor(() => expect(actions.isBusy('P')).toBe(false), { timeout: 4000 });
  // PlanCompletion does not wait for the removal of its note, so the plan can stop being busy a
  // little earlier than that.
  await new Promise((resolve) => setTimeout(resolve, 50));
}

// Notes of unfinished copies are kept on the device and would otherwise reach the next test, which
// uses the same plan id.
beforeEach(() => {
  newDevice();
});

describe('finishing a plan', () => {
  it.each([
    [
      'shows the local record where there is one',
      { saved: {}, answers: [true] },
      ['RecordSheet', 'complete', 'reload', '计划完成', 'refresh'],
    ],
    ['else the record of the server', { answers: [true] }, ['RecordDetail', 'complete', 'reload', '计划完成', 'refresh']],
    ['does nothing when the user goes back', { answers: [undefined] }, ['RecordDetail']],
    [
      'asks for a filled-in record',
      { answers: [true], outcome: { complete: of(false) } },
      ['RecordDetail', 'complete', '完成计划时请填写完整信息'],
    ],
    ['tells of a failure', { answers: [related], outcome: { complete: failure } }, ['RecordDetail', 'complete', '计划完成失败']],
    ['copies the finished plan', { answers: [related] }, ['RecordDetail', 'complete', COPY, 'reload', '计划完成', 'refresh']],
    [
      'offers to repeat the copy alone when it fails',
      { answers: [related, 'confirm', 'cancel'], outcome: { [COPY]: failure } },
      ['RecordDetail', 'complete', COPY, COPY_FAILED, COPY, COPY_FAILED, 'reload', '计划完成', 'refresh'],
    ],
    [
      'asks for no copy that is there from before',
      { answers: [related], copied: ['A002'] },
      ['RecordDetail', 'complete', 'copy E P A003', 'reload', '计划完成', 'refresh'],
    ],
    [
      "asks for no copy where it can't tell whether there is one",
      { answers: [related, 'confirm', 'cancel'], outcome: { look: failure } },
      ['RecordDetail', 'complete', COPY_FAILED, COPY_FAILED, 'reload', '计划完成', 'refresh'],
    ],
    [
      'repeats only the copies that did not arrive',
      { answers: [related, 'confirm'], arriving: ['A002'], outcome: { [COPY]: failure } },
      ['RecordDetail', 'complete', COPY, COPY_FAILED, 'copy E P A003', 'reload', '计划完成', 'refresh'],
    ],
  ] satisfies [string, Partial<World>, string[]][])('%s', async (_, given, expected: string[]) => {
    const world: World = { outcome: {}, ...given };
    const did: string[] = [];
    // Records the step first and then answers, so a failing step is listed too. The default answer
    // is true, which for `complete` means a finished plan.
    const act = (name: string) => {
      did.push(name);
      return world.outcome[name] ?? of(true);
    };
    // Answers the look for existing copies without an entry in `did`. With arriving ['A002'] and a
    // failing COPY, the first look finds none and asks for A002,A003; the look after the retry
    // finds A002, so only 'copy E P A003' follows.
    const getPlan = (_enterprise: string, _keys: null, engineering: string) => {
      const copied = did.includes(COPY) ? world.arriving : world.copied;
      return world.outcome['look'] ?? of({ items: copied?.includes(engineering) ? [{ relationPlanId: 'P' }] : [] });
    };
    const store = {
      type: 1,
      enterpriseId: 'E',
      isRunning: () => false,
      // Without a saved record this gives undefined, which leads to the server's record instead of
      // the local sheet.
      packageOf: () => ({ savedRoutine: () => of(world.saved), openCheck: () => of(undefined) }),
      complete: () => act('complete'),
    } as unknown as SupervisionPlanStore;
    // The names of these empty classes are the words the expected lists use for the two pages.
    vi.spyOn(approvalPages, 'recordSheet').mockResolvedValue(class RecordSheet {});
    vi.spyOn(approvalPages, 'recordDetail').mockResolvedValue(class RecordDetail {});
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiRegistry, useValue: { businessPlan: { copyPlan: (...args: unknown[]) => act(`copy ${args.join(' ')}`), getPlan } } },
        answeredOverlays(
          (what) => did.push(what),
          () => world.answers,
        ),
      ],
    });
    const events = TestBed.inject(EventBus);
    events.on('message:toast', ({ message }) => did.push(message), {}, true);
    events.on('offline:refresh', () => did.push('refresh'), {}, true);
    const completion = TestBed.inject(PlanCompletion);
    TestBed.inject(PlanTransfer).finished.subscribe(() => did.push('reload'));

    const plan = { id: 'P', planType: 1 } as PlanRecord;
    // Called twice in a row like a double tap. The expected lists hold the steps of a single run,
    // so the second call must be dropped while the first is under way.
    completion.complete(store, plan);
    completion.complete(store, plan);
    await settled();
    expect(did).toEqual(expected);
    vi.restoreAllMocks();
  });
});

// Goes through four stages with one plan: not finished yet, finished while another page is in
// front, finished with its list in front, and copied by other means.
it('offers the copies of a plan again whose completion was cut off, but only once it is finished, and over its list', async () => {
  const did: string[] = [];
  const answers: unknown[] = [related, 'confirm'];
  let isFinished = false;
  let isCopied = false;
  // Runs inside isFinished, after offerCopies has remembered the page in front, so a stage can
  // change the screen at just that point.
  let meanwhile = () => undefined as unknown;
  const businessPlan = {
    copyPlan: (...args: unknown[]) => {
      did.push(`copy ${args.join(' ')}`);
      return of(true);
    },
    getPlan: () => of({ items: isCopied ? [{ relationPlanId: 'P' }] : [] }),
  };
  const store = {
    type: 1,
    enterpriseId: 'E',
    isRunning: () => false,
    packageOf: () => ({ savedRoutine: () => of(undefined) }),
    // The server finishes the plan, and the answer is lost.
    complete: () => failure,
    isFinished: () => {
      meanwhile();
      return of(isFinished);
    },
  } as unknown as SupervisionPlanStore;
  vi.spyOn(approvalPages, 'recordDetail').mockResolvedValue(class RecordDetail {});
  // Builds the services anew, as after a restart of the app. What carries over is the note on the
  // device and the variables of this test.
  const start = () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiRegistry, useValue: { businessPlan } },
        { provide: NetworkService, useValue: {} },
        answeredOverlays(
          (what) => did.push(what),
          () => answers,
        ),
      ],
    });
    return TestBed.inject(PlanCompletion);
  };

  const plan = { id: 'P', engineeringId: 'A001', planType: 1 } as PlanRecord;
  // The approval takes `related` from the answers and the note is written before the completion
  // fails. 'confirm' stays for the later question.
  start().complete(store, plan);
  await settled();
  // The store still says the plan is unfinished, so nothing is offered and the note is kept.
  await start().offerCopies(store);
  await settled();
  expect(did).toEqual(['RecordDetail']);

  isFinished = true;
  const otherPage = document.createElement('ion-nav');
  otherPage.innerHTML = '<div class="ion-page"></div>';
  // Another page comes to the front while offerCopies is waiting, so the question must not appear
  // and the note must survive for the next visit.
  meanwhile = () => document.body.append(otherPage);
  await start().offerCopies(store);
  await settled();
  expect(did).toEqual(['RecordDetail']);

  meanwhile = () => undefined;
  otherPage.remove();
  // Now the question appears, 'confirm' sends the copy and the note goes. The second offerCopies
  // finds no note and adds nothing.
  await start().offerCopies(store);
  await settled();
  await start().offerCopies(store);
  await settled();
  expect(did).toEqual(['RecordDetail', COPY_FAILED, COPY]);

  // The copies now exist before they are offered, so the new note is removed without a question or
  // a request. After the three earlier entries, only the page of the second approval is added.
  isCopied = true;
  answers.push(related);
  start().complete(store, plan);
  await settled();
  await start().offerCopies(store);
  await settled();
  expect(did.slice(3)).toEqual(['RecordDetail']);
  vi.restoreAllMocks();
});
