/*
 * Drives the HTTP layer against Angular's testing backend and a fake clock, so that timeouts and
 * pauses pass at once. What a caller would notice, answers, failures and error messages, is
 * collected in one list in order of arrival. Requests for a sign-in are caught from the event bus
 * as waiters, and a test plays the sign-in by setting a token and then releasing the waiter. After
 * each test the backend must hold no request that the test did not claim.
 */
import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CallOptions, CallStatus, Connection, SignInWaiter, TextResponse } from './connection';
import { EventBus } from './event-bus';
import { endSession } from './session';

const URL = 'https://station.example/api/v2/plans';

describe('connection', () => {
  let connection: Connection;
  let http: HttpTestingController;
  let seen: string[];
  let waiters: (SignInWaiter | null)[];

  const ask = (call?: CallOptions) =>
    connection.request(URL, { method: 'GET' }, call, '计划').subscribe({
      // The request takes itself off the running list before its answer is delivered, so the
      // number counts the others.
      next: ({ body }: TextResponse) => seen.push(`answer ${body}, ${Connection.loading.length} running`),
      error: (error: Error) => seen.push(error instanceof HttpErrorResponse ? `status ${error.status}` : error.name),
    });
  const token = ({ request }: TestRequest) => request.headers.getAll('Authorization');
  const refuse = (request: TestRequest, status: number) => request.flush('{"message":"no"}', { status, statusText: 'no' });

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    const bus = TestBed.inject(EventBus);
    // The handlers below must be the ones that react to these keys, or something else could answer
    // a waiter in the test's place.
    for (const key of ['auth', 'error'] as const) bus.un(key);
    bus.on('auth', (waiter) => waiters.push(waiter as SignInWaiter | null));
    bus.on('error', (datum) => seen.push((datum as { message: string }).message));
    connection = TestBed.inject(Connection);
    http = TestBed.inject(HttpTestingController);
    connection.setToken('old');
    // Token and running list are static and outlive the TestBed, so they are set back by hand.
    Connection.loading.length = 0;
    seen = [];
    waiters = [];
  });

  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  it('waits for a sign-in, unless the request needs none', () => {
    connection.setToken(null);
    // This request is never answered. It is the one still running when the second answer arrives.
    ask({ token: false });
    expect(token(http.expectOne(URL))).toBeNull();
    ask();
    http.expectNone(URL);
    connection.setToken('new');
    // The token has to be set before the waiter is released, because the header is built from the
    // current token at the moment of sending.
    waiters[0]!.next(true);
    const request = http.expectOne(URL);
    expect(token(request)).toEqual(['Bearer new']);
    request.flush('1');
    expect(seen).toEqual(['answer 1, 1 running']);
  });

  it('sends again what timed out, twice at most', () => {
    ask({ timeout: 1000 });
    http.expectOne(URL);
    vi.advanceTimersByTime(1000);
    expect(seen).toEqual(['第1次请求超时，5秒后重试……']);
    vi.advanceTimersByTime(5000);
    http.expectOne(URL);
    // One second until the second attempt times out and five of pause, so the third attempt is
    // already out afterwards.
    vi.advanceTimersByTime(6000);
    expect(seen[1]).toBe('第2次请求超时，5秒后重试……');
    http.expectOne(URL).flush('late');
    expect(seen[2]).toBe('answer late, 0 running');

    // A timeout of 0 falls back to 120000 ms. Three entries stand in the list by now, and each
    // attempt that times out adds one: two messages about a retry, then the final TimeoutError.
    ask({ timeout: 0 });
    for (let attempt = 0; attempt < 3; attempt++) {
      http.expectOne(URL);
      vi.advanceTimersByTime(119_999);
      expect(seen).toHaveLength(3 + attempt);
      vi.advanceTimersByTime(1);
      vi.advanceTimersByTime(5000);
    }
    expect(seen.at(-1)).toBe('TimeoutError');
  });

  it('never repeats by itself what must not be done twice, unless the server has refused it for want of a sign-in', () => {
    const create = () => connection.request(URL, { method: 'POST', once: true }).subscribe({ error: ({ name }: Error) => seen.push(name) });
    create();
    http.expectOne(URL);
    // 120 seconds for the timeout, and more than the pause of 5 after it. A repeated POST would be
    // open by now and make the next expectOne find two.
    vi.advanceTimersByTime(130_000);
    expect(seen).toEqual(['TimeoutError']);

    create();
    // A 401 is an answer, and it says that the request was refused. So the replay after the
    // sign-in ignores the once option.
    refuse(http.expectOne(URL), 401);
    waiters[0]!.next(true);
    http.expectOne(URL).flush('1');
    expect(seen).toEqual(['TimeoutError']);
  });

  // Status 0 means no connection: the caller gets the error, but no message goes over the bus.
  // With 500 the message from the body comes before the caller's error.
  it.each([
    [500, ['no', 'status 500']],
    [0, ['status 0']],
  ])('takes a failure with status %i as final', (status, expected) => {
    ask();
    const request = http.expectOne(URL);
    if (status) refuse(request, status);
    else request.error(new ProgressEvent('error'));
    vi.advanceTimersByTime(10_000);
    expect([seen, Connection.loading]).toEqual([expected, []]);
  });

  it('signs in again when the server no longer knows the token, and repeats the request with the new one', () => {
    ask();
    refuse(http.expectOne(URL), 401);
    connection.setToken('new');
    waiters[0]!.next(true);
    const replay = http.expectOne(URL);
    expect(token(replay)).toEqual(['Bearer new']);
    replay.flush('1');
    expect(seen).toEqual(['answer 1, 0 running']);
  });

  // The null is an autologin event without a waiter. It follows a second 401, not a 500.
  it.each([
    [401, [null]],
    [500, []],
  ])('asks for the sign-in page only when the repeated request is refused too: %i', (status, pages) => {
    ask();
    refuse(http.expectOne(URL), 401);
    waiters[0]!.next(true);
    refuse(http.expectOne(URL), status);
    expect(waiters.slice(1)).toEqual(pages);
    expect(seen.at(-1)).toBe(`status ${status}`);
  });

  it.each<[string, () => void]>([
    ['waits for its answer', () => undefined],
    ['waits for a new token', () => refuse(http.expectOne(URL), 401)],
    [
      'waits for its next attempt',
      () => {
        http.expectOne(URL);
        vi.advanceTimersByTime(1000);
      },
    ],
  ])('never sends under the name of another person what %s when they sign in', (_, begin) => {
    ask({ timeout: 1000 });
    begin();
    // Signing in runs outside the session because of token: false, so ending the session cuts off
    // the waiting GET but not this request itself.
    const signIn = connection.request(URL, { method: 'POST' }, { token: false }).subscribe(() => endSession());
    http.expectOne(({ method }) => method === 'POST').flush('1');
    connection.setToken('of another person');
    waiters[0]?.next(true);
    vi.advanceTimersByTime(10_000);
    // Cancelled requests stay in the backend's open list, so they are filtered out here. Matching
    // also claims them, which lets the final check pass.
    expect(http.match(({ method }) => method === 'GET').filter(({ cancelled }) => !cancelled)).toEqual([]);
    expect([seen.at(-1), signIn.closed, Connection.loading]).toEqual(['Error', true, []]);
  });

  it('lets an answer end the session in which it was asked for', () => {
    // The answer is delivered while its own session ends, and that must not turn into a failure
    // for the caller.
    connection.request(URL, { method: 'GET' }).subscribe({ next: () => endSession(), error: () => seen.push('failed') });
    http.expectOne(URL).flush('1');
    expect(seen).toEqual([]);
  });

  it('never starts a sign-in for the request that signs in', () => {
    ask({ token: false });
    refuse(http.expectOne(URL), 401);
    expect([waiters, seen]).toEqual([[], ['status 401']]);
  });

  it('tells a request of its own course', () => {
    const told: CallStatus[] = [];
    ask({ callback: (status) => told.push(status), id: 7 });
    http.expectOne(URL).flush('1');
    // The id goes with the loading status alone; the success status leaves it undefined.
    expect(told.map(({ status, id }) => [status, id])).toEqual([
      [0, 7],
      [1, undefined],
    ]);
  });
});
