import { HttpErrorResponse } from '@angular/common/http';
import { Observable, OperatorFunction, catchError, of, throwError } from 'rxjs';

/** For deletions: what the server does not have any more, because a colleague was faster, counts as deleted. */
export function goneAlready<T>(): OperatorFunction<T, T | null> {
  return catchError((error: unknown): Observable<null> =>
    error instanceof HttpErrorResponse && error.status === 404 ? of(null) : throwError(() => error),
  );
}
