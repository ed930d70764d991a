/*
 * Runs uploads against a fake XMLHttpRequest on a fake clock, so neither a network nor real
 * waiting is involved. A fresh upload starts before each test, and the text or error message it
 * settles with lands in one list. The tests then play the server's part through the last request
 * made.
 */
import { FileTransfer } from './file-transfer';

/** A request whose course the test decides. */
class FakeRequest {
  static last: FakeRequest;
  readonly upload: { onprogress?: () => void } = {};
  readonly open = vi.fn();
  readonly setRequestHeader = vi.fn();
  readonly send = vi.fn();
  readonly abort = vi.fn();
  /**
   * Empty, so that the message of a refused transfer trims down to the bare status, as in "500".
   */
  readonly statusText = '';
  onload!: () => void;
  onerror!: () => void;
  status = 0;
  responseText = '';
  private type = '';

  constructor() {
    FakeRequest.last = this;
  }

  getResponseHeader(): string {
    return this.type;
  }

  answer(status: number, text: string, type = 'application/json'): void {
    // These must be in place first: `onload` reads status and type at once to choose between
    // result and error.
    Object.assign(this, { status, type, responseText: text });
    this.onload();
  }
}

describe('transfer of a file', () => {
  let ended: string[];

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('XMLHttpRequest', FakeRequest);
    ended = [];
    FileTransfer.upload('https://station.example/files', new FormData(), { Authorization: 'T' }).then(
      (text) => ended.push(text),
      (error: Error) => ended.push(error.message),
    );
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it.each<[string, () => void, string]>([
    ['the answer of the server', () => FakeRequest.last.answer(200, '{"id":1}'), '{"id":1}'],
    ['a failure of the server', () => FakeRequest.last.answer(500, ''), '500'],
    [
      'the page of a gateway, which is no answer',
      () => FakeRequest.last.answer(200, '<html>', 'text/html; charset=utf-8'),
      '网络需要登录或认证',
    ],
    ['no connection', () => FakeRequest.last.onerror(), '无法连接服务器'],
  ])('ends with %s', async (_, happen, expected) => {
    happen();
    // Moves no time, but lets the pending promise callbacks run that fill `ended`.
    await vi.advanceTimersByTimeAsync(0);
    expect(ended).toEqual([expected]);
  });

  it('may take its time as long as something moves', async () => {
    // Ten minutes pass in steps of 60 seconds, half the silence allowed, and each progress event
    // starts the 120 seconds anew.
    for (let minute = 0; minute < 10; minute++) {
      await vi.advanceTimersByTimeAsync(60_000);
      FakeRequest.last.upload.onprogress!();
    }
    expect(ended).toEqual([]);
    await vi.advanceTimersByTimeAsync(120_000);
    expect(ended).toEqual(['连接中断，文件传输超时']);
    expect(FakeRequest.last.abort).toHaveBeenCalled();
  });
});
