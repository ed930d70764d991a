import { Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';
import { notYet, toast } from '@core/messages';

/** Fetches the code of a page; null stands for one that is still to come. */
export type LaterPage = () => Promise<Type<unknown> | null>;

let opening = false;

/** Puts a page on top whose code is fetched when it is first opened. A second tap meanwhile opens nothing. */
export async function openPage(nav: IonNav, load: LaterPage, fields: object = {}): Promise<void> {
  if (opening) return;
  opening = true;
  try {
    const page = await load();
    if (page) await nav.push(page, fields);
    else notYet();
  } catch {
    toast('加载失败');
  } finally {
    opening = false;
  }
}
