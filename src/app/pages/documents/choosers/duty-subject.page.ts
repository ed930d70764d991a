/*
 * Lets the user pick one subject from categories shown as tabs, and closes with the tapped
 * subject. The caller sets data and sel before ngOnInit, which derives the tabs, the mark and the
 * opening tab from them.
 */
import { Component, OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { LibraryCategoryRecord, LibraryRecord } from '@api/records/library.record';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { PinyinFilterPipe, SearchBarComponent } from '@shared/search';
import { type Tab, TabBarComponent } from '@shared/lists/tab-bar.component';
import { ChoiceListComponent } from './choice-list.component';

/** Chooses the kind of responsible subject of a document. */
@Component({
  selector: 'duty-subject',
  imports: [ChoiceListComponent, IonContent, ModalFrameComponent, PinyinFilterPipe, SearchBarComponent, TabBarComponent],
  template: `
    <modal-frame heading="责任主体" [action]="null" (back)="close()">
      @if (tabs.length > 1) {
        <tab-bar [tabs]="tabs" [selected]="currentData" (chosen)="currentData = $event.status" />
      }
      <talvik-searchbar (outPut)="outs($event)" />
    </modal-frame>
    <ion-content>
      <choice-list [choices]="currentData?.libraries | pinyinFilter: search" [current]="selectedItem?.id" (chosen)="select($event)" />
    </ion-content>
  `,
})
export class DutySubjectPage extends PickerPage<LibraryRecord> implements OnInit {
  data: LibraryCategoryRecord[] = [];
  sel?: Pick<LibraryRecord, 'id'> | null;

  tabs: Tab<LibraryCategoryRecord>[] = [];
  currentData?: LibraryCategoryRecord;
  selectedItem?: Pick<LibraryRecord, 'id'> | null;
  /**
   * One text for all tabs: changing the tab swaps the list but keeps the search.
   */
  search = '';

  /**
   * With sel.id Z2项目经理 the tab Z2 opens, as the id starts with Z2. Without a present subject or a
   * match it is the first category; with no categories currentData stays undefined.
   */
  ngOnInit(): void {
    const { data, sel } = this;
    // The status of a tab is the category itself, so the chosen tab can be put into currentData as
    // it is.
    this.tabs = data.map((category) => ({ name: category.name, status: category }));
    this.selectedItem = sel;
    // The id of a subject begins with that of its category.
    this.currentData = data.find(({ id }) => sel && String(sel.id).startsWith(id)) ?? data[0];
  }

  outs(text: string): void {
    this.search = text;
  }

  select(subject: LibraryRecord): void {
    this.selectedItem = subject;
    this.finish(subject);
  }
}
