import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { DeployService } from '@core/deploy.service';
import { EventBus } from '@core/event-bus';
import { later } from '@core/later';
import type { Notice } from '@core/messages';
import type { TaskRunError } from '@core/task-runner';

/** Shows what any part of the application wants to tell the user. */
@Injectable({ providedIn: 'root' })
export class ScreenEvents {
  private readonly events = inject(EventBus);
  private readonly overlays = later(() => import('@core/overlays').then((code) => code.Overlays));
  /** One message at a time, above or below; what comes meanwhile is dropped. */
  private occupied = false;

  listen(): void {
    this.events.on('error:request', ({ message }) => void this.show(message, 'top'), this);
    this.events.on('message:toast', (notice) => this.tell(notice), this, true);
    this.events.on('task:run:error', (failure) => void this.tellTaskError(failure), this, true);
    this.events.on('version:update', (update) => void this.askForRestart(update), this);
  }

  private tell(notice: Notice): void {
    notice.dropped = this.occupied;
    void this.show(notice.message, 'bottom');
  }

  private async show(message: string, position: 'top' | 'bottom'): Promise<void> {
    if (this.occupied) return;
    this.occupied = true;
    try {
      const overlays = await firstValueFrom(this.overlays);
      await overlays.showToast(message, position);
    } finally {
      this.occupied = false;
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
