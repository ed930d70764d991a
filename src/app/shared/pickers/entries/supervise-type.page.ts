/*
 * Lets the user tick entries of any shape, because the names of the fields to show, search and
 * compare are settings. `ngOnInit` turns `sel` into ticks on the entries, the checkboxes change
 * those ticks, and `sure` reads them back. The inputs have to be in place before `ngOnInit`.
 */
import { Component, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular';
import { sameId } from '@core/values/same-id';
import { PAGE } from '../../page';
import { PinyinFilterPipe, SearchBarComponent } from '../../search';
import { ModalFrameComponent } from '../modal-frame.component';
import { PickerPage } from '../picker-page';

/** Ticks several entries of a searchable list. Entries that the search hides keep their tick and are returned too. */
@Component({
  selector: 'supervise-type',
  imports: [PAGE, FormsModule, IonCheckbox, ModalFrameComponent, PinyinFilterPipe, SearchBarComponent],
  template: `
    <modal-frame [heading]="title" (back)="close()" (done)="sure()">
      <talvik-searchbar (outPut)="outs($event)" />
    </modal-frame>
    <ion-content>
      <ion-list lines="full">
        @for (entry of data | pinyinFilter: search : [snameFild]; track entry) {
          <ion-item>
            <ion-checkbox justify="space-between" [(ngModel)]="entry.checked">{{ text(entry) }}</ion-checkbox>
          </ion-item>
        } @empty {
          <p class="empty">暂无数据</p>
        }
      </ion-list>
    </ion-content>
  `,
})
export class SuperviseTypePage<Entry extends object = object> extends PickerPage<Entry[]> implements OnInit {
  title = '';
  data: (Entry & { checked?: boolean })[] = [];
  /** The fields that are shown, searched, and that tell which entry is which. */
  nameFild = 'value';
  snameFild = 'value';
  /**
   * With 'id' here, an entry counts as chosen when an object in `sel` has the same `id`; its other
   * fields may differ.
   */
  keyFild = 'key';
  sel?: object[] | null;
  search = '';

  ngOnInit(): void {
    for (const entry of this.data) {
      // Overwrites any tick an entry already carries; without `sel` all start unticked.
      entry.checked = (this.sel ?? []).some((chosen) => sameId(field(chosen, this.keyFild), field(entry, this.keyFild)));
    }
  }

  text(entry: Entry): unknown {
    return field(entry, this.nameFild);
  }

  outs(text: string): void {
    this.search = text;
  }

  sure(): void {
    // Gives the entries themselves in list order, with `checked` still on them; no tick gives an
    // empty array, not undefined.
    this.finish(this.data.filter(({ checked }) => checked));
  }
}

/**
 * `Entry` declares no fields, hence the cast; a name the record lacks yields undefined.
 */
function field(record: object, name: string): unknown {
  return (record as Record<string, unknown>)[name];
}
