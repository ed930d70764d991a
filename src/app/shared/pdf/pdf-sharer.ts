import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, finalize, switchMap } from 'rxjs';
import { nameInAddress } from '@api/file-address';
import { CoreService } from '@core/core.service';
import { FileService } from '@offline/file.service';
import { shareFile } from '@platform/share';
import type { PdfFile } from './pdf-files';

/** The name comes from the server and becomes a path on the phone. */
export function sharedName({ name, uniqueId }: PdfFile): string {
  return (/^\.*$/.test(name ?? '') ? `${uniqueId}.pdf` : name!).replace(/[/\\;:\p{Cc}]/gu, '_');
}

/** Hands PDFs of the file store to the phone's share sheet. One object a page: no sheet opens once the page has been left. */
export class PdfSharer {
  private readonly left = inject(DestroyRef);
  private fetching = 0;

  /** While a file is on its way; the share sheet then takes over. */
  get busy(): boolean {
    return this.fetching > 0;
  }

  /**
   * A file that the device has is not fetched again. Without a file, or where it can't be had, nothing happens.
   * @param server base address of another server than the REST server
   */
  share({ name, uniqueId }: Partial<PdfFile>, server?: string): void {
    if (!uniqueId) return;
    const files = new FileService(null, CoreService.enterpriseId);
    if (server) files.uri = `${server}/api/v2/files`;
    this.fetching++;
    defer(() => files.downUniqueFile(uniqueId))
      .pipe(
        switchMap((address) => CoreService.File.readBlob('file', nameInAddress(address))),
        finalize(() => this.fetching--),
        takeUntilDestroyed(this.left),
        switchMap((bytes) =>
          shareFile({
            name: sharedName({ name, uniqueId }),
            content: new Blob([bytes], { type: 'application/pdf' }),
            subject: name ?? '',
            message: name ?? '',
          }),
        ),
      )
      .subscribe({ error: CoreService.error() });
  }
}
