import { Injectable, inject } from '@angular/core';
import { NetworkInformation } from '@platform/network-information';
import { EventBus } from './event-bus';

/** Kind of connection. */
export const NetworkState = { None: 0, Wifi: 1, FOUR_G: 2, Mobile: 3, Other: 4 } as const;
export type NetworkState = (typeof NetworkState)[keyof typeof NetworkState];

/** How the user chose to work; `Network` follows the connection. */
export const NetworkMode = { Online: 0, Offline: 1, Network: 2 } as const;
export type NetworkMode = (typeof NetworkMode)[keyof typeof NetworkMode];

const STATES: Readonly<Record<string, NetworkState | undefined>> = {
  none: NetworkState.None,
  wifi: NetworkState.Wifi,
  ethernet: NetworkState.Wifi,
  '4g': NetworkState.FOUR_G,
  '2g': NetworkState.Mobile,
  '3g': NetworkState.Mobile,
  cellular: NetworkState.Mobile,
};

/** Until a new connection can be told. */
const SETTLING = 3000;

/** What kind of connection the device has. Every change is told as "network:changed". */
@Injectable({ providedIn: 'root' })
export class NetworkService {
  readonly events = inject(EventBus);
  readonly network = new NetworkInformation();
  useNetwork: NetworkMode = NetworkMode.Network;
  state: NetworkState = NetworkState.Wifi;

  constructor() {
    this.network.changes.subscribe((connected) => {
      if (!connected) {
        this.state = NetworkState.None;
        this.tell();
      }
      this.check();
    });
    this.check();
  }

  /** Reads the connection of this moment. */
  getStates(): NetworkState {
    this.state = STATES[this.network.type ?? ''] ?? NetworkState.Other;
    return this.state;
  }

  /** Reads and tells the connection once it has settled. */
  check(): void {
    setTimeout(() => {
      this.getStates();
      this.tell();
    }, SETTLING);
  }

  /** A mobile network of an older generation counts as none. */
  isOnline(): boolean {
    return this.state !== NetworkState.None && this.state !== NetworkState.Mobile;
  }

  modeIsOnline(): boolean {
    return this.useNetwork === NetworkMode.Network ? this.isOnline() : this.useNetwork === NetworkMode.Online;
  }

  setNetwork(mode: NetworkMode): void {
    this.useNetwork = mode;
    this.tell();
  }

  togger(): void {
    this.setNetwork(this.modeIsOnline() ? NetworkMode.Offline : NetworkMode.Online);
  }

  private tell(): void {
    this.events.emit('network:changed', this);
  }
}
