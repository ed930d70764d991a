import { Directive, ElementRef, NgZone, OnDestroy, inject, output } from '@angular/core';

const HOLD = 400;
/** A finger that strays further, in pixels, is dragging. */
const SLACK = 10;
/** How long after the finger has gone its click may still come. */
const CLICK_FOLLOWS = 100;

/** Tells of a finger that rests on its element. Such a press is no tap. */
@Directive({ selector: '[longPress]' })
export class LongPressDirective implements OnDestroy {
  readonly longPress = output<Event>();

  private readonly zone = inject(NgZone);
  private holding?: ReturnType<typeof setTimeout>;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    this.zone.runOutsideAngular(() => element.addEventListener('pointerdown', (event) => this.follow(event)));
  }

  ngOnDestroy(): void {
    clearTimeout(this.holding);
  }

  /** Listens on the window: the press itself may move the element to another place of the document. */
  private follow(down: PointerEvent): void {
    if (!down.isPrimary) return;
    const touch = new AbortController();
    const during = { capture: true, signal: touch.signal };
    const giveUp = () => clearTimeout(this.holding);
    const end = () => {
      giveUp();
      setTimeout(() => touch.abort(), CLICK_FOLLOWS);
    };
    const strays = ({ clientX, clientY }: PointerEvent) => Math.hypot(clientX - down.clientX, clientY - down.clientY) > SLACK;
    addEventListener('pointermove', (move) => strays(move) && giveUp(), during);
    addEventListener('pointerdown', giveUp, during);
    // The next click is that of the new touch.
    addEventListener('pointerdown', ({ isPrimary }) => isPrimary && touch.abort(), during);
    addEventListener('pointerup', end, during);
    addEventListener('pointercancel', end, during);
    addEventListener('contextmenu', swallow, during);
    this.holding = setTimeout(() => {
      addEventListener('click', swallow, during);
      this.zone.run(() => this.longPress.emit(down));
    }, HOLD);
  }
}

function swallow(event: Event): void {
  event.preventDefault();
  event.stopPropagation();
}
