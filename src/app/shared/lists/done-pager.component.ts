/*
 * Shows a toolbar for turning pages: a step back, a select of page numbers and a step forward,
 * each handed on to the pager object it is given. The component keeps no state of its own. Page,
 * page list and bounds are read from that object, whose fields change in place while the input
 * stays the same. At either end a button is only dimmed and still takes taps; `previous()` and
 * `next()` ignore them there.
 */
import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { DonePages } from './done-pages';

/** Turns the pages of finished tasks. Stands in the footer. */
@Component({
  selector: 'done-pager',
  imports: [IonButton, IonButtons, IonIcon, IonSelect, IonSelectOption, IonToolbar],
  styles: `
    .page {
      display: flex;
      gap: 12px;
      align-items: center;
      justify-content: center;
    }

    ion-select {
      width: auto;
    }

    ion-button {
      width: 48px;
      height: 44px;
    }

    /* Leads no further. */
    .last {
      opacity: 0.35;
    }
  `,
  template: `
    <ion-toolbar>
      <ion-buttons slot="start">
        <ion-button aria-label="上一页" [class.last]="pages().page === 0" (click)="pages().previous()"
          ><ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true"
        /></ion-button>
      </ion-buttons>
      <div class="page">
        <ion-select
          aria-label="页数"
          interface="alert"
          [interfaceOptions]="{ header: '页数' }"
          cancelText="取消"
          okText="确定"
          [value]="pages().page"
          (ionChange)="choose($event.detail.value)"
        >
          @for (page of pages().pages; track page) {
            <ion-select-option [value]="page">第{{ page + 1 }}页</ion-select-option>
          }
        </ion-select>
        <span>共{{ pages().pages.length }}页</span>
      </div>
      <ion-buttons slot="end">
        <ion-button aria-label="下一页" [class.last]="pages().page >= pages().pages.length - 1" (click)="pages().next()"
          ><ion-icon slot="icon-only" name="tk-arrow-right" aria-hidden="true"
        /></ion-button>
      </ion-buttons>
    </ion-toolbar>
  `,
})
export class DonePagerComponent {
  /**
   * Leaves out the rows, so the type of the tasks doesn't matter here. Pages count from 0 and are
   * shown from 1.
   */
  readonly pages = input.required<Pick<DonePages<unknown>, 'page' | 'pages' | 'load' | 'previous' | 'next'>>();

  choose(page: number): void {
    // Loading drops the request under way and asks again, so choosing the current page must do
    // nothing. On page 2 the option 第3页 carries 2 and is ignored, while 第1页 carries 0 and calls
    // `load(0)`.
    if (page !== this.pages().page) this.pages().load(page);
  }
}
