import { Observable, defer, finalize, ignoreElements, tap, throwError } from 'rxjs';
import { RunnerTask, TaskRunner } from './task-runner';

/** A row of a list that shows how far its transfer is, such as 3/17; the text is empty while none runs. */
export interface TransferRow {
  id: string;
  extends?: string | null;
}

interface Run {
  progress: string;
  /** Every object that stands for the row: a list that is loaded anew makes new ones, and another page may list it too. */
  rows: Set<TransferRow>;
}

const runs = new Map<string, Run>();

/** Whether something is being done for the row of this id; until it ends the row must not be opened, changed or removed. */
export const isRunning = (id: string): boolean => runs.has(id);

/** Does the work while nothing else is done for the row; fails at once where something is. */
export function runAlone<T>(row: TransferRow, work: Observable<T>): Observable<T> {
  return defer(() => {
    if (runs.has(row.id)) return throwError(() => new Error(`Something else is still being done for ${row.id}`));
    const run: Run = { progress: '', rows: new Set([row]) };
    runs.set(row.id, run);
    const end = () => {
      if (runs.get(row.id) !== run) return;
      runs.delete(row.id);
      show(run.rows, '');
    };
    // Whoever hears of the end must find the row free.
    return work.pipe(tap({ error: end, complete: end }), finalize(end));
  });
}

/** Runs the tasks one after the other, with their progress on the row. Only completes or fails. */
export function runTasks(row: TransferRow, tasks: readonly RunnerTask[]): Observable<never> {
  return defer(() => {
    const runner = new TaskRunner();
    runner.append(tasks);
    const tell = (text: string) => {
      const run = runs.get(row.id);
      if (run) run.progress = text;
      show(run?.rows ?? [row], text);
    };
    return runner.create().pipe(tap({ next: ({ index, length }) => tell(`${index}/${length}`), error: () => tell('') }), ignoreElements());
  });
}

/** Lets newly loaded rows show the progress of the transfers that are running for them. */
export function withProgress<T extends TransferRow>(rows: T[]): T[] {
  for (const row of rows) {
    const run = runs.get(row.id);
    if (!run) continue;
    run.rows.add(row);
    row.extends = run.progress;
  }
  return rows;
}

function show(rows: Iterable<TransferRow>, text: string): void {
  for (const row of rows) row.extends = text;
}
