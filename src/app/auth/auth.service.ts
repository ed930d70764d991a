import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  catchError,
  defer,
  filter,
  finalize,
  from,
  map,
  of,
  share,
  switchMap,
  tap,
  throwError,
  timer,
} from 'rxjs';
import type { PasswordChange, UserProfile } from '@api/records/user.record';
import { Connection, type SignInWaiter, statusOf } from '@core/connection';
import { CoreService } from '@core/core.service';
import { errorText } from '@core/values/error-text';
import { later } from '@core/later';
import { PushService } from '@core/push.service';
import { endSession } from '@core/session';
import { STATION } from '@core/values/region-enterprise';
import { Credentials } from '@platform/credentials';
import type { ProfileLoader } from './profile-loader';
import { isAccountOf, isAdministrator, roleTypeOf, sessionUserOf } from './profile-rules';
import type { LoginCredentials } from './sign-in';

/** Open to everybody who is in no team. */
const WITHOUT_TEAM = 8;
/** The known user's first page comes first. */
const RENEW_AFTER = 300;
const REFUSALS: readonly (number | null)[] = [400, 401, 403];

/** Who is signed in, what they may do, and how requests get their token. */
@Injectable({ providedIn: 'root' })
export class AuthService {
  /** null once somebody has signed out; unset until the first profile of the run. */
  static user?: UserProfile | null;

  /** Tells the present user at once, and each later one; null after a sign-out. */
  readonly currentUser = new BehaviorSubject<UserProfile | null>(null);
  /** Changes when one person's work ends: nothing that began in one session may go on in another. */
  session = 0;

  private readonly core = inject(CoreService);
  private readonly connection = inject(Connection);
  private readonly push = inject(PushService);
  private readonly credentials = inject(Credentials);
  private readonly signIn = later(() => import('./sign-in').then((code) => code.SignIn));
  private readonly loader = later(() => import('./profile-loader').then((code) => code.ProfileLoader));
  private readonly security = later(() => import('@api/clients/security.api').then((code) => code.SecurityApi));
  /** One for all requests that find themselves signed out at the same time. */
  private automaticLogin: Observable<string> | null = null;

  constructor() {
    this.core.events.on('auth:token', (waiter) => this.giveToken(waiter), this, true);
    this.core.events.on('auth:autologin', (waiter) => this.loginAgain(waiter), this, true);
  }

  login(credentials: LoginCredentials): Observable<string> {
    return this.signIn.pipe(
      switchMap((signIn) => signIn.token(credentials)),
      tap({ next: (token) => this.begin(token, credentials), complete: () => this.tellLogin(credentials) }),
    );
  }

  token(): Observable<string | null> {
    return defer(() => {
      if (!Connection.token) this.connection.setToken(localStorage.getItem('token'));
      return of(Connection.token);
    });
  }

  /** A known user is there at once, while the server is asked for what may have changed. */
  profile(): Observable<UserProfile> {
    const stored = readProfile();
    if (!stored) return this.profile_online();
    this.apply(stored);
    timer(RENEW_AFTER)
      .pipe(switchMap(() => this.profile_online()))
      .subscribe({ error: (error: unknown) => console.warn('The profile could not be renewed', errorText(error)) });
    return of(stored);
  }

  profile_online(): Observable<UserProfile> {
    return this.fromServer((loader) => loader.load()).pipe(
      tap((profile) => this.keep(profile)),
      tap((profile) => this.apply(profile)),
    );
  }

  /** Renews only the person, not their teams and rights. */
  remoteProfile(): void {
    this.fromServer((loader) => loader.person()).subscribe({
      next: (profile) => {
        AuthService.user = profile;
        this.keep(profile);
      },
      error: CoreService.error(),
    });
  }

  current(): UserProfile | null {
    return AuthService.user ?? null;
  }

  /** Most requests ask for the data of the user's own enterprise. */
  get enterpriseId(): string {
    return this.current()?.enterprise?.id ?? '';
  }

  signOut(): void {
    localStorage.removeItem('token');
    this.credentials.remove('user').catch(CoreService.error());
    this.connection.setToken(null);
    this.forgetUser();
    this.core.events.emit('auth:loginpage', null);
  }

  resetPassword(change: PasswordChange): Observable<unknown> {
    return this.security.pipe(switchMap((security) => security.resetPassword(change)));
  }

  getRoleType(): number {
    const enterprise = this.current()?.enterprise;
    return enterprise ? roleTypeOf(enterprise) : 0;
  }

  getUserType(): number {
    return this.getRoleType();
  }

  isAdmin(): boolean {
    return isAdministrator(this.current()?.enterprise);
  }

  /** Whether the user has one of the bits under a right code. Rights count in the station only. */
  hasPower(code: number, bits: number, enterpriseKey?: string): boolean {
    if (enterpriseKey && enterpriseKey !== STATION) return true;
    const user = this.current();
    if (!user?.powers) return false;
    if (code === WITHOUT_TEAM && !user.teams?.length) return true;
    return user.powers.some(({ id, power }) => id === code && (power & bits) !== 0);
  }

  /** Gives nothing when the session has ended before the answer comes. */
  private fromServer(ask: (loader: ProfileLoader) => Observable<UserProfile>): Observable<UserProfile> {
    return defer(() => {
      const session = this.session;
      return this.loader.pipe(
        switchMap(ask),
        filter(() => session === this.session),
      );
    });
  }

  private giveToken(waiter: SignInWaiter): void {
    this.token().subscribe((token) => {
      if (token) goOn(waiter, token);
      else this.core.events.emit('auth:autologin', waiter);
    });
  }

  private loginAgain(waiter: SignInWaiter | null): void {
    if (!waiter) {
      this.core.events.emit('auth:loginpage', null);
      return;
    }
    this.automaticLogin ??= this.loginWithKeptRecord().pipe(
      finalize(() => (this.automaticLogin = null)),
      share(),
    );
    this.automaticLogin.subscribe({
      next: (token) => goOn(waiter, token),
      error: () => this.core.events.emit('auth:loginpage', waiter),
    });
  }

  private loginWithKeptRecord(): Observable<string> {
    const session = this.session;
    return from(this.credentials.get('user')).pipe(
      map((text) => {
        if (!text) throw new Error('No sign-in is kept');
        return JSON.parse(text) as LoginCredentials;
      }),
      switchMap((kept) =>
        this.signIn.pipe(
          switchMap((signIn) => signIn.token(kept)),
          tap({ next: (token) => this.renew(token, session), complete: () => this.tellLogin(kept) }),
        ),
      ),
      catchError((error: unknown) => {
        // An outdated password that is tried again and again would lock the account.
        if (REFUSALS.includes(statusOf(error))) this.credentials.remove('user').catch(CoreService.error());
        return throwError(() => error);
      }),
    );
  }

  private renew(token: string, session: number): void {
    if (session !== this.session) throw new Error('The user has signed out in the meantime');
    this.keepToken(token);
  }

  private begin(token: string, credentials: LoginCredentials): void {
    const isSamePerson =
      AuthService.user === undefined || (AuthService.user !== null && isAccountOf(AuthService.user, credentials.username));
    if (!isSamePerson) {
      endSession();
      this.forgetUser();
    }
    this.keepToken(token);
    this.credentials.set('user', JSON.stringify(credentials)).catch(CoreService.error());
  }

  /** Only the name: this goes to whoever listens. */
  private tellLogin({ username }: LoginCredentials): void {
    this.core.events.emit('auth:logined', { username });
  }

  private keepToken(token: string): void {
    this.connection.setToken(token);
    localStorage.setItem('token', token);
  }

  private forgetUser(): void {
    this.session++;
    localStorage.removeItem('profile');
    AuthService.user = null;
    this.currentUser.next(null);
  }

  private keep(profile: UserProfile): void {
    localStorage.setItem('profile', JSON.stringify(profile));
  }

  private apply(profile: UserProfile): void {
    AuthService.user = profile;
    CoreService.user = sessionUserOf(profile);
    this.currentUser.next(profile);
    this.bindPush(profile.id);
  }

  /** Messages reach the user on this device under their id. */
  private bindPush(userId: number): void {
    const bind = () => this.push.setAlias(1, userId).subscribe({ next: CoreService.ok, error: CoreService.error() });
    this.push
      .isPushStopped()
      .pipe(switchMap((ready) => (ready ? of(bind()) : this.push.init(bind))))
      .subscribe({ next: CoreService.ok, error: CoreService.error() });
  }
}

function goOn(waiter: SignInWaiter, token: string): void {
  waiter.next(token);
  waiter.complete();
}

/** The profile of the last run. One that can't be read counts as none. */
function readProfile(): UserProfile | null {
  try {
    return JSON.parse(localStorage.getItem('profile') ?? 'null') as UserProfile | null;
  } catch {
    return null;
  }
}
