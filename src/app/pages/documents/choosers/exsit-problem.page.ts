/*
 * Shows fixed entries under a heading until a search text is typed, then the caller's entries that
 * match it. Clearing the text brings the fixed entries back. Entries have no tap handler and the
 * result type is never, so the page can close only without a value.
 */
import { Component } from '@angular/core';
import { PAGE } from '@shared/page';
import { PickerPage } from '@shared/pickers';
import { PinyinFilterPipe, SearchBarComponent } from '@shared/search';

interface Named {
  name: string;
}

/** The common problems, and a search among the entries that its caller gives. It chooses nothing. Nothing leads here yet. */
@Component({
  selector: 'exsit-problem',
  imports: [PAGE, PinyinFilterPipe, SearchBarComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <talvik-searchbar (outPut)="outs($event)" />
        <ion-buttons slot="end"><ion-button (click)="close()">取消</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (!search) {
        <h2 class="section-title">常见问题</h2>
      }
      <ion-list lines="full">
        @for (entry of search ? (data | pinyinFilter: search) : genProblem; track entry) {
          <ion-item>{{ entry.name }}</ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class ExsitProblemPage extends PickerPage<never> {
  /**
   * Searched entries from the caller; they stay hidden while the search is empty.
   */
  data?: Named[] | null;

  readonly genProblem: Named[] = [{ name: '1' }, { name: '2' }];
  search = '';

  outs(text: string): void {
    this.search = text;
  }
}
