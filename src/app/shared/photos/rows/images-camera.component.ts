import { Component, DestroyRef, OnChanges, SimpleChanges, inject, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { EMPTY, Observable, Subscription, catchError, map, mergeMap, switchMap } from 'rxjs';
import { FilesApi } from '@api/clients/files.api';
import { isServerFile } from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { toastFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { Questions } from '../../questions';
import type { CameraPictureOptions } from '../camera/camera-options';
import { PhotoTilesComponent } from './photo-tiles.component';
import { onDevice, onServer, toViewItem } from '../photo-view';
import { PhotoService, PhotoSource } from '../photo.service';

/** Where photos are kept: a file table of the device, or the server's file store. */
export interface PhotoStore {
  query(group: string, localOnly?: boolean): Observable<FileRecord[]>;
  /** Gives the photo as it is kept, and once more if it then moves on to the server. */
  addOrUpdate(photo: FileRecord): Observable<FileRecord>;
  delete(id: string): Observable<unknown>;
}

/** Who keeps the photos: an offline package as it stands, or a page with a store of its own. */
export interface PhotoOwner {
  files: PhotoStore;
}

const SOURCES = [
  { text: '拍照', source: PhotoSource.Camera },
  { text: '从相册选择', source: PhotoSource.Album },
  { text: '视频', source: PhotoSource.Video },
] as const;

/** After the last list comes the count; a package gives two lists in a row. */
const QUIET = 300;

/** The photos and videos of one group, with a tile that adds new ones. */
@Component({
  selector: 'images-camera',
  imports: [IonIcon, PhotoTilesComponent],
  template: `
    <photo-tiles [photos]="photos()" (opened)="playPhoto($event)">
      @if (!isView() && !scene()) {
        <button type="button" class="add" (click)="addPhoto()"><ion-icon name="tk-camera" aria-hidden="true" />拍照</button>
      }
      @if (isView() && !photos().length) {
        <p>{{ emptyText() }}</p>
      }
    </photo-tiles>
  `,
  styleUrl: './images-camera.component.scss',
})
export class ImagesCameraComponent implements OnChanges {
  readonly group = input<string | null>();
  /** Without an owner the photos come straight from the server, to be looked at only. */
  readonly local = input<PhotoOwner | null>();
  readonly isView = input(false);
  /** The sources to choose from: the sum of 1 (camera), 2 (album) and 4 (video). */
  readonly sourceType = input<number>();
  /** true: the page has a camera button of its own and calls `addPhoto`. */
  readonly scene = input(false);
  /** Stands over the choice of the sources. */
  readonly sourceTitle = input<string | undefined>('请选择来源');
  readonly startWith = input<boolean>();
  readonly height = input<number>();
  readonly cameraOptions = input<CameraPictureOptions>();
  /** A text stamped on new photos. */
  readonly mark = input<string>();

  /** The number of files shown. */
  readonly imgsContLength = output<number>();

  private readonly filesApi = inject(FilesApi);
  private readonly photoService = inject(PhotoService);
  private readonly questions = inject(Questions);
  private listing: Subscription | null = null;
  private quiet: ReturnType<typeof setTimeout> | undefined;

  protected readonly photos = signal<FileRecord[]>([]);
  protected readonly emptyText = signal('无法联网');

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.listing?.unsubscribe();
      clearTimeout(this.quiet);
    });
  }

  ngOnChanges({ group }: SimpleChanges): void {
    if (group) this.leaveGroup();
    this.reload();
  }

  reload(): void {
    const group = this.group();
    if (!group) return;
    this.listing?.unsubscribe();
    this.emptyText.set('正在加载');
    this.listing = this.list(group).subscribe({
      next: (photos) => this.show(photos),
      error: () => this.emptyText.set('网络异常，请检查'),
    });
  }

  /** Offers the sources and adds what the user takes; `done` hears false after a cancelled or failed shot. */
  addPhoto(done?: (ok: boolean) => void): void {
    const sources = this.getChooser();
    if (sources.length < 2) this.take(sources[0]?.source ?? PhotoSource.Camera, done);
    else void this.offer(sources, done);
  }

  getChooser(): (typeof SOURCES)[number][] {
    const allowed = this.sourceType() ?? CoreService.config.get<number>('camera:chooser', 3);
    return SOURCES.filter(({ source }) => source & allowed);
  }

  playPhoto(photo: FileRecord): void {
    const photos = this.photos();
    const remove = (index: number) => this.remove(photos[index]);
    this.photoService.viewPhoto(photos.map(toViewItem), !this.isView() && !!this.local(), photos.indexOf(photo), remove);
  }

  /** The photos of one record must never stand, nor be deleted, under another whose own list is late or can't be had. */
  private leaveGroup(): void {
    this.listing?.unsubscribe();
    clearTimeout(this.quiet);
    this.photos.set([]);
  }

  private list(group: string): Observable<FileRecord[]> {
    const owner = this.local();
    if (!owner) return this.filesApi.query(group, this.startWith()).pipe(map((files) => (files ?? []).map(onServer)));
    return owner.files.query(group, !this.isView()).pipe(switchMap((files) => Promise.all(files.map(onDevice))));
  }

  private show(photos: FileRecord[]): void {
    this.photos.set(photos);
    if (!photos.length) this.emptyText.set('未上传照片');
    clearTimeout(this.quiet);
    this.quiet = setTimeout(() => this.imgsContLength.emit(this.photos().length), QUIET);
  }

  private async offer(sources: (typeof SOURCES)[number][], done?: (ok: boolean) => void): Promise<void> {
    const choices = sources.map(({ text, source }) => ({ text, handler: () => this.take(source, done) }));
    await this.questions.offer(choices, this.sourceTitle());
  }

  private take(source: number, done?: (ok: boolean) => void): void {
    const group = this.group();
    const owner = this.local();
    if (!group || !owner) return;
    let allKept = true;
    const refused = () => {
      allKept = false;
      return EMPTY;
    };
    this.photoService
      .getPhoto(false, source, this.height(), { ...this.cameraOptions(), text: this.mark() })
      // All at once, so that none is lost when the app is closed while the first is on its way to the server. One that the
      // device refuses, as the user has been told by then, keeps no other from the grid.
      .pipe(mergeMap((photo) => owner.files.addOrUpdate({ ...photo, group }).pipe(catchError(refused))))
      .subscribe({
        next: (photo) => this.add(photo),
        error: () => done?.(false),
        complete: () => done?.(allKept),
      });
  }

  private add(photo: FileRecord): void {
    // The page may have gone on to another record while the photo was being kept.
    if (photo.group !== this.group()) return;
    const photos = [...this.photos()];
    const known = photos.findIndex(({ id }) => sameId(id, photo.id));
    photos.splice(known < 0 ? photos.length : known, 1, { ...photo });
    this.photos.set(photos);
    this.imgsContLength.emit(photos.length);
    // The server may have got others meanwhile.
    if (isServerFile(photo)) this.reload();
  }

  /** The store that listed the photo knows what its deletion means. */
  private remove({ id }: FileRecord): void {
    const removed = () => {
      // Without a network the list may not come again.
      this.show(this.photos().filter((photo) => !sameId(photo.id, id)));
      this.reload();
    };
    this.local()
      ?.files.delete(id)
      .subscribe({ complete: removed, error: () => toastFailure('删除失败!') });
  }
}
