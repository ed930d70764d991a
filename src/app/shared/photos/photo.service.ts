import { Injectable } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import type { FileRecord } from '../../api/records/file.record';
import { FileService } from '../files/file.service';
import type { CameraPictureOptions } from './camera-options';
import type { PhotoViewItem } from './viewer';

/** Where new pictures come from; the bits of the setting "camera:chooser". */
export const PhotoSource = { Camera: 1, Album: 2, Video: 4 } as const;

/** Takes new photos and videos, and shows pictures on the whole screen. */
@Injectable({ providedIn: 'root' })
export class PhotoService {
  readonly file = new FileService(null, undefined, 'video-thumb');

  /** One new record for each picture, its file already written; the caller gives it a group and keeps it. */
  getPhoto(_edit: boolean, source: number, _height?: number, _options?: CameraPictureOptions): Observable<FileRecord> {
    void source;
    return NEVER;
  }

  viewPhoto(items: PhotoViewItem[], canDelete = false, startIndex = 0, onDelete?: (index: number) => void): void {
    void [items, canDelete, startIndex, onDelete];
  }
}
