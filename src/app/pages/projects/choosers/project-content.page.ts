/*
 * Offers three fixed entries with checkboxes in a dialog and finishes with the ticked ones. The
 * checkboxes write straight into the entries of data, and sure() filters these, so the result
 * keeps the order of the list.
 */
import { Component, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { sameId } from '@core/values/same-id';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';

const CONTENTS = [
  { id: '1', name: '一号' },
  { id: '2', name: '1231213' },
  { id: '3', name: '33333' },
];

interface ProjectContent {
  id: string;
  name: string;
  checked: boolean;
}

/** Ticks the contents of an engineering in a fixed list. Nothing leads here yet. */
@Component({
  selector: 'project-content',
  imports: [PAGE, FormsModule, IonCheckbox, ModalFrameComponent],
  styles: `
    input {
      margin-inline: 12px;
    }
  `,
  template: `
    <modal-frame heading="工程内容" (back)="close()" (done)="sure()" />
    <ion-content>
      <ion-list lines="full">
        @for (entry of data; track entry.id) {
          <ion-item>
            <ion-checkbox justify="space-between" [(ngModel)]="entry.checked">{{ entry.name }}</ion-checkbox>
          </ion-item>
        }
      </ion-list>
      <ion-item class="row-group" lines="full">
        <span [class.checkbox-checked]="checked">其他</span>
        <input class="row-input" placeholder=" " type="text" aria-label="其他内容" (click)="$event.stopPropagation()" />
        <ion-checkbox slot="end" aria-label="其他" [(ngModel)]="checked" />
      </ion-item>
    </ion-content>
  `,
})
export class ProjectContentPage extends PickerPage<ProjectContent[]> implements OnInit {
  sel?: { id: string | number }[];

  data: ProjectContent[] = [];
  /** The row 其他, which is no part of the result. */
  checked = false;

  ngOnInit(): void {
    // Each opening gets its own copies: ticks written into the constant would still be there the
    // next time. The ids are compared with sameId because a caller may hold them as numbers, so 2
    // ticks the entry with the id '2'.
    this.data = CONTENTS.map((entry) => ({ ...entry, checked: !!this.sel?.some(({ id }) => sameId(id, entry.id)) }));
  }

  sure(): void {
    // With nothing ticked the result is an empty list, not undefined.
    this.finish(this.data.filter(({ checked }) => checked));
  }
}
