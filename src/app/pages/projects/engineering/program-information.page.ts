/*
 * Shows one engineering in tabs, opened with its id and the tab to start on. The register sheet,
 * supervision records and documents come together from a single read when the page starts. The
 * photos are a separate request, made on the first switch to their tab, then grouped by day and
 * handed to the viewer one day at a time.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonNav } from '@ionic/angular/ion-nav';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { FileRecord } from '@api/records/file.record';
import type { ProjectExtend } from '@api/records/project.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { engineeringPhotoGroups } from '@offline/check/file-groups';
import { LawDocumentComponent } from '@pages/documents';
import { DayPipe } from '@shared/day.pipe';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PhotoService, PhotoTilesComponent, toViewItem } from '@shared/photos';
import { type EngineeringData, SHEET, engineeringRows } from '@shared/sheets';
import { OnlinePage } from '@shared/online-page';
import { engineeringRecords } from './engineering-records';
import { EngineeringTab, ProgramListComponent } from './program-list.component';
import { type ScenePhotoDay, sceneDays } from './scene-days';
import { SuperviseInformationComponent } from './supervise-information.component';

const registerRows = (engineering: EngineeringData) => engineeringRows(engineering, { noOwner: '-' });

/** All that the station knows of one engineering: its register sheet, photos, supervision records and documents. */
@Component({
  selector: 'program-information',
  imports: [PAGE, SHEET, DayPipe, LawDocumentComponent, PhotoTilesComponent, ProgramListComponent, SuperviseInformationComponent],
  templateUrl: './program-information.page.html',
  styles: `
    sheet-rows {
      --label-width: 9em;
    }

    law-document {
      --top-gap: 0;
    }
  `,
})
export class ProgramInformationPage extends OnlinePage implements OnInit {
  /** Names the engineering by its id. */
  data!: { extend: string };
  /**
   * Whoever opens the page may set another tab. Photos are asked for only in `switch`, so an
   * opener chooses among the other tabs.
   */
  status: EngineeringTab = EngineeringTab.Register;

  /**
   * Undefined until the records have come, which sets it apart from a null in the answer.
   */
  engineeringData?: ProjectExtend | null;
  /**
   * Built from empty lists so that the sheet has its rows before the answer is there; the read
   * replaces them.
   */
  rows = registerRows({ dictionary: [], units: [] });
  routine: SupervisionRecordRow[] = [];
  documents: EnforcementDocumentRecord[] = [];
  scene: ScenePhotoDay[] = [];

  protected readonly tabs = EngineeringTab;
  private readonly nav = inject(IonNav);
  private readonly photos = inject(PhotoService);
  private readonly content = viewChild.required(IonContent);
  private readonly photoQuery = new OneAtATime();

  get engineeringId(): string {
    return this.data.extend;
  }

  ngOnInit(): void {
    // A single callback fills the four fields, so the tabs never show records of different reads.
    this.read(engineeringRecords(this.api, this.auth.enterpriseId, this.engineeringId), (records) => {
      this.engineeringData = records.data;
      this.rows = registerRows(records);
      this.routine = records.routine;
      this.documents = records.documents;
    });
  }

  switch(status: EngineeringTab): void {
    // The comparison has to come before the assignment, or the two would always be equal and the
    // page would keep its scroll position on a change of tab.
    if (status !== this.status) void this.content().scrollToTop();
    this.status = status;
    // Days once loaded are kept for the life of the page. An empty answer leaves the length at 0,
    // so the next switch to the photos asks again.
    if (status !== EngineeringTab.Photos || this.scene.length) return;
    const files = this.api.files.query(engineeringPhotoGroups(this.engineeringId), true);
    this.read(this.photoQuery.run(files), (answer) => (this.scene = sceneDays(answer)));
  }

  SuperviseArray(): void {
    const { engineeringId } = this;
    // The import runs when the page is wanted, so its code is not loaded together with this one.
    void openPage(this.nav, async () => (await import('@pages/supervise/pages')).SuperviseMatrixPage, { engineeringId });
  }

  playPhoto(file: FileRecord, ofItsDay: FileRecord[]): void {
    // `indexOf` compares by identity: the file must be the very object from the day's list, as a
    // copy gives -1 and opens nothing. The index tells the viewer which photo to start with.
    const index = ofItsDay.indexOf(file);
    if (index >= 0) this.photos.viewPhoto(ofItsDay.map(toViewItem), false, index);
  }
}
