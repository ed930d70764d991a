import { Component, input, output } from '@angular/core';
import type { FileRecord } from '../../api/records/file.record';
import type { PhotoOwner } from './images-camera.component';

/** A row of given photos. */
@Component({ selector: 'play-photo', template: '' })
export class PlayPhotoComponent {
  readonly source = input<FileRecord[]>();
  readonly local = input<PhotoOwner | null>();
  readonly isView = input(false);
  readonly imgsContLength = output<number>();
}

/** The same for photos of the server, without a package. */
@Component({ selector: 'play-photo', template: '' })
export class PlayPhotoOnlineComponent extends PlayPhotoComponent {}
