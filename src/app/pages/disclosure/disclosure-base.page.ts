/*
 * Fills a form from one stored disclosure and writes it back when the user confirms. On init the
 * progress dictionary and the stored task are read together; their answers set the fields, and
 * then the inspectors come from the task or from the user's team. The pickers replace these fields
 * one by one in memory, until `sure` builds a record from them and saves it. The photos go their
 * own way: they are listed again at each entry of the page, and `sure` neither counts nor sends
 * them.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonNav } from '@ionic/angular/ion-nav';
import dayjs from 'dayjs';
import { Observable, Subscription, forkJoin, map, of, shareReplay, switchMap, takeLast, tap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { DisclosureStatus, type SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import type { FileRecord } from '@api/records/file.record';
import type { ParticipantFields } from '@api/records/routine.record';
import { AuthService } from '@auth/auth.service';
import { dayText } from '@core/values/day-text';
import { toast } from '@core/messages';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { FormRowComponent } from '@shared/forms';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { PeopleChooser, defaultParticipants, membersById, participantFields, teamNodes } from '@shared/people';
import { DayPickerComponent, Pickers } from '@shared/pickers';
import { UploadedPhotos } from '@shared/photos';
import { ProjectDetailPage } from '@shared/projects/project-detail.page';
import { EngineeringStripComponent, TaskSaver, chooseProgress, ifOpen, progressOf } from '@shared/tasks';
import { type ContentEntry, contentItems } from './checklist';
import { DisclosureContentPage } from './disclosure-content.page';
import { isDone, storedDisclosure } from './stored-disclosure';

/** The form of an open disclosure. Only its photos reach the server before it is confirmed. */
@Component({
  selector: 'disclosure-base',
  imports: [PAGE, BusyMarkComponent, DayPickerComponent, EngineeringStripComponent, FormRowComponent],
  templateUrl: './disclosure-base.page.html',
  styleUrl: '../../shared/tasks/task-form.scss',
})
export class DisclosureBasePage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly reads = new PageReads();
  private readonly pickers = inject(Pickers);
  private readonly people = inject(PeopleChooser);
  private readonly dayPicker = viewChild.required(DayPickerComponent);
  private readonly taps = new OneAtATime();
  private readonly photos = new UploadedPhotos(this.api);
  /**
   * The id is passed as a function because `item` has no value yet while the fields are being
   * initialised.
   */
  protected readonly saver = new TaskSaver(() => this.item.id);
  /**
   * The photo query that was started last, kept so that the next entry can end it.
   */
  private counting?: Subscription;

  /** Asked when first needed, and again only after a failure. */
  private readonly teams = this.api.enterprises.teams(this.auth.enterpriseId).pipe(shareReplay(1), takeUntilDestroyed());
  /**
   * Both days are taken once, when the page is created, and bound what the day picker offers.
   */
  private readonly today = dayText(new Date());
  private readonly yesterday = dayText(dayjs().subtract(1, 'day').toDate());

  /**
   * Set from outside by whoever opens the page, and used from `ngOnInit` on. The form takes only
   * ids from it; the values it shows are read from the stored task.
   */
  item!: SupervisionDisclosureRecord;

  /** Empty until the task has come. So a form that could not be loaded can't be completed, and never overwrites the task. */
  mainProcess: DataDictionaryRecord[] = [];
  selMain?: DataDictionaryRecord;
  selContent: ContentEntry[] = [];
  /** By their member ids. */
  inspectors = participantFields([]);
  checkTime = '';
  imgLength: FileRecord[] = [];

  /**
   * `forkJoin` gives nothing until both reads have completed, and fails if one of them does. So
   * `show` never runs with a task but no dictionary, and the inspectors are settled after it.
   */
  ngOnInit(): void {
    const { enterpriseId } = this.auth;
    const inspectors = forkJoin([
      this.api.enterprises.dataDictionary(enterpriseId, DictionaryType.ImageProgress),
      storedDisclosure(this.api, enterpriseId, this.item.id),
    ]).pipe(
      tap(([progress, task]) => this.show(progress ?? [], task)),
      switchMap(([, task]) => this.inspectorsOf(task)),
    );
    this.reads.read(inspectors, (fields) => (this.inspectors = fields));
  }

  /**
   * Ionic calls this each time the page comes into view, also on the way back from the photo page,
   * so photos added there are counted. The earlier query is ended first, or its late answer could
   * replace the newer list.
   */
  ionViewWillEnter(): void {
    this.counting?.unsubscribe();
    // With those that still wait on the device. A first list of these alone would hide the others for a moment.
    const photos = this.photos.query(scenePhotoGroup(this.item)).pipe(takeLast(1));
    this.counting = this.reads.read(photos, (all) => (this.imgLength = all));
  }

  projectDetail(): void {
    void openPage(this.nav, async () => ProjectDetailPage, { item: this.item });
  }

  visualizeProgress(): void {
    chooseProgress(this.pickers, this.mainProcess, this.selMain).subscribe((entry) => (this.selMain = entry));
  }

  /**
   * The picker gets the current entries and hands back a new list, which replaces the old one
   * whole.
   */
  content(): void {
    this.pickers.open(DisclosureContentPage, { sel: this.selContent }).subscribe((entries) => (this.selContent = entries));
  }

  /**
   * The page's module is loaded only when the user asks for it.
   */
  sence(): void {
    void openPage(this.nav, async () => (await import('@pages/supervise/pages')).ScenePortV2OnlinePage, { data: this.item });
  }

  /**
   * Starts from the inspectors chosen so far. Members are matched by `id` here as in
   * `inspectorsOf`, so a default choice is found again among the teams.
   */
  goPerson(): void {
    const choice = this.people.chooseFrom(this.teams, 'id', (teams) =>
      membersById(this.inspectors.checkPersonId, teams, this.inspectors.supervisionGroupId),
    );
    this.taps.run(choice).subscribe((people) => (this.inspectors = participantFields(people)));
  }

  chooseDay(): void {
    this.dayPicker()
      .open(this.checkTime, this.yesterday, this.today)
      .subscribe((day) => (this.checkTime = day));
  }

  /**
   * Checks that the form is complete, builds the record from the fields and saves it by way of the
   * stored task.
   */
  sure(): void {
    const { id, projectId, engineeringId } = this.item;
    const { checkPersonId, checkPersonName, supervisionGroupId, supervisionGroupName } = this.inspectors;
    // The day needs no check, since `show` puts today in place of a missing one. `selMain` is also
    // unset until the task has come, which stops a save before that.
    if (!this.selMain || !checkPersonName || !this.selContent.length) return toast('填写完整信息');
    const record: SupervisionDisclosureRecord = {
      id,
      projectId,
      engineeringId,
      imageProgress: Number(this.selMain.key),
      supervisorId: checkPersonId,
      supervisorName: checkPersonName,
      supervisionGroupId,
      supervisionGroupName,
      supervisionDate: this.checkTime,
      status: DisclosureStatus.Open,
      disclosureContents: contentItems(this.selContent, id),
    };
    const { enterpriseId } = this.auth;
    // Wrapped in a function so that the request is not made here: `ifOpen` gets it together with
    // `isDone` and the stored task.
    const save = () => this.api.routineSupervision.postSupervisionDisclosure(enterpriseId, record);
    this.saver.save(storedDisclosure(this.api, enterpriseId, id).pipe(ifOpen(isDone, save)));
  }

  private show(progress: DataDictionaryRecord[], task: SupervisionDisclosureRecord): void {
    this.mainProcess = progress;
    // A progress of 0 or none counts as not chosen, and the project's own progress type is looked
    // up instead.
    this.selMain = progressOf(progress, task.imageProgress || task.projectProgressType);
    this.selContent = task.disclosureContents ?? [];
    this.checkTime = dayText(task.supervisionDate) || this.today;
  }

  /** Those that are stored, even if that is nobody; for a task that was never saved, the user's own team. */
  private inspectorsOf(task: SupervisionDisclosureRecord): Observable<ParticipantFields> {
    // The test is for a string and not for a filled one. A stored '' therefore stays nobody, while
    // null or undefined leads to the default team.
    if (typeof task.supervisorName !== 'string') {
      return this.teams.pipe(map((teams) => participantFields(defaultParticipants(teamNodes(teams, 'id'), this.auth.current(), 'id'))));
    }
    return of({
      checkPersonId: task.supervisorId ?? '',
      checkPersonName: task.supervisorName,
      supervisionGroupId: task.supervisorGroupId ?? '',
      supervisionGroupName: task.supervisorGroupName ?? '',
    });
  }
}
