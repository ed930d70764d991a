/*
 * Drives `LoginGate` through the event bus, with a fake sign-in state, modal and desktop. Requests
 * for a sign-in queue up behind one login page; closing it releases them. The cases differ in
 * whether the desktop must then begin anew.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import { LoginGate } from './login-gate';
import { WorkDesktop } from './work-desktop';

describe('login gate', () => {
  const auth = { session: 0, current: (): object | null => ({}) };
  const show = vi.fn();
  let signedIn: () => void;
  let pages: number;
  let seen: string[];

  const ask = (name: string) =>
    CoreService.events.emit('auth:loginpage', {
      next: () => seen.push(name),
      error: () => undefined,
      complete: () => undefined,
    });
  /** Resolves when the login page has been closed and everyone told. */
  async function signIn(): Promise<void> {
    // The gate imports the login page on demand, so the modal appears some time after the event.
    // Closing waits until it has been presented.
    await vi.dynamicImportSettled();
    await vi.waitFor(() => expect(pages).toBeGreaterThan(0));
    signedIn();
    await vi.waitFor(() => expect(seen.length + show.mock.calls.length).toBeGreaterThan(0));
  }

  beforeEach(() => {
    show.mockReset();
    auth.session = 0;
    pages = 0;
    seen = [];
    // The promise runs its function at once, so `signedIn` is set before any test begins.
    // Resolving it stands for the closing of the page.
    const closed = new Promise<void>((resolve) => (signedIn = resolve));
    const modal = { present: async () => pages++, onDidDismiss: () => closed };
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthService, useValue: auth },
        { provide: WorkDesktop, useValue: { show } },
        { provide: ModalController, useValue: { create: async () => modal } },
      ],
    });
    TestBed.inject(EventBus);
    TestBed.inject(LoginGate).listen();
  });

  afterEach(() => CoreService.events.un('auth:loginpage'));

  it('opens one page for everyone who waits, and lets them go on in their order', async () => {
    // The first request opens the page; the other two find it open and just join the queue.
    for (const name of ['a', 'b', 'c']) ask(name);
    await signIn();
    expect([pages, seen, show.mock.calls.length]).toEqual([1, ['a', 'b', 'c'], 0]);
  });

  it('begins anew for another person, to whom no dialog of the one before is left', async () => {
    const dismiss = vi.fn();
    const app = document.createElement('ion-app');
    app.append(Object.assign(document.createElement('ion-alert'), { dismiss }));
    document.body.append(app);
    ask('a');
    // No current user together with a session count above zero is what the gate takes for another
    // person. The waiter `a` is still told to go on before the desktop is shown again.
    auth.session++;
    auth.current = () => null;
    await signIn();
    app.remove();
    expect([seen, show.mock.calls.length, dismiss.mock.calls.length]).toEqual([['a'], 1, 1]);
  });

  it('begins anew after a sign-out', async () => {
    // A null waiter has nobody to notify. It makes the desktop begin anew by itself, even with the
    // session count at 0.
    CoreService.events.emit('auth:loginpage', null);
    await signIn();
    expect([pages, show.mock.calls.length]).toEqual([1, 1]);
  });
});
