import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { of, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { DictionaryType } from '@api/records/dictionary.record';
import type { SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import type { EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { EngStateRecord } from '@api/records/eng-state.record';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import type { ProjectExtend } from '@api/records/project.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { scenePhotoGroup } from '@offline/check/file-groups';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { type LaterPage, openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PickerPage, Pickers } from '@shared/pickers';
import {
  SHEET,
  type SheetRow,
  type TaskSheet,
  TaskSheetComponent,
  disclosureSheet,
  engStateSheet,
  engineeringHead,
  unitRows,
} from '@shared/sheets';
import { LoadStateComponent } from '@shared/states/load-state.component';
import { StackedPage } from '@shared/stacked-page';
import type { Approval } from '../approval/approval';
import { CheckRecord } from './check-record';
import { CheckSheetComponent } from './check-sheet.component';
import { recordPages } from './record-pages';
import { RelatedChooserPage, relatedProject } from '../approval/related-chooser.page';
import { type ServerRecord, serverRecord, withEntries } from './server-record';
import { SheetPhotosComponent } from './sheet-photos.component';

/** A plan, or a row of the tables of supervision records: that one carries the fields of the task that it stands for. */
export type DetailRow = SupervisionRecordRow &
  Partial<Pick<PlanRecord, 'projectId' | 'relationPlanId'>> &
  Partial<Pick<SupervisionDisclosureRecord, 'imageProgress' | 'disclosureContents'>> &
  Partial<Omit<EngStateRecord, 'status'>>;

/** Shows a supervision record as the server has it, and lets the supervisor approve it where the plan is to be finished. */
@Component({
  selector: 'supervise-detail',
  imports: [PAGE, SHEET, CheckSheetComponent, LoadStateComponent, SheetPhotosComponent, TaskSheetComponent],
  templateUrl: './supervise-detail.page.html',
})
export class SuperviseDetailPage extends PickerPage<Approval> implements OnInit {
  data!: DetailRow;
  /** Documents that the caller knows already; they are shown in place of the server's. */
  document?: EnforcementDocumentRecord[];
  /** Of a record that does not name its engineering. */
  engineeringId?: string;
  /** The plan is to be finished: the page answers with the approval. */
  done = false;
  /** The package of that plan, whose unsent problems and documents go out with the approval. */
  local?: SupervisionPlanPackage;

  wensh?: EnforcementDocumentRecord[];
  record!: CheckRecord;
  engineering?: ProjectExtend;
  engineeringRows: SheetRow[] = [];
  /** What a disclosure or a state setting has in place of a check. */
  task?: TaskSheet;
  senceGroup = '';
  loaded = false;
  failed = false;

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();
  private readonly pickers = inject(Pickers);
  private readonly taps = new OneAtATime();

  ngOnInit(): void {
    const { data } = this;
    this.engineeringId = data.engineeringId || this.engineeringId;
    this.senceGroup = scenePhotoGroup({ id: data.id, engineeringId: this.engineeringId ?? '' });
    if (data.type === PlanType.Disclosure) this.task = disclosureSheet(data);
    if (data.type === PlanType.StateSetting) this.task = engStateSheet(data);
    this.wensh = this.document;
    this.record = new CheckRecord({ type: data.type, documents: this.wensh });
    this.load();
  }

  load(): void {
    this.failed = false;
    withEntries(serverRecord(this.api, this.auth.enterpriseId, this.data.id, this.engineeringId), this.local).subscribe({
      next: (record) => this.show(record),
      error: (error: unknown) => {
        this.failed = true;
        CoreService.error()(error);
      },
    });
  }

  hasPdf(): boolean {
    return this.data.type !== PlanType.StateSetting;
  }

  goDocument(type: EnforcementDocumentType): void {
    const documents = this.wensh?.filter((document) => document.type === type);
    this.push(recordPages.documents, { engineeringData: this.engineering, documents, done: this.done });
  }

  OfficalPreviewPDF(): void {
    this.push(recordPages.pdf, { id: this.data.id, type: this.data.type, isOpinion: this.record.routine.isOpinion });
  }

  donePlan(): void {
    const approval = relatedProject(this.local!, this.data.projectId, this.data).pipe(
      switchMap((rows) =>
        rows.length ? this.pickers.open(RelatedChooserPage, { rows, ownId: this.data.engineeringId }) : of(true as const),
      ),
    );
    this.taps.run(approval).subscribe({ next: (answer) => this.finish(answer), error: CoreService.error() });
  }

  override close(): void {
    if (this.done) super.close();
    else void this.place.close();
  }

  private show({ routine, documents, categories, engineering, dictionary, units }: ServerRecord): void {
    const { type, imageProgress, progressType } = this.data;
    this.wensh ??= documents;
    this.engineering = engineering;
    const record = new CheckRecord({
      type,
      routine,
      problems: routine.problemRecoreds ?? [],
      documents: this.wensh,
      dictionary,
      categories,
    });
    // Disclosures and state settings keep the progress of their day, if any.
    const progress = this.task ? imageProgress || progressType : engineering.progressType;
    this.record = record;
    this.engineeringRows = [
      ...engineeringHead(engineering, dictionary),
      ...(this.task && !progress ? [] : [{ label: '形象进度', value: record.getType(progress, DictionaryType.ImageProgress) }]),
      ...unitRows(units),
    ];
    this.loaded = true;
  }

  private push<Page>(load: LaterPage<Page>, fields: Partial<NoInfer<Page>>): void {
    void openPage(this.nav, load, fields);
  }
}
