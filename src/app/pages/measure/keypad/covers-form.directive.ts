import { DestroyRef, Directive, inject } from '@angular/core';
import { whileMoving } from '@platform/movement';

/**
 * For a keyboard that comes and goes right under the finger, over the form to which it belongs: the second tap of a double tap would
 * type a key, or reach a button that it has covered.
 */
@Directive({ selector: '[coversForm]' })
export class CoversFormDirective {
  constructor() {
    const guard = () => void whileMoving(() => undefined);
    guard();
    inject(DestroyRef).onDestroy(guard);
  }
}
