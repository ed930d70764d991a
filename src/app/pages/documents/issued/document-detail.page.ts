import { Component, DestroyRef, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonNav } from '@ionic/angular/ion-nav';
import { map } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { DictionaryType } from '@api/records/dictionary.record';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { type SheetRow, SheetRowsComponent } from '@shared/sheets';
import { LawDocumentPdfPage } from '../pdf/law-document-pdf.page';
import { detailRows } from './detail-rows';

/** One enforcement document as the server holds it. */
@Component({
  selector: 'document-detail',
  imports: [PAGE, SheetRowsComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="返回" (click)="close()"><ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true" /></ion-button>
        </ion-buttons>
        <ion-title>文书详情</ion-title>
        @if (!done) {
          <ion-buttons slot="end"><ion-button (click)="DocumentDetailPDF()">PDF</ion-button></ion-buttons>
        }
      </ion-toolbar>
    </ion-header>
    <ion-content><sheet-rows [rows]="rows" /></ion-content>
  `,
})
export class DocumentDetailPage implements OnInit {
  data: Partial<EnforcementDocumentRecord> = {};
  engineeringData?: Partial<ProjectExtend> | null;
  /** The plan of the document is being completed: there is no PDF yet. */
  done?: boolean;

  rows: SheetRow[] = [];

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly left = inject(DestroyRef);

  ngOnInit(): void {
    const { data, engineeringData } = this;
    this.rows = detailRows(data, engineeringData);
    this.api.enterprises
      .dataDictionary(this.auth.enterpriseId, DictionaryType.EngineeringType)
      .pipe(
        map((entries) => new Map(entries.map(({ key, value }) => [String(key), value]))),
        takeUntilDestroyed(this.left),
      )
      .subscribe({
        next: (setTypes) => (this.rows = detailRows(data, engineeringData, setTypes.get(String(engineeringData?.type)))),
        error: CoreService.error(() => toast('加载失败')),
      });
  }

  DocumentDetailPDF(): void {
    void openPage(this.nav, async () => LawDocumentPdfPage, { data: this.data });
  }

  close(): void {
    void this.nav.pop();
  }
}
