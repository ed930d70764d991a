import { Directive, ElementRef, afterNextRender, inject } from '@angular/core';

/** Lets a keyboard or a screen reader scroll the pages that hold nothing but text, where nothing else takes the focus. */
@Directive({ selector: 'ion-content' })
export class KeyboardScroll {
  constructor() {
    const content = inject<ElementRef<HTMLIonContentElement>>(ElementRef).nativeElement;
    afterNextRender(async () => {
      if (content.scrollY) (await content.getScrollElement()).tabIndex = 0;
    });
  }
}
