/*
 * Draws the rows at once from what the opener passed in, then draws them again when the dictionary
 * has supplied the name of the engineering type. The PDF action hands the same record on to the
 * PDF page through the same nav.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { ApiRegistry } from '@api/api-registry';
import { DictionaryType } from '@api/records/dictionary.record';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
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
  /**
   * The opener must set this before `ngOnInit`, which reads it straight away.
   */
  data!: EnforcementDocumentRecord;
  engineeringData?: Partial<ProjectExtend> | null;
  /** The plan of the document is being completed: there is no PDF yet. */
  done?: boolean;

  rows: SheetRow[] = [];

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();
  private readonly reads = new PageReads();

  ngOnInit(): void {
    const { data, engineeringData } = this;
    // The first pass has no name for the engineering type. These rows stay on show until the
    // callback below runs.
    this.rows = detailRows(data, engineeringData);
    this.reads.read(this.api.enterprises.dataDictionary(this.auth.enterpriseId, DictionaryType.EngineeringType), (entries) => {
      // Keys and the looked-up type are both turned into text, so a numeric 3 and "3" meet. A null
      // list gives an empty map, and the rows then come out as in the first pass.
      const setTypes = new Map((entries ?? []).map(({ key, value }) => [String(key), value]));
      this.rows = detailRows(data, engineeringData, setTypes.get(String(engineeringData?.type)));
    });
  }

  DocumentDetailPDF(): void {
    // `openPage` takes a function that yields the page, so the class is wrapped although it is
    // already imported.
    void openPage(this.nav, async () => LawDocumentPdfPage, { data: this.data });
  }

  close(): void {
    void this.place.close();
  }
}
