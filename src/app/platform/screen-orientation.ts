/** The web's own lock, which not every device knows and none grants outside the full screen. */
type LockableOrientation = ScreenOrientation & { lock?: (orientation: 'portrait') => Promise<void> };

export function lockPortrait(): void {
  void (screen.orientation as LockableOrientation | undefined)?.lock?.('portrait').catch(() => undefined);
}

export function unlockOrientation(): void {
  screen.orientation?.unlock();
}
