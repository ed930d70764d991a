import { Observable, filter, first, startWith } from 'rxjs';
import { isMoving, rests } from './movement';

const DIALOGS = 'ion-app > :is(ion-modal, ion-alert, ion-action-sheet, ion-popover, photo-viewer):not(.overlay-hidden)';

/** What the user has before them: the uppermost dialog that isn't on its way out, else the page on top; with pages of its own, the one on top there. */
export function frontOfScreen(): Element | null {
  const dialog = topDialog();
  const pages = (dialog ?? document).querySelectorAll('ion-nav > .ion-page');
  return pages.item(pages.length - 1) ?? dialog ?? null;
}

/** The uppermost dialog that isn't on its way out. */
export function topDialog(): Element | undefined {
  const dialogs = [...document.querySelectorAll<HTMLElement & { presented?: boolean }>(DIALOGS)];
  return dialogs.filter(({ presented }) => presented !== false).at(-1);
}

/** Leaves every open dialog without an answer. */
export function dismissDialogs(): void {
  for (const dialog of document.querySelectorAll<HTMLElement & { dismiss?(): Promise<unknown> }>(DIALOGS)) void dialog.dismiss?.();
}

/** Emits once, as soon as nothing moves and this part of the screen is before the user. Ends without that where it has gone by then. */
export function onceInFront(part: Element): Observable<unknown> {
  return rests.pipe(
    startWith(undefined),
    first(() => !isMoving() && (!part.isConnected || isInFront(part))),
    filter(() => part.isConnected),
  );
}

function isInFront(part: Element): boolean {
  const front = frontOfScreen();
  return (!front || front.contains(part)) && !part.closest('[hidden]');
}
