import { Injectable, inject } from '@angular/core';
import { AlertController, ModalController } from '@ionic/angular';
import { Observable, Subject, defer, firstValueFrom, lastValueFrom } from 'rxjs';
import { ApiRegistry } from '../../api/api-registry';
import type { PlanRecord } from '../../api/records/plan.record';
import { EventBus } from '../../core/event-bus';
import { notYet, toast } from '../../core/messages';
import { NetworkService, NetworkState } from '../../core/network.service';
import { OneAtATime } from '../../shared/one-at-a-time';
import { type Approval, type SupervisionPlanStore, approvalPages } from '../supervise';

/** Moves plans between the server and this device and finishes them, with the questions and messages that belong to it. */
@Injectable({ providedIn: 'root' })
export class PlanTransfer {
  private readonly api = inject(ApiRegistry);
  private readonly events = inject(EventBus);
  private readonly network = inject(NetworkService);
  private readonly alerts = inject(AlertController);
  private readonly modals = inject(ModalController);
  private readonly taps = new OneAtATime();

  /** After every transfer, whichever page started it: lists load their open plans again, and after a completion the finished ones too. */
  readonly ended = new Subject<{ completed: boolean }>();

  /** Sends what was entered in a downloaded plan; where nothing was, fetches the plan afresh. */
  sync(store: SupervisionPlanStore, plan: PlanRecord): void {
    this.start(store, plan, async () => {
      if (this.network.getStates() !== NetworkState.Wifi && !(await this.ask('非WIFI网络，是否同步', '同步'))) return;
      // Asked now, because the row may have been listed before the last entry.
      if (await firstValueFrom(store.packageOf(plan).hasOffline())) await this.send(store, plan);
      else await this.attempt(store.download(plan), '发生错误');
    });
  }

  download(store: SupervisionPlanStore, plan: PlanRecord): void {
    this.start(store, plan, () => this.attempt(store.download(plan), '发生错误'));
  }

  /** Shows the check of a downloaded plan. Once it is approved there, the plan is finished. */
  complete(store: SupervisionPlanStore, plan: PlanRecord): void {
    this.start(store, plan, async () => {
      const approval = await this.approve(store, plan);
      if (!approval) return;
      const completed = await this.attempt(store.complete(plan), '计划完成失败');
      if (completed === false) toast('完成计划时请填写完整信息');
      if (!completed) return;
      if (approval !== true) await this.copy(store, plan, approval.relate);
      toast('计划完成');
      this.events.emit('offline:refresh', {});
    });
  }

  private start(store: SupervisionPlanStore, plan: PlanRecord, work: () => Promise<unknown>): void {
    if (!store.isRunning(plan)) this.taps.run(defer(work), plan.id).subscribe();
  }

  private async send(store: SupervisionPlanStore, plan: PlanRecord): Promise<void> {
    if (!(await this.attempt(store.upload(plan), '同步失败'))) return;
    toast('同步完成');
    this.events.emit('offline:refresh', {});
  }

  /** Gives what the transfer gives, or nothing after a failure, which the user is told. */
  private async attempt<T>(transfer: Observable<T>, failure: string): Promise<T | undefined> {
    let result: T | undefined;
    try {
      result = await lastValueFrom(transfer);
    } catch {
      toast(failure);
    }
    this.ended.next({ completed: result === true });
    return result;
  }

  private async approve(store: SupervisionPlanStore, plan: PlanRecord): Promise<Approval | undefined> {
    const local = store.packageOf(plan);
    const routine = await firstValueFrom(local.savedRoutine());
    if (!routine) return this.show('recordDetail', { local, data: { ...plan, type: plan.planType }, done: true });
    await firstValueFrom(local.openCheck());
    return this.show('recordSheet', { local, data: routine, type: store.type, done: true, plan });
  }

  private async show(page: keyof typeof approvalPages, componentProps: Record<string, unknown>): Promise<Approval | undefined> {
    const component = await approvalPages[page]();
    if (!component) {
      notYet();
      return undefined;
    }
    const modal = await this.modals.create({ component, componentProps });
    await modal.present();
    return (await modal.onDidDismiss<Approval | undefined>()).data;
  }

  /** The plan is finished by now, so a failure concerns the copies alone. */
  private async copy(store: SupervisionPlanStore, plan: PlanRecord, engineerings: string): Promise<void> {
    try {
      await lastValueFrom(this.api.businessPlan.copyPlan(store.enterpriseId, plan.id, engineerings));
    } catch {
      if (await this.ask('计划已完成，但复制到关联工程失败', '重试')) await this.copy(store, plan, engineerings);
    }
  }

  private async ask(message: string, yes: string): Promise<boolean> {
    const alert = await this.alerts.create({
      message,
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: yes, role: 'confirm' },
      ],
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === 'confirm';
  }
}
