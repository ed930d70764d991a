/*
 * Lets a warning notice be edited, on top of the shared document form. The choosers write straight
 * into a WarningDraft, whose isComplete decides whether ok may save.
 */
import { Component } from '@angular/core';
import { DutySubjectKind } from '@api/records/document.record';
import { FORM } from '@shared/forms';
import { DaysSelectOneComponent, WriteRemarkPage } from '@shared/pickers';
import type { FormTables } from '../draft/form-tables';
import { WarningDraft } from '../draft/warning-draft';
import { DocumentForm } from './document-form';
import { DocumentFrameComponent } from './document-frame.component';
import { SignatureRowsComponent } from './signature-rows.component';

/** Edits a warning notice that has come from the server. */
@Component({
  selector: 'order-rectification',
  imports: [FORM, DaysSelectOneComponent, DocumentFrameComponent, SignatureRowsComponent],
  templateUrl: './order-rectification-warning.page.html',
  styleUrl: './form.scss',
})
export class OrderRectificationWarningPage extends DocumentForm<WarningDraft> {
  open(): void {
    // Passing true leaves only units among the subjects. The choice also replaces the party and
    // the description, so it undoes what was entered there.
    this.pickSubject(true).subscribe((subject) => this.draft.chooseSubject(subject));
  }

  openUnit(): void {
    // Sets the party alone; unlike a change of subject, it leaves the description as typed.
    this.pickParty(this.draft.offeredParties(), '责任单位', DutySubjectKind.Unit).subscribe((unit) => (this.draft.selPartner = unit));
  }

  /** An emptied text changes nothing. */
  action(): void {
    const { draft } = this;
    this.pickers
      .open(WriteRemarkPage, { sel: draft.problemdes, title: '行为描述' })
      .subscribe((text) => (draft.problemdes = text || draft.problemdes));
  }

  /** true while the form can't be saved. */
  canSave(): boolean {
    // Before the package has been read there is no draft, and the optional chaining makes that
    // count as incomplete.
    return !this.draft?.isComplete;
  }

  ok(): void {
    // Saves at once, without a question.
    if (!this.canSave()) this.save();
  }

  protected newDraft(tables: FormTables): WarningDraft {
    return new WarningDraft(this.plan, tables);
  }
}
