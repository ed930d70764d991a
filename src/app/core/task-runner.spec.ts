/*
 * Runs small task lists through `TaskRunner` and compares a log of its progress, its error and its
 * end. Most tasks end synchronously, so the log is complete when `run` returns; the others are
 * held open by a `Subject`, by `NEVER` or by a failure that awaits its answer.
 */
import { Observable, NEVER, Subject, of, throwError } from 'rxjs';
import { CoreService } from './core.service';
import { RunnerTask, TaskRunError, TaskRunner } from './task-runner';

describe('task runner', () => {
  const broken = throwError(() => new Error('no network'));
  const told = vi.fn();

  // The returned array goes on filling after the return, so a test can look at it again once it
  // has moved a waiting task on.
  function run(tasks: RunnerTask[]) {
    const seen: string[] = [];
    const runner = new TaskRunner();
    runner.append(tasks);
    runner.create().subscribe({
      next: ({ index, length }) => seen.push(`${index}/${length}`),
      error: (error: Error) => seen.push(error.message),
      complete: () => seen.push('done'),
    });
    return seen;
  }

  beforeEach(() => {
    // Also drops the implementation that a test gave the mock; otherwise later failures would be
    // taken over and never answered.
    told.mockReset();
    CoreService.events.un('task:run:error');
    CoreService.events.on('task:run:error', told);
  });

  // Each row holds a title, the tasks and the expected log. Progress comes before a task, so two
  // tasks give 0/2 and 1/2, never 2/2.
  it.each<[string, RunnerTask[], string[]]>([
    ['completes at once without tasks', [], ['done']],
    ['tells its progress before each task', [{ observe: of(1, 2, 3) }, { observe: of(1) }], ['0/2', '1/2', 'done']],
    [
      'runs an id once',
      [
        { id: 'a', observe: of(1) },
        { id: 'a', observe: broken },
      ],
      ['0/2', '1/2', 'done'],
    ],
    ['passes over what may fail', [{ observe: broken, onErrorResumeNext: true }, { observe: of(1) }], ['0/2', '1/2', 'done']],
    [
      'passes over what such a task appends',
      [{ observe: of(1), callback: (_, runner) => runner.append({ observe: broken }), onErrorResumeNext: true }],
      ['0/1', '1/2', 'done'],
    ],
    ['ends with the error of a task that may not', [{ observe: broken }, { observe: of(1) }], ['0/2', 'no network']],
    ['does not end because a callback answers false', [{ observe: of(1), callback: () => false }], ['0/1', 'done']],
    [
      'fails a task whose callback fails',
      [
        {
          observe: of(1),
          callback: () => {
            throw new Error('bad rows');
          },
        },
      ],
      ['0/1', 'bad rows'],
    ],
    ['waits for a task that has not ended', [{ observe: NEVER }, { observe: of(1) }], ['0/2']],
  ])('%s', (_, tasks, seen) => expect(run(tasks)).toEqual(seen));

  it('runs appended tasks after all others, one at a time', () => {
    const order: string[] = [];
    const work = new Subject<void>();
    const task = (name: string, observe: Observable<unknown> = of(0)): RunnerTask => ({ observe, callback: () => order.push(name) });
    const first: RunnerTask = { observe: of(1), callback: (_, runner) => runner.append([task('appended'), task('too')]) };
    const seen = run([first, { observe: work }, task('last')]);
    // The first task has ended within `run` and appended two: the length grows from 3 to 5, and
    // the second task holds the run at index 1.
    expect([order, seen]).toEqual([[], ['0/3', '1/5']]);
    work.complete();
    expect(order).toEqual(['last', 'appended', 'too']);
  });

  it('leaves the decision on a failure to whoever takes the case over', () => {
    // The flag must be set while the event is being emitted, as the runner reads it right
    // afterwards.
    told.mockImplementation((failure: TaskRunError) => (failure.callbacked = true));
    const seen = run([{ observe: broken }, { observe: broken }]);
    expect(seen).toEqual(['0/2']);
    // false starts the second task, whose failure makes the second call that the next line
    // answers.
    told.mock.calls[0][0].callback(false);
    told.mock.calls[1][0].callback(true);
    expect(seen).toEqual(['0/2', '1/2', 'no network']);
  });

  it('runs thousands of tasks that end at once', () => {
    expect(run(Array.from({ length: 5000 }, () => ({ observe: of(1) }))).at(-1)).toBe('done');
  });
});
