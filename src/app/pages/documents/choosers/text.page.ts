import { Component, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalFrameComponent, PickerPage, TextEditorComponent } from '@shared/pickers';

/** Edits one long text. An emptied text is a result too; where there never was one, there is none. Nothing leads here yet. */
@Component({
  selector: 'text-page',
  imports: [IonContent, ModalFrameComponent, TextEditorComponent],
  template: `
    <modal-frame [heading]="name" (back)="back()" (done)="save()" />
    <ion-content><text-editor [label]="name" [placeholder]="name" [(text)]="value" /></ion-content>
  `,
})
export class TextPage extends PickerPage<string> {
  name = '';
  value?: string;

  private readonly editor = viewChild.required(TextEditorComponent);

  ionViewDidEnter(): void {
    this.editor().focus();
  }

  save(): void {
    this.finish(this.value ?? undefined);
  }

  back(): void {
    this.close();
  }
}
