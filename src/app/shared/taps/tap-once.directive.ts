import { Directive, output } from '@angular/core';

const PAUSE = 1000;

/** Lets a tap through unless another one came through within the last second. */
export function tapGuard(): () => boolean {
  let last = -PAUSE;
  return () => {
    const now = performance.now();
    if (now - last < PAUSE) return false;
    last = now;
    return true;
  };
}

/** `(tapOnce)` in place of `(click)`, for a control that a hasty double tap must not start twice. */
@Directive({ selector: '[tapOnce]', host: { '(click)': 'tap($event)' } })
export class TapOnceDirective {
  readonly tapOnce = output<Event>();
  private readonly isFirst = tapGuard();

  tap(event: Event): void {
    if (this.isFirst()) this.tapOnce.emit(event);
  }
}
