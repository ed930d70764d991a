/*
 * Looks up the PDF that belongs to a document, shows it and shares it. The id and name that were
 * found are stored on the page, which feeds them to the viewer and later to the sharer. Loading
 * and closing come from the base class; logging each copy is added here.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { PAGE } from '@shared/page';
import { FilePdfPrintComponent, PdfFiles } from '@shared/pdf';
import { ModalFrameComponent } from '@shared/pickers/modal-frame.component';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { PdfPage } from './pdf-page';

/** The PDF of an enforcement document. The server is told of everyone who takes a copy. */
@Component({
  selector: 'document-detail-PDF',
  imports: [PAGE, BusyMarkComponent, FilePdfPrintComponent, ModalFrameComponent],
  template: `
    <modal-frame heading="预览" action="分享与打印" (back)="close()" (done)="Download()" />
    <ion-content [scrollY]="false">
      <pdf-print [uniqueId]="uniqueId" />
      @if (loading) {
        <busy-mark>加载中...</busy-mark>
      } @else if (sharer.busy) {
        <busy-mark aria-label="正在分享" />
      }
    </ion-content>
  `,
})
export class LawDocumentPdfPage extends PdfPage implements OnInit {
  data!: EnforcementDocumentRecord;
  /**
   * Undefined until the lookup succeeds, and the viewer is given that value meanwhile.
   */
  uniqueId?: string;
  name?: string;

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly files = inject(PdfFiles);
  private readonly pprint = viewChild.required(FilePdfPrintComponent);

  ngOnInit(): void {
    const { id, type } = this.data;
    // Kept as a function so that `PdfFiles` receives the means to request the file and not a
    // request already made.
    const render = () => this.api.businessPlan.getDocumentsFile(this.auth.enterpriseId, id, 'pdf');
    // For type 2 and id 15 the second argument is `document2_15_pdf`. Just the two named values
    // are copied to the page, so other properties of the file cannot overwrite its fields.
    this.lookUp(this.files.find(render, `document${type}_${id}_pdf`), ({ uniqueId, name }) => Object.assign(this, { uniqueId, name }));
  }

  /** Every tap is logged, whatever becomes of its share. */
  Download(): void {
    // The page itself stands in for the file, as it carries `uniqueId` and `name`. The share is
    // started and not awaited.
    this.sharer.share(this);
    const { id, type, code } = this.data;
    const { enterpriseId } = this.auth;
    // Somebody must be signed in here, because the entry takes its operator from the current user.
    // A missing name is sent as empty text.
    const user = this.auth.current()!;
    // `creationTime` is in UTC, so 08:00 at UTC+8 is sent as 00:00Z. A failed entry goes to the
    // common error handler and does not touch the share.
    this.api.businessPlan
      .addDocumentDownloadLog(enterpriseId, id, {
        enterpriseId,
        documentType: type,
        documentId: id,
        documentCode: code,
        clientType: 1,
        operatorName: user.name ?? '',
        creatorUserId: user.id,
        creationTime: new Date().toISOString(),
      })
      .subscribe({ error: CoreService.error() });
  }

  print(): void {
    this.pprint().print();
  }
}
