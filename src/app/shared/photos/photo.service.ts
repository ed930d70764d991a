import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, concat, defer, from, ignoreElements, map, switchMap, tap, throwError } from 'rxjs';
import { fileExtension } from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { toast, toastFailure } from '@core/messages';
import { TaskRunner } from '@core/task-runner';
import { FileService } from '@offline/file.service';
import { canRecordVideo } from '@platform/camera-preview';
import { MediaPicker } from '@platform/media-picker';
import type { CameraPictureOptions } from './camera/camera-options';
import { scaledJpeg } from './camera/camera-picture';
import { PhotoViewItem, PhotoViewerService } from './viewer/photo-viewer.service';
import { TkCamera } from './camera/tk-camera';

/** Where new pictures come from; the bits of the setting "camera:chooser". */
export const PhotoSource = { Camera: 1, Album: 2, Video: 4 } as const;

const MOST_PICTURES = 10;
const ALBUM_HEIGHT = 600;
const VIDEO_SECONDS = 5;

/** Takes new photos and videos, and shows pictures on the whole screen. */
@Injectable({ providedIn: 'root' })
export class PhotoService {
  private readonly camera = inject(TkCamera);
  private readonly viewer = inject(PhotoViewerService);

  /** Writes the files of new photos. Their records belong to whoever asked for them. */
  readonly file = new FileService(null, undefined, 'video-thumb');

  /**
   * One new record for each picture, its file already written; the caller gives it a group and keeps it.
   * Fails with "canceled" or "cancel" when the user takes none. Every other failure has been told by then.
   */
  getPhoto(_edit: boolean, source: number, height = ALBUM_HEIGHT, options: CameraPictureOptions = {}): Observable<FileRecord> {
    switch (source) {
      case 0:
      case PhotoSource.Camera:
        return this.takePhoto(options);
      case PhotoSource.Album:
        return defer(() => MediaPicker.pictures()).pipe(switchMap((files) => this.keepPictures(files, height)));
      case PhotoSource.Video:
        return this.recordVideo().pipe(switchMap((files) => this.keepAll(files.slice(0, 1))));
      default:
        return EMPTY;
    }
  }

  viewPhoto(
    items: readonly PhotoViewItem[] | null | undefined,
    canDelete = false,
    startIndex = 0,
    onDelete?: (index: number) => void,
  ): void {
    this.viewer.playPhoto(items, canDelete, startIndex, onDelete);
  }

  /** For pictures that come as text. */
  base64ToBlob(text: string, type = ''): Blob {
    return new Blob([Uint8Array.from(atob(text), (character) => character.charCodeAt(0))], { type });
  }

  private takePhoto(options: CameraPictureOptions): Observable<FileRecord> {
    const drawing = CoreService.config.get<boolean>('camera:onlydraw', false);
    return this.camera.getPicture({ drawing, ...options }).pipe(
      switchMap((jpeg) => {
        const id = CoreService.uuid();
        return this.file.writeFile(id, jpeg, { replace: true }, 'jpg').pipe(
          map((url) => newRecord(id, url, 'jpg')),
          tap({ error: () => toastFailure('保存失败') }),
        );
      }),
    );
  }

  /** What the device's own recorder gives is kept at any length: the user could not know of a limit there. */
  private recordVideo(): Observable<File[]> {
    return canRecordVideo() ? this.camera.getVideo(VIDEO_SECONDS).pipe(map((clip) => [clip])) : defer(() => MediaPicker.video());
  }

  private keepPictures(files: File[], height: number): Observable<FileRecord> {
    if (files.length > MOST_PICTURES) toast(`一次最多选择${MOST_PICTURES}张照片`);
    return this.keepAll(files.slice(0, MOST_PICTURES), (file) => scaledJpeg(file, height));
  }

  /** Gives the records when all files are kept. One that can't be kept is a case for the task dialog. */
  private keepAll(files: File[], toJpeg?: (file: File) => Promise<Blob>): Observable<FileRecord> {
    if (!files.length) return throwError(() => 'cancel');
    const records: FileRecord[] = [];
    const runner = new TaskRunner();
    for (const [position, file] of files.entries()) {
      const id = `${position}-${CoreService.uuid()}`;
      const extension = toJpeg ? 'jpg' : fileExtension(file).toLowerCase();
      runner.append({
        observe: defer(async () => toJpeg?.(file) ?? file).pipe(
          switchMap((content) => this.file.saveLocalRx(content, id, `.${extension}`)),
        ),
        callback: ({ newPath }: { newPath: string }) => records.push(newRecord(id, newPath, extension, toJpeg ? '' : file.type)),
      });
    }
    // The user takes all of them again, and nothing would name those that are here already.
    const dropped = defer(() => concat(...records.map((record) => this.file.deleteFile(record)))).pipe(catchError(() => EMPTY));
    return concat(
      runner.create().pipe(
        ignoreElements(),
        catchError((error: unknown) =>
          concat(
            dropped.pipe(ignoreElements()),
            throwError(() => error),
          ),
        ),
      ),
      from(records),
    );
  }
}

function newRecord(id: string, url: string, extension: string, description = ''): FileRecord {
  return {
    id,
    uniqueId: id,
    group: '',
    name: `${Date.now()}.${extension}`,
    description,
    url,
    creationTime: new Date(),
    uid: CoreService.user?.id ?? '',
    __upload: true,
  };
}
