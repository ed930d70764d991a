import { Observable, Subscriber, of } from 'rxjs';
import { WriteRefused } from '@platform/device-files';
import { CoreService } from './core.service';

export interface RunnerTask<T = any> {
  /** Does the work when its turn comes; the task ends when it completes or fails. */
  observe: Observable<T>;
  /** Receives each value, and the runner, so that it can append further tasks. */
  callback?: (value: T, runner: TaskRunner) => unknown;
  /** true: a failure passes quietly to the next task, and so does one of the tasks that this one appends. */
  onErrorResumeNext?: boolean;
  /** true: the same, but only where the device has no room for what the task brings. */
  needsNoRoom?: boolean;
  /** A task whose id has already run in this run is passed over. */
  id?: string;
}

export interface TaskProgress {
  index: number;
  length: number;
}

/** A failed task, for whoever takes the case over: sets `callbacked` and later answers with `callback`. */
export interface TaskRunError {
  error: unknown;
  callbacked: boolean;
  /** true ends the run with the task's error, false goes on with the next task. */
  callback: (stop: boolean) => void;
}

/** For what is asked of the server again: the device has an earlier state of it, and no run ends for want of room for a newer one. */
export const renewing = (tasks: readonly RunnerTask[]): RunnerTask[] => tasks.map((task) => ({ ...task, needsNoRoom: true }));

/**
 * What goes out never waits for what comes back: the renewals begin when all is sent, with what the sending tasks have appended.
 * @param sending changes tables through their `enforced` store alone: a full device must be able to send
 * @param canFail the renewals are not needed any more
 */
export function sendThenRenew(sending: readonly RunnerTask[], renewals: readonly RunnerTask[], canFail?: boolean): RunnerTask[] {
  const renew: RunnerTask = { observe: of(null), callback: (_, runner) => runner.append(renewals), onErrorResumeNext: canFail };
  return [...sending, ...renewing([renew])];
}

/** Runs tasks strictly one after the other and tells its progress before each. Made new for each run. */
export class TaskRunner {
  readonly tasks: RunnerTask[] = [];
  index = 0;
  length = 0;
  error = false;
  runed: string[] | null = null;

  append(tasks: RunnerTask | readonly RunnerTask[]): void {
    const added = Array.isArray(tasks) ? (tasks as readonly RunnerTask[]) : [tasks as RunnerTask];
    this.tasks.push(...added);
    this.length += added.length;
  }

  create(): Observable<TaskProgress> {
    return new Observable((observer) => {
      this.runed = [];
      this.run(observer);
    });
  }

  run(observer: Subscriber<TaskProgress>): void {
    this.error = false;
    for (let task = this.tasks.shift(); task; task = this.tasks.shift()) {
      observer.next({ index: this.index, length: this.length });
      if (this.isNew(task) && !this.endsAtOnce(task, observer)) return;
      this.index++;
    }
    this.runed = null;
    observer.complete();
  }

  private isNew({ id }: RunnerTask): boolean {
    if (!id) return true;
    if (this.runed?.includes(id)) return false;
    this.runed?.push(id);
    return true;
  }

  /** Starts a task. One that ends within the call leaves the next to its caller: many of them would pile up on the stack. */
  private endsAtOnce(task: RunnerTask, observer: Subscriber<TaskProgress>): boolean {
    let isStarting = true;
    let hasEnded = false;
    const next = () => {
      hasEnded = true;
      if (isStarting) return;
      this.index++;
      this.run(observer);
    };
    observer.add(this.start(task, observer, next));
    isStarting = false;
    return hasEnded;
  }

  private start(task: RunnerTask, observer: Subscriber<TaskProgress>, next: () => void) {
    // A callback that throws must fail its task: its rows would be missing from a package that looks complete.
    const work = new Observable((values) =>
      task.observe.subscribe({
        next: (value) => {
          try {
            this.callBack(task, value);
          } catch (error) {
            values.error(error);
          }
        },
        error: (error: unknown) => values.error(error),
        complete: () => values.complete(),
      }),
    );
    return work.subscribe({ complete: next, error: (error: unknown) => this.fail(task, error, observer, next) });
  }

  private callBack<T>(task: RunnerTask<T>, value: T): void {
    const waiting = this.tasks.length;
    task.callback?.(value, this);
    const { onErrorResumeNext, needsNoRoom } = task;
    const excuses = { ...(onErrorResumeNext && { onErrorResumeNext }), ...(needsNoRoom && { needsNoRoom }) };
    this.tasks.push(...this.tasks.splice(waiting).map((added) => ({ ...added, ...excuses })));
  }

  private fail(task: RunnerTask, error: unknown, observer: Subscriber<TaskProgress>, next: () => void): void {
    this.error = true;
    if (task.onErrorResumeNext || (task.needsNoRoom && error instanceof WriteRefused)) {
      next();
      return;
    }
    const failure: TaskRunError = { error, callbacked: false, callback: (stop) => (stop ? observer.error(error) : next()) };
    CoreService.events.emit('task:run:error', failure);
    if (!failure.callbacked) failure.callback(true);
  }
}
