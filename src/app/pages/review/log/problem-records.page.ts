/*
 * Loads the log of one problem from the server and shows it as a timeline. The answer passes
 * through history(), which drops repeated registrations and sorts by time, into recordList; the
 * steps getter then puts the entries into the words of the timeline. The opener must set data
 * before ngOnInit(). Leaving for the desktop goes through appCenter(), which asks first.
 */
import { Component, OnInit, inject } from '@angular/core';
import dayjs from 'dayjs';
import { finalize } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { PROBLEM_LOG_STATUS_LABELS, type ProblemLogRecord, type ProblemRecord } from '@api/records/problem.record';
import { AuthService } from '@auth/auth.service';
import { EventBus } from '@core/event-bus';
import { sameId } from '@core/values/same-id';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { StackedPage } from '@shared/stacked-page';
import { Questions } from '@shared/questions';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { type LogStep, LogTimelineComponent } from './log-timeline.component';

/**
 * Entries with this status are reduced to one by history().
 */
const REGISTERED = 1;

/** Who did what to a problem, as the server has logged it. */
@Component({
  selector: 'problem-records',
  imports: [PAGE, BusyMarkComponent, LogTimelineComponent],
  styles: `
    log-timeline {
      --latest: #1e82d2;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-back-button text="" aria-label="返回" />
          <ion-button aria-label="回到工作台" (click)="appCenter()"
            ><ion-icon slot="icon-only" name="tk-close" aria-hidden="true"
          /></ion-button>
        </ion-buttons>
        <ion-title>问题日志</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (loading) {
        <busy-mark />
      }
      <log-timeline [steps]="steps" />
    </ion-content>
  `,
})
export class ProblemRecordsPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly events = inject(EventBus);
  private readonly questions = inject(Questions);
  private readonly place = new StackedPage();
  private readonly reads = new PageReads();

  data!: Pick<ProblemRecord, 'id' | 'bid'>;
  /**
   * Handed on with the event of appCenter(), and not used otherwise here.
   */
  tag?: string;

  recordList: ProblemLogRecord[] = [];
  loading = true;

  ngOnInit(): void {
    const log = this.api.businessProblem.getProblemRecoredsLogs(this.auth.enterpriseId, this.data.bid, this.data.id);
    // finalize() ends the loading mark on failure as well as on success. An empty answer from the
    // server becomes an empty list.
    this.reads.read(log.pipe(finalize(() => (this.loading = false))), (entries) => (this.recordList = history(entries ?? [])));
  }

  /**
   * The spread carries time, photo group and remark over unchanged. A status without a label
   * leaves the action empty, so that the step shows the name alone.
   */
  get steps(): LogStep[] {
    return this.recordList.map((entry) => ({
      ...entry,
      actor: entry.creatorUserName,
      action: PROBLEM_LOG_STATUS_LABELS[entry.status],
      caption: '上传照片：',
    }));
  }

  async appCenter(): Promise<void> {
    // Unless the reader says yes, neither the event is sent nor a page closed.
    if (!(await this.questions.confirm({ message: '是否回到工作台', no: '否', yes: '是' }))) return;
    this.events.emit('offline:changed:measure', { tag: this.tag });
    await this.place.closeDown();
  }
}

/** The earliest step first. The server may have logged the registration several times: the last one stands for all. */
function history(log: readonly ProblemLogRecord[]): ProblemLogRecord[] {
  // Which registration is last goes by the server's order, not by time, so this has to happen
  // before sorting. With none or one of them, nothing is outdated.
  const outdated = log.filter(({ status }) => sameId(status, REGISTERED)).slice(0, -1);
  // dayjs(undefined) would mean now, hence the null: it gives an invalid date, whose NaN becomes
  // 0, and an entry without a time comes first.
  const time = ({ creationTime }: ProblemLogRecord) => dayjs(creationTime ?? null).valueOf() || 0;
  // filter() makes a new array, so sorting leaves the server's list as it was. Entries of equal
  // time keep their order.
  return log.filter((entry) => !outdated.includes(entry)).sort((a, b) => time(a) - time(b));
}
