import { Component, input } from '@angular/core';
import { PAGE } from '@shared/page';
import type { DocumentDraft } from '../draft/document-draft';
import type { DocumentForm } from './document-form';

/** The head and the foot of a document's form. Its rows stand inside. */
@Component({
  selector: 'document-frame',
  imports: [PAGE],
  styles: `
    :host {
      display: contents;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="返回" (click)="form().close()">
            <ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
        <ion-title>{{ form().title }}</ion-title>
        <ion-buttons slot="end"><ion-button (click)="form().preView()">预览</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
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
  readonly form = input.required<DocumentForm<DocumentDraft>>();
  /** The form can't be saved yet. */
  readonly incomplete = input(false);
}
