import { Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';
import { toastFailure } from '@core/messages';
import { bringIn } from '@platform/movement';

/** Fetches the code of a page. */
export type LaterPage<Page = unknown> = () => Promise<Type<Page>>;

/** Puts a page on top whose code is fetched when it is first opened. */
export async function openPage<Page>(nav: IonNav, load: LaterPage<Page>, fields: Partial<NoInfer<Page>> = {}): Promise<void> {
  try {
    await bringIn(async () => nav.push(await load(), fields));
  } catch {
    toastFailure('加载失败');
  }
}
