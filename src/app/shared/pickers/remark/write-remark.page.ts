/*
 * Copies `sel` into `text` once at the start, lets the editor change that copy and hands it to
 * `finish` on confirmation; going back passes nothing on.
 */
import { Component, OnInit, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { ModalFrameComponent } from '../modal-frame.component';
import { PickerPage } from '../picker-page';
import { TextEditorComponent } from './text-editor.component';

/** Edits one text. An emptied text is a result too. */
@Component({
  selector: 'write-remark',
  imports: [IonContent, ModalFrameComponent, TextEditorComponent],
  template: `
    <modal-frame [heading]="title" (back)="close()" (done)="sure()" />
    <ion-content>
      <text-editor placeholder="请输入备注文字" [label]="title" [(text)]="text" />
    </ion-content>
  `,
})
export class WriteRemarkPage extends PickerPage<string> implements OnInit {
  title = '';
  sel?: string | null;
  text = '';

  private readonly editor = viewChild.required(TextEditorComponent);

  ngOnInit(): void {
    this.text = this.sel ?? '';
  }

  /**
   * Ionic calls this after the entering transition, when the editor is rendered and can take the
   * focus.
   */
  ionViewDidEnter(): void {
    this.editor().focus();
  }

  sure(): void {
    this.finish(this.text);
  }
}
