import dayjs from 'dayjs';
import { EMPTY, type MonoTypeOperatorFunction, Observable, catchError, concat, filter, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EngStateRecord } from '@api/records/eng-state.record';
import type { FileRecord } from '@api/records/file.record';
import { goneAlready } from '@core/gone-already';
import { tellFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { FileTable } from '@offline/file-table';
import { UploadedPhotos } from '@shared/photos';

interface NewAttachment extends FileRecord {
  /** The id of the attachment whose place it takes. It stays with a picture that has to wait on the device. */
  replaces?: string;
}

/** The device keeps a picture under its id, while the server gives an attachment an id of its own. */
class AttachmentFiles extends FileTable {
  /** The server may have it although no answer came, and would take the next for another: it is looked for before that is sent. */
  protected override readonly attempts = 1;

  protected override sentFields({ id: _id, replaces: _replaces, ...fields }: NewAttachment): Partial<FileRecord> {
    return fields;
  }
}

/** The attachments of one state setting. Every change tells the user of its failure, and emits when the server has it. */
export class Attachments {
  readonly group: string;
  readonly uploads: UploadedPhotos;

  constructor(
    private readonly api: ApiRegistry,
    { engineeringId, id }: Pick<EngStateRecord, 'engineeringId' | 'id'>,
  ) {
    this.group = `setting-state${engineeringId}${id}`;
    this.uploads = new UploadedPhotos(api, new AttachmentFiles(api), (picture) => this.takePlace(picture));
  }

  /** Those that the server has. */
  list(): Observable<FileRecord[]> {
    return this.uploads.sent(this.group);
  }

  /** All of them, for the approver: what still waits on the device is sent first. Fails where that doesn't get there. */
  complete(): Observable<FileRecord[]> {
    return concat(this.uploads.sendAll(this.group), this.list());
  }

  add(picture: FileRecord, replaced?: FileRecord): Observable<unknown> {
    const record: NewAttachment = { ...picture, group: this.group, des: dayjs().format('YYYY-M-D'), replaces: replaced?.id };
    return this.uploads.addOrUpdate(record).pipe(filter(({ __upload }) => !__upload));
  }

  rename({ id }: FileRecord, name: string): Observable<unknown> {
    return this.api.files.patch(id, { name }).pipe(failsWith('修改失败'));
  }

  remove({ id }: FileRecord): Observable<unknown> {
    return this.api.files._delete(id).pipe(goneAlready(), failsWith('删除失败!'));
  }

  /** Gives up a picture that waits on the device. One that the server never takes would hold up its task for good. */
  discard({ id }: FileRecord): Observable<unknown> {
    return this.uploads.delete(id).pipe(failsWith('删除失败!'));
  }

  /** The old attachment goes only when the new one is there and bears its name. */
  private takePlace({ uniqueId, replaces }: NewAttachment): Observable<unknown> {
    if (!replaces) return EMPTY;
    const { files } = this.api;
    return this.list().pipe(
      switchMap((attached) => {
        const [old, arrived] = [attached.find(({ id }) => sameId(id, replaces)), attached.find((file) => file.uniqueId === uniqueId)];
        if (!old || !arrived) return EMPTY;
        return files.patch(arrived.id, { name: old.name }).pipe(switchMap(() => files._delete(old.id).pipe(goneAlready())));
      }),
    );
  }
}

function failsWith<T>(message: string): MonoTypeOperatorFunction<T> {
  return catchError((error: unknown) => {
    tellFailure(message)(error);
    return EMPTY;
  });
}
