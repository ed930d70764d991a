import { Directive, output } from '@angular/core';
import { whileMoving } from '@platform/movement';

/** `(tapOnce)` in place of `(click)`, for a control that opens, closes or turns something right under the finger: the second tap of a double tap would undo it. */
@Directive({ selector: '[tapOnce]', host: { '(click)': 'tap($event)' } })
export class TapOnceDirective {
  readonly tapOnce = output<Event>();

  tap(event: Event): void {
    void whileMoving(() => this.tapOnce.emit(event));
  }
}
