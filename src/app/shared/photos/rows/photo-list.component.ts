import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import type { FileRecord } from '@api/records/file.record';
import { tileSource } from '../photo-view';
import { PreloadImageComponent } from './preload-image.component';

/** Photos with their names and what can be done with them; the page does it. */
@Component({
  selector: 'photo-list',
  imports: [IonIcon, PreloadImageComponent],
  templateUrl: './photo-list.component.html',
  styleUrl: './photo-list.component.scss',
})
export class PhotoListComponent {
  readonly images = input<readonly FileRecord[] | null>([]);
  // eslint-disable-next-line @angular-eslint/no-output-native -- the tile is no player, so nothing else tells "play" here
  readonly play = output<FileRecord>();
  readonly resetNameOut = output<FileRecord>();
  readonly replaceOut = output<FileRecord>();
  readonly delOut = output<FileRecord>();
  protected readonly source = tileSource;

  /** Stands in the tile of an attachment that has no picture, such as "PDF". */
  protected documentKind({ name }: FileRecord): string | undefined {
    return /\.(pdf|docx?|xlsx?)$/i.exec(name ?? '')?.[1].toUpperCase();
  }

  playPhoto(image: FileRecord): void {
    this.play.emit(image);
  }

  resetName(image: FileRecord): void {
    this.resetNameOut.emit(image);
  }

  replace(image: FileRecord): void {
    this.replaceOut.emit(image);
  }

  del(image: FileRecord): void {
    this.delOut.emit(image);
  }
}
