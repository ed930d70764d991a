/*
 * Lets the user edit a copy of the chosen contents. `ngOnInit` builds the checklist from `sel`,
 * the template works on its two lists, and `sure` turns them back into entries for the caller.
 */
import { Component, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { addIcons } from 'ionicons';
import { add, removeCircle } from 'ionicons/icons';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { type Checklist, type ContentEntry, checklistOf, entriesOf } from './checklist';

// Ionicons finds these by name, so they are registered before the template is drawn.
addIcons({ add, removeCircle });

/** Ticks the documents that were handed over on site, and takes further contents as text. */
@Component({
  selector: 'add-list',
  imports: [PAGE, FormsModule, IonCheckbox, ModalFrameComponent],
  templateUrl: './disclosure-content.page.html',
  styleUrls: ['../../shared/tasks/task-form.scss', './disclosure-content.page.scss'],
})
export class DisclosureContentPage extends PickerPage<ContentEntry[]> implements Checklist, OnInit {
  sel?: readonly ContentEntry[];

  data: Checklist['data'] = [];
  otherData: ContentEntry[] = [];

  /**
   * Sets `data` and `otherData` together.
   */
  ngOnInit(): void {
    Object.assign(this, checklistOf(this.sel));
  }

  /**
   * A row left empty does no harm, as `entriesOf` drops it.
   */
  addNew(): void {
    this.otherData.push({ content: '' });
  }

  del(position: number): void {
    this.otherData.splice(position, 1);
  }

  sure(): void {
    this.finish(entriesOf(this));
  }
}
