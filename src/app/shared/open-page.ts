import { Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';
import { toast } from '@core/messages';

/** Fetches the code of a page. */
export type LaterPage = () => Promise<Type<unknown>>;

let opening = false;

/** Puts a page on top whose code is fetched when it is first opened. A second tap meanwhile opens nothing. */
export async function openPage(nav: IonNav, load: LaterPage, fields: object = {}): Promise<void> {
  if (opening) return;
  opening = true;
  try {
    await nav.push(await load(), fields);
  } catch {
    toast('加载失败');
  } finally {
    opening = false;
  }
}
