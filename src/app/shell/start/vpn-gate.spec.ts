/*
 * Tests `VpnGate` on a fake clock, with a `Vpn` whose answer each case chooses. Requests go
 * through the hook the gate leaves in the configuration. Toasts and requests are noted in one list
 * with their time, so the expectations cover both order and delay.
 */
import { TestBed } from '@angular/core/testing';
import { defer, of } from 'rxjs';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import { ConfigModule } from '@core/start-up';
import { Vpn } from '@platform/vpn';
import { VpnGate } from './vpn-gate';

describe('VPN gate', () => {
  let connect: ReturnType<typeof vi.fn<(account: unknown) => Promise<void>>>;
  let seen: string[];
  let start: number;

  // Returns a function, so the timer starts when the gate calls `connect`, not when the test is
  // set up.
  const after =
    (ms: number, fails = false) =>
    () =>
      new Promise<void>((resolve, reject) => setTimeout(() => (fails ? reject(new Error('refused')) : resolve()), ms));

  // The configuration is set before the gate listens. With the identity `kmyp` the gate connects
  // with `vpn`, while the case using `other` expects `testVpn`.
  function open(answer: () => Promise<void>, available = true, identity = 'kmyp') {
    ConfigModule.forRoot({ identity }, { vpn: 'account', testVpn: 'test account' });
    connect = vi.fn(answer);
    TestBed.configureTestingModule({ providers: [{ provide: Vpn, useValue: { available, connect } }] });
    TestBed.inject(EventBus).on('message:toast', ({ message }) => note(message), seen, true);
    TestBed.inject(VpnGate).listen();
  }

  const note = (what: string) => seen.push(`${performance.now() - start} ${what}`);
  /** A server operation passes the gate when it is called. */
  function send(name: string) {
    const hook = CoreService.config.get<(request: unknown) => ReturnType<typeof of>>('network:request');
    // `defer` notes the name on subscription, so the recorded time is when the gate lets the
    // request through, not when it was handed over.
    hook(defer(() => of(note(name)))).subscribe();
  }

  beforeEach(() => {
    // The fake clock comes first, so that `start` and the later times are read from the same
    // clock.
    vi.useFakeTimers();
    seen = [];
    start = performance.now();
  });

  afterEach(() => {
    for (const key of ['network:request', 'message:toast'] as const) CoreService.events.un(key);
    vi.useRealTimers();
  });

  it('lets everything pass at once without a VPN client', () => {
    open(after(0), false);
    send('a');
    expect(seen).toEqual(['0 a']);
  });

  it('holds all requests until the VPN stands, and connects once a run', async () => {
    open(after(1000));
    for (const name of ['a', 'b', 'c']) send(name);
    await vi.advanceTimersByTimeAsync(5000);
    send('d');
    // One attempt serves all three requests, which leave at 1000 when it succeeds. The success
    // toast is expected 4000 ms later, and `d` passes without another connection.
    expect(seen).toEqual(['0 正在连接VPN', '1000 a', '1000 b', '1000 c', '5000 VPN连接成功', '5000 d']);
    expect(connect.mock.calls).toEqual([['account']]);
  });

  it('waits three seconds for a VPN that never answers', async () => {
    open(() => new Promise(() => undefined));
    for (const name of ['a', 'b', 'c']) send(name);
    await vi.advanceTimersByTimeAsync(5000);
    send('d');
    await vi.advanceTimersByTimeAsync(60_000);
    // The limit of 3000 ms is waited for once: `d` leaves at 5000, the moment it is sent. Another
    // minute adds no toast.
    expect(seen).toEqual(['0 正在连接VPN', '3000 a', '3000 b', '3000 c', '5000 d']);
  });

  it('sends without a VPN that refuses, and tries again with the next request', async () => {
    open(after(500, true), true, 'other');
    send('a');
    await vi.advanceTimersByTimeAsync(4500);
    send('b');
    expect(seen).toEqual(['0 正在连接VPN', '500 a', '4500 VPN连接失败', '4500 正在连接VPN']);
    await vi.advanceTimersByTimeAsync(500);
    expect(seen.at(-1)).toBe('5000 b');
    // Unlike a success, a refusal is not kept: `b` causes a second attempt and waits its 500 ms,
    // from 4500 to 5000.
    expect(connect.mock.calls).toEqual([['test account'], ['test account']]);
  });
});
