/*
 * Carries out the check of one plan: it opens the record, shows the rows of the plan type and
 * sends the user to choosers and further pages. ngOnInit builds the package and the OpenCheck, and
 * getNum subscribes to the opening and then refreshes the check, again on each return to the page.
 * Choosers answer through observables, and their answers go into the record through check.change;
 * pushed pages get the same package and plan. Saving, discarding and leaving come together in sure
 * and leave, which close the page only after their work.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonNav } from '@ionic/angular/ion-nav';
import dayjs from 'dayjs';
import { Observable, Subscription, defer, filter, finalize, shareReplay, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { Code } from '@api/records/code-table';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { PLAN_TYPE_LABELS, type PlanRecord } from '@api/records/plan.record';
import { CheckItemType, RESULT_REPLIES } from '@api/records/routine.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { tellFailure, toast, toastFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { SupervisionPlanPackage } from '@offline/check/plan-package';
import { supervisorTypes, withCheckItems } from '@offline/check/routine.rules';
import { AppState } from '@platform/app-state';
import { Position } from '@platform/position';
import { saveForm } from '@shared/forms/save-form';
import { CoordType, CoordUtilsService } from '@shared/maps/coordinates/coord-utils.service';
import { Questions } from '@shared/questions';
import { type LaterPage, openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PeopleChooser, membersById } from '@shared/people';
import {
  AnswerSheetComponent,
  type CcSwitchChange,
  CcSwitchComponent,
  DayPickerComponent,
  type PickEntry,
  Pickers,
  SinglePickPage,
  SuperviseTypePage,
  WriteRemarkPage,
} from '@shared/pickers';
import { StackedPage } from '@shared/stacked-page';
import { TapOnceDirective } from '@shared/taps/tap-once.directive';
import { whileInFront } from '@shared/taps/while-in-front';
import { EngineeringStripComponent } from '@shared/tasks/engineering-strip.component';
import { BehaviorSupervisePage, EntitySupervisePage } from '../choosers/behavior-supervise.page';
import { type FormRow, type Question, QUESTIONS, formGroups } from './check-form';
import { checkPages } from './check-pages';
import { NoteListPage } from '../choosers/note-list.page';
import { OpenCheck } from './open-check';
import { PersonCheckPage } from '../choosers/person-check.page';
import { SpecialCheckListPage } from '../choosers/special-check-list.page';

/** The form with which a supervisor carries out the check of a downloaded plan. */
@Component({
  selector: 'daily-supervise',
  imports: [PAGE, AnswerSheetComponent, CcSwitchComponent, DayPickerComponent, EngineeringStripComponent, FormsModule, TapOnceDirective],
  templateUrl: './daily-supervise.page.html',
  styleUrl: './daily-supervise.page.scss',
})
export class DailySupervisePage implements OnInit {
  /**
   * Has to be set by the opener before ngOnInit, like type, since the package and the rows are
   * built from both.
   */
  item!: PlanRecord;
  /** The plan type under which the package was downloaded. */
  type!: number;

  readonly today = dayText(new Date());
  readonly yesterday = dayText(dayjs().subtract(1, 'day').toDate());
  check!: OpenCheck;
  groups: FormRow[][] = [];
  /** The question whose answers are offered. */
  question?: Question;
  /** The hint at a missing position has been put away. */
  hidesHint = false;
  locating = false;

  private readonly nav = inject(IonNav);
  private readonly questions = inject(Questions);
  private readonly pickers = inject(Pickers);
  private readonly people = inject(PeopleChooser);
  private readonly position = inject(Position);
  private readonly coords = inject(CoordUtilsService);
  private readonly appState = inject(AppState);
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  /**
   * Exists only once the view has been drawn; reading it earlier would throw.
   */
  private readonly days = viewChild.required(DayPickerComponent);
  private readonly place = new StackedPage();
  private opening!: Observable<void>;
  private reading?: Subscription;
  private releaseBackButton?: () => void;

  ngOnInit(): void {
    const { id, projectId, engineeringId } = this.item;
    const local = new SupervisionPlanPackage(this.api, this.auth.enterpriseId, id, projectId, engineeringId, this.type);
    this.check = new OpenCheck(local, this.item);
    this.groups = formGroups(this.type);
    // The replay lets later subscribers go on from the finished opening instead of opening the
    // record again. After a failure the next subscription tries anew.
    this.opening = this.check.open().pipe(shareReplay(1));
  }

  ionViewWillEnter(): void {
    this.getNum();
    // Taken on each entry and given back on leaving. Without the release, the back button would
    // still close this form while another page lies over it.
    this.releaseBackButton = this.appState.onBackButton(() => this.close(), 1);
  }

  ionViewWillLeave(): void {
    this.releaseBackButton?.();
  }

  getNum(): void {
    this.hidesHint = false;
    // Ends a refresh that is still under way, so that an older one cannot finish after the newer.
    // The shared opening goes on regardless.
    this.reading?.unsubscribe();
    this.reading = this.opening.pipe(switchMap(() => this.check.refresh())).subscribe({ error: tellFailure('加载失败') });
  }

  setType(): string {
    return PLAN_TYPE_LABELS[this.type] ?? '';
  }

  /** Before the record is there, the rows have nothing to work on. */
  open(row: FormRow): void {
    // Rows without an action, such as the one for the inspectors' names, are passed over.
    if (this.check.saveData) row.tap?.(this);
  }

  sure(): void {
    if (!this.check.saveData) return;
    void saveForm(
      () => this.check.save(),
      () => {
        // Stands before the closing, so the check already counts as saved when the page goes.
        this.check.markSaved();
        return this.place.close();
      },
    );
  }

  close(): void {
    // Callers do not wait for the answer, so a failure on the way out has to be caught here.
    this.leave().catch(CoreService.error());
  }

  chooseDay(): void {
    this.days()
      .open(this.check.checkDate, this.yesterday, this.today)
      .subscribe((day) => this.dateChange(day));
  }

  dateChange(day: string): void {
    this.check.setDay(day);
  }

  getGeoLocation(): void {
    // A second tap while a position is being sought is ignored, so there is one request at a time.
    if (!this.position.available || this.locating) return;
    this.locating = true;
    // With defer, an error thrown at once by the call also ends in the failure message instead of
    // escaping.
    defer(() => this.position.current())
      .pipe(
        switchMap((fix) => this.check.locate(this.coords.transLngLat(fix, CoordType.Geode, CoordType.WGS84))),
        finalize(() => (this.locating = false)),
      )
      .subscribe({ next: () => toast('定位成功'), error: () => toastFailure('定位失败') });
  }

  ask(field: Question['field']): void {
    this.question = QUESTIONS[field];
  }

  answer(value: number): void {
    // The question names the field: after ask('materialSource'), answer(2) changes materialSource
    // to 2. Clearing the question afterwards puts the sheet's question away, and an answer without
    // a question changes nothing.
    if (this.question) this.check.change({ [this.question.field]: value });
    this.question = undefined;
  }

  visualizeProgress(): void {
    // A new dictionary result would replace an open choice; the current progress is handed over so
    // that the list can show it.
    this.entries(DictionaryType.ImageProgress)
      .pipe(switchMap((data) => this.choose(data, '形象进度', this.check.saveData?.graphicProgress)))
      .subscribe(({ key }) => this.check.change({ graphicProgress: key }));
  }

  reformReply(): void {
    if (!this.check.isOpinion) return;
    const data = Object.entries(RESULT_REPLIES).map(([key, value]) => ({ key, value }));
    const { resultReplyMode } = this.check.saveData ?? {};
    // The record keeps the text of the reply and not its key, so the key for the preselection is
    // found by comparing texts. A text that is not among the replies, or none, preselects nothing.
    this.choose(data, '整改结果回复要求', data.find(({ value }) => value === resultReplyMode)?.key).subscribe(({ value }) =>
      this.check.change({ resultReplyMode: value }),
    );
  }

  goRequirement(): void {
    this.write('requirement', '有关要求');
  }

  goRemark(): void {
    this.write('remark', '备注信息');
  }

  specialCheck(): void {
    // The chooser answers with dictionary entries and the own entry; supervisorTypes turns them
    // into rows for this plan before they go into the record.
    this.pickers
      .open(SpecialCheckListPage, { local: this.check.local, sel: this.check.saveData?.supervisorTypes })
      .subscribe((choice) => this.check.change({ supervisorTypes: supervisorTypes(choice, this.item.id) }));
  }

  behaviorSupervise(type: CheckItemType, chooser = BehaviorSupervisePage): void {
    const { local, saveData } = this.check;
    // Holds the items of both kinds, while the chooser answers with one kind only. The full list
    // therefore goes into withCheckItems together with the type, as the items of the other kind
    // are found nowhere else.
    const sel = saveData?.checkItemInputs ?? [];
    this.pickers
      .open(chooser, { local, sel, type })
      .subscribe((chosen) => this.check.change({ checkItemInputs: withCheckItems(sel, type, chosen, this.item.id) }));
  }

  personCheck(): void {
    const { local, saveData } = this.check;
    this.pickers
      .open(PersonCheckPage, {
        local,
        sel: saveData?.personnalRandomChecks ?? [],
        supervisionId: this.item.id,
        edited: () => this.check.keep(),
      })
      .subscribe((personnalRandomChecks) => this.check.change({ personnalRandomChecks }));
  }

  superviseCheck(): void {
    this.push(async () => NoteListPage);
  }

  projectDetail(): void {
    this.push(checkPages.engineering, { item: this.item });
  }

  registerProblem(): void {
    this.push(checkPages.problems);
  }

  playPhoto(): void {
    this.push(checkPages.problem, { auto: true });
  }

  sence(): void {
    this.push(checkPages.photos);
  }

  goDangerLibrary(): void {
    this.push(checkPages.hazards);
  }

  deviceUse(): void {
    this.push(checkPages.equipment);
  }

  goOffical(): void {
    // The day is read at the moment of the tap, so a change of the day afterwards does not reach a
    // page that is already open.
    this.push(checkPages.documents, { checkDate: this.check.checkDate });
  }

  superviseType(): void {
    // Brings the rows into the shape of the entries, which are known by key.
    const sel = this.check.saveData?.supervisorTypes.map(({ type }) => ({ key: type }));
    this.entries(DictionaryType.SupervisionType)
      .pipe(switchMap((data) => this.pickers.open(SuperviseTypePage<DataDictionaryRecord>, { data, title: '监督类型', sel })))
      .subscribe((chosen) => this.check.change({ supervisorTypes: chosen.map(({ key }) => ({ type: key, supervisionId: this.item.id })) }));
  }

  entitySupervise(): void {
    this.behaviorSupervise(CheckItemType.Entity, EntitySupervisePage);
  }

  goPerson(): void {
    const { checkPersonId, supervisionGroupId } = this.check.saveData ?? {};
    this.people
      .chooseFrom(this.check.local.teams.findAll(), 'accountNumber', (teams) => membersById(checkPersonId, teams, supervisionGroupId))
      .subscribe((people) =>
        this.check.change({
          checkPersonName: people.map(({ name }) => name).join(','),
          checkPersonId: people.map(({ id }) => id).join(','),
        }),
      );
  }

  opinionChange({ checked }: Pick<CcSwitchChange, 'checked'>): void {
    // Switching on sets a reply at once, which reformReply can then change; switching off clears
    // it.
    this.check.change({ resultReplyMode: checked ? RESULT_REPLIES[2] : null });
  }

  private entries(type: number): Observable<DataDictionaryRecord[]> {
    // Compares through sameId, as the types in the table need not have the same form as the
    // constants.
    return this.check.local.dataDictionary.findAll((entry) => sameId(entry.type, type)).pipe(whileInFront());
  }

  private choose<Entry extends PickEntry>(data: Entry[], title: string, sel?: Code | null): Observable<Entry> {
    // The picker's answer may also be something without a key. It is dropped here, so callers can
    // rely on a real entry.
    return this.pickers.open(SinglePickPage<Entry>, { data, title, sel }).pipe(filter((entry): entry is Entry => 'key' in entry));
  }

  /** An emptied text changes nothing. */
  private write(field: 'requirement' | 'remark', title: string): void {
    this.pickers
      .open(WriteRemarkPage, { sel: this.check.saveData?.[field], title })
      .pipe(filter((text) => !!text))
      .subscribe((text) => this.check.change({ [field]: text }));
  }

  private push<Page>(load: LaterPage<Page>, fields?: Partial<NoInfer<Page>>): void {
    // The given fields are laid over local and plan, so goOffical hands over all three of local,
    // plan and checkDate. NoInfer makes the loaded page alone decide the type, so a field that it
    // does not have fails to compile.
    void openPage(this.nav, load, Object.assign({ local: this.check.local, plan: this.item }, fields));
  }

  private async leave(): Promise<void> {
    // A saved check is left without a question. If the question is put away without an answer,
    // none of the branches below applies and the form stays open.
    const answer = this.check.isSaved() ? 'leave' : await this.askToSave();
    if (answer === 'save') return this.sure();
    if (answer === 'discard')
      return saveForm(
        () => this.check.discard(),
        () => this.place.close(),
      );
    if (answer === 'leave') await this.place.close();
  }

  private askToSave(): Promise<'discard' | 'save' | undefined> {
    return this.questions.decide({ message: '数据尚未保存' }, [
      { text: '不保存', role: 'discard' },
      { text: '保存', role: 'save' },
    ]);
  }
}
