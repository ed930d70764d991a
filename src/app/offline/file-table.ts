import {
  EMPTY,
  Observable,
  catchError,
  concat,
  defer,
  filter,
  forkJoin,
  ignoreElements,
  map,
  of,
  retry,
  switchMap,
  throwError,
} from 'rxjs';
import {
  contentUrl,
  deviceAddress,
  fileExtension,
  fileStore,
  findOnDevice,
  isServerFile,
  localAddress,
  localName,
  nameInAddress,
  thumbUrl,
  tileUrl,
} from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import { Connection, readJson } from '@core/connection';
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import { listsFiles, storedTables } from '@core/local/table-files';
import { withinSession } from '@core/session';
import { sameId } from '@core/values/same-id';
import { RunnerTask } from '@core/task-runner';
import { FileTransfer, TransferRefused } from '@platform/file-transfer';

const ATTEMPTS = 5;
const PAUSE = 50;

/** How the names of the tables end that say what was removed. They hold no contents. */
export const REMOVED = '_rm';

/** How the names of the tables end that list copies of server files. */
export const COPIES = '_serve';

/** What the table asks of the server's file store; the registry of clients has it. */
export interface FileStoreClients {
  files: {
    query(group: string, startWith?: boolean): Observable<FileRecord[]>;
    get(id: string): Observable<FileRecord | null>;
    _delete(id: string): Observable<unknown>;
  };
}

/** What the task runner tells of a file that could not be sent. */
export interface UploadFailure {
  tips: '上传文件';
  file: FileRecord;
  error: unknown;
}

/**
 * The file records of one owner (a package, a page, a service), with the way of their contents from and to the server.
 * The contents of all tables lie side by side in the device's file folder, named by the rules of `file-address.ts`.
 */
export class FileTable extends LocalTable<FileRecord> {
  /** Base address of the file store. May be set to that of another server before a download. */
  uri = fileStore();
  /** How often a file is sent at once before that counts as failed. */
  protected readonly attempts: number = ATTEMPTS;

  /** @param _enterpriseId given by every owner as by those of the other tables; files don't depend on it */
  constructor(
    readonly api: FileStoreClients | null = null,
    _enterpriseId?: string,
    suffix = '',
  ) {
    super(`files${suffix}`);
  }

  /** The local files of a group, then the same with those of the server. */
  query(group: string, localOnly = false): Observable<FileRecord[]> {
    const server = defer(() => (localOnly || !this.api ? of([]) : this.api.files.query(group)));
    return this.offlineAndOnline(server, (row) => row.group === group).pipe(
      map((rows) => rows.map((row) => ({ ...row, url: this.listedUrl(row) }))),
    );
  }

  /** The whole file, or with a size its picture. */
  toUrl(uniqueId: string, size = 0): string {
    return size ? thumbUrl(uniqueId, size, '', this.uri) : contentUrl(uniqueId, '', this.uri);
  }

  toTile(uniqueId: string): string {
    return tileUrl(uniqueId, this.uri);
  }

  getExt(record: FileRecord): string {
    return fileExtension(record);
  }

  /** The address of a file on the device; `showable` turns it into one that a picture element understands. */
  toLocal(file: FileRecord | string): string {
    if (CoreService.File.available) return localAddress(file);
    return this.toUrl(typeof file === 'string' ? file : file.uniqueId);
  }

  /** Keeps the content of a server file on the device, and its record in this table. */
  downFile(file: FileRecord | string, tile = false): Observable<FileRecord | null> {
    const record = typeof file === 'string' ? defer(() => this.api!.files.get(file)) : of(file);
    return record.pipe(switchMap((found) => (found?.uniqueId ? this.keep(found, tile) : of(found))));
  }

  /** Fetches a file, or the picture of a drawing, unless the device has it; gives its local address. */
  downUniqueFile(file: FileRecord | string, tile = false): Observable<string> {
    if (!CoreService.File.available) return of('');
    const id = typeof file === 'string' ? file : file.uniqueId;
    const fetched = defer(() => this.fetchOnce(localName(file, tile), tile ? this.toTile(id) : this.toUrl(id)));
    // A package is complete without the tiles: the drawing itself is there.
    return tile ? fetched.pipe(catchError(() => of(''))) : fetched;
  }

  /** Sends a file that was made on this device, and then forgets it here. Fails with an `UploadFailure`. */
  uploadFile(record: FileRecord, deleteAfter = true): Observable<unknown> {
    if (!CoreService.File.available) return EMPTY;
    const send = (content: Blob) =>
      this.trying(record).pipe(
        switchMap(() => defer(() => this.send(record, content)).pipe(retry({ count: this.attempts - 1, delay: PAUSE }))),
      );
    const sent = defer(() => this.read(record)).pipe(
      catchError((error: unknown) => this.sentBefore(record, error)),
      switchMap((content) => (content ? send(content) : of(null))),
    );
    return withinSession(sent).pipe(
      catchError((error: unknown) => throwError((): UploadFailure => ({ tips: '上传文件', file: record, error }))),
      switchMap((answer) => (deleteAfter ? this.deleteFile(record).pipe(catchError(() => EMPTY)) : of(answer))),
    );
  }

  /** A file goes with the row that the device refuses: nothing would name it any more. */
  override addOrUpdate(record: FileRecord): Observable<FileRecord> {
    return super.addOrUpdate(record).pipe(
      catchError((error: unknown) =>
        concat(
          this.dropUnnamed(record).pipe(catchError(() => EMPTY)),
          throwError(() => error),
        ),
      ),
    );
  }

  /** Removes a file from the device, then its row. The user has not deleted it: the server keeps what it has. */
  deleteFile(record: FileRecord): Observable<FileRecord | null> {
    const name = nameInAddress(localAddress(record));
    return defer(async () => {
      if (name && CoreService.File.available) await CoreService.File.remove('file', name);
    }).pipe(switchMap(() => this.enforced.delete(record.id)));
  }

  /** Takes a row out that nobody wants any more, then its file, unless another row shows that too. Needs no room. */
  discard(record: FileRecord): Observable<never> {
    return concat(this.enforced.delete(record.id), this.dropUnnamed(record)).pipe(ignoreElements());
  }

  /** Takes over a file of this device that the server has by now. Where there is no room for a note of that, the file makes some. */
  handOver(record: FileRecord): Observable<unknown> {
    return this.received(this.enforced.addOrUpdate(record)).pipe(
      catchError(() => this.deleteFile(record)),
      catchError(() => EMPTY),
    );
  }

  /** Removes files of the table from the device, all of them without a test, but not their contents where another row shows them too. */
  deleteFiles(test: (file: FileRecord) => boolean = () => true): Observable<unknown> {
    const present = () => this.local.findAll((file) => !test(file));
    const removed = (files: FileRecord[]) => {
      let left = files;
      const unshown = defer(() => forkJoin([present(), this.listedElsewhere()])).pipe(
        switchMap(async ([others, elsewhere]) => {
          const shown = new Set([...elsewhere, ...others.map(({ uniqueId }) => uniqueId)]);
          for (const file of left) if (!shown.has(file.uniqueId)) await removeContent(file);
          left = left.filter(({ uniqueId }) => shown.has(uniqueId));
        }),
      );
      // An owner that goes at the same time has left what both show to this one: so it is looked for once more.
      return concat(
        unshown,
        this.enforced.removeAll(test),
        defer(() => (left.length ? unshown : EMPTY)),
      );
    };
    return this.local
      .findAll(test)
      .pipe(switchMap((files) => concat(files.length ? removed(files).pipe(ignoreElements()) : EMPTY, of(null))));
  }

  /** The unique ids in all other file tables of the device: their owners share the contents. */
  listedElsewhere(): Observable<ReadonlySet<string>> {
    return defer(() => storedTables()).pipe(
      map((tables) => tables.filter((table) => listsFiles(table) && !table.endsWith(REMOVED) && table !== this.table)),
      switchMap((tables) => forkJoin([of([]), ...tables.map(filesIn)])),
      map((lists) => new Set(lists.flat().map(({ uniqueId }) => uniqueId))),
    );
  }

  /** The task that sends every file of the table, one after the other. */
  upload(deleteAfter = true): RunnerTask<FileRecord[]> {
    return {
      observe: defer(() => this.findToSend()),
      callback: (rows, runner) =>
        runner.append(rows.map((row) => ({ observe: this.uploadFile(row, deleteAfter), onErrorResumeNext: false }))),
    };
  }

  /** Done before the server may get a file, and only then. */
  protected trying(_record: FileRecord): Observable<unknown> {
    return of(null);
  }

  /** What the server is told of a file beside its content. */
  protected sentFields(record: FileRecord): Partial<FileRecord> {
    return record;
  }

  private dropUnnamed(file: FileRecord): Observable<never> {
    const here = this.local.findAll(({ uniqueId }) => sameId(uniqueId, file.uniqueId));
    return forkJoin([here, this.listedElsewhere()]).pipe(
      filter(([rows, others]) => !rows.length && !others.has(file.uniqueId)),
      switchMap(() => removeContent(file)),
      ignoreElements(),
    );
  }

  private listedUrl(row: FileRecord): string {
    if (isServerFile(row)) return this.toUrl(row.uniqueId, 200);
    return row.url || this.toLocal(row);
  }

  /** A file that no further try would bring keeps its record alone, and shows as a missing picture. */
  private keep(record: FileRecord, tile: boolean): Observable<FileRecord> {
    const isLost = (error: unknown) => !localAddress(record) || (error instanceof TransferRefused && error.status === 404);
    return this.downUniqueFile(record).pipe(
      switchMap(() => (tile ? this.downUniqueFile(record, true) : of(''))),
      catchError((error: unknown) => (isLost(error) ? of('') : throwError(() => error))),
      switchMap(() => this.received(this.enforced.addOrUpdate(record))),
    );
  }

  /** The file gets its name only when it is whole, so that a broken download is never taken for the file. */
  private async fetchOnce(name: string, address: string): Promise<string> {
    const known = await findOnDevice(name);
    if (known) return deviceAddress(known);
    const files = CoreService.File;
    const unfinished = `${CoreService.uuid()}.part`;
    try {
      await files.writeBlob('file', unfinished, await FileTransfer.download(address, this.headers()));
      await files.rename('file', unfinished, name);
    } catch (error) {
      await files.remove('file', unfinished).catch(() => undefined);
      throw error;
    }
    return deviceAddress(name);
  }

  /**
   * A sent file goes before its row does. If the app was closed in between, the server has the file, or had it until somebody deleted
   * it there; otherwise it is lost.
   */
  private sentBefore(record: FileRecord, error: unknown): Observable<null> {
    const { id } = record;
    const known = defer(() => this.api?.files.get(id) ?? of(null)).pipe(
      map((file) => !!file && sameId(file.id, id)),
      catchError(() => of(false)),
    );
    return defer(() => CoreService.File.exists('file', localName(record))).pipe(
      // A file that can't be read at the moment is not a missing one.
      switchMap((exists) => (exists ? of(false) : wasTried(record) ? of(true) : known)),
      switchMap((isSent) => (isSent ? of(null) : throwError(() => error))),
    );
  }

  private async read(record: FileRecord): Promise<Blob> {
    return CoreService.File.readBlob('file', localName(record));
  }

  private async send(record: FileRecord, content: Blob): Promise<unknown> {
    const form = new FormData();
    for (const [field, value] of Object.entries(this.sentFields(record))) {
      if (value !== null && value !== undefined) form.append(field, value instanceof Date ? value.toISOString() : String(value));
    }
    const name = record.name || String(Date.now());
    form.append('file', content, name.includes('.') ? name : `${name}.${fileExtension(record)}`);
    const answer = readJson(await FileTransfer.upload(this.uri, form, this.headers())) as { error?: unknown } | null;
    if (answer?.error) throw answer.error;
    return answer;
  }

  /** The token is for this installation's own server alone. */
  private headers(): Record<string, string> {
    return Connection.token && this.uri === fileStore() ? { Authorization: Connection.token } : {};
  }
}

/** Whether the server may have a file that was made on this device. */
export const wasTried = ({ progress }: FileRecord): boolean => progress !== undefined;

/**
 * The rows of a table. An earlier version left a file for each empty one: where it lists copies of server files, it goes when it is saved
 * again. Into the others a second window may be writing.
 */
function filesIn(table: string): Observable<FileRecord[]> {
  const files = new LocalTable<FileRecord>(table);
  return files
    .findAll(null, false)
    .pipe(switchMap((rows) => (rows.length || !table.endsWith(COPIES) ? of(rows) : files.enforced.append([]))));
}

/** The file, and its picture where it is a drawing. */
async function removeContent(file: FileRecord): Promise<void> {
  if (!CoreService.File.available || !localAddress(file)) return;
  for (const isTile of [false, true]) await CoreService.File.remove('file', localName(file, isTile));
}
