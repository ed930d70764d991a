import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

export interface VpnAccount {
  /** Host name of the gateway. */
  ip: string;
  port: number;
  user: string;
  password: string;
}

const client = registerPlugin<{ connect(account: VpnAccount): Promise<void> }>('Vpn');

/** The phone's way into the station's private network. */
@Injectable({ providedIn: 'root' })
export class Vpn {
  get available(): boolean {
    return Capacitor.isPluginAvailable('Vpn');
  }

  /** May also never answer. */
  connect(account: VpnAccount): Promise<void> {
    return client.connect(account);
  }
}
