import { Observable, Subject, map, raceWith } from 'rxjs';
import { stopTransfers } from './local/run-tasks';

const ended = new Subject<void>();

/** Another person signs in: what was begun before ends as failed, and never goes on under their name. */
export function endSession(): void {
  stopTransfers();
  ended.next();
}

/** What one person has begun, by a key. It outlives the pages that began it, and goes when another one signs in. */
export class SessionMap<Key, Value> extends Map<Key, Value> {
  constructor() {
    super();
    ended.subscribe(() => this.clear());
  }
}

/** For a piece of work that is sent under the name of whoever has begun it, and gives one answer. */
export function withinSession<T>(work: Observable<T>): Observable<T> {
  const failure = ended.pipe(
    map((): never => {
      throw new Error('Another user has signed in');
    }),
  );
  return work.pipe(raceWith(failure));
}
