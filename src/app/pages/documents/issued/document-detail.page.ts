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
import { ModalFrameComponent } from '@shared/pickers/modal-frame.component';
import { type SheetRow, SheetRowsComponent } from '@shared/sheets';
import { StackedPage } from '@shared/stacked-page';
import { LawDocumentPdfPage } from '../pdf/law-document-pdf.page';
import { detailRows } from './detail-rows';

/** One enforcement document as the server holds it. */
@Component({
  selector: 'document-detail',
  imports: [PAGE, ModalFrameComponent, SheetRowsComponent],
  template: `
    <modal-frame heading="文书详情" [action]="done ? null : 'PDF'" (back)="close()" (done)="DocumentDetailPDF()" />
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
  private readonly place = new StackedPage();
  private readonly left = inject(DestroyRef);

  ngOnInit(): void {
    const { data, engineeringData } = this;
    this.rows = detailRows(data, engineeringData);
    this.api.enterprises
      .dataDictionary(this.auth.enterpriseId, DictionaryType.EngineeringType)
      .pipe(
        map((entries) => new Map((entries ?? []).map(({ key, value }) => [String(key), value]))),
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
    void this.place.close();
  }
}
