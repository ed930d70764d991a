import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { DeployService } from '@core/deploy.service';
import { EventBus } from '@core/event-bus';
import { fetchAhead } from '@core/fetch-ahead';
import { later } from '@core/later';
import type { Notice } from '@core/messages';
import type { TaskRunError } from '@core/task-runner';

/** By then the first page stands. */
const STARTED = 3000;

interface Toast {
  message: string;
  position: 'top' | 'bottom';
}

/** Shows what any part of the application wants to tell the user. */
@Injectable({ providedIn: 'root' })
export class ScreenEvents {
  private readonly events = inject(EventBus);
  private readonly overlays = later(() => import('@core/overlays').then((code) => code.Overlays));
  /** The one message that shows, above or below, and behind it each failure that came meanwhile. Other messages don't wait. */
  private readonly toasts: Toast[] = [];

  listen(): void {
    this.events.on('error:request', (notice) => this.tell(notice, 'top'), this);
    this.events.on('message:toast', (notice) => this.tell(notice, 'bottom'), this, true);
    this.events.on('task:run:error', (failure) => void this.tellTaskError(failure), this, true);
    this.events.on('version:update', (update) => void this.askForRestart(update), this);
    // Without it no failure could be told once the network has gone.
    setTimeout(() => fetchAhead(() => firstValueFrom(this.overlays)), STARTED);
  }

  private tell(notice: Notice, position: Toast['position']): void {
    const isIdle = !this.toasts.length;
    const mustWait = notice.failure && !this.toasts.some(({ message }) => message === notice.message);
    if (isIdle || mustWait) this.toasts.push({ message: notice.message, position });
    if (isIdle) void this.showNext();
  }

  private async showNext(): Promise<void> {
    const [{ message, position }] = this.toasts;
    try {
      await (await firstValueFrom(this.overlays)).showToast(message, position);
    } finally {
      this.toasts.shift();
      if (this.toasts.length) void this.showNext();
    }
  }

  /** The runner waits for the dialog, and then ends its run. */
  private async tellTaskError(failure: TaskRunError): Promise<void> {
    failure.callbacked = true;
    try {
      await (await firstValueFrom(this.overlays)).tellTaskError(failure.error);
    } finally {
      failure.callback(true);
    }
  }

  private async askForRestart(update: { message: string; deploy: DeployService }): Promise<void> {
    await (await firstValueFrom(this.overlays)).askForRestart(update);
  }
}
