import { Component, OnInit, inject } from '@angular/core';
import { filter } from 'rxjs';
import type { Code } from '@api/records/code-table';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage, Pickers, WriteRemarkPage, askForNewEntry } from '@shared/pickers';
import { Questions } from '@shared/questions';
import { SearchBarComponent } from '@shared/search';
import { type KeyValue, KeyValueRowsComponent } from './key-value-rows.component';

/** What is chosen. A closed list takes no entries of the user's own. */
export const ListKind = { Closed: 1, Category: 2, EngineeringType: 3 } as const;
export type ListKind = (typeof ListKind)[keyof typeof ListKind];

/** Chooses one entry of a list, to which the user may add: a tap closes the page with the entry. */
@Component({
  selector: 'visualize-progress',
  // Tells it from the other page of this selector.
  host: { class: 'key-value-chooser' },
  imports: [PAGE, KeyValueRowsComponent, ModalFrameComponent, SearchBarComponent],
  template: `
    <modal-frame [heading]="title" [action]="search ? '新增' : null" (back)="close()" (done)="newData()">
      @if (search) {
        <talvik-searchbar />
      }
    </modal-frame>
    <ion-content>
      <key-value-rows [entries]="data" [current]="sel" (chosen)="select($event)" />
      @if (takesEntries) {
        <ion-item button lines="full" [detail]="false" (click)="addOther()">
          <ion-icon slot="start" name="tk-add-cl" color="primary" aria-hidden="true" />
          <ion-label color="primary">添加</ion-label>
        </ion-item>
      }
    </ion-content>
  `,
})
export class KeyValueChooserPage extends PickerPage<KeyValue> implements OnInit {
  private readonly questions = inject(Questions);
  private readonly pickers = inject(Pickers);

  title = '';
  /** The caller's own list: what is added here stays in it. */
  data: KeyValue[] = [];
  /** The key of the present choice. */
  sel?: Code | null;
  /** Shows 新增 and a search bar, whose text filters nothing. */
  search = false;
  type?: ListKind;

  get takesEntries(): boolean {
    return this.type !== ListKind.Closed;
  }

  ngOnInit(): void {
    if (this.search && !this.data.length) void this.newData();
  }

  select(entry: KeyValue): void {
    this.finish(entry);
  }

  /** The new entry is only offered, not chosen. */
  addOther(): void {
    this.pickers
      .open(WriteRemarkPage, { title: '自定义' })
      .pipe(filter(Boolean))
      .subscribe((text) => this.data.push({ key: text, value: text }));
  }

  newData(): Promise<void> {
    return askForNewEntry(this.questions, this.title, (value) => this.finish({ value, key: 'qt' }));
  }
}
