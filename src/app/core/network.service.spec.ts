import { TestBed } from '@angular/core/testing';
import { EventBus } from './event-bus';
import { NetworkMode, NetworkService, NetworkState } from './network.service';

describe('network state', () => {
  let network: NetworkService;
  const told: NetworkState[] = [];
  const connect = (connection?: { type?: string; effectiveType?: string }, onLine = true) => {
    vi.stubGlobal('navigator', { connection, onLine });
  };

  beforeEach(() => {
    vi.useFakeTimers();
    connect();
    told.length = 0;
    TestBed.inject(EventBus).on('network:changed', (changed) => changed === network && told.push(changed.state), told, true);
    network = TestBed.inject(NetworkService);
    vi.advanceTimersByTime(3000);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it.each([
    [{ type: 'wifi' }, NetworkState.Wifi, true],
    [{ type: 'ethernet' }, NetworkState.Wifi, true],
    [{ type: '4g' }, NetworkState.FOUR_G, true],
    [{ type: 'cellular', effectiveType: '3g' }, NetworkState.Mobile, false],
    [{ type: 'cellular' }, NetworkState.Mobile, false],
    [undefined, NetworkState.Other, true],
  ])('reads %o as state %i', (connection, state, isOnline) => {
    connect(connection);
    expect([network.getStates(), network.isOnline()]).toEqual([state, isOnline]);
  });

  it('tells a lost connection at once and a new one when it has settled', () => {
    told.length = 0;
    connect(undefined, false);
    window.dispatchEvent(new Event('offline'));
    expect(told).toEqual([NetworkState.None]);
    connect({ type: 'wifi' });
    window.dispatchEvent(new Event('online'));
    expect(told).toHaveLength(1);
    vi.advanceTimersByTime(3000);
    expect(told.at(-1)).toBe(NetworkState.Wifi);
  });

  it('follows the user before the connection', () => {
    connect({ type: 'wifi' });
    network.setNetwork(NetworkMode.Offline);
    expect(network.modeIsOnline()).toBe(false);
    network.togger();
    expect(network.useNetwork).toBe(NetworkMode.Online);
  });
});
