import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

interface CredentialStore {
  get(options: { key: string }): Promise<{ value: string | null }>;
  set(options: { key: string; value: string }): Promise<void>;
  remove(options: { key: string }): Promise<void>;
}

const keychain = registerPlugin<CredentialStore>('Credentials');

/**
 * Secrets that only this application may read: in the phone's keychain, and where there is none, in memory.
 * They must never reach the web storage, which is no safe place.
 */
@Injectable({ providedIn: 'root' })
export class Credentials {
  private readonly memory = new Map<string, string>();

  async get(key: string): Promise<string | null> {
    return this.safe ? (await keychain.get({ key })).value : (this.memory.get(key) ?? null);
  }

  async set(key: string, value: string): Promise<void> {
    if (this.safe) await keychain.set({ key, value });
    else this.memory.set(key, value);
  }

  async remove(key: string): Promise<void> {
    if (this.safe) await keychain.remove({ key });
    else this.memory.delete(key);
  }

  private get safe(): boolean {
    return Capacitor.isPluginAvailable('Credentials');
  }
}
