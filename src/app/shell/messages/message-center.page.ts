/*
 * Lists the user's messages by day and loads them in pages of ten as the user scrolls.
 * `doInfinite` fetches both the first and the following pages, and `show` is where the flat list
 * and its grouping by day are replaced together. Deleting one message or a whole day asks for
 * confirmation, then tells the server, and takes the messages off the page once that has
 * succeeded. When nothing is left on the page, the first page is fetched again.
 */
import { Component, inject } from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { finalize } from 'rxjs';
import { PushApi } from '@api/clients/push.api';
import type { MessageRecord } from '@api/records/message.record';
import { CoreService } from '@core/core.service';
import { toast, toastFailure } from '@core/messages';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { openPage } from '@shared/open-page';
import { Questions } from '@shared/questions';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { type MessageDay, getTimeString, groupByDay, timesOf } from './message-days';
import { MessageDetailPage } from './message-detail.page';
import { MessageStore } from './message-store';

const PAGE_SIZE = 10;
/**
 * A single bit of the status: 33 is 32 + 1 and counts as grey, while 31 does not contain the bit.
 */
const GREYED_OUT = 32;
const URGENT = '2';

/** What a scroller or refresher needs to hear when its page has come. */
interface Scroller {
  complete(): unknown;
}

@Component({
  selector: 'app-biz-message-center',
  imports: [
    EmptyStateComponent,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonListHeader,
    IonRefresher,
    IonRefresherContent,
    PAGE,
  ],
  templateUrl: './message-center.page.html',
  styleUrl: './message-center.page.scss',
})
export class MessageCenterPage {
  days: MessageDay[] = [];
  /** All that the server has. */
  num = 0;
  show_default = false;

  private readonly nav = inject(IonNav);
  private readonly reads = new PageReads();
  private readonly questions = inject(Questions);
  private readonly push = inject(PushApi);
  /**
   * Fields are initialised from top to bottom, so `push` has to stand above this line.
   */
  private readonly factory = new MessageStore(this.push);
  private items: MessageRecord[] = [];
  /**
   * One moment serves both the grouping by day and the time texts, so the two cannot disagree
   * around midnight.
   */
  private now = new Date();
  private loading = false;

  ionViewDidEnter(): void {
    this.now = new Date();
    // `read` is passed as a follow-up, so it runs after the first page has been shown and not at
    // all if that page fails to load.
    this.doInfinite(null, false, () => this.factory.read().subscribe({ next: CoreService.ok, error: CoreService.error() }));
  }

  /** Loads the next page, or without `more` the first one afresh. */
  doInfinite(scroller: Scroller | null, more = false, then?: () => void): void {
    // While a page is loading, or when all is there (23 of 23), no request goes out, but the
    // scroller still has to be told or it would keep spinning. A `num` of 0 does not block `more`,
    // since the total may not be known yet.
    if (this.loading || (more && this.num > 0 && this.items.length >= this.num)) {
      scroller?.complete();
      return;
    }
    this.loading = true;
    this.factory
      .query(more ? this.items.length : 0, PAGE_SIZE)
      .pipe(
        finalize(() => {
          // Runs after success and failure alike, so an error neither blocks later loads nor
          // leaves the scroller waiting. It comes after `next`, so a `then` that called
          // `doInfinite` directly would find `loading` still set and return.
          this.loading = false;
          scroller?.complete();
        }),
      )
      .subscribe({
        next: ({ items, totalNum }) => {
          this.num = totalNum;
          // A fresh load keeps the old messages on the page until the answer is there, while
          // `more` appends to them. The number of items held is also the offset of the next
          // request: with 20 loaded it asks from 20 on.
          this.show([...(more ? this.items : []), ...items]);
          // Silent when everything fits on one page: a total of 8 gives no toast, a total of 23
          // gives one with the third page.
          if (this.items.length >= totalNum && totalNum > PAGE_SIZE) toast('已加载完毕');
          this.show_default = totalNum === 0;
          then?.();
        },
        // The messages already loaded stay as they are, so the same page can be asked for again.
        error: () => this.reads.whenInFront(() => toastFailure('加载失败')),
      });
  }

  getTimeString({ creationTime }: MessageRecord): string {
    return getTimeString(creationTime, this.now);
  }

  isGrey({ status = 0 }: MessageRecord): boolean {
    return (status & GREYED_OUT) !== 0;
  }

  isJJ({ extrasContent }: MessageRecord): boolean {
    return extrasContent?.ProblemLevel === URGENT;
  }

  goTo(item: MessageRecord): void {
    // Changes the very object that the list holds, so the mark is there when the user returns,
    // without a new request.
    item.checked = true;
    void openPage(this.nav, async () => MessageDetailPage, { item });
  }

  item_delete(message: MessageRecord): void {
    void this.delete_confirm('确定删除此消息吗？', () =>
      this.push.deleteMessage(message.id).subscribe({
        // The message leaves the list only after the server has agreed; a failure changes nothing
        // on the page.
        next: () => this.remove([message]),
        error: () => toastFailure('删除失败'),
      }),
    );
  }

  item_clear(day: MessageDay): void {
    void this.delete_confirm(`确定清除${day.name}的消息吗？`, () =>
      this.push.deleteSceneMessage(timesOf(day)).subscribe({
        next: () => this.remove(day.messages),
        error: CoreService.error(),
      }),
    );
  }

  private remove(messages: readonly MessageRecord[]): void {
    // `includes` compares by identity, so the caller must pass the objects held in `items`, not
    // copies with the same id.
    this.show(this.items.filter((item) => !messages.includes(item)));
    // Whatever the server still has did not fit on the pages so far.
    if (!this.items.length) this.doInfinite(null);
  }

  private show(items: MessageRecord[]): void {
    // Outside the initial values, both fields are set only here, which keeps `days` in step with
    // `items`.
    this.items = items;
    this.days = groupByDay(items, this.now);
  }

  private async delete_confirm(message: string, action: () => void): Promise<void> {
    // If the user declines, `action` is not called and no request is made.
    if (await this.questions.confirm({ header: '删除提示', message, yes: '确定', deletes: true })) action();
  }
}
