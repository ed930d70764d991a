/*
 * Checks when a begun plan or task is taken up again and when it is let go, so that a repeated tap
 * creates no duplicate. Answers are simulated with observables and lists with `ListedCreations`,
 * and the order of these events decides each outcome. The begun entries outlive a single call,
 * which is why the session is ended after each test.
 */
import { NEVER, Observable, Subject, of } from 'rxjs';
import { endSession } from '@core/session';
import { ListedCreations, beginPlan, beginTask, begunPlan, forgetPlans, isAwaited } from './begun-plans';

const BRIDGE = { list: 'daily', site: 'bridge', day: '2026-03-02', people: '1001' };
/**
 * Differs from `BRIDGE` in the people alone, to show when these count.
 */
const OTHERS = { ...BRIDGE, people: '1003' };
const rows = (...ids: string[]) => ids.map((id) => ({ id, engineeringId: 'bridge' }));
/**
 * Tells at once, as if the page were in front already.
 */
const inFront = { whenInFront: (tell: () => void) => tell() };
/**
 * Asks for a list and answers in the same step; tests that need a gap between the two call `ask`
 * themselves.
 */
const show = (list: string, ...ids: string[]) => new ListedCreations(inFront, () => true).ask(list)(rows(...ids));

afterEach(endSession);

describe('a plan that was begun', () => {
  // Returns a function, so that nothing begins until the test runs its events.
  const begin = (answer: Observable<unknown>) => () => void beginPlan('P', BRIDGE, answer).subscribe();
  // `NEVER` leaves the answer outstanding for good, while `of(null)` delivers it and completes
  // immediately.
  const [lost, arrived] = [NEVER, of(null)].map(begin);

  // The expected pair is what `BRIDGE` and then `OTHERS` find. With `lost` alone both get 'P';
  // with `arrived` the second gets undefined, since the people must then match.
  it.each<[string, (() => unknown)[], (string | undefined)[]]>([
    ['is taken up whoever is entered while its answer is missing', [lost], ['P', 'P']],
    ['is taken up for the same people once it has arrived', [arrived], ['P', undefined]],
    ['has still arrived when it is sent again', [arrived, lost], ['P', undefined]],
    ['is kept while its list lacks it and its answer', [lost, () => show('daily', 'Q')], ['P', 'P']],
    ['is let go once it is listed', [lost, () => show('daily', 'Q', 'P')], [undefined, undefined]],
    ['is let go once it has arrived, and its list tells that it has gone', [arrived, () => show('daily')], [undefined, undefined]],
    ['is kept whatever another list tells', [arrived, () => show('review')], ['P', undefined]],
    ['is let go once it is finished', [lost, () => forgetPlans([{ id: 'P' }])], [undefined, undefined]],
    ['is never taken up by another person', [arrived, endSession], [undefined, undefined]],
  ])('%s', (_, events, expected) => {
    for (const happens of events) happens();
    expect([begunPlan(BRIDGE), begunPlan(OTHERS)]).toEqual(expected);
    // List, site and day must match in every case, even while the answer is missing.
    const differences = [{ list: 'review' }, { site: 'school' }, { day: '2026-03-03' }];
    for (const difference of differences) expect(begunPlan({ ...BRIDGE, ...difference })).toBeUndefined();
  });

  it('is kept where it arrives after its list was asked for, which then lacks it', () => {
    const answer = new Subject<void>();
    begin(answer)();
    // Asked before the answer completes, so the empty list told later cannot prove that the plan
    // has gone.
    const tell = new ListedCreations(inFront, () => true).ask('daily');
    expect(isAwaited('daily')).toBe(false);
    answer.complete();
    tell([]);
    expect([begunPlan(BRIDGE), isAwaited('daily'), isAwaited('review')]).toEqual(['P', true, false]);
  });

  it('is let go unseen where it has gone, but where it is listed only once the user sees that', () => {
    let isOpen = false;
    const list = new ListedCreations(inFront, () => isOpen);
    arrived();
    list.ask('daily')(rows('P'));
    expect(begunPlan(BRIDGE)).toBe('P');
    // This answer fails to come, and takes the plan off the list.
    list.ask('daily');
    isOpen = true;
    list.confirm();
    expect(begunPlan(BRIDGE)).toBe('P');
    isOpen = false;
    // This list lacks 'P' after its arrival, which lets the plan go although the user sees
    // nothing.
    list.ask('daily')(rows('Q'));
    expect(begunPlan(BRIDGE)).toBeUndefined();
  });
});

describe('a task that was begun', () => {
  // `tasks` plays the server's list and `answers` holds one subject per creation, so its length
  // counts the creations.
  let tasks: { id: string; engineeringId: string }[];
  let answers: Subject<null>[];
  // The empty error handler keeps a lost answer from surfacing as an unhandled error.
  const begin = () =>
    beginTask(
      { list: 'disclosures', site: 'bridge' },
      () => of(tasks),
      () => (answers[answers.length] = new Subject()),
    ).subscribe({ error: () => undefined });
  const arrive = () => void tasks.push({ id: `new ${tasks.length}`, engineeringId: 'bridge' });
  const confirm = () => {
    answers.at(-1)!.next(null);
    answers.at(-1)!.complete();
  };
  const fail = () => answers.at(-1)!.error(new Error('The answer is lost'));
  const showAll = () => show('disclosures', ...tasks.map(({ id }) => id));

  beforeEach(() => {
    // An older task of the same site is there from the start, so finding some task there is not
    // enough to count as arrival.
    tasks = [{ id: 'old', engineeringId: 'bridge' }];
    answers = [];
  });

  // The number includes the last `begin` in the test body. With `begin` and `fail` the list still
  // holds only 'old', so a second creation follows and makes 2; with `arrive` in between, 'new 1'
  // is found and it stays at 1.
  it.each<[string, (() => unknown)[], number]>([
    ['is waited for', [begin], 1],
    ['is not created again once it has arrived', [begin, arrive, confirm], 1],
    ['is not created again where its answer alone was lost', [begin, arrive, fail], 1],
    ['is created anew where it never arrived', [begin, fail], 2],
    ['is created anew where a colleague has finished it since', [begin, arrive, confirm, () => tasks.pop()], 2],
    ['is followed by another once its list has shown it', [begin, arrive, confirm, showAll], 2],
    ['is followed by another once its list has shown it, though its answer is missing', [begin, arrive, showAll], 2],
  ])('%s', (_, events, creations) => {
    for (const happens of events) happens();
    begin();
    expect(answers).toHaveLength(creations);
  });
});
