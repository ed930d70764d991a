/*
 * Splits a list into rows to tick and a last entry that takes free text, and joins both again for
 * the result. `ngOnInit` reads `data` and `sel` a single time, so both must be set before it runs.
 * From then on the template edits the ticks and the text, and `sure` collects them.
 */
import { Component, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import { sameId } from '@core/values/same-id';
import { PAGE } from '../../page';
import { ModalFrameComponent } from '../modal-frame.component';
import { PickerPage } from '../picker-page';
import type { PickEntry } from './single-pick.page';

addIcons({ checkmarkCircle, ellipseOutline });

/** Ticks several entries of a dictionary list whose last entry is 其它, with a text of the user's own. */
@Component({
  selector: 'multi-pick-with-other',
  imports: [PAGE, FormsModule, IonCheckbox, ModalFrameComponent],
  styles: `
    input {
      margin-inline: 12px;
    }

    /* Its circle is as large as a tick box and stands below them. */
    ion-icon {
      margin-inline-end: -2px;
      font-size: 27px;
    }
  `,
  template: `
    <modal-frame [heading]="title" (back)="close()" (done)="sure()" />
    <ion-content>
      <ion-list lines="full">
        @for (entry of rows; track entry) {
          <ion-item>
            <ion-checkbox justify="space-between" [(ngModel)]="entry.checked">{{ entry.value }}</ion-checkbox>
          </ion-item>
        }
        <ion-item (click)="updateCucumber()">
          <span [class.checkbox-checked]="checked">其它</span>
          <input class="row-input" placeholder=" " type="text" aria-label="其它" [(ngModel)]="text" (click)="focus($event)" />
          <ion-icon
            slot="end"
            [class.checkbox-checked]="checked"
            [name]="checked ? 'checkmark-circle' : 'ellipse-outline'"
            aria-hidden="true"
          />
        </ion-item>
      </ion-list>
    </ion-content>
  `,
})
export class MultiPickWithOtherPage<Entry extends PickEntry = PickEntry> extends PickerPage<PickEntry[]> implements OnInit {
  title = '';
  data: (Entry & { checked?: boolean })[] = [];
  sel: PickEntry[] = [];

  rows: (Entry & { checked?: boolean })[] = [];
  /** The row 其它 and its text. */
  checked = false;
  text = '';

  ngOnInit(): void {
    // The copy is shallow: the ticks are written onto the entries of `data` themselves.
    this.rows = this.data.slice(0, -1);
    // Sets every row, so a tick left on an entry from before does not survive unless `sel` has it.
    for (const entry of this.rows) entry.checked = !!this.chosen(entry);
    const other = this.chosen(this.data.at(-1));
    this.checked = !!other;
    // The text comes from the earlier choice, not from the value in the list.
    this.text = other?.value ?? '';
  }

  updateCucumber(): void {
    this.checked = !this.checked;
  }

  /** Who taps into the field means to fill it: the row is ticked then, and correcting the text later does not untick it. */
  focus(tap: Event): void {
    // The tap would otherwise bubble to the row and untick it. While the row is unticked it may
    // bubble, and that ticks it.
    if (this.checked) tap.stopPropagation();
  }

  sure(): void {
    const ticked: PickEntry[] = this.rows.filter(({ checked }) => checked);
    // With row 2 ticked and "abc" typed for a last entry of key 9, the result is entry 2 followed
    // by { key: 9, value: 'abc' }. An empty text is returned as well; the text of an unticked row
    // is dropped.
    this.finish(this.checked ? [...ticked, { key: this.data.at(-1)?.key, value: this.text }] : ticked);
  }

  private chosen(entry: PickEntry | undefined): PickEntry | undefined {
    // Compares keys alone, since the value of the last entry is whatever the user typed.
    return this.sel.find(({ key }) => sameId(key, entry?.key));
  }
}
