import { Observable, firstValueFrom, lastValueFrom } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import { ProblemStatus } from '@api/records/problem.record';
import { CoreService } from '@core/core.service';
import type { LocalTable } from '@core/local/local-table';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { SupervisionPlanPackage } from '@offline/check/plan-package';
import type { RoutinePackage } from '@offline/check/routine-package';
import { takeUp, upThenDown } from '@pages/equipment/hazards/taken-rows';
import { Decisions } from '@pages/review/decisions';
import { openRecord } from '@pages/review/form/review-record';
import type { ReviewPlanPackage } from '@pages/review/package/review-plan-package';
import { OpenCheck } from '@pages/supervise/form/open-check';
import { saveForm } from '@shared/forms/save-form';
import type { KnownPlan } from './known-plan';
import { ENGINEERING, FIELDS, Office, type RowKind, type Value, idOf, kindOf, photo } from './office';
import { Breach, Phone } from './phone';

/** The open form of a check, or of a review, which has no `check`. */
interface Form {
  plan: KnownPlan;
  local: RoutinePackage;
  check?: OpenCheck;
  /** The record as the form began with it: to it the user goes back by giving up what was typed. */
  saved: { value: Value; isUnsent: boolean; isTouched: boolean };
}

/** How the pages of a check read and write their rows. */
function rowsOf(local: SupervisionPlanPackage) {
  const own = (table: LocalTable) => ({ table, list: () => table.findAll(), write: (row: object) => table.addOrUpdate(row) });
  const taken = (up: LocalTable, down: LocalTable) => ({
    table: up,
    list: () => upThenDown<any>(up, down, () => true),
    write: (row: { id: string }) => takeUp(up, down, row),
  });
  return {
    problem: own(local.localIssues_up),
    order: own(local.localWenshu),
    machine: own(local.equipment),
    hazard: taken(local.riskSupervise_up, local.riskSupervise_down),
    work: taken(local.riskConstruction_up, local.riskConstruction_down),
  };
}

/** What a supervisor does in the form of a plan, and in the pages over it. */
export abstract class FieldWork {
  protected readonly phone = new Phone();
  protected readonly office = new Office(this.phone);
  protected form?: Form;
  /** The groups of the photos that were taken here. */
  private readonly groups = new Map<string, string>();
  private count = 0;

  /** The plan as the list shows it, if it is on the phone. */
  protected abstract downloaded(plan: KnownPlan): Promise<PlanRecord | undefined>;

  protected ask<T>(work: Observable<T>): Promise<T> {
    return this.phone.during(() => firstValueFrom(work));
  }

  protected text(kind: string): string {
    return `${kind}-${++this.count}`;
  }

  /** Opens it, and compares everything that its package shows with what the user knows. */
  protected async open(plan: KnownPlan): Promise<Form | undefined> {
    if (this.form?.plan === plan) return this.form;
    const row = await this.downloaded(plan);
    if (!row) return undefined;
    const local = plan.store.packageOf(row);
    const check = local instanceof SupervisionPlanPackage ? new OpenCheck(local, row) : undefined;
    const { shown, groups } = await this.phone.during(async () => {
      try {
        return await this.look(local, row, check);
      } catch (error) {
        throw error instanceof Breach ? error : new Breach('a downloaded plan can not be opened', String(error));
      }
    });
    plan.compare(shown, groups, (key) => this.groupOf(key));
    const { isUnsent, isTouched } = plan.entry(`record/${row.id}`);
    this.form = { plan, local, check, saved: { value: shown.get(`record/${row.id}`)!, isUnsent, isTouched } };
    // What the form has changed by itself is saved a second later, and just then the user taps.
    if (this.phone.step.pick % 3 === 0) await this.phone.pass(950 + this.phone.dice.under(50));
    return this.form;
  }

  /** Everything that a package shows, by its key, and the groups of the photos that it shows. */
  private async look(local: RoutinePackage, plan: PlanRecord, check?: OpenCheck) {
    const shown = new Map<string, Value>();
    const groups = [scenePhotoGroup(plan)];
    const add = (kind: string, id: string, value: Value) => {
      if (shown.has(`${kind}/${id}`)) throw new Breach(`the phone shows a ${kind} twice`, id);
      shown.set(`${kind}/${id}`, value || null);
    };
    if (check) {
      await lastValueFrom(check.open());
      await lastValueFrom(check.refresh());
      add('place', '', check.latitudeAndLongitude!);
      for (const [kind, { list }] of Object.entries(rowsOf(check.local))) {
        for (const row of await firstValueFrom(list())) {
          add(kind, row.id, row[FIELDS[kind as RowKind]]);
          if (kind === 'problem') groups.push(row.groupId);
        }
      }
    } else {
      const decisions = new Decisions(local as ReviewPlanPackage);
      await lastValueFrom(decisions.mirrorClosed(), { defaultValue: null });
      for (const problem of await firstValueFrom(decisions.list())) {
        const remark = (await firstValueFrom(decisions.on(problem)))?.description;
        add('verdict', problem.id, remark?.startsWith('verdict') ? remark : `status ${problem.compareValue}`);
      }
    }
    const record = check?.saveData ?? (await lastValueFrom(openRecord(local as ReviewPlanPackage, plan)));
    add('record', plan.id, record.remark!);
    add('people', plan.id, record.checkPersonName);
    for (const group of groups) for (const { id } of await firstValueFrom(local.files.query(group))) add('photo', id, id);
    return { shown, groups };
  }

  private groupOf(key: string): string {
    return this.groups.get(key) ?? this.office.files.find(({ id }) => id === idOf(key))?.group ?? '';
  }

  protected async leave(saves: boolean): Promise<void> {
    const { form } = this;
    if (!form) return;
    if (!form.check || form.check.isSaved()) this.form = undefined;
    else await (saves ? this.save(form) : this.discard(form));
  }

  async type({ plan, check }: Form, pick: number): Promise<void> {
    const remark = this.text('record');
    plan.touch(`record/${plan.row.id}`, remark);
    this.phone.arm();
    check!.change({ remark });
    await this.phone.pass([0, 10, 1500][pick % 3]);
  }

  async save({ plan, check }: Form): Promise<void> {
    if (!check!.saveData!.remark) check!.change({ remark: this.text('record') });
    if (!(await this.enterValue(plan, `record/${plan.row.id}`, check!.saveData!.remark!, () => check!.save()))) return;
    check!.markSaved();
    this.form = undefined;
  }

  /** Not even a full device keeps the user in the form, or brings back what was given up. */
  async discard({ plan, check, saved }: Form): Promise<void> {
    if (check!.isSaved()) return;
    const entry = plan.touch(`record/${plan.row.id}`, saved.value);
    this.phone.arm();
    if (!(await this.isSaved(() => check!.discard()))) throw new Breach('nothing leads out of a form');
    plan.settle(entry, saved.value);
    Object.assign(entry, { isUnsent: saved.isUnsent, isTouched: saved.isTouched });
    this.form = undefined;
  }

  /** Gives whether the user was told that it is stored. */
  private async isSaved(write: () => Observable<unknown>): Promise<boolean> {
    let isClosed = false;
    await this.phone.during(() => saveForm(write, () => (isClosed = true)));
    return isClosed;
  }

  /**
   * The same for a new value, or for a deletion.
   * @param givesRoom it must not fail for want of that
   */
  private async enterValue(
    plan: KnownPlan,
    key: string,
    value: Value,
    write: () => Observable<unknown>,
    givesRoom = false,
  ): Promise<boolean> {
    this.phone.arm();
    const { isTouched } = plan.entry(key);
    const before = new Set(plan.entry(key).may);
    const entry = plan.touch(key, value);
    if (await this.isSaved(write)) {
      // Of what never arrived, the server needn't hear that it was deleted.
      entry.isUnsent = value !== null || [...before].some((text) => text !== null && this.office.had(text));
      plan.settle(entry, value);
      return true;
    }
    if (givesRoom || !this.phone.step.full) throw new Breach(`a write fails without a cause (${kindOf(key)})`, key);
    // The user was told, and goes away without it. Others lie in two tables, or go on being saved.
    if (kindOf(key) in FIELDS || kindOf(key) === 'place') {
      Object.assign(entry, { may: before, isTouched });
      if (!before.has(value)) plan.giveUp(value);
    }
    return false;
  }

  /** One of those that the user can see, or a new one. */
  private choose(plan: KnownPlan, kind: string, canBeNew = false): string | undefined {
    const known = [...plan.entries].flatMap(([key, { may }]) => (kindOf(key) === kind && !may.has(null) ? [key] : []));
    const { pick } = this.phone.step;
    if (canBeNew && (pick % 2 || !known.length)) return `${kind}/${this.text('new')}`;
    return known[(pick >> 1) % known.length];
  }

  async enter({ plan, check }: Form, pick: number): Promise<void> {
    const kind = (['problem', 'order', 'machine', 'problem', 'order', 'hazard', 'work'] as const)[pick % 7];
    const key = this.choose(plan, kind, kind !== 'machine' && kind !== 'work');
    if (!key) return;
    const id = idOf(key);
    const { list, write } = rowsOf(check!.local)[kind];
    const known = (await this.ask(list())).find((row) => row.id === id);
    const blank = { id, bid: plan.row.id, engineeringId: ENGINEERING, groupId: `photos of ${id}`, type: 1, status: 1 };
    const text = this.text(kind);
    await this.enterValue(plan, key, text, () => write({ ...(known ?? blank), [FIELDS[kind]]: text }));
  }

  /** What the server has, or may have, can't be deleted from here: it comes back. */
  async drop({ plan, check }: Form, pick: number): Promise<void> {
    const kind = (['problem', 'order', 'hazard'] as const)[pick % 3];
    const key = this.choose(plan, kind);
    if (!key) return;
    const { may, base } = plan.entry(key);
    const isOurs = base === null && this.office.value(key) === null && ![...may].some((value) => plan.mayBeSent(value));
    const remove = () => rowsOf(check!.local)[kind].table.delete(idOf(key));
    if (isOurs) await this.enterValue(plan, key, null, remove);
    else if (kind !== 'hazard') {
      plan.touch(key, null);
      plan.entries.delete(key);
      plan.isSent = false;
      await this.isSaved(remove);
    }
  }

  async locate({ plan, check }: Form): Promise<void> {
    const place = [116, ++this.count];
    await this.enterValue(plan, 'place/', place.join(','), () => check!.locate(place));
  }

  async photo({ plan, local, check }: Form, pick: number): Promise<void> {
    const problem = pick % 3 ? undefined : this.choose(plan, 'problem');
    const problems = check && problem ? await this.ask(check.local.localIssues_up.findAll(({ id }) => id === idOf(problem))) : [];
    const group = problems[0]?.groupId ?? scenePhotoGroup(plan.row);
    const keep = async (id: string) => {
      const entry = plan.touch(`photo/${id}`, id);
      this.groups.set(`photo/${id}`, group);
      await CoreService.File.writeBlob('file', `${id}.jpg`, new Blob(['photo']));
      await lastValueFrom(local.files.addOrUpdate({ ...photo(id, group), url: `file:///file/${id}.jpg`, __upload: true }));
      Object.assign(entry, { may: new Set([id]), isUnsent: true });
    };
    // Those from the album come together.
    const ids = Array.from({ length: pick % 5 ? 1 : 3 }, () => this.text('photo'));
    this.phone.arm();
    const photos = await this.phone.during(() => Promise.allSettled(ids.map(keep)));
    const refused = ids.filter((_, index) => photos[index].status === 'rejected');
    if (refused.length && !this.phone.step.full) throw new Breach('a photo is refused without a cause');
    for (const id of refused) {
      const entry = plan.entry(`photo/${id}`);
      plan.settle(entry, null);
      entry.isTouched = false;
    }
  }

  async dropPhoto({ plan, local: { files } }: Form): Promise<void> {
    const key = this.choose(plan, 'photo');
    if (!key) return;
    const shown = await this.ask(files.query(this.groupOf(key)));
    if (shown.some(({ id }) => id === idOf(key))) await this.enterValue(plan, key, null, () => files.delete(idOf(key)), true);
  }

  async conclude({ plan, local }: Form): Promise<void> {
    const known = await this.ask(openRecord(local as ReviewPlanPackage, plan.row));
    const remark = this.text('record');
    const write = () => local.localPutRoutine.addOrUpdate({ ...known, remark, status: 1 });
    await this.enterValue(plan, `record/${plan.row.id}`, remark, write);
  }

  /** The page offers a decision where there is none, and else to withdraw it. */
  async decide({ plan, local }: Form, pick: number): Promise<void> {
    const key = this.choose(plan, 'verdict');
    if (!key) return;
    const decisions = new Decisions(local as ReviewPlanPackage);
    const problem = (await this.ask(decisions.list())).find(({ id }) => id === idOf(key))!;
    if (await this.ask(decisions.on(problem))) {
      const entry = plan.entry(key);
      // What the server has closed is open again, to be closed anew.
      const value = entry.base === 'status 4' ? 'status 1' : entry.base;
      if (this.office.value(key) === 'status 4') entry.may.add('status 4');
      if (await this.enterValue(plan, key, value, () => decisions.withdraw(problem))) entry.isUnsent = false;
      return;
    }
    // Only what has been submitted can be sent back.
    const isReturned = problem.compareValue === ProblemStatus.ToAccept && pick % 3 === 0;
    const remark = this.text('verdict');
    const status = isReturned ? ProblemStatus.ToRectify : ProblemStatus.Closed;
    await this.enterValue(plan, key, remark, () => decisions.decide(problem, status, { remark }));
  }

  /** From now on even what was only typed is kept. */
  async hide(): Promise<void> {
    this.phone.hide();
    await this.phone.until(() => true);
    const { plan, check } = this.form ?? {};
    if (!plan || !check || check.isSaved()) return;
    const entry = plan.entry(`record/${plan.row.id}`);
    const remark = check.saveData!.remark || null;
    if (entry.may.has(remark)) entry.may = new Set([remark]);
  }
}
