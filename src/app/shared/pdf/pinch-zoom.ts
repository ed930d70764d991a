const LARGEST = 4;

const spread = ([one, other]: Touch[]): number => Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);

/** Lets two fingers widen a column within its scrolling area. What lies between them stays between them. */
export class PinchZoom {
  private zoom = 1;
  /** As the fingers were put down; `x` and `y` are shares of the column's size. */
  private grip?: { spread: number; zoom: number; x: number; y: number };

  /** @param released called when the fingers have let go */
  constructor(
    private readonly area: HTMLElement,
    private readonly column: HTMLElement,
    released: () => void,
    signal: AbortSignal,
  ) {
    const release = () => {
      if (!this.grip) return;
      this.grip = undefined;
      released();
    };
    area.addEventListener('touchstart', (event) => this.take([...event.touches]), { passive: true, signal });
    area.addEventListener('touchmove', (event) => this.follow(event), { passive: false, signal });
    area.addEventListener('touchend', release, { signal });
    area.addEventListener('touchcancel', release, { signal });
  }

  get isHeld(): boolean {
    return !!this.grip;
  }

  private take(fingers: Touch[]): void {
    if (fingers.length !== 2) return;
    const { x, y } = this.between(fingers);
    this.grip = { spread: spread(fingers) || 1, zoom: this.zoom, x: x / this.column.offsetWidth, y: y / this.column.offsetHeight };
  }

  private follow(event: TouchEvent): void {
    const { grip, column } = this;
    const fingers = [...event.touches];
    if (!grip || fingers.length !== 2) return;
    if (event.cancelable) event.preventDefault();
    this.zoom = Math.min(Math.max((grip.zoom * spread(fingers)) / grip.spread, 1), LARGEST);
    column.style.width = `${this.zoom * 100}%`;
    const { x, y } = this.between(fingers);
    this.area.scrollBy(grip.x * column.offsetWidth - x, grip.y * column.offsetHeight - y);
  }

  /** The place in the column between two fingers. */
  private between([one, other]: Touch[]): { x: number; y: number } {
    const { left, top } = this.column.getBoundingClientRect();
    return { x: (one.clientX + other.clientX) / 2 - left, y: (one.clientY + other.clientY) / 2 - top };
  }
}
