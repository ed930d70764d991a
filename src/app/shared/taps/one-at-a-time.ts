import { EMPTY, Observable, defer, finalize } from 'rxjs';

/** For buttons that send or ask something: while that is under way, a second tap does nothing. */
export class OneAtATime {
  private readonly busy = new Set<unknown>();

  isBusy(key?: unknown): boolean {
    return this.busy.has(key);
  }

  /** @param key tells apart what may go on side by side, such as the rows of a list */
  run<T>(work: Observable<T>, key?: unknown): Observable<T> {
    return defer(() => {
      if (this.busy.has(key)) return EMPTY;
      this.busy.add(key);
      return work.pipe(finalize(() => this.busy.delete(key)));
    });
  }
}
