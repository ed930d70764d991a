import { Injectable, inject } from '@angular/core';
import { ReplaySubject, switchMap } from 'rxjs';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import type { RequestPassage } from '@core/events';
import { toast, toastFailure } from '@core/messages';
import { Vpn, type VpnAccount } from '@platform/vpn';

/** A connection that stands is not made again for as long as a run can last. */
const HOLDS_FOR = 1_200_000_000;
/** No request waits longer for the VPN. */
const PATIENCE = 3000;
/** By then the message about the attempt has gone. */
const OUTCOME_AFTER = 4000;

/** Holds the requests back until the VPN stands. Without a VPN client, or without its answer, they go out as they are. */
@Injectable({ providedIn: 'root' })
export class VpnGate {
  private readonly vpn = inject(Vpn);
  private readonly events = inject(EventBus);
  private waiting: (() => void)[] = [];
  private connecting = false;
  private lastAttempt: number | null = null;

  listen(): void {
    this.events.on('network:request', (passage) => this.hold(passage), this, true);
  }

  private hold(passage: RequestPassage): void {
    const released = new ReplaySubject<void>(1);
    passage.result = released.pipe(switchMap(() => passage.request));
    this.waiting.push(() => {
      released.next();
      released.complete();
    });
    if (this.connecting) return;
    this.connecting = true;
    if (this.isDue() && this.vpn.available) this.connect();
    else this.open();
  }

  private isDue(): boolean {
    return this.lastAttempt === null || performance.now() - this.lastAttempt > HOLDS_FOR;
  }

  private connect(): void {
    this.lastAttempt = performance.now();
    const patience = setTimeout(() => this.open(), PATIENCE);
    const end = (tell: () => void) => {
      clearTimeout(patience);
      setTimeout(tell, OUTCOME_AFTER);
      this.open();
    };
    toast('正在连接VPN');
    this.vpn.connect(CoreService.config.get<VpnAccount>(CoreService.identity === 'kmyp' ? 'vpn' : 'testVpn')).then(
      () => end(() => toast('VPN连接成功')),
      () => {
        this.lastAttempt = null;
        end(() => toastFailure('VPN连接失败'));
      },
    );
  }

  private open(): void {
    for (let release = this.waiting.shift(); release; release = this.waiting.shift()) release();
    this.connecting = false;
  }
}
