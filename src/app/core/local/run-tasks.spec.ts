/*
 * Holds transfers open with subjects until the test ends them, and reads their state from the rows
 * and `isRunning`. What runs is kept for the whole module and the tests share the id `plan`, so
 * each must end its transfers before the next test begins.
 */
import { Observable, Subject, defer, lastValueFrom, of } from 'rxjs';
import { MemoryFiles } from '@testing/memory-files';
import { CoreService } from '../core.service';
import { LocalStore } from './local-store';
import { isRunning, progressOf, runAlone, runTasks, showProgress } from './run-tasks';

describe('transfers of the rows of a list', () => {
  beforeAll(() => {
    CoreService.File = new MemoryFiles();
  });

  it('show their progress on rows that were loaded meanwhile, and free all of them at the end', () => {
    const second = new Subject<void>();
    const row = { id: 'plan', extends: '' };
    const atEnd: unknown[] = [];
    runTasks(row, [{ observe: of(1) }, { observe: second }, { observe: of(3) }]).subscribe({
      // Read inside `complete`: the item is freed before the end is passed on, so a listener may
      // start the next transfer at once.
      complete: () => atEnd.push(isRunning(row), row.extends),
    });
    expect(row.extends).toBe('1/3');

    const [reloaded, other] = [
      { id: 'plan', extends: '' },
      { id: 'other', extends: '5/6' },
    ];
    showProgress([reloaded, other]);
    expect([reloaded.extends, other.extends]).toEqual(['1/3', null]);

    second.complete();
    expect(atEnd).toEqual([false, '']);
    expect(reloaded.extends).toBe('');
  });

  it('refuse a second one for the same item, whichever object stands for it, until the first has ended', () => {
    const work = new Subject<void>();
    const ended: string[] = [];
    const refused = vi.fn();
    const run = (name: string, observe: Observable<unknown> = of(0), list = '') =>
      runTasks({ id: 'plan' }, [{ observe }], list).subscribe({ complete: () => ended.push(name), error: refused });

    run('first', work);
    run('second');
    // Counted here, because the failure of the first transfer calls `refused` as well.
    expect(refused).toHaveBeenCalledOnce();
    run('another list', of(0), 'reviews');

    work.error(new Error('no network'));
    run('third');
    expect(ended).toEqual(['another list', 'third']);
  });

  it('end with the offline data that they belong to, also in the middle of longer work', async () => {
    const answer = new Subject<void>();
    const store = vi.fn();
    const row = { id: 'plan' };
    // The promise inside `defer` goes on when the outer work is unsubscribed. So `progressOf` has
    // to stop by itself too, or the late answer could still reach `store`.
    const ended = lastValueFrom(
      runAlone(
        row,
        defer(() => lastValueFrom(progressOf(row, [{ observe: answer, callback: store }]))),
      ),
    ).then(
      () => 'well',
      () => 'as failed',
    );
    new LocalStore().danger_clear_all_local_data().subscribe();
    answer.next();
    expect([await ended, isRunning(row), store.mock.calls]).toEqual(['as failed', false, []]);
  });
});
