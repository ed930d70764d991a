import { EMPTY, Observable, catchError, concat, defer, finalize, ignoreElements, map, merge, of, startWith, switchMap, tap } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { toast } from '@core/messages';
import { sameId } from '@core/same-id';
import type { FileStoreClients } from '@offline/file-table';
import { FileService } from '@offline/file.service';
import type { PhotoStore } from './rows/images-camera.component';
import { onServer } from './photo-view';

/** Photos that go to the server as they are taken. One that doesn't get there stays on the device until it does. */
export class UploadedPhotos implements PhotoStore {
  /** The number of photos that are on their way. */
  sending = 0;
  /** Those that did not get there. */
  failed: readonly FileRecord[] = [];

  constructor(
    private readonly api: FileStoreClients,
    private readonly waiting = new FileService(api),
    /** What is still to be done for a photo when it has got there. */
    private readonly arrived: (photo: FileRecord) => Observable<unknown> = () => EMPTY,
  ) {}

  /** The photos of the server and those that still wait here, which show without a network too. */
  query(group: string): Observable<FileRecord[]> {
    return this.unsent(group).pipe(
      switchMap((unsent) => {
        const all = this.api.files.query(group).pipe(map((sent) => [...(sent ?? []).map(onServer), ...without(unsent, sent ?? [])]));
        return unsent.length ? all.pipe(startWith(unsent)) : all;
      }),
    );
  }

  /** The photo as it is kept here, then as the server has it. */
  addOrUpdate(photo: FileRecord): Observable<FileRecord> {
    return this.waiting.addOrUpdate(photo).pipe(switchMap((kept) => this.send(kept).pipe(startWith(kept))));
  }

  delete(id: string): Observable<unknown> {
    return this.waiting.get(id).pipe(
      switchMap((unsent) => (unsent ? this.waiting.deleteFile(unsent) : this.api.files._delete(id))),
      tap(() => (this.failed = without(this.failed, [{ id }]))),
    );
  }

  /** Tries again to send what waits: of one group, or with `startWith` of all that begin so. */
  resend(group: string, startWith = false): Observable<FileRecord> {
    return this.unsent(group, startWith).pipe(switchMap((photos) => merge(...photos.map((photo) => this.send(photo)))));
  }

  private unsent(group: string, startWith = false): Observable<FileRecord[]> {
    return this.waiting.findAll((photo) => (startWith ? photo.group.startsWith(group) : photo.group === group) && !!photo.__upload);
  }

  /** Gives the photo as the server has it, or nothing when it doesn't get there. */
  private send(photo: FileRecord): Observable<FileRecord> {
    return defer(() => {
      this.sending++;
      this.failed = without(this.failed, [photo]);
      const sent = concat(
        this.waiting.uploadFile(photo),
        defer(() => this.arrived(photo)),
      );
      return concat(sent.pipe(ignoreElements()), of(onServer({ ...photo, __upload: false })));
    }).pipe(
      catchError(() => {
        this.failed = [...without(this.failed, [photo]), photo];
        toast('上传失败');
        return [];
      }),
      finalize(() => this.sending--),
    );
  }
}

const without = (photos: readonly FileRecord[], others: Pick<FileRecord, 'id'>[]) =>
  photos.filter((photo) => !others.some(({ id }) => sameId(id, photo.id)));
