import { Directive, OnDestroy, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { ObservableInput } from 'rxjs';
import { AppState } from '@platform/app-state';
import { FormSaver } from './form-saver';

/** A form on the stack of pages. However it is left and however hastily, it closes once; the phone's back button calls `close`. */
@Directive()
export abstract class FormPage implements OnDestroy {
  protected readonly nav = inject(IonNav);
  private readonly appState = inject(AppState);
  private readonly saver = new FormSaver();
  private releaseBackButton?: () => void;
  private left = false;

  ionViewWillEnter(): void {
    this.releaseBackButton = this.appState.onBackButton(() => this.close(), 1);
  }

  ionViewWillLeave(): void {
    this.releaseBackButton?.();
    this.releaseBackButton = undefined;
  }

  ngOnDestroy(): void {
    this.ionViewWillLeave();
  }

  /** Leaves without storing. */
  close(): void {
    if (!this.isStoring) void this.leave();
  }

  protected get isStoring(): boolean {
    return this.saver.busy;
  }

  /** Leaves once the write is on the device. A table keeps the very object that it is given: hand it a copy of what is being edited. */
  protected store(write: () => ObservableInput<unknown>): void {
    if (!this.left) this.saver.save(write, () => this.leave());
  }

  protected async leave(): Promise<void> {
    if (this.left) return;
    this.left = true;
    await this.nav.pop();
  }
}
