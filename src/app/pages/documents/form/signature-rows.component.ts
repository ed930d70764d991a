import { Component, input, output } from '@angular/core';
import { FORM } from '@shared/forms';
import type { DocumentDraft } from '../draft/document-draft';

/** Who signs and issues a document, and when, on the forms that require none of it and let the days be chosen. */
@Component({
  selector: 'signature-rows',
  imports: [FORM],
  template: `
    <text-row label="签收人" [(text)]="draft().signUp" />
    <text-row label="联系电话" type="tel" [(text)]="draft().contactNumber" />
    <form-row label="执法人员" [note]="draft().lawEnforcementPerson.name" (click)="officersTapped.emit()" />
    <day-row label="签收日期" [(day)]="draft().signInTime" />
    <day-row label="签发日期" [(day)]="draft().releaseTime" />
  `,
})
export class SignatureRowsComponent {
  readonly draft = input.required<DocumentDraft>();
  readonly officersTapped = output();
}
