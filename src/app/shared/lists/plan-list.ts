import { Directive, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subscription, forkJoin, map, tap } from 'rxjs';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import { type PlanRecord, PlanStatus, projectOf } from '@api/records/plan.record';
import { EventBus } from '@core/event-bus';
import { toastFailure } from '@core/messages';
import type { PlanPackage, PlanStore } from '@offline/plan-store';
import { PeopleChooser, participantFields, storedParticipants } from '../people';
import { forgetPlans, isAwaited } from '../tasks/begun-plans';
import { DonePages, latestFirst } from './done-pages';
import { OfflinePlanList } from './offline-plan-list';

/** The list of the checks, or of the reviews, of one type. */
@Directive()
export abstract class PlanList<Store extends PlanStore<PlanPackage>> extends OfflinePlanList<PlanRecord, Store> implements OnInit {
  private readonly people = inject(PeopleChooser);

  readonly changesPeople: boolean = true;
  readonly syncs = true;
  private choosing?: Subscription;
  /** Whether a sync on another network than Wi-Fi waits for the user's consent. */
  readonly asksWithoutWifi: boolean = true;
  readonly donePlans = new DonePages<PlanRecord>(
    (skip, limit) => this.readDone(this.finishedPlans(skip, limit)),
    latestFirst(({ routine }) => routine?.checkTime),
    { onRows: forgetPlans },
  );

  constructor() {
    super();
    const events = inject(EventBus);
    this.destroyed.onDestroy(() => events.emit('offline:refresh', {}));
    this.transfer.finished.pipe(takeUntilDestroyed()).subscribe(() => this.donePlans.load());
  }

  /** On site nobody misses what only the server lists, unless they have just created it. */
  override ngOnInit(): void {
    super.ngOnInit();
    const tell = () => isAwaited(this.local.table) && toastFailure('加载失败');
    this.plans.unanswered.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => this.reads.whenInFront(tell));
  }

  nameOf(plan: PlanRecord) {
    return plan.planName;
  }

  planTimeOf(plan: PlanRecord) {
    return plan.planTime;
  }

  checkTimeOf(plan: PlanRecord) {
    return plan.routine?.checkTime;
  }

  sync(plan: PlanRecord): void {
    this.transfer.sync(this.local, plan, this.asksWithoutWifi);
  }

  override edit(plan: PlanRecord): void {
    // The plan can be opened for as long as the teams are on their way. The chooser names no plan: it is for the one tapped last.
    this.choosing?.unsubscribe();
    const { enterpriseId } = this.auth;
    let { routine } = plan;
    // The listed record may be older than the last change, which would be taken back unseen.
    const answers = forkJoin([this.api.enterprises.teams(enterpriseId), this.api.businessPlan.getRoutine(enterpriseId, plan.id)]);
    const teams = answers.pipe(
      tap(([, record]) => (routine = record)),
      map(([all]) => all),
    );
    this.choosing = this.people
      .chooseFrom(teams, 'accountNumber', (tree) => storedParticipants(routine, tree))
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((people) => this.change(plan, this.local.setParticipants(plan, participantFields(people)), '修改失败', '修改成功!'));
  }

  protected finishedPlans(skip: number, limit: number): Observable<PagedResultRecord<PlanRecord>> {
    return this.api.businessPlan
      .getPlan(this.auth.enterpriseId, null, null, this.local.type, PlanStatus.Finished, null, limit, skip)
      .pipe(map((page) => ({ ...page, items: itemsOf(page).map((plan) => ({ ...plan, projectId: projectOf(plan) })) })));
  }
}
