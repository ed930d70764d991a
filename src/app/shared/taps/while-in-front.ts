import { EMPTY, type MonoTypeOperatorFunction, catchError, concatMap, defer, from, map, takeWhile, throwError } from 'rxjs';
import { frontOfScreen } from '@platform/front';
import { untilRest } from '@platform/movement';
import { isLocked } from '../stacked-page';

/**
 * For what a chooser or question must read first, subscribed to at the tap: where the user has left or covered the page by the
 * time of the answer, or is saving what it holds, nothing comes, not even the failure.
 */
export function whileInFront<T>(): MonoTypeOperatorFunction<T> {
  return (reading) =>
    defer(() => {
      const front = frontOfScreen();
      const isThere = () => frontOfScreen() === front && !isLocked(front);
      const rested = <R>(answer: R) => from(untilRest()).pipe(map(() => answer));
      return reading.pipe(
        concatMap(rested),
        takeWhile(isThere),
        catchError((error: unknown) => rested(error).pipe(concatMap(() => (isThere() ? throwError(() => error) : EMPTY)))),
      );
    });
}
