import { Injectable, NgZone, inject } from '@angular/core';
import { App } from '@capacitor/app';
import { Observable } from 'rxjs';

/** The application comes to the front and leaves it. */
@Injectable({ providedIn: 'root' })
export class AppState {
  private readonly zone = inject(NgZone);

  readonly resumed = new Observable<void>((observer) => {
    const listener = App.addListener('resume', () => this.zone.run(() => observer.next()));
    return () => void listener.then((handle) => handle.remove());
  });

  /** Calls `back` for the phone's back button, unless an open dialog takes it. */
  onBackButton(back: () => void): void {
    // The phone tells the page of its back button only while someone listens here.
    void App.addListener('backButton', () => undefined);
    document.addEventListener('ionBackButton', (event) => {
      (event as CustomEvent<{ register(priority: number, handler: () => void): void }>).detail.register(0, () => this.zone.run(back));
    });
  }

  leave(): void {
    void App.minimizeApp();
  }
}
