/*
 * Backs the form in which a review is filled in on the device. ngOnInit() builds one
 * ReviewPlanPackage from the plan in item, and both the reads here and the pages opened from here
 * work on that package. The form's state is record, which lives in memory: the pickers hand their
 * answers to change(), which replaces it, and sure() puts a copy into localPutRoutine. The item
 * must be set before ngOnInit() runs, and a record must have been opened before an entry can
 * stick.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import dayjs from 'dayjs';
import { filter, switchMap, take } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import { REVIEW_CONCLUSION_LABELS, ReviewConclusion, type ReviewRoutineRecord } from '@api/records/routine.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { countText } from '@core/values/count-text';
import { dayText } from '@core/values/day-text';
import { tellFailure, toast } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { checkTime } from '@offline/check/routine.rules';
import { FormPage, FormRowComponent } from '@shared/forms';
import { type LaterPage, openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PeopleChooser, membersById, participantFields } from '@shared/people';
import { type Choice, ChoiceButtonsComponent, DayPickerComponent, Pickers, SinglePickPage, WriteRemarkPage } from '@shared/pickers';
import { EngineeringStripComponent } from '@shared/tasks';
import { whileInFront } from '@shared/taps/while-in-front';
import { Decisions } from '../decisions';
import { ReviewPlanPackage } from '../package/review-plan-package';
import { ProblemProjectPage } from '../problems/problem-project.page';
import { ImageProgressNamePipe } from './image-progress-name.pipe';
import { isComplete, openRecord } from './review-record';

/**
 * The assertion hides a missing label, so a code passed here needs an entry in
 * REVIEW_CONCLUSION_LABELS.
 */
const option = (code: ReviewConclusion) => ({ value: code, label: REVIEW_CONCLUSION_LABELS[code]! });

/** The record of a downloaded review. Only 确定 keeps what is entered here; decisions and photos are kept by their own pages. */
@Component({
  selector: 'problem-plan-detail',
  imports: [PAGE, ChoiceButtonsComponent, DayPickerComponent, EngineeringStripComponent, FormRowComponent, ImageProgressNamePipe],
  templateUrl: './problem-plan-detail.page.html',
})
export class ProblemPlanDetailPage extends FormPage implements OnInit {
  item!: PlanRecord;

  /**
   * Both days are worked out once, when the page is created; chooseDay() hands them to the day
   * picker.
   */
  readonly today = dayText(new Date());
  readonly yesterday = dayText(dayjs().subtract(1, 'day').toDate());
  readonly conclusions: Choice[] = [option(ReviewConclusion.Passed), option(ReviewConclusion.Failed)];
  local!: ReviewPlanPackage;
  /** Missing until the package has been read. */
  record?: ReviewRoutineRecord;
  /**
   * The day as text. The record holds it as checkTime, so dateChange() has to write both to keep
   * them in step.
   */
  checkDate = this.today;
  problemNum = '';
  picNum = '';

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly pickers = inject(Pickers);
  private readonly people = inject(PeopleChooser);
  private readonly days = viewChild.required(DayPickerComponent);

  /**
   * The package has to exist before anything else here: the reads below and getNum() use it.
   */
  ngOnInit(): void {
    const { id, projectId, engineeringId } = this.item;
    this.local = new ReviewPlanPackage(this.api, this.auth.enterpriseId, id, projectId, engineeringId, PlanType.Review);
    // The text stays empty until the problems have been counted, and also when the read fails.
    this.local.businessPlanRoutine
      .findAll(null, false)
      .subscribe({ next: ({ length }) => (this.problemNum = countText(length, '个问题')), error: tellFailure('加载失败') });
    this.initRoutine();
    this.initProblem();
  }

  /**
   * Photos may have been added on a page opened from here, so they are counted again whenever this
   * page comes back into view.
   */
  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.getNum();
  }

  initRoutine(): void {
    // Sets record and checkDate together. A day chosen before this answer arrives is overwritten
    // by that of the record.
    openRecord(this.local, this.item).subscribe({
      next: (record) => {
        this.record = record;
        this.checkDate = dayText(record.checkTime);
      },
      error: tellFailure('加载失败'),
    });
  }

  /**
   * Gives problems that came down closed a closing decision here. Those with one already are
   * skipped, so opening the form again doesn't replace the remark or photos of an earlier close.
   */
  initProblem(): void {
    new Decisions(this.local).mirrorClosed().subscribe({ error: CoreService.error() });
  }

  getNum(): void {
    // Cleared first, so that an old count doesn't stand while the new one is read or after a
    // failure.
    this.picNum = '';
    // Only the first answer of the query is used; later changes are picked up by the next call.
    this.local.files
      .query(scenePhotoGroup(this.item))
      .pipe(take(1))
      .subscribe({ next: ({ length }) => (this.picNum = countText(length, '张照片')), error: CoreService.error() });
  }

  /**
   * Does nothing while the record is still being read. An incomplete record is answered with a
   * toast and not stored: progress, conclusion and checking person are required, while remark and
   * date are not.
   */
  sure(): void {
    const { record } = this;
    if (!record) return;
    if (!isComplete(record)) return toast('填写完整信息');
    this.store(() => this.local.localPutRoutine.addOrUpdate(CoreService.copy(record)));
  }

  projectDetail(): void {
    this.push(async () => (await import('@shared/projects/project-detail.page')).ProjectDetailPage, { item: this.item });
  }

  problemList(): void {
    this.push(async () => ProblemProjectPage, { planId: this.item.id });
  }

  sence(): void {
    this.push(async () => (await import('@pages/supervise/pages')).ScenePortV2Page, { plan: this.item });
  }

  /**
   * Offers the image progress entries of the package's own dictionary, with the record's present
   * code as the selection. An answer without a key is ignored, and the chosen key is stored as
   * text.
   */
  visualizeProgress(): void {
    const sel = this.record?.graphicProgress;
    this.local.dataDictionary
      .findAll(({ type }) => sameId(type, DictionaryType.ImageProgress))
      .pipe(
        whileInFront(),
        switchMap((data) => this.pickers.open(SinglePickPage<DataDictionaryRecord>, { data, title: '形象进度', sel })),
        filter((entry) => 'key' in entry),
      )
      .subscribe(({ key }) => this.change({ graphicProgress: String(key) }));
  }

  /**
   * The cast checks nothing: callers must pass one of the codes in conclusions.
   */
  setStatus(status: number): void {
    this.change({ status: status as ReviewConclusion });
  }

  /** An emptied text changes nothing. */
  goRemark(): void {
    this.pickers
      .open(WriteRemarkPage, { sel: this.record?.remark, title: '备注信息' })
      .pipe(filter((remark) => !!remark))
      .subscribe((remark) => this.change({ remark }));
  }

  /**
   * Lets the checking person be chosen from the teams in the package. The record is taken when the
   * chooser opens, to find the people already entered; change() then works on whatever record is
   * current when the answer comes.
   */
  goPerson(): void {
    const { record } = this;
    this.people
      .chooseFrom(this.local.teams.findAll(), 'accountNumber', (teams) =>
        membersById(record?.checkPersonId, teams, record?.supervisionGroupId),
      )
      .subscribe((people) => {
        // Only these two fields are taken over, so the record's supervision group stays as it was.
        const { checkPersonId, checkPersonName } = participantFields(people);
        this.change({ checkPersonId, checkPersonName });
      });
  }

  chooseDay(): void {
    this.days()
      .open(this.checkDate, this.yesterday, this.today)
      .subscribe((day) => this.dateChange(day));
  }

  /**
   * Without a record only checkDate changes, and initRoutine() sets that again once it has read
   * one.
   */
  dateChange(day: string): void {
    this.checkDate = day;
    this.change({ checkTime: checkTime(day) });
  }

  /**
   * Replaces the record by a new object instead of altering it, so the one that openRecord() gave
   * stays untouched. Before there is a record the part is dropped: a partial one must not pass for
   * the whole.
   */
  private change(part: Partial<ReviewRoutineRecord>): void {
    this.record &&= { ...this.record, ...part };
  }

  /**
   * Hands the opened page this page's package, so that both work on the same tables. NoInfer lets
   * load alone determine Page, so that misspelt or foreign fields fail to compile.
   */
  private push<Page>(load: LaterPage<Page>, fields: Partial<NoInfer<Page>>): void {
    void openPage(this.nav, load, { local: this.local, ...fields });
  }
}
