/*
 * Runs `PageReads.read` against a small page in the document and checks when its failure becomes a
 * toast. Each case covers the page, lets the request fail, looks at the toasts, then takes the
 * cover away and looks again.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { whileMoving } from '@platform/movement';
import { hearToasts } from '@testing/toasts';
import { PageReads } from './page-reads';

describe('a page whose request fails', () => {
  const html = (text: string) => document.createRange().createContextualFragment(text).firstElementChild!;
  const page = () => document.querySelector('.reader')!;

  beforeEach(() => document.body.replaceChildren(html('<ion-app><ion-nav><div class="ion-page reader"></div></ion-nav></ion-app>')));
  afterEach(() => document.body.replaceChildren());

  // The function in each row puts its cover up when called and returns the step that uncovers; the
  // flag tells whether a toast is due by the end.
  it.each<[string, () => () => void, boolean]>([
    ['while it is in front', () => () => undefined, true],
    [
      'under another page, once that has gone',
      () => {
        const cover = html('<div class="ion-page"></div>');
        page().after(cover);
        return () => cover.remove();
      },
      true,
    ],
    [
      'under a dialog, once that has gone',
      () => {
        const dialog = html('<ion-modal></ion-modal>');
        document.querySelector('ion-app')!.append(dialog);
        return () => dialog.remove();
      },
      true,
    ],
    [
      'never, once it has gone itself',
      () => {
        // Here the cover stays and the page beneath it goes, so the waiting failure has no page
        // left to come to the front.
        page().after(html('<div class="ion-page"></div>'));
        return () => page().remove();
      },
      false,
    ],
  ])('says so %s', async (when, cover, isTold) => {
    TestBed.configureTestingModule({ providers: [{ provide: ElementRef, useValue: new ElementRef(page()) }] });
    const reads = TestBed.runInInjectionContext(() => new PageReads());
    const said = hearToasts();
    const request = new Subject<void>();
    reads.read(request, () => undefined);
    const uncover = cover();
    request.error(new Error('offline'));
    await new Promise((resolve) => setTimeout(resolve));
    // Compares with the first row's title, so the two must be changed together.
    expect(said).toEqual(when === 'while it is in front' ? ['加载失败'] : []);
    await whileMoving(uncover);
    await new Promise((resolve) => setTimeout(resolve));
    // The list holds both checks' toasts: a page in front from the start must still have one, not
    // two.
    expect(said).toEqual(isTold ? ['加载失败'] : []);
  });
});
