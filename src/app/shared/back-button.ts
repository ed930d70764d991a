import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { defineCustomElement } from '@ionic/core/components/ion-back-button.js';
import { closeTopPage } from './stacked-page';

/**
 * Ionic's own element. Its wrapper for Angular would bring the router, of which this app needs nothing, into the first load.
 */
@Component({ selector: 'ion-back-button', template: '', host: { '(click)': 'leave($event)' } })
export class BackButton {
  private readonly nav = inject(IonNav, { optional: true });

  constructor() {
    defineCustomElement();
  }

  /** In place of the element's own way, which lets taps through meanwhile. */
  protected leave(tap: Event): void {
    tap.stopImmediatePropagation();
    if (this.nav) void closeTopPage(this.nav);
  }
}
