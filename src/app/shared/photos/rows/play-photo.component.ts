import { Component, OnChanges, inject, input, output, signal } from '@angular/core';
import { Observable } from 'rxjs';
import { FilesApi } from '@api/clients/files.api';
import { isServerFile } from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import { goneAlready } from '@core/gone-already';
import { toastFailure } from '@core/messages';
import type { PhotoOwner } from './images-camera.component';
import { PhotoTilesComponent } from './photo-tiles.component';
import { toViewItem } from '../photo-view';
import { PhotoService } from '../photo.service';

/** A row of photos that the page hands over. */
@Component({
  selector: 'play-photo',
  imports: [PhotoTilesComponent],
  template: `
    <photo-tiles [photos]="photos()" (opened)="playPhoto($event)">
      @if (!photos().length) {
        <p>{{ source() ? '未上传照片' : '无法联网' }}</p>
      }
    </photo-tiles>
  `,
  styles: `
    p {
      margin: 0;
      color: var(--muted-color);
      font-size: 14px;
    }
  `,
})
export class PlayPhotoComponent implements OnChanges {
  readonly source = input<FileRecord[] | null>();
  /** Keeps the photos that are not on the server. */
  readonly local = input<PhotoOwner | null>();
  readonly isView = input(false);
  readonly imgsContLength = output<number>();

  private readonly filesApi = inject(FilesApi);
  private readonly photoService = inject(PhotoService);
  protected readonly photos = signal<FileRecord[]>([]);

  ngOnChanges(): void {
    this.reload();
  }

  playPhoto(photo: FileRecord): void {
    const photos = this.photos();
    const remove = (index: number) => this.remove(photos[index]);
    this.photoService.viewPhoto(photos.map(toViewItem), !this.isView(), photos.indexOf(photo), remove);
  }

  private reload(): void {
    const source = this.source();
    if (!source) return;
    this.photos.set([...source]);
    // The page is being drawn at this moment and may show the number.
    const { length } = source;
    queueMicrotask(() => this.imgsContLength.emit(length));
  }

  private remove(photo: FileRecord): void {
    const removal: Observable<unknown> | undefined = isServerFile(photo)
      ? this.filesApi._delete(photo.id).pipe(goneAlready())
      : this.local()?.files.delete(photo.id);
    removal?.subscribe({
      error: () => toastFailure('删除失败!'),
      complete: () => {
        // Out of the page's own list too, or the photo would be back when the row is drawn anew.
        const source = this.source() ?? [];
        source.splice(0, source.length, ...source.filter(({ id }) => id !== photo.id));
        this.reload();
      },
    });
  }
}
