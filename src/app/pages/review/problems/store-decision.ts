import { Observable, catchError, concat, lastValueFrom, of } from 'rxjs';
import { CoreService } from '@core/core.service';
import { onDevice } from '@core/local/on-device';
import { SAVE_FAILED, toastFailure } from '@core/messages';
import { whileMoving } from '@platform/movement';

/**
 * Writes a decision whose button then makes way for the one that undoes it.
 * @param show reads the tables again: once the decision is on the device, or the user knows that it is not
 */
export async function storeDecision(write: Observable<unknown>, show: Observable<unknown>): Promise<void> {
  const written = onDevice(write).pipe(catchError((error: unknown) => of(CoreService.error(() => toastFailure(SAVE_FAILED))(error))));
  await whileMoving(() => lastValueFrom(concat(written, show))).catch(CoreService.error(() => toastFailure('加载失败')));
}
