import { Capacitor } from '@capacitor/core';
import { Network } from '@capacitor/network';
import { Observable, fromEvent, map, merge } from 'rxjs';

/** What a browser may know of its connection. */
interface PageConnection {
  type?: string;
  /** What the connection is as good as. */
  effectiveType?: string;
}

/** The device's connection to the network. */
export class NetworkInformation {
  /** true when a connection comes up or changes, false when it is lost. */
  readonly changes: Observable<boolean> = Capacitor.isNativePlatform()
    ? new Observable((observer) => {
        const listener = Network.addListener('networkStatusChange', ({ connected, connectionType }) => {
          this.reported = connectionType;
          observer.next(connected);
        });
        return () => void listener.then((handle) => handle.remove());
      })
    : merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(map(({ type }) => type === 'online'));

  /** The phone's own word, where there is a phone. */
  private reported?: string;

  constructor() {
    if (Capacitor.isNativePlatform()) void Network.getStatus().then(({ connectionType }) => (this.reported = connectionType));
  }

  /** "wifi", "ethernet", "2g", "3g", "4g", "cellular", "none" or another word; missing where nothing tells it. */
  get type(): string | undefined {
    if (!navigator.onLine) return 'none';
    const { connection } = navigator as { connection?: PageConnection };
    const type = this.reported ?? connection?.type;
    // Phones don't tell the generations of mobile networks apart. What the page measures does, where it can.
    return type === 'cellular' ? (connection?.effectiveType?.replace('slow-', '') ?? type) : type;
  }
}
