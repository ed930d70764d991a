import { Directive, Injectable, Type, inject } from '@angular/core';
import { IonModalToken, ModalController } from '@ionic/angular';
import { Observable, defer, filter } from 'rxjs';
import { bringIn, showDialog } from '@platform/movement';

/** A modal page that asks the user for something: the back arrow leaves without a result. */
@Directive()
export abstract class PickerPage<Result> {
  /** The page's own dialog: the uppermost one may be a sheet that is still on its way down. */
  private readonly dialog = inject(IonModalToken, { optional: true }) ?? inject(ModalController);

  close(): void {
    this.finish();
  }

  protected finish(result?: Result): void {
    void this.dialog.dismiss(result);
  }
}

/** Opens picker pages. */
@Injectable({ providedIn: 'root' })
export class Pickers {
  private readonly modals = inject(ModalController);

  /**
   * Gives the user's result and completes, or completes without a value when the user goes back. What the picker needs to know
   * first is read through `whileInFront`.
   */
  open<Result, Page extends PickerPage<Result>>(page: Type<Page & PickerPage<Result>>, params: Partial<Page>): Observable<Result> {
    return defer(() => this.ask<Result>(page, params)).pipe(filter((result) => result !== undefined));
  }

  private async ask<Result>(component: Type<unknown>, params: object): Promise<Result | undefined> {
    const componentProps = params as Record<string, unknown>;
    const modal = await bringIn(() => showDialog(() => this.modals.create({ component, componentProps })));
    // Not only once the page is out of sight: what was entered counts even if the app ends in that moment.
    return (await modal?.onWillDismiss<Result>())?.data;
  }
}
