import { DestroyRef, Directive, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonNav } from '@ionic/angular/ion-nav';
import { addIcons } from 'ionicons';
import { ellipsisVertical } from 'ionicons/icons';
import { Observable, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { type PlanRecord, PlanStatus } from '@api/records/plan.record';
import { AuthService } from '@auth/auth.service';
import { EventBus } from '@core/event-bus';
import { toast } from '@core/messages';
import { type PlanPackage, type PlanStore, isDownloaded } from '@offline/plan-store';
import { DayPipe } from '../day.pipe';
import { OneAtATime } from '../one-at-a-time';
import { PAGE } from '../page';
import { PeopleChooser, participantFields, storedParticipants } from '../people';
import { DonePagerComponent } from './done-pager.component';
import { DonePages, latestFirst } from './done-pages';
import { OpenPlans } from './open-plans';
import { PlanTransfer } from './plan-transfer';
import { TaskTabsComponent } from './task-tabs.component';

addIcons({ ellipsisVertical });

/** What the template `plan-list.html` is made of. */
export const PLAN_LIST = [PAGE, DayPipe, DonePagerComponent, IonItemOption, IonItemOptions, IonItemSliding, TaskTabsComponent] as const;

/**
 * The list of the plans of one type. Its pages share the template `plan-list.html`; each says where its plans are kept,
 * which pages show them, and how they are finished.
 */
@Directive()
export abstract class PlanList<Store extends PlanStore<PlanPackage>> implements OnInit {
  protected readonly api = inject(ApiRegistry);
  protected readonly auth = inject(AuthService);
  protected readonly nav = inject(IonNav);
  protected readonly destroyed = inject(DestroyRef);
  private readonly alerts = inject(AlertController);
  private readonly people = inject(PeopleChooser);
  protected readonly transfer = inject(PlanTransfer);
  private readonly taps = new OneAtATime();

  abstract readonly title: string;
  /** Whether the people of a plan can be changed here. */
  readonly changesPeople: boolean = true;
  /** Whether the server hands out the finished plans in pages. */
  readonly hasPages: boolean = true;

  local!: Store;
  plans!: OpenPlans;
  readonly donePlans = new DonePages<PlanRecord>(
    (skip, limit) => this.finishedPlans(skip, limit),
    latestFirst(({ routine }) => routine?.checkTime),
  );
  /** The open plans are shown, not the finished ones. */
  do = true;

  protected abstract createStore(): Store;
  abstract creatPlan(): void;
  abstract goTo(plan: PlanRecord): void;
  abstract watch(plan: PlanRecord): void;
  abstract done(plan: PlanRecord): void;

  constructor() {
    const events = inject(EventBus);
    this.destroyed.onDestroy(() => events.emit('offline:refresh', {}));
  }

  ngOnInit(): void {
    this.local = this.createStore();
    this.plans = new OpenPlans(this.local);
    this.donePlans.load();
    this.transfer.ended.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => this.plans.load());
  }

  ionViewWillEnter(): void {
    this.plans.load();
  }

  isDownloaded(plan: PlanRecord): boolean {
    return isDownloaded(plan);
  }

  /** A plan that is being transferred can only be looked at. */
  isRunning(plan: PlanRecord): boolean {
    return this.local.isRunning(plan);
  }

  sync(plan: PlanRecord): void {
    this.transfer.sync(this.local, plan);
  }

  download(plan: PlanRecord): void {
    this.transfer.download(this.local, plan);
  }

  edit(plan: PlanRecord): void {
    const save = this.people
      .choose('accountNumber', (teams) => storedParticipants(plan.routine, teams))
      .pipe(switchMap((people) => this.local.setParticipants(plan, participantFields(people))));
    this.change(plan, save, '修改失败', '修改成功!');
  }

  async deleted(plan: PlanRecord): Promise<void> {
    const answer = await this.ask(plan.offline ? '有未上传的数据' : undefined, [
      { text: '删除离线包', role: 'package' },
      { text: '删除', role: 'plan' },
    ]);
    if (answer === 'package') this.change(plan, this.local.clearItem(plan.id, plan.projectId, plan.engineeringId), '删除失败');
    if (answer === 'plan') this.change(plan, this.local.deletePlan(plan), '删除失败');
  }

  async deletePlan(plan: PlanRecord): Promise<void> {
    const answer = await this.ask(undefined, [
      { text: '取消', role: 'cancel' },
      { text: '删除', role: 'plan' },
    ]);
    if (answer === 'plan') this.change(plan, this.local.deletePlan(plan), '删除失败');
  }

  protected finishedPlans(skip: number, limit: number): Observable<PagedResultRecord<PlanRecord>> {
    return this.api.businessPlan.getPlan(this.auth.enterpriseId, null, null, this.local.type, PlanStatus.Finished, null, limit, skip);
  }

  private async ask(warning: string | undefined, buttons: { text: string; role: string }[]): Promise<string | undefined> {
    const alert = await this.alerts.create({ subHeader: warning, message: '是否删除计划', buttons });
    await alert.present();
    return (await alert.onDidDismiss()).role;
  }

  /** Nothing is told or loaded where the user went back without a change. */
  private change(plan: PlanRecord, work: Observable<unknown>, failure: string, success?: string): void {
    if (this.isRunning(plan)) return;
    let changed = false;
    this.taps.run(work, plan.id).subscribe({
      next: () => (changed = true),
      error: () => {
        toast(failure);
        this.plans.load();
      },
      complete: () => {
        if (!changed) return;
        if (success) toast(success);
        this.plans.load();
      },
    });
  }
}
