/*
 * Loads a state setting with the choices it offers, lets the user edit it, and posts the whole
 * record on confirmation. Until loading is done a blank form stands in; then form and choices are
 * replaced in one go. Pickers write their answers into the form, and a change of kind also
 * corrects the state. Confirming checks the scope of a termination first, then completeness, and
 * reads the stored task again before anything is posted.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, defer, filter, lastValueFrom } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { type EngStateRecord, EngStateStatusType } from '@api/records/eng-state.record';
import { AuthService } from '@auth/auth.service';
import { toast } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { FormRowComponent } from '@shared/forms';
import { Questions } from '@shared/questions';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { ChoiceButtonsComponent, DayPickerComponent, MultiPickWithOtherPage, type PickEntry, Pickers, YES_OR_NO } from '@shared/pickers';
import { ProjectDetailPage } from '@shared/projects/project-detail.page';
import {
  type DepartmentNode,
  DepartmentSheetComponent,
  EngineeringStripComponent,
  TaskSaver,
  chooseProgress,
  departmentTree,
  ifOpen,
} from '@shared/tasks';
import { AttachmentRegisterPage } from '../attachments/attachment-register.page';
import { isFinished } from '../hand-off';
import { storedState } from '../stored-state';
import { FormState, KINDS, stateUnder, statesOf } from './form-state';
import { blankForm, formOf, isComplete, recordOf } from './state-form';

/** The form of an open state setting. Only its attachments reach the server before it is confirmed. */
@Component({
  selector: 'setting-page',
  imports: [
    PAGE,
    BusyMarkComponent,
    ChoiceButtonsComponent,
    DayPickerComponent,
    DepartmentSheetComponent,
    EngineeringStripComponent,
    FormRowComponent,
    FormsModule,
  ],
  templateUrl: './state-setting.page.html',
  styleUrl: '../../../shared/tasks/task-form.scss',
  styles: `
    .in-pairs {
      --columns: 2;
    }
  `,
})
export class StateSettingPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly reads = new PageReads();
  private readonly questions = inject(Questions);
  private readonly pickers = inject(Pickers);
  /**
   * A required view query throws when read before the view exists, so this and the sheet below are
   * read only in methods that answer a tap.
   */
  private readonly dayPicker = viewChild.required(DayPickerComponent);
  private readonly departmentSheet = viewChild.required(DepartmentSheetComponent);
  private readonly taps = new OneAtATime();
  /**
   * Takes a function because the item isn't set yet when this field is initialised.
   */
  protected readonly saver = new TaskSaver(() => this.item.id);

  protected readonly kinds = KINDS;
  protected readonly statesOf = statesOf;
  protected readonly yesOrNo = YES_OR_NO;
  /** The last year in which the construction may end. */
  private readonly max = new Date().getFullYear() + 10;

  /**
   * Supplies the ids. What the form shows comes from the stored task that load reads.
   */
  item!: EngStateRecord;

  /**
   * Loading puts a new object here, while the user's edits change the existing one. The pickers of
   * tick rely on that difference.
   */
  form = blankForm();
  gxContent: DataDictionaryRecord[] = [];
  clContent: DataDictionaryRecord[] = [];
  mainPro: DataDictionaryRecord[] = [];
  /** Empty until the task has come. So a form that could not be loaded can't be completed, and never overwrites the task. */
  teams: DepartmentNode[] = [];

  get terminates(): boolean {
    return this.form.setStatus === FormState.Terminated;
  }

  /**
   * Termination counts here only under the engineering kind; the scope check in sure goes by the
   * state alone.
   */
  get asksForEnd(): boolean {
    return this.setsEngineering && this.terminates;
  }

  /**
   * No button leads to this state, so the reason is asked for only when the stored task came with
   * it.
   */
  get asksForReason(): boolean {
    return this.setsEngineering && this.form.setStatus === FormState.Other;
  }

  private get setsEngineering(): boolean {
    return sameId(this.form.statusType, EngStateStatusType.Engineering);
  }

  ngOnInit(): void {
    // The names that load returns must match the fields of this class, since they are copied over
    // as they are. If any request fails nothing is copied, and the blank form stays.
    this.reads.read(
      defer(() => this.load()),
      (loaded) => Object.assign(this, loaded),
    );
  }

  projectDetail(): void {
    void openPage(this.nav, async () => ProjectDetailPage, { item: this.item });
  }

  ProjectContent(): void {
    this.tick('工程内容', this.gxContent, this.form.selgxContent).subscribe((entries) => (this.form.selgxContent = entries));
  }

  gotosubmit(): void {
    this.tick('提交材料登记', this.clContent, this.form.selContent).subscribe((entries) => (this.form.selContent = entries));
  }

  visualizeProgress(): void {
    // The current entry goes along, so the chooser knows what is selected.
    chooseProgress(this.pickers, this.mainPro, this.form.selMain).subscribe((entry) => (this.form.selMain = entry));
  }

  setKind(kind: EngStateStatusType): void {
    // Choosing the same kind again must not touch the state. A stored state without a button, such
    // as -8, would otherwise fall to 0.
    if (sameId(kind, this.form.statusType)) return;
    this.form.statusType = kind;
    // Runs for the new kind: a terminated engineering changed to construction ends with state 0,
    // while 1 stays 1.
    this.form.setStatus = stateUnder(kind, this.form.setStatus);
  }

  /**
   * The bound is the last day of the tenth year ahead: opened in 2026, it is 2036-12-31.
   */
  chooseEnd(): void {
    this.dayPicker()
      .open(this.form.constructFinishTime, undefined, `${this.max}-12-31`)
      .subscribe((day) => (this.form.constructFinishTime = day));
  }

  chooseDay(): void {
    this.dayPicker()
      .open(this.form.settingDate)
      .subscribe((day) => (this.form.settingDate = day));
  }

  /**
   * The attachments page works on the server directly, so what is done there stands even if this
   * form is never confirmed.
   */
  goRegisterSubmit(): void {
    void openPage(this.nav, async () => AttachmentRegisterPage, { data: this.item });
  }

  goPerson(): void {
    this.departmentSheet().open(this.form.dept?.id);
  }

  sure(): void {
    // The scope comes first because isComplete doesn't know of it: a termination without one would
    // pass as complete. The order also means that its message is shown even when other fields are
    // missing.
    if (this.terminates && !this.form.scope) this.taps.run(defer(() => this.askForScope())).subscribe();
    else if (!isComplete(this.form)) toast('填写完整信息');
    else this.saver.save(this.save());
  }

  private save(): Observable<unknown> {
    const { enterpriseId } = this.auth;
    // Built before the stored task is read again, so edits made while that request runs don't get
    // into what is sent.
    const record = recordOf(this.form, this.item);
    // The post is handed over as a function, so that it isn't made up front but left to ifOpen,
    // which gets the stored task and the test for a finished one.
    return storedState(this.api, enterpriseId, this.item.id).pipe(
      ifOpen(isFinished, () => this.api.routineSupervision.postEngStateSetting(enterpriseId, record)),
    );
  }

  /** One request after the other; the form changes only when all have answered. */
  private async load() {
    const { enterprises } = this.api;
    const { enterpriseId } = this.auth;
    // An empty answer becomes an empty list, so the pickers have an array to work with.
    const dictionary = async (type: DictionaryType) => (await lastValueFrom(enterprises.dataDictionary(enterpriseId, type))) ?? [];
    const task = await lastValueFrom(storedState(this.api, enterpriseId, this.item.id));
    const gxContent = await dictionary(DictionaryType.EngineeringContent);
    const clContent = await dictionary(DictionaryType.Material);
    const mainPro = await dictionary(DictionaryType.ImageProgress);
    const teams = departmentTree(await lastValueFrom(enterprises.teams(enterpriseId)));
    // formOf needs the progress entries to find the task's own among them, so the form is built
    // last.
    return { gxContent, clContent, mainPro, teams, form: formOf(task, mainPro) };
  }

  /** A picker that was opened before the task had come knows none of its entries, and must not take their place. */
  private tick(title: string, data: DataDictionaryRecord[], sel: PickEntry[]): Observable<PickEntry[]> {
    // Keeps the form as it was when the picker opened. If load has replaced it by the time the
    // user answers, the two references differ and the answer is dropped. A changed kind or day
    // edits the same object, so it does no harm.
    const { form } = this;
    return this.pickers.open(MultiPickWithOtherPage, { title, data, sel }).pipe(filter(() => form === this.form));
  }

  /**
   * Only informs: the user has to fill in the scope and confirm again.
   */
  private askForScope(): Promise<void> {
    return this.questions.tell({ header: '温馨提示', message: '终止状态，范围必填' });
  }
}
