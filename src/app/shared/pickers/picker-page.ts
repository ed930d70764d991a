import { Directive, Injectable, Type, inject } from '@angular/core';
import { IonModalToken, ModalController } from '@ionic/angular';
import { EMPTY, Observable, defer, filter } from 'rxjs';

/** A modal page that asks the user for something: the back arrow leaves without a result. */
@Directive()
export abstract class PickerPage<Result> {
  /** The page's own dialog: the uppermost one may be a sheet that is still on its way down. */
  private readonly dialog = inject(IonModalToken, { optional: true }) ?? inject(ModalController);
  private left = false;

  close(): void {
    this.finish();
  }

  /** A second tap must not close the page underneath. */
  protected finish(result?: Result): void {
    if (this.left) return;
    this.left = true;
    void this.dialog.dismiss(result);
  }
}

/** Opens picker pages. */
@Injectable({ providedIn: 'root' })
export class Pickers {
  private readonly modals = inject(ModalController);
  /** Stands for the picker that is on its way. */
  private opening?: symbol;

  /**
   * Gives the user's result and completes, or completes without a value when the user goes back.
   * A second tap while a picker is still on its way opens nothing.
   */
  open<Result, Page extends PickerPage<Result>>(page: Type<Page & PickerPage<Result>>, params: Partial<Page>): Observable<Result> {
    return defer(() => (this.opening ? EMPTY : this.ask<Result>(page, params))).pipe(filter((result) => result !== undefined));
  }

  private async ask<Result>(component: Type<unknown>, params: object): Promise<Result | undefined> {
    const opening = (this.opening = Symbol());
    const arrived = () => {
      if (this.opening === opening) this.opening = undefined;
    };
    try {
      const modal = await this.modals.create({ component, componentProps: params as Record<string, unknown> });
      // A tap within the picker is no second tap on what opened it, and may open a further one while this one still slides.
      modal.addEventListener('click', arrived, { capture: true });
      // Not only once the page is out of sight: what was entered counts even if the app ends in that moment.
      const [{ data }] = await Promise.all([modal.onWillDismiss<Result>(), modal.present().then(arrived)]);
      return data;
    } finally {
      arrived();
    }
  }
}
