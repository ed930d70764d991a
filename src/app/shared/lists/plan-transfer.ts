import { Injectable, inject } from '@angular/core';
import { Observable, Subject, defer, firstValueFrom, lastValueFrom } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import { EventBus } from '@core/event-bus';
import { toast, toastFailure } from '@core/messages';
import { NetworkService, NetworkState } from '@core/network.service';
import type { RoutinePackage } from '@offline/check/routine-package';
import type { RoutinePlanStore } from '@offline/check/routine-plan-store';
import type { DownloadedPlans, ListedPlan } from '@offline/downloaded-plans';
import type { PlanPackage, PlanStore } from '@offline/plan-store';
import { OneAtATime } from '../taps/one-at-a-time';
import { Questions } from '../questions';

/** Moves plans between the server and this device, with the questions and messages that belong to it. */
@Injectable({ providedIn: 'root' })
export class PlanTransfer {
  private readonly events = inject(EventBus);
  private readonly network = inject(NetworkService);
  private readonly questions = inject(Questions);
  /** What is under way for a plan, whichever list began it: two things at a time would undo each other. */
  readonly actions = new OneAtATime();

  /** After every transfer or change, whichever page started it, and whether or not it succeeded: lists load their open plans again. */
  readonly ended = new Subject<void>();
  /** After every completion: lists load their finished plans again. */
  readonly finished = new Subject<void>();

  /** Sends what was entered in a downloaded plan; where nothing was, fetches the plan afresh. */
  sync(store: PlanStore<PlanPackage>, plan: PlanRecord, asksWithoutWifi = true): void {
    this.begin(store, plan, async () => {
      if (asksWithoutWifi && !(await this.maySync())) return;
      // Asked now, because the row may have been listed before the last entry.
      if (await firstValueFrom(store.packageOf(plan).hasOffline())) await this.send(store.upload(plan));
      else if (await this.attempt(store.download(plan), '发生错误')) toast('同步完成');
    });
  }

  /** Without Wi-Fi the user is asked. */
  async maySync(): Promise<boolean> {
    return this.network.getStates() === NetworkState.Wifi || this.ask('非WIFI网络，是否同步', '同步');
  }

  download<Row extends ListedPlan>(store: DownloadedPlans<Row>, plan: Row): void {
    this.begin(store, plan, () => this.attempt(store.download(plan), '发生错误'));
  }

  /**
   * Finishes a plan whose record the user has approved, as the end of a `begin`.
   * @param afterwards what belongs to a finished plan before the user is told of it
   */
  async complete<P extends RoutinePackage>(store: RoutinePlanStore<P>, plan: PlanRecord, afterwards?: () => unknown): Promise<void> {
    const completed = await this.attempt(store.complete(plan), '计划完成失败');
    if (completed === false) toast('完成计划时请填写完整信息');
    if (!completed) return;
    await afterwards?.();
    this.finished.next();
    toast('计划完成');
    this.events.emit('offline:refresh', {});
  }

  /** Does something with a plan, unless something is done with it already. */
  begin<Row extends ListedPlan>(store: DownloadedPlans<Row>, plan: Pick<Row, 'id'>, work: () => Promise<unknown>): void {
    if (!store.isRunning(plan)) this.actions.run(defer(work), plan.id).subscribe({ error: () => toastFailure('发生错误') });
  }

  /** Gives what the transfer gives, or nothing after a failure, which the user is told. */
  async attempt<T>(transfer: Observable<T>, failure: string): Promise<T | undefined> {
    try {
      const outcome = await lastValueFrom(transfer);
      this.ended.next();
      return outcome;
    } catch {
      toastFailure(failure);
      this.ended.next();
      return undefined;
    }
  }

  ask(message: string, yes: string): Promise<boolean> {
    return this.questions.confirm({ message, yes });
  }

  async send(upload: Observable<true>): Promise<void> {
    if (!(await this.attempt(upload, '同步失败'))) return;
    toast('同步完成');
    this.events.emit('offline:refresh', {});
  }
}
