/*
 * Binds the signer's name and telephone number straight to the draft, and turns taps on the
 * remaining lines into an event for the host or a day picker. A picked day is written into the
 * same draft object, so no output reports it.
 */
import { Component, input, output, viewChild } from '@angular/core';
import { DayPickerComponent } from '@shared/pickers';
import type { DocumentDraft } from '../draft/document-draft';
import { FormInputComponent, FormLineComponent } from './form-lines';

/** Who signs and issues a document, and when, on the forms that require none of it and let the days be chosen. */
@Component({
  selector: 'signature-lines',
  imports: [DayPickerComponent, FormInputComponent, FormLineComponent],
  template: `
    <form-input label="签收人" [(text)]="draft().signUp" />
    <form-input label="联系电话" type="tel" [(text)]="draft().contactNumber" />
    <form-line label="执法人员" [value]="draft().lawEnforcementPerson.name" (click)="officersTapped.emit()" />
    <form-line label="签收日期" [value]="draft().signInTime" (click)="chooseDay('signInTime')" />
    <form-line label="签发日期" [value]="draft().releaseTime" (click)="chooseDay('releaseTime')" />
    <day-picker />
  `,
})
export class SignatureLinesComponent {
  readonly draft = input.required<DocumentDraft>();
  readonly officersTapped = output();

  private readonly days = viewChild.required(DayPickerComponent);

  /**
   * The draft is read once, before the picker opens, so the day lands in the draft that was tapped
   * even if the input changes meanwhile. `field` names both the day to open on and the place to
   * write the choice.
   */
  chooseDay(field: 'signInTime' | 'releaseTime'): void {
    const draft = this.draft();
    this.days()
      .open(draft[field])
      .subscribe((day) => (draft[field] = day));
  }
}
