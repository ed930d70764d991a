import { Observable, switchMap } from 'rxjs';
import { RunnerTask, TaskRunner } from '../task-runner';
import { LocalTable } from './local-table';
import { serverRows } from './server-rows';

/** A local table that one request to the server fills. */
export class ServerTable<T extends object = any> extends LocalTable<T> {
  /**
   * @param request asks the server; made anew for each download
   * @param after further work on the downloaded rows, such as appending the download of their files
   */
  constructor(
    table: string,
    private readonly request: () => Observable<T[]>,
    private readonly after?: (rows: T[], runner: TaskRunner) => void,
  ) {
    super(table);
  }

  /** The task that replaces the rows by those of the server. */
  download(): RunnerTask<T[]> {
    return this.downloadFrom(this.request);
  }

  protected downloadFrom(request: () => Observable<T[]>): RunnerTask<T[]> {
    return { observe: serverRows(request).pipe(switchMap((rows) => this.receive(rows))), callback: this.after };
  }
}
