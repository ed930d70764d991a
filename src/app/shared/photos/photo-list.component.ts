import { Component, input, output } from '@angular/core';
import type { FileRecord } from '../../api/records/file.record';

/** Photos with their names and what can be done with them; the page does it. */
@Component({ selector: 'photo-list', template: '' })
export class PhotoListComponent {
  readonly images = input<readonly FileRecord[]>([]);
  readonly play = output<FileRecord>();
  readonly resetNameOut = output<FileRecord>();
  readonly replaceOut = output<FileRecord>();
  readonly delOut = output<FileRecord>();
}
