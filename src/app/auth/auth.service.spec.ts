/*
 * Tests signing in, signing out and loading the profile with a real `AuthService` over stubbed
 * server clients. The stubs read `answer` and `profile` at the time of each call, so a test can
 * change the server's reply midway. Events on the shared bus drive the automatic sign-in, and
 * `sentToPage` and `attempts` record what came of it. Timers are faked, so nothing moves on until
 * a test calls `settle`.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NEVER, Observable, Subject, of, throwError } from 'rxjs';
import { EnterprisesApi } from '@api/clients/enterprises.api';
import { RigthApi } from '@api/clients/rigth.api';
import { SecurityApi } from '@api/clients/security.api';
import type { UserProfile } from '@api/records/user.record';
import { Connection, type SignInWaiter } from '@core/connection';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import { withinSession } from '@core/session';
import { ConfigModule } from '@core/start-up';
import { Credentials } from '@platform/credentials';
import { AuthService } from './auth.service';
import { SignIn } from './sign-in';

const LG: UserProfile = { id: 1001, userName: 'lg', enterprises: [{ id: 'QXBUR07', name: '监督站', type: 8, role: 1 }] };
/**
 * Differs from the first user only in id and login name, so nothing else can tell the two apart.
 */
const WG: UserProfile = { ...LG, id: 1002, userName: 'wg' };
const refusal = (status: number) => throwError(() => new HttpErrorResponse({ status }));
const record = (username: string) => ({ username, password: 'secret', grant_type: 'rsaup' }) as const;

describe('sign-in', () => {
  let auth: AuthService;
  let answer: Observable<string>;
  let profile: Observable<UserProfile | null>;
  let attempts: string[];
  /** Who was sent to the sign-in page. */
  let sentToPage: (SignInWaiter | null)[];

  const waiter = () => ({ next: vi.fn(), error: vi.fn(), complete: vi.fn() });
  /** Much of the code is fetched when it is first needed. */
  async function settle(time = 0): Promise<void> {
    // The first step fires the timers that are due, the second waits for code being imported, and
    // the last runs what those imports have set going.
    await vi.advanceTimersByTimeAsync(time);
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(0);
  }

  beforeEach(() => {
    // Must come before anything starts a timer, or the delayed renewal of the profile would run on
    // the real clock.
    vi.useFakeTimers();
    ConfigModule.forRoot({ enterpriseId: 'QXBUR07' });
    attempts = [];
    sentToPage = [];
    answer = of('new token');
    profile = of(LG);
    TestBed.configureTestingModule({
      providers: [
        { provide: Connection, useValue: { setToken: (token: string | null) => (Connection.token = token) } },
        { provide: SignIn, useValue: { token: ({ username }: { username: string }) => (attempts.push(username), answer) } },
        { provide: SecurityApi, useValue: { profile: () => profile } },
        { provide: EnterprisesApi, useValue: { queryMemberAllTeam: () => of([]), teams: () => of([]) } },
        { provide: RigthApi, useValue: { queryRigth: () => of([]) } },
      ],
    });
    const events = TestBed.inject(EventBus);
    // Creating the service registers its listeners for `auth:token` and `auth:autologin`; without
    // it the events emitted in the tests would go unanswered.
    auth = TestBed.inject(AuthService);
    events.on('auth:loginpage', (one) => sentToPage.push(one));
  });

  afterEach(() => {
    for (const key of ['auth:token', 'auth:autologin', 'auth:loginpage', 'auth:logined'] as const) CoreService.events.un(key);
    // Undefined rather than null: undefined means that no profile has been seen in this run, while
    // null means signed out and would make the next login count as another person's.
    AuthService.user = undefined;
    Connection.token = null;
    localStorage.clear();
    vi.useRealTimers();
  });

  it('keeps the token and the person, but the password nowhere that others can read', async () => {
    const told: unknown[] = [];
    CoreService.events.on('auth:logined', (datum) => told.push(datum), told);
    auth.login(record('lg')).subscribe();
    await settle();
    auth.profile().subscribe();
    await settle();
    expect([Connection.token, localStorage.getItem('token'), auth.current()?.userName]).toEqual(['new token', 'new token', 'lg']);
    // Covers both places that others can read: the whole local storage and everything sent with
    // the login event.
    expect(JSON.stringify({ ...localStorage }) + JSON.stringify(told)).not.toContain('secret');
    expect(told).toEqual([{ username: 'lg' }]);
  });

  it('signs in once with the kept record for all requests that need it', async () => {
    await TestBed.inject(Credentials).set('user', JSON.stringify(record('lg')));
    const waiters = [waiter(), waiter()];
    // Both events are emitted before anything settles, so the second waiter joins the sign-in that
    // the first one started.
    for (const one of waiters) CoreService.events.emit('auth:autologin', one);
    await settle();
    expect(attempts).toEqual(['lg']);
    for (const one of waiters) expect(one.next).toHaveBeenCalledWith('new token');
    expect(sentToPage).toEqual([]);
  });

  it.each([
    [401, 'forgets', 1],
    [503, 'keeps', 2],
  ])('sends everyone to the sign-in page after a %i, and %s the kept record', async (status, _, tries) => {
    await TestBed.inject(Credentials).set('user', JSON.stringify(record('lg')));
    answer = refusal(status);
    const waiters = [waiter(), waiter()];
    for (const one of waiters) {
      CoreService.events.emit('auth:autologin', one);
      // Settling inside the loop ends one automatic sign-in before the next begins, so the waiters
      // don't share an attempt. After a 401 the record is gone and the second waiter fails without
      // asking the server, which leaves 1 attempt; after a 503 it is still there, which makes 2.
      await settle();
    }
    expect(sentToPage).toEqual(waiters);
    expect(attempts).toHaveLength(tries);
  });

  it('knows the user of the last run at once, and their new rights as soon as the server tells', async () => {
    localStorage.setItem('profile', JSON.stringify({ ...LG, displayName: 'old' }));
    const names: unknown[] = [];
    auth.profile().subscribe();
    auth.currentUser.subscribe((user) => names.push(user?.displayName));
    // Set after the stored profile was applied but before the renewal, which waits 300 ms; the
    // 1000 ms below take the clock past it.
    profile = of({ ...LG, displayName: 'new' });
    await settle(1000);
    expect(names).toEqual(['old', 'new']);
    expect(localStorage.getItem('profile')).toContain('new');
  });

  it('takes an empty profile for a failure and stores nothing', async () => {
    // The loader throws on a null profile, so the steps that store and apply it are never reached.
    profile = of(null);
    const failed = vi.fn();
    auth.profile().subscribe({ error: failed });
    await settle();
    expect(failed).toHaveBeenCalled();
    expect([localStorage.getItem('profile'), auth.current()]).toEqual([null, null]);
  });

  it.each<[string, () => unknown]>([
    ['profile', () => auth.profile().subscribe()],
    ['renewed person', () => auth.remoteProfile()],
  ])('drops a %s that arrives after its user has signed out', async (_, ask) => {
    // The subject holds the answer back until after the sign-out, which raises the session number;
    // the service then drops the answer because it was asked for under the old number.
    const late = new Subject<UserProfile>();
    profile = late;
    ask();
    await settle();
    auth.signOut();
    late.next(LG);
    late.complete();
    await settle();
    expect([localStorage.getItem('profile'), auth.current(), sentToPage]).toEqual([null, null, [null]]);
  });

  it.each([
    ['the same person goes on in', 'lg', 0, 'lg'],
    ['another person begins', 'wg', 1, undefined],
  ])('%s the session', async (_, account, session, user) => {
    auth.profile().subscribe();
    await settle();
    const broken = vi.fn();
    // A stream that never ends by itself, so an error can only come from the session being ended.
    withinSession(NEVER).subscribe({ error: broken });
    profile = of(WG);
    auth.login(record(account)).subscribe();
    await settle();
    // The session number also serves as the expected count of broken streams: 0 when the same
    // account signs in again, 1 when another does. Login itself loads no profile, so after the
    // change there is no current user yet.
    expect([auth.session, auth.current()?.userName, broken.mock.calls.length]).toEqual([session, user, session]);
  });
});
