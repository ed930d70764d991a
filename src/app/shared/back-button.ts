import { Component } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-back-button.js';

/**
 * Ionic's own element, which pops the page off its `ion-nav` by itself. Its wrapper for Angular would bring the router, of
 * which this app needs nothing, into the first load.
 */
@Component({ selector: 'ion-back-button', template: '' })
export class BackButton {
  constructor() {
    defineCustomElement();
  }
}
