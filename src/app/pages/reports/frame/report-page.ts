import { HttpErrorResponse } from '@angular/common/http';
import { Directive, OnInit, inject } from '@angular/core';
import { Observable, Subject, defer, finalize, takeUntil, tap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { readJson } from '@core/connection';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { toastFailure } from '@core/messages';
import { DonePagerComponent, type DonePages } from '@shared/lists';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { type Tab, TabBarComponent } from '@shared/lists/tab-bar.component';
import { CustomRangeComponent } from './custom-range.component';
import { ReportDateType, type ReportRange, rangeOf } from './report-range';
import type { HeadCell, ReportField, ReportLayout, ReportRow } from './report-table';
import { ReportTableComponent } from './report-table.component';

/** What `report-page.html` is made of. */
export const REPORT = [
  PAGE,
  BusyMarkComponent,
  CustomRangeComponent,
  DonePagerComponent,
  EmptyStateComponent,
  ReportTableComponent,
  TabBarComponent,
] as const;

type TimeTab = Tab<ReportDateType | 'custom'>;

const TIME_TABS: readonly TimeTab[] = [
  { name: '本周', status: ReportDateType.ThisWeek },
  { name: '上一周', status: ReportDateType.LastWeek },
  { name: '上一个月', status: ReportDateType.LastMonth },
  { name: '自定义', status: 'custom', unfolds: true },
];

/** A table of the server's for a range of days that the user chooses. A report adds its request, and makes rows of the answer. */
@Directive()
export abstract class ReportPage implements OnInit {
  abstract readonly title: string;
  abstract readonly layout: ReportLayout;
  abstract readonly head: readonly (readonly HeadCell[])[];
  abstract readonly tabelFields: readonly ReportField[];
  reportList: ReportRow[] = [];
  /** Of a report that comes in pages. */
  readonly paging?: Pick<DonePages<unknown>, 'page' | 'pages' | 'load' | 'previous' | 'next'>;

  /** Without tabs the days are always the user's own. */
  readonly tabs: readonly TimeTab[] | null = TIME_TABS;
  readonly today = dayText(new Date());
  fromDate = '';
  toDate = '';
  dateType: ReportDateType | null = ReportDateType.ThisWeek;
  /** The row of the two days is unfolded. */
  custom = false;
  /** A request has ended, well or not. */
  loaded = false;
  loading = false;

  protected readonly api = inject(ApiRegistry);
  protected readonly auth = inject(AuthService);
  private readonly reads = new PageReads();
  private readonly outdated = new Subject<void>();

  /** Asks for the range as it stands. */
  abstract load(): void;

  ngOnInit(): void {
    Object.assign(this, this.firstRange());
    this.load();
  }

  get isEmpty(): boolean {
    return !this.reportList.length || !this.tabelFields.length;
  }

  get markedTab(): TimeTab['status'] | null {
    return this.custom ? 'custom' : this.dateType;
  }

  chooseTab({ status }: TimeTab): void {
    if (status === 'custom') this.customed();
    else this.selectTime(status);
  }

  selectTime(type: ReportDateType): void {
    Object.assign(this, rangeOf(type, dayText(new Date())));
    this.dateType = type;
    this.custom = false;
    this.load();
  }

  customed(): void {
    this.dateType = null;
    this.custom = !this.custom;
  }

  timeSure(): void {
    this.custom = false;
    this.load();
  }

  protected firstRange(): ReportRange {
    return rangeOf(ReportDateType.ThisWeek, this.today);
  }

  protected read<T>(request: Observable<T>, show: (answer: T) => void): void {
    this.attend(request).subscribe({ next: show, error: CoreService.error() });
  }

  /** Shows that the request is under way, and tells of its failure. It takes the place of an earlier one. */
  protected attend<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.outdated.next();
      this.loading = true;
      return this.reads.follow(request).pipe(
        tap({
          next: () => (this.loaded = true),
          error: (error: unknown) => {
            this.loaded = true;
            toastFailure(serverMessage(error) || '发生错误');
          },
        }),
        takeUntil(this.outdated),
        finalize(() => (this.loading = false)),
      );
    });
  }
}

/** What the server itself says of a failure. The error's own message is English and names the address. */
function serverMessage(error: unknown): string {
  const answer = error instanceof HttpErrorResponse ? (readJson(error.error) as { message?: unknown } | null) : null;
  return typeof answer?.message === 'string' ? answer.message.trim() : '';
}
