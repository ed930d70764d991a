import { ElementRef, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, defer, finalize } from 'rxjs';
import { whileMoving } from '@platform/movement';

/** What of a page takes entries, or leads on to other pages. */
const ENTRIES = 'ion-content, engineering-strip';

/** Whether a page is being saved, and takes nothing more. */
export const isLocked = (page: Element | null): boolean => !!page?.querySelector('ion-content[inert]');

/** A page's own place on the stack. A field of that page. */
export class StackedPage {
  private readonly nav = inject(IonNav, { optional: true });
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef);
  private closing = false;

  /** Until the work has ended, the page takes no entry, and nothing comes over it any more that it has asked for. One can go back. */
  locked<T>(work: Observable<T>): Observable<T> {
    return defer(() => {
      const entries = [...this.page.nativeElement.querySelectorAll<HTMLElement>(ENTRIES)];
      const lock = (inert: boolean) => entries.forEach((part) => (part.inert = inert));
      lock(true);
      return work.pipe(finalize(() => lock(false)));
    });
  }

  /** Takes this page off the stack, once, and never another that has come over it. */
  async close(): Promise<void> {
    if (this.closing) return;
    this.closing = true;
    try {
      await whileMoving(() => this.remove());
    } finally {
      this.closing = false;
    }
  }

  /**
   * Closes this page and those below it, down to the one that lies so many pages lower, or to the first of all. A page that the
   * user has left or covered meanwhile moves nothing.
   * @returns whether it was still in front
   */
  async closeDown(pages = Infinity): Promise<boolean> {
    const { nav } = this;
    let goal = await nav?.getActive();
    if (!nav || goal?.element !== this.page.nativeElement) return false;
    for (let below; pages > 0 && (below = await nav.getPrevious(goal)); pages--) goal = below;
    await whileMoving(() => nav.popTo(goal!));
    return true;
  }

  private async remove(): Promise<void> {
    const { nav } = this;
    for (let index = 0, view; (view = await nav?.getByIndex(index)); index++) {
      if (view.element === this.page.nativeElement) return void (await nav!.removeIndex(index));
    }
  }
}

/** Says whether there was a page below to show. */
export async function closeTopPage(nav: IonNav): Promise<boolean> {
  if (!(await nav.canGoBack())) return false;
  await whileMoving(() => nav.pop());
  return true;
}
