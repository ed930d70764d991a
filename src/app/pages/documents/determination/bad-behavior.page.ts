/*
 * Drives the form of a bad-behaviour finding: its pickers write into one DeterminationDraft, which
 * holds the state and the rules. A subject comes first, because the pickers of persons and of
 * items depend on it. ok asks the draft what is lacking before it saves.
 */
import { Component, inject } from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type { WarningCard } from '@api/records/document.record';
import { AuthService } from '@auth/auth.service';
import { toast } from '@core/messages';
import { FORM } from '@shared/forms';
import { PAGE } from '@shared/page';
import { DaysSelectOneComponent, SinglePickPage } from '@shared/pickers';
import { ChoiceListComponent } from '../choosers/choice-list.component';
import { type FormTables, rankedEntries } from '../draft/form-tables';
import { DocumentForm } from '../form/document-form';
import { DocumentFrameComponent } from '../form/document-frame.component';
import { SignatureRowsComponent } from '../form/signature-rows.component';
import { BadBehaviorPreviewPage } from '../preview/preview.pages';
import { type BehaviourNode, DeterminationDraft } from './determination-draft';
import { WaringOptionPage } from './waring-option.page';

/**
 * Issues a bad-behaviour finding from the bad-behaviour library. No package takes that library along yet, so nothing leads here:
 * a check issues its findings with the form of the rectification order.
 */
@Component({
  selector: 'bad-behavior',
  imports: [PAGE, FORM, ChoiceListComponent, DaysSelectOneComponent, DocumentFrameComponent, IonModal, SignatureRowsComponent],
  templateUrl: './bad-behavior.page.html',
  styleUrl: '../form/form.scss',
  styles: `
    choice-list {
      display: block;
      max-height: 350px;
      padding-bottom: var(--ion-safe-area-bottom, 0);
      overflow-y: auto;
    }
  `,
})
export class BadBehaviorPage extends DocumentForm<DeterminationDraft> {
  /** The sheet of the subjects is open. */
  show = false;

  private readonly auth = inject(AuthService);

  open(): void {
    this.show = true;
  }

  /**
   * Choosing a subject again, even the same one, empties the chosen items and presets the first
   * person anew.
   */
  selectUnit(subject: BehaviourNode): void {
    this.draft.chooseSubject(subject);
    this.show = false;
  }

  /**
   * Waits for a chosen subject. An empty list of people still counts as one, so the picker opens
   * then too.
   */
  openUnit(): void {
    const { draft } = this;
    if (draft.currentPt) this.pickParty(draft.currentPt, '责任人').subscribe((person) => (draft.selPartner = person));
  }

  /**
   * Offers the whole library but passes the subject as filter, so without a subject there is
   * nothing to open.
   */
  exsitProblem(): void {
    const { draft } = this;
    if (!draft.selUnit) return;
    this.pickItem({ data: draft.categories, filter: draft.selUnit, sel: draft.selProblem }).subscribe((selection) =>
      draft.chooseItems(selection),
    );
  }

  waringOption(): void {
    const { draft, local } = this;
    this.pickers
      .open(WaringOptionPage, { local, data: { warning: draft.warning, warningTime: draft.warningTime } })
      .subscribe(({ id, desc }) => {
        // Dictionary keys are strings while the draft holds a number: an id of '2' becomes 2.
        draft.warning = Number(id) as WarningCard;
        // A warning without months gives undefined here, which clears the months of the one
        // before.
        draft.warningTime = desc;
      });
  }

  openLevel(): void {
    const { draft } = this;
    const data = rankedEntries(draft.tables.dictionary, DictionaryType.DocumentGrade);
    this.pickers.open(SinglePickPage<DataDictionaryRecord>, { data, sel: draft.grade, title: '档次' }).subscribe((grade) => {
      // Just an answer with a key is a dictionary entry; another kind leaves the grade as it was.
      if ('key' in grade) draft.grade = Number(grade.key);
    });
  }

  /**
   * Without a draft a tap does nothing. Otherwise one lack is told at a time, and saving starts
   * when none is left.
   */
  ok(): void {
    if (!this.draft) return;
    const { lack } = this.draft;
    if (lack) toast(lack);
    else this.save();
  }

  /**
   * The preview gets the warning entries along with the page.
   */
  protected override preview() {
    return { page: BadBehaviorPreviewPage, warning: rankedEntries(this.draft.tables.dictionary, DictionaryType.WarningLevel) };
  }

  /**
   * The id of the issuing person is the mid of the user's enterprise, while the name is the user's
   * own. Both stay undefined without a current user.
   */
  protected newDraft(tables: FormTables): DeterminationDraft {
    const user = this.auth.current();
    const draft = new DeterminationDraft(this.plan, tables);
    draft.lawEnforcementPerson = { id: user?.enterprise?.mid, name: user?.name ?? undefined };
    return draft;
  }
}
