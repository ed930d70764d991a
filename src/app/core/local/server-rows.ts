import { Observable, defer, map } from 'rxjs';

/** Asks the server for a list. Whatever else answers in its place must not empty a table, and fails. */
export function serverRows<T>(request: () => Observable<T[]>): Observable<T[]> {
  return defer(request).pipe(
    map((rows) => {
      if (!Array.isArray(rows)) throw new Error('The server gave no list');
      return rows;
    }),
  );
}
