/*
 * Takes plain photos straight from the camera, without marking or questions, and leaves the row's
 * description alone.
 */
import { Component, input } from '@angular/core';
import type { Observable } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { PhotoSource } from '@shared/photos';
import { TkIcon } from '@shared/icons/tk-icon';
import { PhotoStrip } from './photo-strip';

/** A strip of plain photos. */
@Component({
  selector: 'camera-piclen',
  imports: [TkIcon],
  styleUrl: './photo-strip.scss',
  template: `
    @if (photos.length) {
      <button type="button" class="count" [attr.aria-label]="'查看照片' + photos.length" (click)="view()">{{ photos.length }}</button>
    }
    <button type="button" aria-label="拍照" (click)="addPhoto()"><tk-icon name="tk-camera" /></button>
  `,
})
export class CameraPiclenComponent extends PhotoStrip {
  /** true: no photo can be deleted. */
  readonly isView = input(false);

  /**
   * An autoTake set from the start counts here too: the camera opens once the row turns out to
   * have no photos.
   */
  protected readonly waitsToTake = true;

  /**
   * Offers the camera alone, not the album.
   */
  protected take(): Observable<FileRecord> {
    return this.photoService.getPhoto(false, PhotoSource.Camera);
  }

  /**
   * Asked anew each time, so a later change of isView counts.
   */
  protected override canDelete(): boolean {
    return !this.isView();
  }
}
