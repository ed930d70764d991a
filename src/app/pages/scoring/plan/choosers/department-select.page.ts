import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { type KeyValue, KeyValueRowsComponent } from './key-value-rows.component';

/** Chooses one of the given departments: a tap closes the page with it. Nothing leads here yet. */
@Component({
  selector: 'department-select',
  imports: [IonContent, KeyValueRowsComponent, ModalFrameComponent],
  template: `
    <modal-frame [heading]="title" [action]="null" (back)="close()" />
    <ion-content><key-value-rows [entries]="data" [current]="selectedItem?.key" (chosen)="select($event)" /></ion-content>
  `,
})
export class DepartmentSelectPage extends PickerPage<KeyValue> {
  title = '';
  data: KeyValue[] = [];
  selectedItem?: KeyValue;

  select(entry: KeyValue): void {
    this.finish(entry);
  }
}
