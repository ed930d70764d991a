import { Observable, catchError, concat, lastValueFrom, of } from 'rxjs';
import { SAVE_FAILED, tellFailure } from '@core/messages';
import { whileMoving } from '@platform/movement';

/**
 * Writes a decision whose button then makes way for the one that undoes it.
 * @param show reads the tables again: once the decision is on the device, or the user knows that it is not
 */
export async function storeDecision(write: Observable<unknown>, show: Observable<unknown>): Promise<void> {
  const written = write.pipe(catchError((error: unknown) => of(tellFailure(SAVE_FAILED)(error))));
  await whileMoving(() => lastValueFrom(concat(written, show))).catch(tellFailure('加载失败'));
}
