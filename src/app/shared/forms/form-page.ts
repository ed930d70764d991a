import { Directive, OnDestroy, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { ObservableInput } from 'rxjs';
import { AppState } from '@platform/app-state';
import { StackedPage } from '../stacked-page';
import { saveForm } from './save-form';

/** A form on the stack of pages. The phone's back button calls `close`. */
@Directive()
export abstract class FormPage implements OnDestroy {
  protected readonly nav = inject(IonNav);
  private readonly appState = inject(AppState);
  private readonly place = new StackedPage();
  private releaseBackButton?: () => void;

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
    void this.leave();
  }

  /** Leaves once the write is on the device. A table keeps the very object that it is given: hand it a copy of what is being edited. */
  protected store(write: () => ObservableInput<unknown>): void {
    saveForm(write, () => this.leave());
  }

  protected leave(): Promise<void> {
    return this.place.close();
  }
}
