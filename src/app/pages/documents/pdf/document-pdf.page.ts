/*
 * Shows a PDF from a record in hand, so it does not use the inherited `lookUp`. The address comes
 * from the opener's `pic` or else is built from the item's `uniqueId`. Sharing goes through the
 * inherited `sharer` with the item's name and id, and printing through the viewer in the template.
 */
import { Component, OnInit, viewChild } from '@angular/core';
import { documentUrl } from '@api/file-address';
import { toastFailure } from '@core/messages';
import { PAGE } from '@shared/page';
import { type PdfFile, PdfPrintComponent } from '@shared/pdf';
import { PdfPage } from './pdf-page';

/** A PDF whose record the caller has already. */
@Component({
  selector: 'document-detail-PDF',
  imports: [PAGE, PdfPrintComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="返回" (click)="close()"><ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true" /></ion-button>
        </ion-buttons>
        <ion-title>{{ filename || '预览' }}</ion-title>
        <ion-buttons slot="end"><ion-button (click)="sharePrint()">分享与打印</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false"><pdf-print [pic]="pic" /></ion-content>
  `,
  styles: `
    /* A long name ends before the button. */
    ion-title {
      padding-inline: 108px;
    }
  `,
})
export class DocumentPdfPage extends PdfPage implements OnInit {
  /**
   * Must be set by the opener, since `ngOnInit` takes it apart at once.
   */
  item!: PdfFile;
  /** Shown in place of the item's own content. */
  pic?: string;
  /** Base address of another server, from which the file is fetched for sharing. */
  uri?: string;
  filename?: string;

  /**
   * A required query throws when read before the view exists, so `print` must wait for the first
   * rendering.
   */
  private readonly pprint = viewChild.required(PdfPrintComponent);

  ngOnInit(): void {
    const { uniqueId, name } = this.item;
    this.filename = name;
    // A `pic` from the opener is kept. With neither that nor a `uniqueId` the value stays falsy,
    // and the user is told while the page remains open.
    this.pic ||= uniqueId && documentUrl(uniqueId);
    if (!this.pic) toastFailure('加载失败');
  }

  sharePrint(): void {
    this.share(this.item.name, this.item.uniqueId);
  }

  share(name?: string, uniqueId?: string): void {
    this.sharer.share({ name, uniqueId }, this.uri);
  }

  print(): void {
    this.pprint().print();
  }
}
