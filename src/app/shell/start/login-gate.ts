import { Injectable, Injector, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { AuthService } from '@auth/auth.service';
import type { SignInWaiter } from '@core/connection';
import { EventBus } from '@core/event-bus';
import { dismissDialogs } from '@platform/front';
import { showDialog } from '@platform/movement';
import { WorkDesktop } from './work-desktop';

/** One login page for everyone who needs a sign-in; afterwards they go on in the order in which they asked. */
@Injectable({ providedIn: 'root' })
export class LoginGate {
  private readonly events = inject(EventBus);
  private readonly auth = inject(AuthService);
  private readonly desktop = inject(WorkDesktop);
  private readonly injector = inject(Injector);
  /** null: nobody waits, the desktop itself is to begin anew. */
  private readonly queue: (SignInWaiter | null)[] = [];
  private open = false;

  listen(): void {
    this.events.on('auth:loginpage', (waiter) => void this.ask(waiter), this, true);
  }

  private async ask(waiter: SignInWaiter | null): Promise<void> {
    this.queue.push(waiter);
    if (this.open) return;
    this.open = true;
    try {
      await this.showLoginPage();
      this.release();
    } catch (error) {
      for (const waiting of this.queue.splice(0)) waiting?.error(error);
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

  /** Another person gets a desktop of their own: what was asked or begun on the former one was not theirs. */
  private release(): void {
    let beginAnew = this.auth.current() === null && this.auth.session > 0;
    for (let waiter = this.queue.shift(); waiter !== undefined; waiter = this.queue.shift()) {
      if (!waiter) beginAnew = true;
      waiter?.next(null);
      waiter?.complete();
    }
    if (!beginAnew) return;
    dismissDialogs();
    this.desktop.show();
  }
}
