import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, finalize } from 'rxjs';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { PdfSharer } from '@shared/pdf';
import { StackedPage } from '@shared/stacked-page';

/** A page that shows PDFs of the server and shares them. */
@Directive()
export abstract class PdfPage {
  /** The server is being asked for the files. */
  loading = false;
  loaded = false;
  protected readonly sharer = new PdfSharer();

  private readonly place = new StackedPage();
  private readonly left = inject(DestroyRef);

  close(): void {
    void this.place.close();
  }

  /** After a failure the page stays empty. */
  protected lookUp<Files>(lookup: Observable<Files>, take: (files: Files) => void): void {
    this.loading = true;
    lookup
      .pipe(
        takeUntilDestroyed(this.left),
        finalize(() => (this.loading = false)),
      )
      .subscribe({
        next: (files) => {
          take(files);
          this.loaded = true;
        },
        error: CoreService.error(() => toast('加载失败')),
      });
  }
}
