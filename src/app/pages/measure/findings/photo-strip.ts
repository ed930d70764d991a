import { Directive, OnChanges, OnDestroy, SimpleChanges, inject, input, output } from '@angular/core';
import { Observable, Subscription, concat, defer, map, switchMap } from 'rxjs';
import { FilesApi } from '@api/clients/files.api';
import { isServerFile } from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { toastFailure } from '@core/messages';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { PhotoService, onServer, toViewItem } from '@shared/photos';

/** The photos of a main-control row: their number, which shows them, and a button that adds one. No tap reaches the row. */
@Directive({ host: { '(click)': '$event.stopPropagation()', '[attr.aria-busy]': '!!group() && !loaded' } })
export abstract class PhotoStrip implements OnChanges, OnDestroy {
  readonly group = input<string>();
  /** Without a package the photos are the server's, and none can be added. */
  readonly local = input<LocalMeasure>();
  /** When it turns true and there is no photo yet, the camera opens. */
  readonly autoTake = input(false);
  /** The photos or the note of the row have changed. */
  readonly needSave = output();

  photos: FileRecord[] = [];

  protected loaded = false;
  protected readonly photoService = inject(PhotoService);
  /** Whether an `autoTake` that comes before the first list waits for it, or counts for nothing. */
  protected abstract readonly waitsToTake: boolean;

  private readonly filesApi = inject(FilesApi);
  private readonly taking = new OneAtATime();
  private listing?: Subscription;
  private takeWanted = false;

  ngOnChanges({ group, autoTake }: SimpleChanges): void {
    if (group) {
      this.photos = [];
      this.loaded = false;
    }
    if (autoTake) this.takeWanted = this.autoTake() && (this.loaded || this.waitsToTake);
    this.reload();
  }

  ngOnDestroy(): void {
    this.listing?.unsubscribe();
  }

  addPhoto(): void {
    const [group, local] = [this.group(), this.local()];
    if (!group || !local) return;
    const kept = defer(() => this.take()).pipe(switchMap((photo) => local.files.addOrUpdate({ ...photo, group })));
    this.taking.run(kept).subscribe({ next: () => this.changed(), error: CoreService.error() });
  }

  view(): void {
    const { photos } = this;
    const items = photos.map((photo) => ({ ...toViewItem(this.withAddress(photo)), alt: this.caption(photo) || '-' }));
    this.photoService.viewPhoto(items, this.canDelete(), 0, (index) => this.remove(photos[index]));
  }

  /** A new photo whose file is written; nothing where the user goes back. */
  protected abstract take(): Observable<FileRecord>;

  protected caption(_photo: FileRecord): string | undefined {
    return undefined;
  }

  protected canDelete(): boolean {
    return true;
  }

  private reload(): void {
    const group = this.group();
    this.listing?.unsubscribe();
    if (!group) return;
    const list = this.local()?.files.query(group) ?? this.filesApi.query(group).pipe(map((files) => (files ?? []).map(onServer)));
    this.listing = list.subscribe({ next: (photos) => this.show(photos), error: CoreService.error() });
  }

  private show(photos: FileRecord[]): void {
    this.photos = photos;
    this.loaded = true;
    if (this.takeWanted && !photos.length) this.addPhoto();
    this.takeWanted = false;
  }

  private withAddress(photo: FileRecord): FileRecord {
    return isServerFile(photo) ? photo : { ...photo, url: this.local()?.files.toLocal(photo) };
  }

  /** A photo of the server goes there at once, and its copy in the package with it. */
  private remove(photo: FileRecord): void {
    const local = this.local();
    const removed = isServerFile(photo)
      ? concat(this.filesApi._delete(photo.id), local?.serverFiles.delete(photo.id) ?? [])
      : local!.files.delete(photo.id);
    removed.subscribe({ complete: () => this.changed(), error: () => toastFailure('删除失败!') });
  }

  private changed(): void {
    this.reload();
    this.needSave.emit();
  }
}
