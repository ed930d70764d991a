import { Observable, catchError, of, switchMap, throwError } from 'rxjs';

/**
 * Stores what a form has changed in the open matter. Where the device refuses it, the change is taken back, in the tables too:
 * their next try would keep what the user may have cancelled by then.
 */
export function storeOrUndo(store: () => Observable<unknown>, undo: () => void): Observable<unknown> {
  return store().pipe(
    catchError((refusal: unknown) => {
      undo();
      return store().pipe(
        catchError(() => of(null)),
        switchMap(() => throwError(() => refusal)),
      );
    }),
  );
}
