import { TestBed } from '@angular/core/testing';
import { forkJoin } from 'rxjs';
import { PushClient } from '@platform/push';
import { EventBus } from './event-bus';
import { PushService } from './push.service';

describe('push messages', () => {
  const plugin = {
    init: vi.fn(async () => undefined),
    getRegistrationID: async () => ({ id: 'device' }),
    setAlias: vi.fn(async (options: { alias: string }) => ({ alias: options.alias })),
    setTags: vi.fn(async (options: { tags: string[] }) => ({ tags: options.tags })),
    isPushStopped: async () => ({ state: 0 }),
  };

  function service(available: boolean): PushService {
    TestBed.configureTestingModule({ providers: [{ provide: PushClient, useValue: { plugin, available } }] });
    return TestBed.inject(PushService);
  }

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
  });

  afterEach(() => vi.useRealTimers());

  it('answers with nothing where there is no client', () => {
    const push = service(false);
    const answered = vi.fn();
    const registered = vi.fn();
    forkJoin([push.init(registered), push.isPushStopped(), push.setAlias(1, 7)]).subscribe(answered);
    expect(answered).toHaveBeenCalledWith([undefined, undefined, undefined]);
    expect(registered).not.toHaveBeenCalled();
    expect(() => push.isIos()).toThrow();
  });

  it('sends an alias as text and tags as a list', async () => {
    const push = service(true);
    const answered = vi.fn();
    forkJoin([push.setAlias(1, 1001), push.setTags(2, 'one'), push.isPushStopped()]).subscribe(answered);
    await vi.advanceTimersByTimeAsync(0);
    expect(answered).toHaveBeenCalledWith(['1001', ['one'], true]);
    expect(plugin.setAlias).toHaveBeenCalledWith({ sequence: 1, alias: '1001' });
  });

  it('tries an alias three times, five seconds apart, and fails with the last code', async () => {
    const failed = vi.fn();
    for (const code of [6001, 6002, 6003]) plugin.setAlias.mockRejectedValueOnce({ code });
    service(true).setAlias(1, 'x').subscribe({ error: failed });
    await vi.advanceTimersByTimeAsync(9999);
    expect([plugin.setAlias.mock.calls.length, failed.mock.calls.length]).toEqual([2, 0]);
    await vi.advanceTimersByTimeAsync(1);
    expect(failed).toHaveBeenCalledWith(6003);
  });

  it('announces a notification once, however often it was started', async () => {
    const push = service(true);
    const registered = vi.fn();
    const heard = vi.fn();
    TestBed.inject(EventBus).on('jpush:onOpenNotification', heard, heard, true);
    push.init().subscribe();
    push.init(registered).subscribe();
    await vi.advanceTimersByTimeAsync(0);
    document.dispatchEvent(new Event('jpush.openNotification'));
    expect(heard).toHaveBeenCalledTimes(1);
    expect(registered).toHaveBeenCalledWith('device');
  });
});
