import { DestroyRef, inject } from '@angular/core';
import { whileMoving } from '@platform/movement';

/**
 * For the constructor of a keyboard, which comes and goes right under the finger: the second tap of a double tap would type a key,
 * or reach what it has covered.
 */
export function guardUnderFinger(): void {
  const guard = () => void whileMoving(() => undefined);
  guard();
  inject(DestroyRef).onDestroy(guard);
}
