/*
 * Checks how `ScreenEvents` turns bus events into toasts and dialogs, with `Overlays` replaced by
 * mocks that stay open until `close` is called. Ordinary messages are dropped while a toast shows,
 * whereas failures queue behind it.
 */
import { TestBed } from '@angular/core/testing';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import { SAVE_FAILED, toast, toastFailure } from '@core/messages';
import { Overlays } from '@core/overlays';
import { ScreenEvents } from './screen-events';

describe('messages on the screen', () => {
  /** Ends what is shown at this moment. */
  let close: () => void;
  // Each call gives a new pending promise and points `close` at it, so `close` ends the overlay
  // opened last.
  const open = () => new Promise<void>((resolve) => (close = resolve));
  const showToast = vi.fn(open);
  const tellTaskError = vi.fn(open);

  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: { showToast, tellTaskError } }] });
    TestBed.inject(EventBus);
    TestBed.inject(ScreenEvents).listen();
  });

  afterEach(() => {
    for (const key of ['error:request', 'message:toast', 'task:run:error', 'version:update'] as const) CoreService.events.un(key);
  });

  it('come one at a time, whether above or below', async () => {
    toast('first');
    CoreService.events.emit('error:request:timeout', { message: 'dropped' });
    await vi.dynamicImportSettled();
    await vi.waitFor(() => expect(showToast.mock.calls).toEqual([['first', 'bottom']]));
    close();
    // The queue empties shortly after `close`, not within it, so the event is sent repeatedly
    // until one is accepted. That one then occupies the queue and further copies are dropped,
    // which keeps the total at two calls.
    await vi.waitFor(() => {
      CoreService.events.emit('error:request:timeout', { message: 'later' });
      expect(showToast).toHaveBeenLastCalledWith('later', 'top');
    });
    expect(showToast).toHaveBeenCalledTimes(2);
  });

  it('never hide a failure: each is told once, when its turn has come', async () => {
    toast('同步完成');
    toastFailure(SAVE_FAILED);
    toast('定位成功');
    // The second `SAVE_FAILED` is dropped because the same text already waits. Of the six messages
    // four remain: the first toast and three different failures.
    for (const message of ['发生错误', SAVE_FAILED, '统计服务暂不可用']) toastFailure(message);
    await vi.dynamicImportSettled();
    for (const [turn, message] of ['同步完成', SAVE_FAILED, '发生错误', '统计服务暂不可用'].entries()) {
      // Comparing everything from `turn` onwards also proves that the next message has not
      // appeared before this one is closed.
      await vi.waitFor(() => expect(showToast.mock.calls.slice(turn)).toEqual([[message, 'bottom']]));
      close();
    }
    await vi.waitFor(() => {
      toast('later');
      expect(showToast.mock.calls.slice(4)).toEqual([['later', 'bottom']]);
    });
  });

  it('end a run of tasks once the user has seen its failure', async () => {
    const failure = { error: 'no network', callbacked: false, callback: vi.fn() };
    CoreService.events.emit('task:run:error', failure);
    // Checked right after the event, without waiting: the mark must be set before the handler
    // first pauses to load the overlays.
    expect(failure.callbacked).toBe(true);
    await vi.dynamicImportSettled();
    await vi.waitFor(() => expect(tellTaskError).toHaveBeenCalledWith('no network'));
    expect(failure.callback).not.toHaveBeenCalled();
    close();
    await vi.waitFor(() => expect(failure.callback.mock.calls).toEqual([[true]]));
  });
});
