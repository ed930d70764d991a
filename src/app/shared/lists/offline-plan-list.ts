import { DestroyRef, Directive, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonNav } from '@ionic/angular/ion-nav';
import { addIcons } from 'ionicons';
import { ellipsisVertical } from 'ionicons/icons';
import { EMPTY, Observable, defer, merge, switchMap, tap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { toast, toastFailure } from '@core/messages';
import { type DownloadedPlans, type ListedPlan, isDownloaded } from '@offline/downloaded-plans';
import { whileMoving } from '@platform/movement';
import { DayPipe } from '../day.pipe';
import { PageReads } from '../page-reads';
import { Questions } from '../questions';
import { BusyMarkComponent } from '../states/busy-mark.component';
import { PAGE } from '../page';
import { ListedCreations } from '../tasks/begun-plans';
import { savedLate } from '../tasks/task-saver';
import { DonePagerComponent } from './done-pager.component';
import type { DonePages } from './done-pages';
import { ListHeadComponent } from './list-head.component';
import { OpenPlans } from './open-plans';
import { PlanTransfer } from './plan-transfer';

addIcons({ ellipsisVertical });

const DELETE_QUESTION = '是否删除计划';

/** What the template `plan-list.html` is made of. */
export const PLAN_LIST = [
  PAGE,
  BusyMarkComponent,
  DayPipe,
  DonePagerComponent,
  IonItemOption,
  IonItemOptions,
  IonItemSliding,
  ListHeadComponent,
] as const;

/**
 * The list of the plans of one type. Its pages share the template `plan-list.html`; each says where its plans are kept,
 * which pages show them, and how they are finished.
 */
@Directive()
export abstract class OfflinePlanList<Row extends ListedPlan, Store extends DownloadedPlans<Row>> implements OnInit {
  protected readonly api = inject(ApiRegistry);
  protected readonly auth = inject(AuthService);
  protected readonly nav = inject(IonNav);
  protected readonly destroyed = inject(DestroyRef);
  private readonly questions = inject(Questions);
  protected readonly reads = new PageReads();
  protected readonly transfer = inject(PlanTransfer);
  private readonly creations = new ListedCreations(this.reads, () => this.do);

  abstract readonly title: string;
  /** Whether the people of a plan can be changed here. */
  abstract readonly changesPeople: boolean;
  /** Whether a downloaded plan offers 同步. */
  abstract readonly syncs: boolean;
  /** Whether the server hands out the finished plans in pages. */
  readonly hasPages: boolean = true;
  /** Whether a plan with unsent work stays listed when the server no longer calls it open. */
  protected readonly keepsUnsent: boolean = true;

  local!: Store;
  plans!: OpenPlans<Row>;
  abstract readonly donePlans: DonePages<Row>;
  /** The open plans are shown, not the finished ones. */
  do = true;

  protected abstract createStore(): Store;
  abstract nameOf(plan: Row): string | null | undefined;
  abstract planTimeOf(plan: Row): string | null | undefined;
  abstract checkTimeOf(plan: Row): string | null | undefined;
  abstract creatPlan(): void;
  abstract goTo(plan: Row): void;
  abstract watch(plan: Row): void;
  abstract sync(plan: Row): void;
  abstract done(plan: Row): void;

  ngOnInit(): void {
    this.local = this.createStore();
    this.plans = new OpenPlans(this.local, this.keepsUnsent, () => this.creations.ask(this.local.table));
    this.donePlans.load();
    merge(this.transfer.ended, savedLate)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe(() => this.plans.load());
  }

  ionViewWillEnter(): void {
    this.plans.load();
  }

  /** @param open the tab of the open plans was tapped, or that of the finished ones */
  choose(open: boolean): void {
    this.do = open;
    this.creations.confirm();
    if (!open) this.donePlans.retry();
  }

  isDownloaded(plan: Row): boolean {
    return isDownloaded(plan);
  }

  /** A plan that is being transferred can only be looked at. */
  isRunning(plan: Row): boolean {
    return this.local.isRunning(plan);
  }

  download(plan: Row): void {
    this.transfer.download(this.local, plan);
  }

  edit(_plan: Row): void {
    // For the lists that change people.
  }

  deleted(plan: Row): void {
    this.remove(plan, async () => {
      const subHeader = (await whileMoving(() => this.holdsUnsent(plan))) ? '有未上传的数据' : undefined;
      const answer = await this.questions.decide({ subHeader, message: DELETE_QUESTION }, [
        { text: '删除离线包', role: 'package', cssClass: 'danger' },
        { text: '删除', role: 'destructive' },
      ]);
      if (answer === 'package') return this.local.clearItem(plan.id, plan.projectId, plan.engineeringId);
      return answer && this.local.deletePlan(plan);
    });
  }

  deletePlan(plan: Row): void {
    this.remove(plan, async () => {
      const agreed = await this.questions.confirm({ message: DELETE_QUESTION, yes: '删除', deletes: true });
      return agreed && this.local.deletePlan(plan);
    });
  }

  protected async holdsUnsent(plan: Row): Promise<boolean> {
    return !!plan.offline;
  }

  /** Without a network nobody misses the finished plans until they are looked for: only then their failure is told. */
  protected readDone<T>(request: Observable<T>): Observable<T> {
    return this.reads.follow(request).pipe(tap({ error: () => this.do || toastFailure('加载失败') }));
  }

  /** @param ask gives the removal that the user wants, if any */
  private remove(plan: Row, ask: () => Promise<Observable<unknown> | false | undefined>): void {
    this.change(plan, defer(ask).pipe(switchMap((removal) => removal || EMPTY)), '删除失败');
  }

  /** Nothing is told or loaded where the user went back without a change. */
  protected change(plan: Row, work: Observable<unknown>, failure: string, success?: string): void {
    if (this.isRunning(plan)) return toastFailure(failure);
    let changed = false;
    this.transfer.actions.run(work, plan.id).subscribe({
      next: () => (changed = true),
      error: () => {
        toastFailure(failure);
        this.transfer.ended.next();
      },
      complete: () => {
        if (!changed) return;
        if (success) toast(success);
        this.transfer.ended.next();
      },
    });
  }
}
