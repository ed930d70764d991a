import { Directive, Injectable, Type, inject } from '@angular/core';
import { IonModalToken, ModalController } from '@ionic/angular';
import { EMPTY, Observable, defer, filter, finalize, from, map, switchMap } from 'rxjs';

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
  private opening = false;

  /**
   * Gives the user's result and completes, or completes without a value when the user goes back.
   * A second tap while a picker is still on its way opens nothing.
   */
  open<Result, Page extends PickerPage<Result>>(page: Type<Page & PickerPage<Result>>, params: Partial<Page>): Observable<Result> {
    return defer(() => {
      if (this.opening) return EMPTY;
      this.opening = true;
      return from(this.present(page, params)).pipe(finalize(() => (this.opening = false)));
    }).pipe(
      // Not only once the page is out of sight: what was entered counts even if the app ends in that moment.
      switchMap((modal) => modal.onWillDismiss<Result | undefined>()),
      map(({ data }) => data),
      filter((data) => data !== undefined),
    );
  }

  private async present(page: Type<unknown>, params: object): Promise<HTMLIonModalElement> {
    const modal = await this.modals.create({ component: page, componentProps: params as Record<string, unknown> });
    await modal.present();
    return modal;
  }
}
