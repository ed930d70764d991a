/*
 * Plays a sequence of steps against a simulated phone and server, and throws a Breach when what
 * the app reports or lists disagrees with what the plans and the office know. Each step arms its
 * mishaps on the phone, runs the method named by its act, and ends in a new life of the app if the
 * phone dies. Expectations live in the known plans, which outlast such a death, while the stores
 * are built anew. An act widens what is allowed before its work starts and narrows it once the
 * outcome is known, so that a death in between leaves both outcomes open. After the last step,
 * everything is synced once more without mishaps.
 */
import { Observable, lastValueFrom } from 'rxjs';
import { type PlanRecord, PlanStatus } from '@api/records/plan.record';
import type { ProblemStatus } from '@api/records/problem.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { SupervisionPlanPackage } from '@offline/check/plan-package';
import { SupervisionPlanStore } from '@offline/check/supervision-plan-store';
import { ReviewPlanStore } from '@pages/review/package/review-plan-store';
import { OpenPlans } from '@shared/lists/open-plans';
import { FieldWork } from './field-work';
import { KnownPlan } from './known-plan';
import { photo } from './office';
import { Breach, DIED } from './phone';
import { type Act, IN_FORMS, type Step } from './steps';

/**
 * Has no mishap and no runsOn, so a transfer under it is waited for and its result reaches the
 * caller.
 */
const QUIET: Step = { act: 'wait', plan: 0, pick: 0, seed: 1 };

/** Does the steps of a sequence with the app's own stores and forms, and holds the app to what it reports. */
export class Supervisor extends FieldWork {
  /**
   * The place in this list is the number that a step gives as its plan.
   */
  private readonly plans = this.office.plans.map((row) => new KnownPlan(row, this.phone, this.office));

  async play(steps: readonly Step[]): Promise<void> {
    // The phone needs a step and dice before anything runs, as its delays and the mocked
    // Math.random draw on them.
    this.phone.begin(QUIET);
    this.start();
    for (const step of steps) await this.take(step);
    await this.end();
  }

  /** Ends whatever still runs. */
  stop(): Promise<void> {
    return this.phone.die();
  }

  /**
   * Begins a life of the app. The stores come after phone.start(), which replaces the table keeper
   * and the services that the last life used.
   */
  private start(): void {
    this.form = undefined;
    for (const plan of this.plans) plan.breakOff();
    this.phone.start();
    for (const plan of this.plans) {
      const { planType } = plan.row;
      plan.store = new (plan.isReview ? ReviewPlanStore : SupervisionPlanStore)(this.office.api, 'QXBUR07', planType);
      plan.store.packageOf(plan.row).files.forgetSent();
    }
  }

  /**
   * Plays one step. A step with "dies" always ends in a new life: either the phone dies during the
   * act and DIED arrives here, or it is made to die afterwards, even if the act was skipped.
   */
  private async take(step: Step): Promise<void> {
    const { phone } = this;
    phone.begin(step);
    // All plans are told, not just the one of this step: a transfer that an earlier step left
    // running can be struck by the mishaps of this one.
    for (const plan of this.plans) plan.hinder();
    const plan = this.plans[step.plan];
    try {
      // While its transfer runs, nobody can enter anything into a plan.
      const target =
        plan.transfer && step.act !== 'wait' && step.act !== 'hide'
          ? undefined
          : IN_FORMS.includes(step.act)
            ? await this.open(plan)
            : plan;
      // The act is itself the name of the method. Those that are not in this class are inherited.
      if (target) await (this as Record<Act, (target: any, pick: number) => unknown>)[step.act](target, step.pick);
      if (step.dies === undefined) return;
      await phone.die();
    } catch (error) {
      if (error !== DIED) throw error;
    }
    this.start();
  }

  /** Without mishaps, everything that was entered finds its way to the server. */
  private async end(): Promise<void> {
    const { phone, office } = this;
    phone.begin(QUIET);
    // Transfers of steps with runsOn may still be under way, and their reports have to come in
    // before the files are judged.
    await phone.until(() => !this.plans.some(({ transfer }) => transfer));
    await this.leave(true);
    await phone.checkFiles();
    // What follows can rest only on what the files have kept.
    await phone.die();
    this.start();
    for (const plan of this.plans) {
      await this.open(plan);
      await this.leave(false);
      if (!office.planOf(plan.row.id)) {
        await this.deletePlan(plan);
        continue;
      }
      // Compared with false because undefined means that there was nothing to sync, which is no
      // failure.
      if ((await this.sync(plan)) === false) throw new Breach('the app can not go on');
      const row = await this.downloaded(plan);
      if (!row) continue;
      if (await this.ask(plan.store.packageOf(row).hasOffline())) throw new Breach('something stays unsent after a sync');
      await this.open(plan);
      await this.leave(false);
    }
    await phone.checkFiles();
  }

  // The list of plans.

  private async find(plan: KnownPlan): Promise<PlanRecord | undefined> {
    // Odd picks pass true, even ones false. If the form is still there afterwards, the act is
    // dropped without a breach.
    await this.leave(this.phone.step.pick % 2 === 1);
    if (this.form) return undefined;
    const list = new OpenPlans(plan.store);
    list.load();
    await this.phone.until(() => list.loaded);
    const row = list.rows.find(({ id }) => id === plan.row.id);
    const isListed = row?.sourceId === 'local';
    const isOpen = this.office.planOf(plan.row.id)?.status === PlanStatus.Open;
    // The set "listed" holds the states that are possible now. If the phone dies during a removal,
    // it is {true, false}: the next look at the list accepts either, and then narrows the set to
    // what it saw.
    if (isListed && !plan.listed.has(true)) throw new Breach('a plan that has left the phone is listed again');
    // A plan may be missing unexpectedly only if it is no longer open at the server and has
    // nothing to send.
    if (!isListed && !plan.listed.has(false) && (isOpen || plan.hasToSend)) throw new Breach('a downloaded plan is not listed any more');
    // Either all of it has left or nothing.
    if (!isListed && plan.listed.size > 1) plan.forget();
    if (isListed || isOpen) plan.listed = new Set([isListed]);
    return row;
  }

  protected async downloaded(plan: KnownPlan): Promise<PlanRecord | undefined> {
    const row = await this.find(plan);
    return row?.sourceId === 'local' ? row : undefined;
  }

  async download(plan: KnownPlan): Promise<void> {
    const row = await this.find(plan);
    if (!row || row.sourceId === 'local') return;
    // Added before the transfer, since a download that is cut short may or may not have put the
    // plan on the list.
    plan.listed.add(true);
    const succeeded = () => {
      plan.verify();
      plan.renew();
      plan.listed = new Set([true]);
    };
    await this.transfer(plan, plan.store.download(row), succeeded, true);
  }

  /** Gives whether it was told to have succeeded. */
  async sync(plan: KnownPlan): Promise<unknown> {
    const row = await this.downloaded(plan);
    if (!row || !this.office.planOf(row.id)) return undefined;
    const isUnsent = await this.ask(plan.store.packageOf(row).hasOffline());
    // The reverse, unsent work that the app doesn't notice, is not caught here but by verify()
    // after the transfer.
    if (isUnsent && plan.hasNothingToSend) throw new Breach('something waits to be sent although all has arrived');
    // Read before the transfer, because a colleague may finish the plan while it runs.
    const isFinished = this.office.isFinished(row.id);
    if (isFinished) plan.listed.add(false);
    return this.transfer(plan, isUnsent ? plan.store.upload(row) : plan.store.download(row), () => {
      plan.verify();
      if (isFinished && isUnsent) this.hasGone(plan);
      else plan.renew();
    });
  }

  async complete(plan: KnownPlan): Promise<void> {
    const row = await this.downloaded(plan);
    if (!row || !this.office.planOf(row.id)) return;
    const local = plan.store.packageOf(row);
    // The user approves the record first.
    if (local instanceof SupervisionPlanPackage && (await this.ask(local.savedRoutine()))) await this.ask(local.openCheck());
    plan.listed.add(false);
    await this.transfer(plan, plan.store.complete(row), (isComplete) => {
      // The transfer has succeeded, yet the plan was not finished. It stays on the phone, so
      // "listed" goes back to true alone.
      if (!isComplete) {
        if (plan.entry(`record/${row.id}`).isUnsent) throw new Breach('a saved record is not enough to finish a plan');
        plan.listed = new Set([true]);
        return plan.breakOff();
      }
      if (!this.office.isFinished(row.id) || !this.office.value(`end/${row.id}`))
        throw new Breach('a plan is reported as finished that is not');
      plan.verify();
      this.hasGone(plan);
    });
  }

  async removePackage(plan: KnownPlan): Promise<void> {
    const row = await this.downloaded(plan);
    if (!row) return;
    plan.listed.add(false);
    // Clearing may not fail under any mishap, hence the false.
    if (await this.succeeds(plan.store.clearItem(row.id, row.projectId, row.engineeringId), false)) this.hasGone(plan);
  }

  async deletePlan(plan: KnownPlan): Promise<void> {
    const row = await this.find(plan);
    if (!row) return;
    plan.listed.add(false);
    // A full device is no excuse here: only a failing request or a finished plan is.
    const mayFail = !!this.phone.step.fails || this.office.isFinished(row.id);
    if (!(await this.succeeds(plan.store.deletePlan(row), mayFail))) return;
    if (this.office.planOf(row.id)) throw new Breach('a plan is reported as deleted that is not');
    this.hasGone(plan);
  }

  async people(plan: KnownPlan): Promise<void> {
    const row = await this.find(plan);
    if (!row) return;
    const checkPersonName = this.text('people');
    // The new name is noted as possible before the request, as the server may store it although
    // the answer is lost. Success leaves it as the one possible value.
    const entry = plan.entries.get(`people/${row.id}`) && plan.touch(`people/${row.id}`, checkPersonName);
    const people = { checkPersonId: '1002', checkPersonName, supervisionGroupId: 'T2', supervisionGroupName: '监督二组' };
    const isOpen = this.office.planOf(row.id)?.status === PlanStatus.Open;
    const isStored = await this.succeeds(plan.store.setParticipants(row, people), !!this.phone.step.fails || !isOpen);
    if (entry && isStored) entry.may = new Set([checkPersonName]);
  }

  private hasGone(plan: KnownPlan): void {
    plan.listed = new Set([false]);
    plan.forget();
  }

  /** @param isFirst it brings a new package: that alone needs room */
  private async transfer(
    plan: KnownPlan,
    work: Observable<unknown>,
    succeeded: (answer: unknown) => void,
    isFirst = false,
  ): Promise<unknown> {
    const { phone } = this;
    const { life, step } = phone;
    // Mishaps of a step with "aims" count from here, so that opening lists and forms before
    // doesn't use them up.
    phone.arm();
    // Has to be determined before beginTransfer(), which would make this plan count as one of
    // those running.
    const isAlone = !this.plans.some(({ transfer }) => transfer);
    this.disturb();
    plan.beginTransfer(isAlone, isFirst);
    const failed = (error: unknown) => {
      if (!plan.transfer!.mayFail) throw new Breach('a transfer fails without a cause', `${step.act} ${String(error)}`);
      plan.breakOff();
    };
    // Both outcomes first become a function, which runs only if the same life still goes on; a
    // late answer from before a death changes nothing. A breach thrown in it goes to
    // phone.report() and is thrown at the next tick, because with runsOn nobody awaits this
    // promise. The default value keeps a stream that ends without a value from counting as a
    // failure.
    const ended = lastValueFrom(work, { defaultValue: undefined })
      .then(
        (answer) => () => (succeeded(answer), true),
        (error: unknown) => () => (failed(error), false),
      )
      .then((end) => phone.life === life && !phone.isDead && end())
      .catch((breach: Breach) => phone.report(breach))
      .finally(() => phone.life === life && !phone.isDead && (plan.transfer = undefined));
    return step.runsOn ? undefined : phone.during(() => ended);
  }

  /** What is sent now may change what others have asked for. */
  private disturb(): void {
    for (const { transfer } of this.plans) if (transfer) transfer.isAlone = false;
  }

  private async succeeds(work: Observable<unknown>, mayFail: boolean): Promise<boolean> {
    const { phone } = this;
    phone.arm();
    try {
      await phone.during(() => lastValueFrom(work, { defaultValue: undefined }));
      return true;
    } catch (error) {
      // DIED has to reach take(), which starts the next life. A breach is passed on even where
      // failure is allowed.
      if (error === DIED || error instanceof Breach) throw error;
      if (!mayFail) throw new Breach(`${phone.step.act} fails without a cause`, String(error));
      return false;
    }
  }

  // What happens beside.

  async colleague({ row: { id }, isReview }: KnownPlan, pick: number): Promise<void> {
    const { office } = this;
    const plan = office.planOf(id);
    if (!plan) return;
    const text = this.text('colleague');
    // Gives undefined if the plan has too few rows; the callers then assign to an empty object,
    // which changes nothing.
    const own = (rows: readonly { bid?: string }[]) => rows.filter(({ bid }) => bid === id).at(pick % 2);
    const record = { remark: text, checkTime: '2026-03-02T10:00:00+08:00' };
    // The pick chooses the change by its remainder. With 25 and ten changes it is the one at index
    // 5: for a review, 25 % 3 is 1, so "old0" is decided with status 2.
    const changes = [
      () => (Object.assign(plan, { status: PlanStatus.Finished }), office.writeRecord(id, { ...record, isFinish: true })),
      () => office.isFinished(id) || office.writeRecord(id, record),
      () => office.isFinished(id) || office.writeRecord(id, { checkPersonId: '1003', checkPersonName: text }),
      () => (office.equipment[0] = { id: 'crane', remark: text }),
      () => office.files.push(photo(text, scenePhotoGroup(plan))),
      () =>
        isReview
          ? office.decide('old0', [1, 2, 4][pick % 3] as ProblemStatus, text)
          : office.problems.push({ id: text, bid: id, description: text, groupId: `photos of ${text}`, status: 1 }),
      () => Object.assign(own(office.problems) ?? {}, { description: text }),
      () => Object.assign(own(office.documents) ?? {}, { problemDescription: text }),
      () => Object.assign(office.hazards[0], { supervisionOpinion: text }),
      () => Object.assign(office.works[0], { name: text }),
    ];
    // Transfers of other plans may be running and can meet the changed data.
    this.disturb();
    office.change(changes[pick % changes.length]);
  }

  async wait(_: KnownPlan, pick: number): Promise<void> {
    // A pick of 5 leaves the remainder 2 and so waits 70 seconds of simulated time, in which
    // running transfers go on.
    await this.phone.pass([100, 2000, 70_000][pick % 3]);
  }
}
