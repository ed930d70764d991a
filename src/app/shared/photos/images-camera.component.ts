import { Component, input, output } from '@angular/core';
import type { FileStoreClients, FileTable } from '../../core/local/file-table';
import type { CameraPictureOptions } from './camera-options';

/** The package or page that keeps the photos; an offline package is one as it stands. */
export interface PhotoOwner {
  files: FileTable;
  api: FileStoreClients;
}

/** The photos and videos of one group, with a tile that adds new ones. */
@Component({ selector: 'images-camera', template: '' })
export class ImagesCameraComponent {
  readonly group = input<string | null>();
  /** Without an owner the photos come straight from the server, to be looked at only. */
  readonly local = input<PhotoOwner | null>();
  readonly isView = input(false);
  /** The sources to choose from: the sum of 1 (camera), 2 (album) and 4 (video). */
  readonly sourceType = input<number>();
  /** true: the page has a camera button of its own and calls `addPhoto`. */
  readonly scene = input(false);
  readonly startWith = input<boolean>();
  readonly height = input<number>();
  readonly cameraOptions = input<CameraPictureOptions>();
  /** A text stamped on new photos. */
  readonly mark = input<string>();

  /** The number of files shown. */
  readonly imgsContLength = output<number>();

  /** Offers the sources and adds what the user takes; `done` hears false after a cancel or a failure. */
  addPhoto(done?: (ok: boolean) => void): void {
    void done;
  }
}
