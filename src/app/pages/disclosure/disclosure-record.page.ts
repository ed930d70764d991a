import { Component, DestroyRef, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonNav } from '@ionic/angular/ion-nav';
import { forkJoin } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { Code } from '@api/records/code-table';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type { DisclosureContentItem } from '@api/records/disclosure.record';
import { PlanType } from '@api/records/plan.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { regionEnterpriseId } from '@core/region-enterprise';
import { dictionaryLabel } from '@offline/data-dictionary';
import { openPage } from '@shared/open-page';
import { withRenderer } from '@shared/pdf/with-renderer';
import { PAGE } from '@shared/page';
import { SHEET, type SheetRow, type TaskSheet, TaskSheetComponent, disclosureSheet, unitRows } from '@shared/sheets';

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
  imports: [PAGE, SHEET, TaskSheetComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>监督交底预览</ion-title>
        <ion-buttons slot="end"><ion-button (click)="DailySuperviseRecordDownload()">PDF</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <sheet-rows [rows]="rows" />
      <task-sheet [sheet]="sheet" />
    </ion-content>
  `,
})
export class DisclosureRecordPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly destroyed = inject(DestroyRef);

  data!: DisclosurePreview;

  rows: SheetRow[] = [];
  sheet!: TaskSheet;

  ngOnInit(): void {
    const { checkPersonName, checkTime, content, data } = this.data;
    this.sheet = disclosureSheet({ disclosureContents: content, checkPersonName: checkPersonName ?? '', checkTime: checkTime ?? '' });
    this.show(undefined, [], []);

    const { regions, enterprises } = this.api;
    const region = regionEnterpriseId(this.auth.enterpriseId);
    forkJoin([
      regions.projectsGet(region, data.engineeringId),
      enterprises.dataDictionary(this.auth.enterpriseId),
      regions.projectCompanyQuery(region, data.engineeringId),
    ])
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe({
        next: ([engineering, setTypes, units]) => this.show(engineering?.extend, setTypes ?? [], units ?? []),
        error: CoreService.error(() => toast('加载失败')),
      });
  }

  DailySuperviseRecordDownload(): void {
    const fields = { id: this.data.planId, type: PlanType.Disclosure };
    const preview = withRenderer(async () => (await import('@pages/documents')).OfficalPreviewPdfPage);
    void openPage(this.nav, preview, fields);
  }

  private show(engineering: ProjectExtend | null | undefined, setTypes: DataDictionaryRecord[], units: ProjectCompanyRecord[]): void {
    this.rows = [
      { label: '工程名称', value: engineering?.name },
      { label: '工程地址', value: engineering?.address },
      { label: '工程类型', value: dictionaryLabel(setTypes, DictionaryType.EngineeringType, engineering?.type) },
      { label: '形象进度', value: dictionaryLabel(setTypes, DictionaryType.ImageProgress, this.data.graphicProgress.key) },
      ...unitRows(units, false),
    ];
  }
}
