import { Observable, Subject, Subscription, catchError, concatMap, forkJoin, map, of } from 'rxjs';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import { type DownloadedPlans, type ListedPlan, isDownloaded } from '@offline/downloaded-plans';

/** The open plans of one type: those on this device, then what else the server offers. */
export class OpenPlans<Row extends ListedPlan> {
  rows: Row[] = [];
  /** A load has ended, well or not. */
  loaded = false;
  /** A load has ended without the server's answer. */
  readonly unanswered = new Subject<void>();
  private loading?: Subscription;

  constructor(
    private readonly store: DownloadedPlans<Row>,
    /** Whether a plan with unsent work stays listed when the server no longer calls it open. */
    private readonly keepsUnsent = true,
    /** Hears when the server is about to be asked, and gives what takes its answer. */
    private readonly onAsk?: () => (plans: Row[]) => void,
  ) {}

  load(): void {
    let downloaded: Row[] | undefined;
    let answered = false;
    const tell = this.onAsk?.();
    this.loading?.unsubscribe();
    this.loading = this.store
      .query()
      .pipe(concatMap((plans) => this.marked(plans)))
      .subscribe({
        next: (plans) => {
          if (downloaded) {
            answered = true;
            // What was entered for a plan that a colleague has finished or deleted must stay within reach.
            const kept = downloaded.filter((plan) => ((this.keepsUnsent && plan.offline) || plan.ending) && !isAmong(plans, plan));
            this.rows = [...kept, ...plans.filter(isDownloaded), ...offered(plans)];
            tell?.(plans);
          } else {
            downloaded = plans;
            // What the server offered before stays until it answers: the list shall not jump at every return to it.
            this.rows = [...plans, ...offered(this.rows).filter((plan) => !isAmong(plans, plan))];
          }
        },
        error: (error: unknown) => {
          this.loaded = true;
          CoreService.error()(error);
        },
        complete: () => {
          if (!answered) this.rows = downloaded ?? [];
          this.loaded = true;
          if (!answered) this.unanswered.next();
        },
      });
  }

  /** Notes on each downloaded plan whether something in it waits to be sent. */
  private marked(plans: Row[]): Observable<Row[]> {
    const marks = plans.filter(isDownloaded).map((plan) =>
      this.store
        .packageOf(plan)
        .hasOffline()
        .pipe(
          // Whatever can't be read may hold work.
          catchError(() => of(true)),
          map((offline) => (plan.offline = offline)),
        ),
    );
    return marks.length ? forkJoin(marks).pipe(map(() => plans)) : of(plans);
  }
}

const offered = <Row extends ListedPlan>(plans: readonly Row[]): Row[] => plans.filter((plan) => !isDownloaded(plan));

const isAmong = (plans: readonly ListedPlan[], { id }: ListedPlan): boolean => plans.some((plan) => sameId(plan.id, id));
