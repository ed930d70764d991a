import { NgTemplateOutlet } from '@angular/common';
import { Component, OnDestroy, inject, input, output } from '@angular/core';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { EMPTY, Observable, Subscription, catchError, concatMap, defaultIfEmpty, defer, finalize, forkJoin, map, of, tap } from 'rxjs';
import { CoreService } from '@core/core.service';
import { onDevice } from '@core/local/on-device';
import { tellFailure, toast, toastFailure } from '@core/messages';
import type { OfflineItem, OfflineList, OfflineListRecord } from '@offline/offline-list';
import { PAGE } from '@shared/page';
import { Questions } from '@shared/questions';
import { PinyinFilterPipe, SearchBarComponent } from '@shared/search';

/** A downloaded project that the user has picked, with its group, and with the business where the list offers several. */
export type PickedPackage = OfflineItem & { parent: OfflineListRecord; value?: unknown };

/** The indicator of a pull to refresh. */
export interface Refresher {
  complete(): unknown;
}

const isDownloaded = (group: OfflineListRecord) => group.sourceId === 'local';

/** The projects of an offline list, to be downloaded, uploaded, deleted and picked. What a package holds is its own affair. */
@Component({
  selector: 'offline-package',
  imports: [PAGE, IonItemOption, IonItemOptions, IonItemSliding, NgTemplateOutlet, PinyinFilterPipe, SearchBarComponent],
  templateUrl: './offline-package.component.html',
  styleUrl: './offline-package.component.scss',
})
export class OfflinePackageComponent implements OnDestroy {
  readonly local = input.required<OfflineList>();
  readonly selected = output<PickedPackage>();

  projectList: OfflineListRecord[] = [];
  search = '';
  /** Until the host has asked for the list and it has come, nobody can say that it is empty. */
  loading = true;
  downloading = false;

  private readonly questions = inject(Questions);
  private listing?: Subscription;

  ngOnDestroy(): void {
    this.listing?.unsubscribe();
  }

  getOffline(): OfflineListRecord[] {
    return this.projectList.filter(isDownloaded);
  }

  getOnline(): OfflineListRecord[] {
    return this.projectList.filter((group) => !isDownloaded(group));
  }

  outs(text: string): void {
    this.search = text;
  }

  expand(group: OfflineListRecord): void {
    group.expand = !group.expand;
  }

  /** Downloaded groups begin open, the server's closed. */
  isOpen(group: OfflineListRecord): boolean {
    return isDownloaded(group) !== !!group.expand;
  }

  doRefresh(refresher?: Refresher): void {
    if (this.downloading) refresher?.complete();
    else this.list(refresher);
  }

  download(_group: OfflineListRecord, item: OfflineItem): void {
    if (this.local().isRunning(item)) return;
    this.downloading = true;
    const done = () => {
      this.downloading = false;
      // The server's part is out of date: it still offers what has just been downloaded.
      this.projectList = this.getOffline();
      this.listAfter(EMPTY);
    };
    const failed = () => {
      this.downloading = false;
      toastFailure('发生错误');
    };
    this.local().download(this.projectList, item, done, failed);
  }

  upload(group: OfflineListRecord, item: OfflineItem): void {
    const done = () => {
      // A phone that dies from now on must not send it again.
      onDevice(defer(() => of(this.local().getItem(item.id).clearBatchs()))).subscribe(() => {
        this.list();
        toast('上传完成');
        CoreService.events.emit('offline:refresh', {});
      });
    };
    this.local().upload(group, item, done, () => toastFailure('上传失败'));
  }

  delete(item: OfflineItem): void {
    if (!this.local().isRunning(item)) this.listAfter(this.local().clearItem(item.id));
  }

  async goTo(item: OfflineItem, parent: OfflineListRecord): Promise<void> {
    if (this.local().isRunning(item)) return;
    const businesses = this.local().getChooser();
    if (!businesses?.length) return this.selected.emit({ parent, ...item });
    const choices = businesses.map(({ label, value }) => ({ text: label, handler: () => this.selected.emit({ parent, value, ...item }) }));
    await this.questions.offer(choices, '请选择业务');
  }

  /** A project counts as downloaded, or as deleted, once the device has taken that. */
  private listAfter(change: Observable<unknown>): void {
    change.pipe(finalize(() => this.list())).subscribe({ error: CoreService.error() });
  }

  private list(refresher?: Refresher): void {
    this.listing?.unsubscribe();
    this.loading = true;
    this.listing = this.local()
      .query()
      .pipe(
        concatMap((groups) => this.markUnsent(groups)),
        finalize(() => {
          this.loading = false;
          refresher?.complete();
        }),
      )
      .subscribe({ next: (groups) => (this.projectList = groups), error: tellFailure('发生错误') });
  }

  /** A package that can't be read may well hold something. */
  private markUnsent(groups: OfflineListRecord[]): Observable<OfflineListRecord[]> {
    const mark = (item: OfflineItem) =>
      this.local()
        .getItem(item.id)
        .hasOffline()
        .pipe(
          catchError(() => of(true)),
          tap((unsent) => (item.offline = !!unsent)),
        );
    const items = groups.filter(isDownloaded).flatMap(({ children }) => children ?? []);
    return forkJoin(items.map(mark)).pipe(
      defaultIfEmpty(null),
      map(() => groups),
    );
  }
}
