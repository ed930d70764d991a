import { Injectable, inject } from '@angular/core';
import { EventBus } from './event-bus';

/** Kind of connection. */
export const NetworkState = { None: 0, Wifi: 1, FOUR_G: 2, Mobile: 3, Other: 4 } as const;
export type NetworkState = (typeof NetworkState)[keyof typeof NetworkState];

/** How the user chose to work; `Network` follows the connection. */
export const NetworkMode = { Online: 0, Offline: 1, Network: 2 } as const;
export type NetworkMode = (typeof NetworkMode)[keyof typeof NetworkMode];

const MODES_ONLINE: readonly NetworkState[] = [NetworkState.Wifi, NetworkState.FOUR_G, NetworkState.Other];

/** What kind of connection the device has. Every change is told as "network:changed". */
@Injectable({ providedIn: 'root' })
export class NetworkService {
  readonly events = inject(EventBus);
  useNetwork: NetworkMode = NetworkMode.Network;
  state: NetworkState = NetworkState.Wifi;

  /** Reads the connection of this moment. */
  getStates(): NetworkState {
    return this.state;
  }

  isOnline(): boolean {
    return MODES_ONLINE.includes(this.state);
  }

  modeIsOnline(): boolean {
    return this.useNetwork === NetworkMode.Network ? this.isOnline() : this.useNetwork === NetworkMode.Online;
  }

  setNetwork(mode: NetworkMode): void {
    this.useNetwork = mode;
    this.events.emit('network:changed', this);
  }

  togger(): void {
    this.setNetwork(this.modeIsOnline() ? NetworkMode.Offline : NetworkMode.Online);
  }
}
