import { Observable, defer, tap } from 'rxjs';
import { RunnerTask, TaskRunner } from '../task-runner';
import { LocalTable } from './local-table';

/** A local table that one request to the server fills. */
export class ServerTable<T extends object = any> extends LocalTable<T> {
  /**
   * @param request asks the server; made anew for each download
   * @param after further work on the downloaded rows, such as appending the download of their files
   */
  constructor(
    table: string,
    protected readonly request: () => Observable<T[]>,
    private readonly after?: (rows: T[], runner: TaskRunner) => void,
  ) {
    super(table);
  }

  /** The task that replaces the rows by those of the server. */
  download(): RunnerTask<T[]> {
    return {
      observe: defer(this.request).pipe(tap(requireList)),
      callback: (rows, runner) => {
        this.replaceInvoke(rows);
        this.after?.(rows, runner);
      },
    };
  }
}

/** Whatever else answers in the server's place must not empty a table. */
export function requireList(answer: unknown): void {
  if (!Array.isArray(answer)) throw new Error('The server gave no list');
}
