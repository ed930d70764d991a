import { type ObservableInput, catchError, defer, EMPTY, switchMap } from 'rxjs';
import { CoreService } from '@core/core.service';
import { onDevice } from '@core/local/on-device';
import { SAVE_FAILED, toast } from '@core/messages';
import { OneAtATime } from '../taps/one-at-a-time';

/** How every form that writes to the device ends: write, wait for the device, then close. One object a form. */
export class FormSaver {
  private readonly taps = new OneAtATime();

  /** From the tap until the form has closed, or its write has failed. */
  get busy(): boolean {
    return this.taps.isBusy();
  }

  /**
   * A write that fails leaves the form open with what was entered, and says so. A second tap meanwhile does nothing.
   * @param write ends when all its changes to tables are made
   * @param close may give a promise, such as that of `nav.pop()`
   */
  save(write: () => ObservableInput<unknown>, close: () => unknown): void {
    const written = onDevice(defer(write)).pipe(
      catchError((error: unknown) => {
        CoreService.error(() => toast(SAVE_FAILED))(error);
        return EMPTY;
      }),
    );
    this.taps.run(written.pipe(switchMap(async () => close()))).subscribe({ error: CoreService.error() });
  }
}
