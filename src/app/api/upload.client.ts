import { HttpClient, HttpErrorResponse, HttpEvent, HttpEventType } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, concatMap, defer, of, throwError } from 'rxjs';
import { Connection } from '@core/connection';
import { CoreService } from '@core/core.service';
import { formatSizeUnits } from '@core/values/size-units';
import { ApiBase } from './api-base';
import { FILES_PATH, contentUrl, thumbUrl } from './file-address';
import type { FileRecord } from './records/file.record';

/** How far an upload is. The last report says in `total` how it ended: "serve", "error" or "abort". */
export interface UploadProgress {
  loaded: string;
  total: string;
  percent: number;
}

/** Sends single files to the file store and tells where to see them. */
@Injectable({ providedIn: 'root' })
export class UploadClient extends ApiBase {
  protected readonly className = 'UploadClient';
  /** The path of the file store. */
  readonly uri = FILES_PATH;
  private readonly http = inject(HttpClient);

  /** Sends a file. A file that the server takes gets its record completed; a refused one leaves the record alone. */
  upload(record: FileRecord, file: File): Observable<UploadProgress> {
    return defer(() => {
      const form = new FormData();
      if (record.id) form.append('id', record.id);
      form.append('group', record.group);
      form.append('file', file, file.name);
      // The file store takes the bare token, unlike the other areas of the server.
      const headers: Record<string, string> = Connection.token ? { Authorization: Connection.token } : {};
      return this.http.post(CoreService.nApi + this.uri, form, { headers, observe: 'events', reportProgress: true, responseType: 'text' });
    }).pipe(
      concatMap((event) => this.report(event, record)),
      catchError((error: unknown) => {
        if (!(error instanceof HttpErrorResponse)) return throwError(() => error);
        if (error.status) return of(ended('error'));
        return (error.error as Event | null)?.type === 'abort' ? of(ended('abort')) : throwError(() => error);
      }),
    );
  }

  /** The address of a file's picture in the given size, or of the file itself. */
  thumb(uniqueId: string, size = 0): string {
    return size ? thumbUrl(uniqueId, size) : contentUrl(uniqueId);
  }

  formatSizeUnits(bytes: number): string {
    return formatSizeUnits(bytes);
  }

  private report(event: HttpEvent<string>, record: FileRecord): Observable<UploadProgress> {
    if (event.type === HttpEventType.UploadProgress && event.total) {
      record.progress = Math.round((event.loaded / event.total) * 100);
      return of({ loaded: formatSizeUnits(event.loaded), total: formatSizeUnits(event.total), percent: record.progress });
    }
    if (event.type !== HttpEventType.Response) return EMPTY;
    const answer = JSON.parse(event.body ?? '') as Partial<FileRecord> & { error?: unknown };
    if (answer.error) return of(ended('error'));
    Object.assign(record, answer);
    record.url = this.thumb(record.uniqueId);
    return of(ended('serve'));
  }
}

const ended = (total: 'serve' | 'error' | 'abort'): UploadProgress => ({ loaded: '', total, percent: 0 });
