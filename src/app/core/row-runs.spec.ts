import { Observable, Subject, of } from 'rxjs';
import { CoreService } from './core.service';
import { EventBus } from './event-bus';
import { isRunning, runAlone, runTasks, withProgress } from './row-runs';

describe('runs on the rows of a list', () => {
  beforeAll(() => (CoreService.events = new EventBus()));

  it('show their progress on rows that were loaded meanwhile, and free all of them at the end', () => {
    const second = new Subject<void>();
    const row = { id: 'plan', extends: '' };
    const atEnd: unknown[] = [];
    runAlone(row, runTasks(row, [{ observe: of(1) }, { observe: second }, { observe: of(3) }])).subscribe({
      complete: () => atEnd.push(isRunning('plan'), row.extends),
    });
    expect(row.extends).toBe('1/3');

    const [reloaded, other] = withProgress([
      { id: 'plan', extends: '' },
      { id: 'other', extends: '' },
    ]);
    expect([reloaded.extends, other.extends]).toEqual(['1/3', '']);

    second.complete();
    expect(atEnd).toEqual([false, '']);
    expect(reloaded.extends).toBe('');
  });

  it('refuse a second one for the same row, whichever object stands for it, until the first has ended', () => {
    const work = new Subject<void>();
    const started: string[] = [];
    const failed = vi.fn();
    const run = (name: string, observe: Observable<unknown> = of(0)) =>
      runAlone({ id: 'plan' }, runTasks({ id: 'plan' }, [{ observe }])).subscribe({ complete: () => started.push(name), error: failed });

    run('first', work);
    run('second');
    expect(failed).toHaveBeenCalledOnce();
    runAlone({ id: 'other' }, of(0)).subscribe(() => started.push('other'));

    work.error(new Error('no network'));
    run('third');
    expect(started).toEqual(['other', 'third']);
  });
});
