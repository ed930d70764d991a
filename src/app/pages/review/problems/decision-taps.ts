import { Observable, catchError, concat, forkJoin, of, timer, toArray } from 'rxjs';
import { CoreService } from '@core/core.service';
import { onDevice } from '@core/local/on-device';
import { SAVE_FAILED, toast } from '@core/messages';
import { OneAtATime } from '@shared/taps/one-at-a-time';

/** The second half of a double tap comes within this time. */
const DOUBLE_TAP = 500;

/** For buttons that write a decision and then make way for the one that undoes it, which a double tap must not reach. */
export class DecisionTaps {
  private readonly taps = new OneAtATime();

  get busy(): boolean {
    return this.taps.isBusy();
  }

  /** @param show reads the tables again: once the decision is on the device, or the user knows that it is not */
  run(write: Observable<unknown>, show: Observable<unknown>): void {
    const written = onDevice(write).pipe(catchError((error: unknown) => of(CoreService.error(() => toast(SAVE_FAILED))(error))));
    this.taps
      .run(forkJoin([concat(written, show).pipe(toArray()), timer(DOUBLE_TAP)]))
      .subscribe({ error: CoreService.error(() => toast('加载失败')) });
  }
}
