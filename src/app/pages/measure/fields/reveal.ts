/** By then the keyboard has taken its room. */
const SETTLED = 100;

/** Scrolls what is about to be typed into above the keyboard, unless it stands there. */
export function revealSoon(element: () => Element | null): void {
  setTimeout(() => element()?.scrollIntoView({ block: 'nearest', behavior: 'smooth' }), SETTLED);
}
