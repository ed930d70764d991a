/*
 * Serves the documents that cite a problem item, with one form class and two thin pages that
 * differ in their document type. The type goes into the OrderDraft, and the draft in turn decides
 * which subjects, parties and clauses the choosers offer. A subject has to be chosen before a
 * party or an item, and saving asks for confirmation first.
 */
import { Component, Directive } from '@angular/core';
import { DELIVERY_METHOD_LABELS, type DeliveryMethod, DutySubjectKind, EnforcementDocumentType } from '@api/records/document.record';
import { FORM } from '@shared/forms';
import { DaysSelectOneComponent, SinglePickPage } from '@shared/pickers';
import { termLabel } from '@shared/sheets/document-rows';
import { TextPage } from '../choosers/text.page';
import type { FormTables } from '../draft/form-tables';
import { OrderDraft } from '../draft/order-draft';
import { DocumentForm } from './document-form';
import { DocumentFrameComponent } from './document-frame.component';

/** The form of every document that cites a problem item. */
@Directive()
abstract class OrderForm extends DocumentForm<OrderDraft> {
  /**
   * Read when newDraft runs, after the package has been read; a later change would alter the label
   * of the days but not the draft.
   */
  abstract type: EnforcementDocumentType;
  /** The day that a new document bears. */
  checkDate?: string;

  get daysLabel(): string {
    return termLabel(this.type);
  }

  get deliveryText(): string | undefined {
    // Without a delivery method the lookup uses an empty key and finds no label, so the line stays
    // blank.
    return DELIVERY_METHOD_LABELS[this.draft.pushType ?? ''];
  }

  open(): void {
    // A draft that stops work is offered units only; others may also go to persons.
    this.pickSubject(this.draft.stopsWork).subscribe((subject) => this.draft.chooseSubject(subject));
  }

  /** The subject comes first: it tells who and what is offered. */
  openUnit(): void {
    const { draft } = this;
    // Kept in a constant so that the party is stored with the very subject its list was made for.
    const subject = draft.selUnit;
    if (!subject) return;
    const kind = draft.toUnit ? DutySubjectKind.Unit : DutySubjectKind.Person;
    this.pickParty(draft.offeredParties(subject), draft.partyLabel, kind).subscribe((party) => draft.chooseParty(subject, party));
  }

  exsitProblem(): void {
    const { draft, local } = this;
    // The clauses on offer depend on the subject, so without one the tap does nothing.
    if (!draft.selUnit) return;
    this.pickItem({ data: draft.offeredClauses(draft.selUnit), sel: draft.selProblem, local, isExist: !draft.stopsWork }).subscribe(
      (selection) => draft.chooseItems(selection),
    );
  }

  addContent(): void {
    // The text is taken as it comes back, so an emptied one clears the content.
    this.pickers
      .open(TextPage, { name: '责令整改内容', value: this.draft.reformContent })
      .subscribe((text) => (this.draft.reformContent = text));
  }

  serviceType(): void {
    // Object.entries gives the keys as strings, so they are turned back into numbers to match the
    // type of pushType.
    const data = Object.entries(DELIVERY_METHOD_LABELS).map(([key, value]) => ({ key: Number(key) as DeliveryMethod, value }));
    this.pickers.open(SinglePickPage<(typeof data)[number]>, { data, title: '送达方式', sel: this.draft.pushType }).subscribe((method) => {
      // An answer without a key leaves the delivery method as it was.
      if ('key' in method) this.draft.pushType = method.key;
    });
  }

  /** true while the form can't be saved. */
  canSave(): boolean {
    return !this.draft?.isComplete;
  }

  async ok(): Promise<void> {
    // Checked before the question, so an incomplete draft neither asks nor saves. Declining the
    // question leaves the form open and the draft unchanged.
    if (this.canSave()) return;
    if (await this.questions.confirm({ message: '请核对责任主体相关信息，确保录入无误', yes: '确定' })) this.save();
  }

  protected newDraft(tables: FormTables): OrderDraft {
    return new OrderDraft(this.type, this.plan, tables, this.checkDate);
  }
}

/** Issues or edits a rectification order or a bad-behaviour finding. */
@Component({
  selector: 'order-rectification',
  imports: [FORM, DaysSelectOneComponent, DocumentFrameComponent],
  templateUrl: './order-form.html',
  styleUrl: './form.scss',
})
export class OrderRectificationPage extends OrderForm {
  /**
   * Writable and of the wide type, unlike in OrderStopPage, so the opener can set another type
   * before the draft is made.
   */
  type: EnforcementDocumentType = EnforcementDocumentType.Rectification;
}

/** Issues or edits a stop-work order. */
@Component({
  selector: 'order-stop',
  imports: [FORM, DaysSelectOneComponent, DocumentFrameComponent],
  templateUrl: './order-form.html',
  styleUrl: './form.scss',
})
export class OrderStopPage extends OrderForm {
  /**
   * Fixed, since this page issues just one type of document.
   */
  readonly type = EnforcementDocumentType.StopWork;
}
