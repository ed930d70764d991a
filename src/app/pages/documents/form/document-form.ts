/*
 * Carries what document forms share: reading the package, holding the draft, opening the pickers
 * and saving. On init the tables are read, the subclass makes a draft from them, and a stored
 * document is restored into it. From then on each chooser opens a picker and writes its answer
 * into the draft, which is the one state that rows, preview and saving work from. Subclasses
 * supply newDraft and ok, and call save once their own conditions are met.
 */
import { Directive, OnInit, Type, inject, viewChild } from '@angular/core';
import { EMPTY, Observable, catchError, defer, filter, of, switchMap } from 'rxjs';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { DutySubjectKind, type EnforcementDocumentRecord } from '@api/records/document.record';
import type { PlanRecord } from '@api/records/plan.record';
import { toast, toastFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import type { ProblemsListPage } from '@pages/problems';
import { whileMoving } from '@platform/movement';
import { FormPage } from '@shared/forms';
import { openPage } from '@shared/open-page';
import { PageReads } from '@shared/page-reads';
import { PeopleChooser, membersById } from '@shared/people';
import { DaysSelectOneComponent, Pickers, SinglePickPage, SuperviseTypePage, USUAL_DAYS, askForNewEntry } from '@shared/pickers';
import { Questions } from '@shared/questions';
import { DutySubjectPage } from '../choosers/duty-subject.page';
import type { DocumentDraft } from '../draft/document-draft';
import { type FormTables, readFormTables } from '../draft/form-tables';
import { type Party, type Subject, subjectCategories } from '../draft/parties';
import type { ChosenItem, ItemSelection } from '../draft/problem-items';
import { OfficalPreviewPage } from '../preview/preview.pages';

/** What the forms of all documents do alike. They work on the package of the check alone, and leave without asking. */
@Directive()
export abstract class DocumentForm<Draft extends DocumentDraft> extends FormPage implements OnInit {
  /**
   * Like plan and data, it has to be set before ngOnInit, which reads it.
   */
  local!: SupervisionPlanPackage;
  plan!: PlanRecord;
  title = '';
  /**
   * Chooses the wording of the save button in the frame: 确定生成文书 if true, 确定修改文书 if false.
   */
  new = false;
  /** The stored document that is to be edited. */
  data?: EnforcementDocumentRecord;

  /** Missing until the package has been read; the rows wait for it. */
  draft!: Draft;

  protected readonly pickers = inject(Pickers);
  protected readonly questions = inject(Questions);
  private readonly reads = new PageReads();
  private readonly people = inject(PeopleChooser);
  /**
   * Required, so the template of each form has to contain the days picker; without it addDays
   * throws.
   */
  private readonly daysSelect = viewChild.required(DaysSelectOneComponent);

  abstract ok(): void | Promise<void>;

  protected abstract newDraft(tables: FormTables): Draft;

  ngOnInit(): void {
    this.reads.read(readFormTables(this.local, this.plan), (tables) => {
      // Kept local until the stored document has been restored, so the rows, which wait for the
      // field, don't show the bare defaults first.
      const draft = this.newDraft(tables);
      if (this.data) draft.restore(this.data);
      this.draft = draft;
    });
  }

  /**
   * Reads the draft unguarded, so a template may bind it only once the package has been read. With
   * nothing chosen it says 已选0项, while itemsText stays empty.
   */
  get checkTypesText(): string {
    return `已选${this.draft.supervisorTypes.length}项`;
  }

  get daysText(): string {
    return this.draft.days ? `${this.draft.days}天` : '';
  }

  itemsText({ item }: ItemSelection): string {
    return item.length ? `已选择${item.length}项` : '';
  }

  superviseType(): void {
    const data = this.draft.entries(DictionaryType.SupervisionType);
    // The picker compares by key, so the chosen types are handed over in the shape of its entries.
    const sel = this.draft.supervisorTypes.map(({ type }) => ({ key: type }));
    this.pickers
      .open(SuperviseTypePage<DataDictionaryRecord>, { data, sel, title: '检查类型' })
      .subscribe((chosen) => this.draft.setCheckTypes(chosen));
  }

  goPerson(): void {
    const { id, supervisionGroupId } = this.draft.lawEnforcementPerson;
    // The teams come from the tables already read, so they are wrapped in an observable; the
    // spread hands over a copy of the list.
    this.people
      .chooseFrom(of([...this.draft.tables.teams]), 'id', (teams) => membersById(id, teams, supervisionGroupId))
      .subscribe((people) => this.draft.setOfficers(people));
  }

  addDays(): void {
    // An empty or zero selection keeps the days as they were.
    this.daysSelect()
      .open(this.draft.days, '整改时限', USUAL_DAYS, '天')
      .subscribe(({ selected }) => (this.draft.days = selected || this.draft.days));
  }

  inputUnit(): void {
    // The work unit belongs to the chosen party, so without a party there is a message, and with
    // one that takes no work unit the tap does nothing.
    if (!this.draft.selPartner) return toast('未选择责任人');
    if (!this.draft.takesWorkUnit) return;
    void askForNewEntry(this.questions, '单位名称', (name) => this.draft.setWorkUnit(name));
  }

  preView(): void {
    // The head of the frame can be tapped before the package has been read, when there is nothing
    // to show yet.
    if (!this.draft) return;
    // The page is split off, and the remaining fields are spread last, so a subclass that
    // overrides preview can add to data and types or replace them.
    const { page, ...fields } = this.preview();
    void openPage(this.nav, async () => page, {
      data: this.draft.toPreview(),
      types: this.draft.entries(DictionaryType.EngineeringType),
      ...fields,
    });
  }

  cancel(): void {
    this.close();
  }

  /** The page that shows the draft, with the fields that only it takes. */
  protected preview(): { page: Type<unknown> } {
    return { page: OfficalPreviewPage };
  }

  protected save(): void {
    // The record is built inside the callback, from the draft as it stands when store runs it.
    this.store(() => this.local.localWenshu.addOrUpdate(this.draft.toRecord()));
  }

  protected pickSubject(unitsOnly: boolean): Observable<Subject> {
    // With unitsOnly, subjects flagged as another kind than Unit drop out; otherwise all of them
    // are offered.
    const data = subjectCategories(this.draft.tables).filter(({ flags }) => !unitsOnly || sameId(flags, DutySubjectKind.Unit));
    return this.pickers.open(DutySubjectPage, { data, sel: this.draft.selUnit });
  }

  /** @param unityType with the kind of party the picker shows their details, and takes a name that it doesn't list */
  protected pickParty(data: Party[], title: string, unityType?: DutySubjectKind): Observable<Party> {
    // Only the id of the current party is passed, which is undefined while none is chosen.
    return this.pickers.open(SinglePickPage<Party>, { data, title, unityType, sel: this.draft.selPartner?.id, search: true });
  }

  /** Gives nothing where no item was chosen. */
  protected pickItem(fields: Partial<ProblemsListPage<ChosenItem>>): Observable<ItemSelection> {
    // The problems page is imported as a type above and loaded here on demand; defer starts the
    // loading on subscription, not when the method is called.
    return defer(() => whileMoving(() => import('@pages/problems'))).pipe(
      catchError(() => {
        // Standing before switchMap, this catches only a failed load, not an error from the
        // picker. The stream then completes without a value, so the draft stays untouched.
        toastFailure('加载失败');
        return EMPTY;
      }),
      switchMap((problems) =>
        this.pickers.open(problems.ProblemsListPage<ChosenItem>, { ...fields, title: ['一级分类', '问题项'], isSingle: true }),
      ),
      filter(({ item }) => item.length > 0),
    );
  }
}
