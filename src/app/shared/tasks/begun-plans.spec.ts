import { NEVER } from 'rxjs';
import { endSession } from '@core/session';
import { beginPlan, begunPlan, confirmPlans } from './begun-plans';

describe('a plan whose creation got no answer', () => {
  beforeEach(() => void beginPlan('P', 'daily/bridge', NEVER).subscribe());

  it.each([
    ['is taken up for the same matter', () => undefined, 'P'],
    ['is let go once it is listed', () => confirmPlans([{ id: 'Q' }, { id: 'P' }]), undefined],
    ['is never taken up by another person', endSession, undefined],
  ])('%s', (_, happens, expected) => {
    happens();
    expect([begunPlan('daily/bridge'), begunPlan('review/bridge')]).toEqual([expected, undefined]);
  });
});
