/*
 * Shows the remark held in the row's description and hands the edited text to `store`, which the
 * opener supplies along with `remark`. `saveForm` gets two steps: the storing, then `finish`,
 * which closes the picker with the same text.
 */
import { Component, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import type { Observable } from 'rxjs';
import { saveForm } from '@shared/forms/save-form';
import { PickerPage } from '@shared/pickers';
import { EntryFrameComponent } from './entry-frame.component';
import { remarkIn } from './note-text';

/** Edits the remark of a main-control row, and closes with it once it is on the device. */
@Component({
  selector: 'note-component',
  imports: [EntryFrameComponent, FormsModule, IonContent],
  template: `
    <entry-frame heading="备注" (cancelled)="close()" (done)="sure()" />
    <ion-content>
      <textarea class="text-area" rows="12" placeholder="请输入备注文字" aria-label="备注" [(ngModel)]="text"></textarea>
    </ion-content>
  `,
})
export class NoteComponent extends PickerPage<string> implements OnInit {
  /** The description of the row. */
  remark?: string;
  store!: (remark: string) => Observable<unknown>;

  protected text = '';

  ngOnInit(): void {
    this.text = remarkIn(this.remark);
  }

  sure(): void {
    // Read once for both steps: the text area stays bound to `text`, so typing during the save
    // could otherwise close the picker with a remark that was not stored.
    const { text } = this;
    void saveForm(
      () => this.store(text),
      () => this.finish(text),
    );
  }
}
