/** The web's own lock, which not every device knows and none grants outside the full screen. */
interface LockableOrientation {
  lock?: (orientation: 'portrait') => Promise<void>;
  unlock?: () => void;
}

const orientation = () => screen.orientation as LockableOrientation | undefined;

export function lockPortrait(): void {
  void orientation()
    ?.lock?.('portrait')
    .catch(() => undefined);
}

export function unlockOrientation(): void {
  orientation()?.unlock?.();
}
