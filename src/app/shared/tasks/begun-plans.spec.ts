import { NEVER, Observable, Subject, of, throwError } from 'rxjs';
import { endSession } from '@core/session';
import { beginPlan, beginTask, begunPlan, confirmPlans, forgetPlans, isAwaited, toldBy } from './begun-plans';

const BRIDGE = { list: 'daily', site: 'bridge', entries: '2026-03-02 1001' };
const OTHERS = { ...BRIDGE, entries: '2026-03-02 1003' };
const show = (list: string, ...ids: string[]) => confirmPlans(toldBy(list)(ids.map((id) => ({ id, engineeringId: 'bridge' }))));

afterEach(endSession);

describe('a plan that was begun', () => {
  const begin = (answer: Observable<unknown>) => () => void beginPlan('P', BRIDGE, answer).subscribe({ error: () => undefined });
  const [lost, arrived, failed] = [NEVER, of(null), throwError(() => new Error('The answer is lost'))].map(begin);

  it.each<[string, (() => unknown)[], (string | undefined)[]]>([
    ['is taken up for the same matter, whatever is entered, while its answer is missing', [lost], ['P', 'P']],
    ['is taken up for the same entries alone once it has failed, and may be there', [failed], ['P', undefined]],
    ['is taken up for the same entries once it has arrived', [arrived], ['P', undefined]],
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
    expect([begunPlan({ ...BRIDGE, list: 'review' }), begunPlan({ ...BRIDGE, site: 'school' })]).toEqual([undefined, undefined]);
  });

  it('is kept where it arrives after its list was asked for, which then lacks it', () => {
    const answer = new Subject<void>();
    begin(answer)();
    const told = toldBy('daily');
    expect(isAwaited('daily')).toBe(false);
    answer.complete();
    confirmPlans(told([]));
    expect([begunPlan(BRIDGE), isAwaited('daily'), isAwaited('review')]).toEqual(['P', true, false]);
  });
});

describe('a task that was begun', () => {
  let tasks: { id: string; engineeringId: string }[];
  let answers: Subject<null>[];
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
    tasks = [{ id: 'old', engineeringId: 'bridge' }];
    answers = [];
  });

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
