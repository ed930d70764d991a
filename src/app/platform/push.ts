import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

interface PushPlugin {
  init(): Promise<void>;
  getRegistrationID(): Promise<{ id: string }>;
  /** Rejects with a `code`. */
  setAlias(options: { sequence: number; alias: string }): Promise<{ alias: string }>;
  /** Rejects with a `code`. */
  setTags(options: { sequence: number; tags: string[] }): Promise<{ tags: string[] }>;
  setBadge(options: { badge: number }): Promise<void>;
  setApplicationIconBadgeNumber(options: { badge: number }): Promise<void>;
  getApplicationIconBadgeNumber(): Promise<{ badge: number }>;
  /** `state` is 0 once the client runs and takes an alias. */
  isPushStopped(): Promise<{ state: number }>;
}

const client = registerPlugin<PushPlugin>('JPush');

/** The JPush client of the phone. Its notifications arrive as events of the document. */
@Injectable({ providedIn: 'root' })
export class PushClient {
  readonly plugin = client;

  get available(): boolean {
    return Capacitor.isPluginAvailable('JPush');
  }

  get isPlatformIOS(): boolean {
    return Capacitor.getPlatform() === 'ios';
  }
}
