import { signal } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  concat,
  defer,
  filter,
  finalize,
  ignoreElements,
  map,
  merge,
  of,
  shareReplay,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { goneAlready } from '@core/gone-already';
import { toastFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { type FileStoreClients, FileTable, REMOVED } from '@offline/file-table';
import type { PhotoStore } from './rows/images-camera.component';
import { onServer } from './photo-view';

/** What is on its way to the server, by photo: a page that asks for one again, or the end of its task, waits for the same upload. */
const uploads = new Map<string, Observable<FileRecord>>();

/**
 * Photos that go to the server as they are taken. One that doesn't get there stays on the device until it does, and its task
 * must not end before (`sendAll`).
 */
export class UploadedPhotos implements PhotoStore {
  /** The number of photos that are on their way. */
  readonly sending = signal(0);
  /** Those that did not get there. */
  readonly failed = signal<readonly FileRecord[]>([]);
  /** Deleted here before the server confirmed them. It may have them all the same. */
  private readonly removed = new FileTable(null, undefined, REMOVED);

  constructor(
    private readonly api: FileStoreClients,
    private readonly waiting = new FileTable(api),
    /** What is still to be done for a photo when it has got there. Until that succeeds, the photo goes on waiting. */
    private readonly arrived: (photo: FileRecord) => Observable<unknown> = () => EMPTY,
  ) {}

  /** The photos of the server and those that still wait here, which show without a network too. */
  query(group: string): Observable<FileRecord[]> {
    return ofGroup(this.waiting, group).pipe(
      switchMap((unsent) => {
        const all = this.sent(group).pipe(map((sent) => [...sent, ...without(unsent, sent)]));
        return unsent.length ? all.pipe(startWith(unsent)) : all;
      }),
    );
  }

  /** The photos of the server alone. */
  sent(group: string): Observable<FileRecord[]> {
    return this.api.files.query(group).pipe(
      switchMap((sent) => this.removed.findAll().pipe(map((removed) => (sent ?? []).filter((photo) => !copyIn(removed, photo))))),
      map((sent) => sent.map(onServer)),
    );
  }

  /** The photo as it is kept here, then as the server has it. */
  addOrUpdate(photo: FileRecord): Observable<FileRecord> {
    return this.waiting.addOrUpdate(photo).pipe(switchMap(() => this.send(photo, this.upload(photo)).pipe(startWith(photo))));
  }

  delete(id: string): Observable<unknown> {
    return this.waiting
      .get(id)
      .pipe(switchMap((unsent) => (unsent ? this.discard(unsent) : this.api.files._delete(id).pipe(goneAlready()))));
  }

  /** Tries again to send what waits: of one group, or with `startWith` of all that begin so. */
  resend(group: string, startWith = false): Observable<FileRecord> {
    const withdrawn = this.withdrawAll(group, startWith).pipe(catchError(() => EMPTY));
    return merge(this.sendWaiting(group, startWith), withdrawn);
  }

  /** Completes when nothing of the group waits any more, and fails where something doesn't get to the server. */
  sendAll(group: string): Observable<never> {
    const confirmed = defer(() => {
      if (this.failed().length) throw new Error('Not all photos have reached the server');
      return EMPTY;
    });
    return concat(this.sendWaiting(group).pipe(ignoreElements()), confirmed, this.withdrawAll(group));
  }

  private sendWaiting(group: string, startWith = false): Observable<FileRecord> {
    return ofGroup(this.waiting, group, startWith).pipe(
      switchMap((photos) => merge(...photos.map((photo) => this.send(photo, this.uploadUnlessThere(photo))))),
    );
  }

  /** Gives the photo as the server has it, or nothing when it doesn't get there. */
  private send(photo: FileRecord, upload: Observable<unknown>): Observable<FileRecord> {
    return defer(() => {
      this.sending.update((count) => count + 1);
      this.forgetFailure(photo);
      const running = uploads.get(photo.id) ?? this.finish(photo, upload);
      uploads.set(photo.id, running);
      return running;
    }).pipe(
      catchError(() =>
        this.unlessRemoved(photo).pipe(
          tap(() => this.fail(photo)),
          ignoreElements(),
        ),
      ),
      finalize(() => this.sending.update((count) => count - 1)),
    );
  }

  private fail(photo: FileRecord): void {
    this.failed.update((photos) => [...without(photos, [photo]), photo]);
    toastFailure('上传失败');
  }

  private forgetFailure(photo: FileRecord): void {
    this.failed.update((photos) => without(photos, [photo]));
  }

  /** Goes on to its end whether or not the page that began it is still there. */
  private finish(photo: FileRecord, upload: Observable<unknown>): Observable<FileRecord> {
    const concluded = defer(() => concat(this.arrived(photo), this.waiting.deleteFile(photo).pipe(catchError(() => EMPTY))));
    return concat(
      upload.pipe(ignoreElements()),
      this.unlessRemoved(photo).pipe(
        switchMap(() => concat(concluded.pipe(ignoreElements()), of(onServer({ ...photo, __upload: false })))),
      ),
    ).pipe(
      finalize(() => uploads.delete(photo.id)),
      shareReplay(1),
    );
  }

  private upload(photo: FileRecord): Observable<unknown> {
    return this.waiting.uploadFile(photo, false);
  }

  /** The server may have got it before, and only its answer was lost. A second upload would undo what was done to it since. */
  private uploadUnlessThere(photo: FileRecord): Observable<unknown> {
    return this.find(photo).pipe(switchMap((there) => (there ? EMPTY : this.upload(photo))));
  }

  /** The removal is noted before the photo goes. */
  private discard(photo: FileRecord): Observable<unknown> {
    return this.removed.enforced.addOrUpdate(photo).pipe(
      switchMap(() => this.waiting.deleteFile(photo)),
      tap(() => {
        this.forgetFailure(photo);
        this.withdraw(photo).subscribe({ error: CoreService.ok });
      }),
    );
  }

  private withdrawAll(group: string, startWith = false): Observable<never> {
    return ofGroup(this.removed, group, startWith).pipe(
      switchMap((photos) => merge(...photos.map((photo) => this.withdraw(photo)))),
      ignoreElements(),
    );
  }

  /** Deletes on the server what was deleted here, once no upload can bring it there any more. */
  private withdraw(photo: FileRecord): Observable<unknown> {
    const ended = defer(() => uploads.get(photo.id) ?? EMPTY).pipe(catchError(() => EMPTY));
    const deleted = defer(() => this.find(photo)).pipe(
      switchMap((there) => (there ? this.api.files._delete(there.id).pipe(goneAlready()) : of(null))),
      switchMap(() => this.removed.enforced.delete(photo.id)),
    );
    return concat(ended.pipe(ignoreElements()), deleted);
  }

  private unlessRemoved(photo: FileRecord): Observable<unknown> {
    return this.removed.findAll().pipe(filter((removed) => !copyIn(removed, photo)));
  }

  /** The server's own record of a photo that was made here. */
  private find(photo: FileRecord): Observable<FileRecord | undefined> {
    return this.api.files.query(photo.group).pipe(map((sent) => copyIn(sent ?? [], photo)));
  }
}

function ofGroup(table: FileTable, group: string, startWith = false): Observable<FileRecord[]> {
  return table.findAll((photo) => (startWith ? photo.group.startsWith(group) : photo.group === group) && !!photo.__upload);
}

/** The server may give a photo an id of its own, but its content keeps the name that it got here. */
const copyIn = (photos: readonly FileRecord[], { uniqueId }: FileRecord) => photos.find((photo) => sameId(photo.uniqueId, uniqueId));

const without = (photos: readonly FileRecord[], others: FileRecord[]) => photos.filter((photo) => !copyIn(others, photo));
