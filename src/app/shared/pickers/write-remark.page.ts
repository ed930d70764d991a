/*
 * Lets the user edit a copy of the text in sel and hands the result to whoever opened the page.
 * The copy is made on init, the textarea changes it through ngModel, and the frame's done event
 * passes it to finish, while back calls close.
 */
import { Component, ElementRef, OnInit, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular';
import { ModalFrameComponent } from './modal-frame.component';
import { PickerPage } from './picker-page';

/** Edits one text. An emptied text is a result too. */
@Component({
  selector: 'write-remark',
  imports: [FormsModule, IonContent, ModalFrameComponent],
  styles: `
    textarea {
      display: block;
      width: 100%;
      height: 300px;
      padding: 12px 16px;
      border: 0;
      outline: 0;
      background: var(--ion-item-background, #fff);
      color: inherit;
      font: inherit;
      font-size: 16px;
      line-height: 1.5;
      resize: none;
    }
  `,
  template: `
    <modal-frame [heading]="title" (back)="close()" (done)="sure()" />
    <ion-content>
      <textarea #field placeholder="请输入备注文字" [attr.aria-label]="title" [(ngModel)]="text"></textarea>
    </ion-content>
  `,
})
export class WriteRemarkPage extends PickerPage<string> implements OnInit {
  title = '';
  sel?: string | null;
  text = '';

  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');

  ngOnInit(): void {
    // Null and undefined become an empty text, so the field and the result are strings in either
    // case.
    this.text = this.sel ?? '';
  }

  /**
   * Ionic calls this after the page transition, when the textarea behind the required query
   * exists.
   */
  ionViewDidEnter(): void {
    this.field().nativeElement.focus();
  }

  sure(): void {
    this.finish(this.text);
  }
}
