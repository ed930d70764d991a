/*
 * Puts a common head and foot around the rows that a document form projects into it. It keeps no
 * state of its own: going back, previewing, cancelling and saving are all calls on the form passed
 * in, and that form also supplies the heading and the wording of the save button.
 */
import { Component, input } from '@angular/core';
import { PAGE } from '@shared/page';
import { ModalFrameComponent } from '@shared/pickers';
import type { DocumentDraft } from '../draft/document-draft';
import type { DocumentForm } from './document-form';

/** The head and the foot of a document's form. Its rows stand inside. */
@Component({
  selector: 'document-frame',
  imports: [PAGE, ModalFrameComponent],
  styles: `
    :host {
      display: contents;
    }
  `,
  template: `
    <modal-frame action="预览" [heading]="form().title" (back)="form().close()" (done)="form().preView()" />
    <ion-content><ng-content /></ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="footer-actions">
          <ion-button fill="outline" (click)="form().cancel()">取消</ion-button>
          <ion-button [disabled]="incomplete()" (click)="form().ok()">{{ form().new ? '确定生成文书' : '确定修改文书' }}</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class DocumentFrameComponent {
  /**
   * Typed by the base classes, so one frame serves the forms of different drafts.
   */
  readonly form = input.required<DocumentForm<DocumentDraft>>();
  /** The form can't be saved yet. */
  readonly incomplete = input(false);
}
