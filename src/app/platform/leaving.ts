import { App } from '@capacitor/app';

/** Calls `save` whenever this may be the last moment: the page is hidden or left, or the phone puts the application aside. */
export function whenLeaving(save: () => void): void {
  document.addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && save());
  window.addEventListener('pagehide', save);
  void App.addListener('pause', save);
}
