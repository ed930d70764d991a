import { Directive } from '@angular/core';
import { Observable, finalize } from 'rxjs';
import { PdfSharer } from '@shared/pdf';
import { PageReads } from '@shared/page-reads';
import { StackedPage } from '@shared/stacked-page';

/** A page that shows PDFs of the server and shares them. */
@Directive()
export abstract class PdfPage {
  /** The server is being asked for the files. */
  loading = false;
  loaded = false;
  protected readonly sharer = new PdfSharer();

  private readonly place = new StackedPage();
  private readonly reads = new PageReads();

  close(): void {
    void this.place.close();
  }

  /** After a failure the page stays empty. */
  protected lookUp<Files>(lookup: Observable<Files>, take: (files: Files) => void): void {
    this.loading = true;
    this.reads.read(lookup.pipe(finalize(() => (this.loading = false))), (files) => {
      take(files);
      this.loaded = true;
    });
  }
}
