import { HttpErrorResponse } from '@angular/common/http';
import { Observable, OperatorFunction, map, switchMap, throwError } from 'rxjs';

/** A task as the server has it now. One that it lacks fails as missing, in whatever way the server says so. */
export function storedTask<Task>(answer: Observable<Task | null | undefined>): Observable<Task> {
  return answer.pipe(
    map((task) => {
      if (!task) throw new HttpErrorResponse({ status: 404, statusText: 'There is no such task' });
      return task;
    }),
  );
}

/**
 * Changes a stored task only where it is still open. It may have been finished since it was listed, by a colleague or by a request
 * whose answer was lost, and then stays so.
 */
export function ifOpen<Task, T>(isFinished: (task: Task) => boolean, change: () => Observable<T>): OperatorFunction<Task, T> {
  return switchMap((task) => (isFinished(task) ? throwError(() => new Error('The task is finished')) : change()));
}
