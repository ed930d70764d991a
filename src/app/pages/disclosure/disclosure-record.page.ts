/*
 * Draws the record sheet of one disclosure and opens its PDF preview. The caller must set data
 * before ngOnInit runs, since the sheet, the requests and the id of the PDF are read from it. The
 * rows are built twice through show: at once with empty tables, then again when project,
 * dictionary and companies have answered. The contents, checker and check time come from data
 * alone, so they wait for no request.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { forkJoin } from 'rxjs';
import type { Code } from '@api/records/code-table';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type { DisclosureContentItem } from '@api/records/disclosure.record';
import { PlanType } from '@api/records/plan.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { dictionaryLabel } from '@offline/data-dictionary';
import { openPage } from '@shared/open-page';
import { withRenderer } from '@shared/pdf/with-renderer';
import { disclosureSheet, engineeringHead, unitRows } from '@shared/sheets';
import { TASK_RECORD, TaskRecord } from '@shared/sheets/task-record';

/** What the sheet shows of the disclosure itself. */
export interface DisclosurePreview {
  /** The id of the disclosure. */
  planId: string;
  checkPersonName?: string | null;
  checkTime?: string | null;
  data: { projectId: string; engineeringId: string };
  graphicProgress: { key?: Code | null };
  content?: DisclosureContentItem[] | null;
}

/** The record sheet of a finished disclosure. */
@Component({
  selector: 'daily-supervise-record',
  imports: [TASK_RECORD],
  templateUrl: '../../shared/sheets/task-record.html',
})
export class DisclosureRecordPage extends TaskRecord implements OnInit {
  private readonly nav = inject(IonNav);

  data!: DisclosurePreview;

  readonly title = '监督交底预览';
  override readonly openPdf?: TaskRecord['openPdf'] = () => this.DailySuperviseRecordDownload();

  ngOnInit(): void {
    const { checkPersonName, checkTime, content, data } = this.data;
    this.sheet = disclosureSheet({ disclosureContents: content, checkPersonName: checkPersonName ?? '', checkTime: checkTime ?? '' });
    // With no dictionary entries at hand yet, this pass gives the page its rows before the
    // requests answer.
    this.show(undefined, [], []);

    const { regions, enterprises } = this.api;
    const region = regionEnterpriseId(this.auth.enterpriseId);
    // forkJoin gives one answer when the three requests have completed; if one fails it gives
    // none, and the rows of the first pass stay.
    const answers = forkJoin([
      regions.projectsGet(region, data.engineeringId),
      enterprises.dataDictionary(this.auth.enterpriseId),
      regions.projectCompanyQuery(region, data.engineeringId),
    ]);
    this.read(answers, ([engineering, setTypes, units]) => this.show(engineering?.extend, setTypes ?? [], units ?? []));
  }

  DailySuperviseRecordDownload(): void {
    const fields = { id: this.data.planId, type: PlanType.Disclosure };
    // The import is put off until the preview is asked for.
    const preview = withRenderer(async () => (await import('@pages/documents')).OfficalPreviewPdfPage);
    void openPage(this.nav, preview, fields);
  }

  /**
   * Replaces the whole list, so the second pass leaves no row of the first behind; the progress
   * stands between the head and the units.
   */
  private show(engineering: ProjectExtend | null | undefined, setTypes: DataDictionaryRecord[], units: ProjectCompanyRecord[]): void {
    this.rows = [
      ...engineeringHead(engineering, setTypes),
      { label: '形象进度', value: dictionaryLabel(setTypes, DictionaryType.ImageProgress, this.data.graphicProgress.key) },
      ...unitRows(units, false),
    ];
  }
}
