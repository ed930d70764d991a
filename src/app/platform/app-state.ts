import { Injectable, NgZone, inject } from '@angular/core';
import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Observable } from 'rxjs';
import { leaveSite, takeOverBack } from './browser-history';

type BackButtonEvent = CustomEvent<{ register(priority: number, handler: () => void): void }>;

/** Those that the back button does not close would let it through to the page below. */
const OPEN_DIALOG = ':is(ion-alert, ion-loading):not(.overlay-hidden)';

/** The application comes to the front and leaves it. */
@Injectable({ providedIn: 'root' })
export class AppState {
  private readonly zone = inject(NgZone);

  readonly resumed = new Observable<void>((observer) => {
    const listener = App.addListener('resume', () => this.zone.run(() => observer.next()));
    return () => void listener.then((handle) => handle.remove());
  });

  listenForBack(): void {
    if (!Capacitor.isNativePlatform()) takeOverBack();
  }

  /**
   * Calls `back` for the phone's back button and the browser's Back, unless an open dialog or someone of a higher priority takes it.
   * Gives the function that ends this.
   * @param applies says at each press whether it is for `back` at all
   */
  onBackButton(back: () => void, priority = 0, applies = () => true): () => void {
    // The phone tells the page of its back button only while someone listens here.
    const listener = Capacitor.isNativePlatform() ? App.addListener('backButton', () => undefined) : undefined;
    const register = (event: Event) => {
      if (!document.querySelector(OPEN_DIALOG) && applies())
        (event as BackButtonEvent).detail.register(priority, () => this.zone.run(back));
    };
    document.addEventListener('ionBackButton', register);
    return () => {
      document.removeEventListener('ionBackButton', register);
      void listener?.then((handle) => handle.remove());
    };
  }

  leave(): void {
    if (Capacitor.isNativePlatform()) void App.minimizeApp();
    else leaveSite();
  }
}
