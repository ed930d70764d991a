import { Injectable, Injector, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { AuthService } from '@auth/auth.service';
import type { SignInWaiter } from '@core/connection';
import { EventBus } from '@core/event-bus';
import { showDialog } from '@platform/movement';
import { WorkDesktop } from './work-desktop';

interface Entry {
  /** null: nobody waits, the desktop itself is to begin anew. */
  waiter: SignInWaiter | null;
  /** In which session the request began. */
  session: number;
}

/** One login page for everyone who needs a sign-in; afterwards they go on in the order in which they asked. */
@Injectable({ providedIn: 'root' })
export class LoginGate {
  private readonly events = inject(EventBus);
  private readonly auth = inject(AuthService);
  private readonly desktop = inject(WorkDesktop);
  private readonly injector = inject(Injector);
  private readonly queue: Entry[] = [];
  private open = false;

  listen(): void {
    this.events.on('auth:loginpage', (waiter) => void this.ask(waiter), this, true);
  }

  private async ask(waiter: SignInWaiter | null): Promise<void> {
    this.queue.push({ waiter, session: this.auth.session });
    if (this.open) return;
    this.open = true;
    try {
      await this.showLoginPage();
      this.release();
    } catch (error) {
      for (const { waiter } of this.queue.splice(0)) waiter?.error(error);
    } finally {
      this.open = false;
    }
  }

  private async showLoginPage(): Promise<void> {
    const modal = await showDialog(async () => {
      const { LoginPage: component } = await import('../account/login.page');
      // Made only now: most runs begin with a known user and need no dialog.
      return this.injector.get(ModalController).create({ component, backdropDismiss: false });
    });
    await modal.onDidDismiss();
  }

  /** What one person began never goes on under the name of another, who gets a desktop of their own. */
  private release(): void {
    let beginAnew = this.auth.current() === null && this.auth.session > 0;
    for (let entry = this.queue.shift(); entry; entry = this.queue.shift()) {
      if (!entry.waiter) beginAnew = true;
      else if (entry.session !== this.auth.session) entry.waiter.error(new Error('Another user has signed in'));
      else {
        entry.waiter.next(null);
        entry.waiter.complete();
      }
    }
    if (beginAnew) this.desktop.show();
  }
}
