import { Observable, Subject, defer, finalize, tap, throwError } from 'rxjs';
import { RunnerTask, TaskProgress, TaskRunner } from '../task-runner';

/** Something that is downloaded and sent as a whole, with the progress that its row shows, such as 3/17. */
export interface TransferItem {
  id: string;
  extends?: string | null;
}

interface Run {
  progress: string;
  /** Every object that stands for the item: a list that is loaded again makes new ones, and another page may list it too. */
  rows: Set<TransferItem>;
}

/** What runs at this moment, by list and id. It outlives pages and their rows. */
const running = new Map<string, Run>();

const stopped = new Subject<void>();

const keyOf = (item: TransferItem, list: string) => `${list}/${item.id}`;

/** While this is true, the item must not be opened, changed or removed. */
export function isRunning(item: TransferItem, list = ''): boolean {
  return running.has(keyOf(item, list));
}

/** Ends all transfers as failed: what they would still store belongs to data, or to a user, that has gone. */
export function stopTransfers(): void {
  stopped.next();
}

function untilStopped<T>(work: Observable<T>): Observable<T> {
  return new Observable((observer) => {
    observer.add(stopped.subscribe(() => observer.error(new Error('传输已中止'))));
    return work.subscribe(observer);
  });
}

/** Runs the transfer of an item, whose row shows the progress until the end. */
export function runTasks(item: TransferItem, tasks: readonly RunnerTask[], list = ''): Observable<TaskProgress> {
  return runAlone(item, progressOf(item, tasks, list), list);
}

/**
 * Does a piece of work as the item's one transfer: a second one fails at once and leaves the first alone.
 * Work that is longer than one run of tasks runs them with `progressOf`.
 */
export function runAlone<T>(item: TransferItem, work: Observable<T>, list = ''): Observable<T> {
  return defer(() => {
    const key = keyOf(item, list);
    if (running.has(key)) return throwError(() => new Error('正在传输，请等待完成'));
    const run: Run = { progress: '', rows: new Set([item]) };
    running.set(key, run);
    const end = () => {
      if (running.get(key) !== run) return;
      running.delete(key);
      show(run, '');
    };
    // Whoever hears of the end must find the item free.
    return untilStopped(work).pipe(tap({ error: end, complete: end }), finalize(end));
  });
}

/** Runs tasks as a part of `runAlone`, with their progress on the item's row. */
export function progressOf(item: TransferItem, tasks: readonly RunnerTask[], list = ''): Observable<TaskProgress> {
  return defer(() => {
    const runner = new TaskRunner();
    runner.append(tasks);
    return untilStopped(runner.create()).pipe(
      tap(({ index, length }) => {
        const run = running.get(keyOf(item, list));
        if (run) show(run, `${index}/${length}`);
      }),
    );
  });
}

/** Lets the rows of a list that was loaded again show the transfers that still run; the others show none. */
export function showProgress(items: readonly TransferItem[], list = ''): void {
  for (const item of items) {
    const run = running.get(keyOf(item, list));
    run?.rows.add(item);
    item.extends = run?.progress ?? null;
  }
}

function show(run: Run, progress: string): void {
  run.progress = progress;
  for (const row of run.rows) row.extends = progress;
}
