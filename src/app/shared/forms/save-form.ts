import { type ObservableInput, defer, lastValueFrom } from 'rxjs';
import { SAVE_FAILED, tellFailure } from '@core/messages';
import { whileMoving } from '@platform/movement';

/**
 * How every form that writes to the device ends: write, wait for the device, then close. A write that fails leaves the form
 * open with what was entered, and says so. Until then nobody can tap or leave.
 * @param write ends when all that it changes lies on the device, as every change of a table does that isn't saved later
 * @param close may give a promise
 */
export async function saveForm(write: () => ObservableInput<unknown>, close: () => unknown): Promise<void> {
  await whileMoving(async () => {
    try {
      await lastValueFrom(defer(write), { defaultValue: undefined });
    } catch (error) {
      tellFailure(SAVE_FAILED)(error);
      return;
    }
    await close();
  });
}
