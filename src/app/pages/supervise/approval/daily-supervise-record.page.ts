/*
 * Builds a check record from the tables stored on this device and, when opened for approval,
 * answers with the supervisor's decision. The page first shows the bare routine, then builds the
 * record again once all tables are read; only then does the button for finishing appear. A tap on
 * it leads either to the choice of related engineerings or to a question about the documents, and
 * the result closes the page as its `Approval`.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, defer, filter, forkJoin, switchMap } from 'rxjs';
import { DictionaryType } from '@api/records/dictionary.record';
import { ENFORCEMENT_DOCUMENT_LABELS } from '@api/records/document.record';
import { LibraryCategoryType } from '@api/records/library.record';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import type { RoutineRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { tellFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { Questions } from '@shared/questions';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage, Pickers } from '@shared/pickers';
import { SHEET, type SheetRow, engineeringHead, unitRows } from '@shared/sheets';
import type { Approval } from './approval';
import { CheckRecord, type CheckSource } from '../record/check-record';
import { COUNTED_DOCUMENTS, CheckSheetComponent } from '../record/check-sheet.component';
import { RelatedChooserPage, relatedProject } from './related-chooser.page';

/** Shows the check as it was entered on this device, so that the supervisor can approve it before its plan is finished. */
@Component({
  selector: 'daily-supervise-record',
  imports: [PAGE, SHEET, CheckSheetComponent, ModalFrameComponent],
  template: `
    <modal-frame heading="监督记录表预览" [action]="done && loaded ? '完成计划' : null" (back)="close()" (done)="donePlan()" />
    <ion-content>
      <sheet-rows [rows]="engineering" />
      <check-sheet [record]="record" />
    </ion-content>
  `,
})
export class DailySuperviseRecordPage extends PickerPage<Approval> implements OnInit {
  /**
   * The inputs come from whoever opens the page and must be there before `ngOnInit`, which reads
   * the routine, the type and the local tables.
   */
  data!: RoutineRecord;
  local!: SupervisionPlanPackage;
  type!: PlanType;
  /**
   * Tells whether the page was opened to approve. When false, the frame gets no action and the
   * record can only be looked at.
   */
  done = false;
  plan!: PlanRecord;

  /**
   * Replaced by each call of `show`, so nothing should hold on to an earlier instance.
   */
  record!: CheckRecord;
  engineering: SheetRow[] = [];
  /** Before that there is nothing to approve. */
  loaded = false;

  private readonly pickers = inject(Pickers);
  private readonly questions = inject(Questions);
  /**
   * Inside the approval dialog this is the dialog's own stack, so a page opened from here lies
   * over the record and not under the dialog.
   */
  private readonly nav = inject(IonNav);
  private readonly taps = new OneAtATime();

  ngOnInit(): void {
    // The template needs a record from its first rendering, while the tables are still being read.
    this.show({});
    const { project, localIssues_up, localWenshu, dataDictionary, localLibrary, projectCompany } = this.local;
    // All six reads have to succeed. If one fails, the message appears, `loaded` stays false and
    // the plan can't be finished from an incomplete record.
    forkJoin({
      engineerings: project.findAll(({ id }) => sameId(id, this.data.engineeringId), false),
      problems: localIssues_up.findAll(null, false),
      documents: localWenshu.findAll(null, false),
      dictionary: dataDictionary.findAll(null, false),
      categories: localLibrary.categories.findAll(({ type }) => type === LibraryCategoryType.CheckItem, false),
      units: projectCompany.findAll(null, false),
    }).subscribe({
      // The engineering and its units go into the head rows; the four remaining tables stay
      // together as the source of the `CheckRecord`. Where the device has no such engineering,
      // `engineerings[0]` is undefined and the head is built without it.
      next: ({ engineerings, units, ...tables }) => {
        this.show(tables, engineerings[0], units);
        this.loaded = true;
      },
      error: tellFailure('加载失败'),
    });
  }

  donePlan(): void {
    // `rows` is empty unless there is another engineering to choose, so its length alone picks the
    // way. With rows, the chooser gives the approval; without, `confirmDocuments` gives true or
    // nothing.
    const approval = relatedProject(this.local, this.data.projectId, this.plan).pipe(
      switchMap((rows) =>
        rows.length ? this.pickers.open(RelatedChooserPage, { rows, ownId: this.data.engineeringId }) : this.confirmDocuments(),
      ),
    );
    // A refused question completes without a value, so `finish` is not called and the page stays
    // open.
    this.taps.run(approval).subscribe({ next: (answer) => this.finish(answer), error: CoreService.error() });
  }

  /** The PDF that the server makes of the record. */
  DailySuperviseRecordDownload(): void {
    // The code of the PDF page is loaded only when it is asked for.
    const page = async () => (await import('./daily-supervise-record-download.page')).DailySuperviseRecordDownloadPage;
    void openPage(this.nav, page, { id: this.data.planId });
  }

  private show(tables: Partial<CheckSource>, engineering?: ProjectExtend, units: ProjectCompanyRecord[] = []): void {
    // `tables` is empty on the first call and holds problems, documents, dictionary and categories
    // on the second.
    const record = new CheckRecord({ type: this.type, routine: this.data, ...tables });
    this.record = record;
    this.engineering = [
      ...engineeringHead(engineering, tables.dictionary ?? []),
      { label: '形象进度', value: record.getType(this.data.graphicProgress, DictionaryType.ImageProgress) },
      ...unitRows(units),
    ];
  }

  /** With a daily supervision the documents go out that were written in it: the last look at their number. */
  private confirmDocuments(): Observable<true> {
    // `defer` puts the question off until something subscribes. Any type other than daily yields
    // true without asking; a no is filtered out, which leaves `true` as the only value.
    return defer(async () => this.type !== PlanType.Daily || (await this.askAboutDocuments())).pipe(filter((yes): yes is true => yes));
  }

  private askAboutDocuments(): Promise<boolean> {
    // Counts come from the record now shown, one part for each counted type: a type with two
    // documents reads as its label followed by "2份", one with none as "0份".
    const documents = COUNTED_DOCUMENTS.map((type) => `${ENFORCEMENT_DOCUMENT_LABELS[type]}${Number(this.record.haveLength(type))}份`);
    const message = `此工程本次检查任务即将发放以下文书：${documents.join('，')}，是否完成检查计划？`;
    return this.questions.confirm({ header: '提示', message, yes: '确定', stresses: /(\d+)/ });
  }
}
