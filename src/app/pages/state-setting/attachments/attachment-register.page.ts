/*
 * Lists the attachments of one state setting and lets the user add, replace, rename and remove
 * them. Taps end in a call on the Attachments object, and what that emits triggers a new read of
 * the list instead of a local edit. Pictures that could not be sent are viewed from a list of
 * their own, where removing means giving up the device's copy. The source sheet and the changes to
 * a file share one tap guard, and callbacks from the sheet and the viewer are brought back into
 * the Angular zone.
 */
import { Component, NgZone, OnInit, inject } from '@angular/core';
import { Observable, Subscription, defer, filter, mergeMap, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { EngStateRecord } from '@api/records/eng-state.record';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { Questions } from '@shared/questions';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { StackedPage } from '@shared/stacked-page';
import {
  CameraButtonComponent,
  PhotoListComponent,
  PhotoService,
  PhotoSource,
  PhotoTilesComponent,
  UnsentPhotosComponent,
  toViewItem,
} from '@shared/photos';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { Attachments } from './attachments';

/** The pictures of the materials that were handed in for a state setting. Every change goes to the server at once. */
@Component({
  selector: 'attachment-register',
  imports: [PAGE, CameraButtonComponent, EmptyStateComponent, PhotoListComponent, PhotoTilesComponent, UnsentPhotosComponent],
  templateUrl: './attachment-register.page.html',
  styles: `
    .column {
      display: flex;
      flex-direction: column;
      min-height: 100%;
    }

    photo-list {
      margin-bottom: 16px;
    }
  `,
})
export class AttachmentRegisterPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly place = new StackedPage();
  private readonly reads = new PageReads();
  /** The sheet and the viewer call back outside it, where the page would not show what comes of a tap. */
  private readonly zone = inject(NgZone);
  private readonly questions = inject(Questions);
  private readonly photoService = inject(PhotoService);
  private readonly taps = new OneAtATime();
  /**
   * The read of the list that is under way, if there is one.
   */
  private loading?: Subscription;

  data!: EngStateRecord;

  attachments!: Attachments;
  /** Absent until the server has answered. */
  imgsContainer?: FileRecord[];

  /**
   * The Attachments object must exist before load, which reads through it.
   */
  ngOnInit(): void {
    this.attachments = new Attachments(this.api, this.data);
    this.load();
  }

  load(): void {
    // Several changes can ask for the list in quick succession. Dropping the earlier read keeps
    // its late answer from overwriting a newer one.
    this.loading?.unsubscribe();
    this.loading = this.reads.read(this.attachments.list(), (files) => (this.imgsContainer = files));
  }

  /** Nothing is left to confirm. */
  sure(): void {
    void this.place.close();
  }

  /** Offers the sources of a new picture. */
  goTo(replaced?: FileRecord): void {
    // With defer the sheet opens only when the guard subscribes to the work, not when this method
    // is called.
    this.taps.run(defer(() => this.offerSources(replaced))).subscribe();
  }

  replace(file: FileRecord): void {
    this.goTo(file);
  }

  resetName(file: FileRecord): void {
    // An undefined answer ends the work without a value, so there is neither a rename nor a
    // reload. An empty string would pass this filter.
    const renamed = defer(() => this.askForName()).pipe(
      filter((name) => name !== undefined),
      switchMap((name) => this.attachments.rename(file, name)),
    );
    this.change(file, renamed);
  }

  del(file: FileRecord): void {
    this.change(file, this.attachments.remove(file));
  }

  playPhoto(file: FileRecord): void {
    // The list shown is the one the server gave, so removing from this viewer deletes on the
    // server.
    this.view(file, this.imgsContainer ?? [], (shown) => this.del(shown));
  }

  playUnsent(picture: FileRecord): void {
    // These pictures wait on the device, so they are discarded there; remove would ask the server
    // to delete an id that is the device's own.
    this.view(picture, this.attachments.uploads.failed(), (shown) => this.change(shown, this.attachments.discard(shown)));
  }

  private view(first: FileRecord, files: readonly FileRecord[], remove: (shown: FileRecord) => void): void {
    // The viewer reports a position, which is looked up in the very array it was opened with, so a
    // reload in the meantime can't shift it to another file. The first picture must be an object
    // out of that array: indexOf compares by reference and gives -1 for a copy.
    this.photoService.viewPhoto(files.map(toViewItem), true, files.indexOf(first), (shown) => this.zone.run(() => remove(files[shown])));
  }

  private async offerSources(replaced?: FileRecord): Promise<void> {
    // The first call fixes the source, and the function it returns is the handler that runs on the
    // tap.
    const from = (source: number) => () => this.zone.run(() => this.addPhoto(source, replaced));
    await this.questions.offer([
      { text: '拍照', handler: from(PhotoSource.Camera) },
      { text: '从相册选择', handler: from(PhotoSource.Album) },
    ]);
  }

  /** Of several pictures the first replaces, and the others are added. */
  private addPhoto(source: number, replaced?: FileRecord): void {
    // The position counts from 0. Of three pictures chosen to replace A, picture 0 is added with A
    // as the one replaced, and 1 and 2 with none. The list is read again after each one that has
    // arrived.
    this.photoService
      .getPhoto(false, source)
      .pipe(mergeMap((picture, position) => this.attachments.add(picture, position === 0 ? replaced : undefined)))
      .subscribe({ next: () => this.load(), error: CoreService.error() });
  }

  private change(file: FileRecord, work: Observable<unknown>): void {
    // A rename, removal or discard that fails has told the user already and completes without a
    // value, so the list isn't read again.
    this.taps.run(work, file.id).subscribe(() => this.load());
  }

  private askForName(): Promise<string | undefined> {
    return this.questions.askForText({ header: '重命名', subHeader: '重新命名该图片', placeholder: '请重新输入文件名' });
  }
}
