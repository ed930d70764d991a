import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, of, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { preparePdfRenderer } from '@platform/pdf-renderer';

export type PdfFile = Pick<FileRecord, 'uniqueId'> & Partial<Pick<FileRecord, 'name'>>;

/** Finds the PDFs that the server makes of its records. An answer that names no file is a failure. */
@Injectable({ providedIn: 'root' })
export class PdfFiles {
  private readonly api = inject(ApiRegistry);

  /** @param group where the server keeps the PDF once it has made it; without one it is asked for every time */
  find(render: () => Observable<FileRecord | null>, group?: string): Observable<PdfFile> {
    return defer(() => {
      // The renderer comes while the server answers. If it doesn't, the view that needs it tries again and tells.
      preparePdfRenderer().catch(CoreService.error());
      return group ? this.api.files.query(group, true) : of([]);
    }).pipe(
      switchMap((stored) => (stored?.length ? of(stored[0]) : render())),
      map((file) => {
        if (!file?.uniqueId) throw new Error('The server has named no PDF');
        return file;
      }),
    );
  }
}
