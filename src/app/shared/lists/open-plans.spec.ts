/*
 * Feeds `OpenPlans` from a fake store whose query is a `Subject`. Within one load the first
 * emission stands for the plans of this device, the second for the server's answer, and completion
 * ends the load. Each load makes a new `Subject`, so `answers` belongs to the latest one.
 */
import { Observable, Subject, of } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import type { PlanPackage, PlanStore } from '@offline/plan-store';
import { OpenPlans } from './open-plans';

const plan = (id: string, sourceId?: string) => ({ id, sourceId }) as PlanRecord;
const local = (id: string) => plan(id, 'local');

describe('the open plans', () => {
  let answers: Subject<PlanRecord[]>;
  let unsent: string[];
  let plans: OpenPlans<PlanRecord>;
  const ids = () => plans.rows.map(({ id }) => id).join(' ');

  beforeEach(() => {
    unsent = [];
    plans = new OpenPlans({
      query: () => (answers = new Subject<PlanRecord[]>()),
      // Reads `unsent` only when plans arrive, so a test can still set it after the load in the
      // setup.
      packageOf: ({ id }: PlanRecord) => ({ hasOffline: (): Observable<boolean> => of(unsent.includes(id)) }),
    } as unknown as PlanStore<PlanPackage>);
    plans.load();
  });

  it('show those of this device at once and before the others', () => {
    answers.next([local('a')]);
    expect(ids()).toBe('a');
    expect(plans.loaded).toBe(false);
    // The server's order is x, a, y; the downloaded plan still comes first.
    answers.next([plan('x'), local('a'), plan('y')]);
    answers.complete();
    expect(ids()).toBe('a x y');
    expect(plans.loaded).toBe(true);
  });

  it('keep a plan within reach that is no longer open, as long as it holds unsent work', () => {
    unsent = ['b'];
    answers.next([local('a'), local('b')]);
    answers.next([plan('x')]);
    expect(ids()).toBe('b x');
    expect(plans.rows[0].offline).toBe(true);
  });

  it('keep a plan whose end was asked for and not confirmed', () => {
    // Nothing is unsent here: `ending` alone keeps a, while b goes.
    answers.next([{ ...local('a'), ending: true }, local('b')]);
    answers.next([plan('x')]);
    expect(ids()).toBe('a x');
  });

  it('keep what the server offered until it answers again or fails to', () => {
    answers.next([]);
    answers.next([plan('x'), plan('y')]);
    plans.load();
    // The downloaded x replaces the offered one of the same id instead of doubling it, and y stays
    // for now.
    answers.next([local('x')]);
    expect(ids()).toBe('x y');
    // Completing without a second emission means that the server gave no answer, so only the
    // downloaded plans remain.
    answers.complete();
    expect(ids()).toBe('x');
  });
});
