import dayjs from 'dayjs';
import { Observable, Subscription } from 'rxjs';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import { CoreService } from '@core/core.service';

interface Paging<T> {
  /** The rows of a page. */
  size?: number;
  /** Hears of each page that has come, in its order. */
  onRows?: (rows: T[]) => void;
}

/** The finished tasks of a list, which the server hands out in pages. */
export class DonePages<T> {
  rows: T[] = [];
  /** Counted from 0; the rows are always those of this page, or on their way. */
  page = 0;
  pages: number[] = [];
  private shown = 0;
  private failed = false;
  private loading?: Subscription;

  constructor(
    private readonly ask: (skip: number, limit: number) => Observable<PagedResultRecord<T>>,
    /** The order of the rows within a page; without one the server's. */
    private readonly order: (a: T, b: T) => number = () => 0,
    private readonly paging: Paging<T> = {},
  ) {}

  /** Rows have been asked for and aren't here yet. */
  get isLoading(): boolean {
    return !!this.loading && !this.loading.closed;
  }

  /** The page that was chosen last wins. */
  load(page = this.page): void {
    const { size = 50, onRows } = this.paging;
    this.loading?.unsubscribe();
    this.page = page;
    this.failed = false;
    this.loading = this.ask(page * size, size).subscribe({
      next: (answer) => {
        this.rows = [...itemsOf(answer)].sort(this.order);
        this.pages = Array.from({ length: Math.ceil((answer?.totalNum ?? 0) / size) }, (_, index) => index);
        this.shown = page;
        onRows?.(this.rows);
      },
      error: (error: unknown) => {
        this.page = this.shown;
        this.failed = true;
        CoreService.error()(error);
      },
    });
  }

  /** Asks again if the last page that was asked for has failed to come. */
  retry(): void {
    if (this.failed) this.load();
  }

  previous(): void {
    if (this.page > 0) this.load(this.page - 1);
  }

  next(): void {
    if (this.page < this.pages.length - 1) this.load(this.page + 1);
  }
}

/** The latest first; rows without a time follow the others. */
export function latestFirst<T>(time: (row: T) => string | null | undefined): (a: T, b: T) => number {
  return (a, b) => {
    const [first, second] = [time(a) ?? '', time(b) ?? ''];
    return first === second ? 0 : first < second ? 1 : -1;
  };
}

/** As `latestFirst`, for times that come in several forms: days, local times and moments with a zone. */
export function newestFirst<T>(time: (row: T) => string | null | undefined): (a: T, b: T) => number {
  const instant = (row: T) => dayjs(time(row) ?? null).valueOf() || Number.MIN_SAFE_INTEGER;
  return (a, b) => instant(b) - instant(a);
}
