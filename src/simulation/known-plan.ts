import { type PlanRecord, PlanType } from '@api/records/plan.record';
import type { RoutinePackage } from '@offline/check/routine-package';
import type { RoutinePlanStore } from '@offline/check/routine-plan-store';
import { type Office, type Value, idOf, kindOf } from './office';
import { Breach, Phone } from './phone';

/** What the user has reason to believe of one thing that a plan holds. */
interface Entry {
  /** What may be found on the phone; null: nothing. Several where the phone died, or said that it failed, in between. */
  may: Set<Value>;
  /** Reported as stored and not sent: it must be on the server after the next sync that reports success. */
  isUnsent: boolean;
  /** It may have been changed here since the last sync. */
  isTouched: boolean;
  /** What the package has from the server. */
  base: Value;
  /** The life of the phone in which it was last changed: what is found in a later one was on the device. */
  life: number;
}

/** It was deleted, and nobody doubts it. */
const isGone = ({ may }: Entry) => may.size === 1 && may.has(null);

interface Transfer {
  /** What the server had, how much it had noted, and what the phone had heard from it, when it began. */
  before: ReadonlyMap<string, Value>;
  since: number;
  heard: number;
  /** The plan is being finished, or was finished by a colleague: what was approved stays on the phone until it has gone. */
  completes: boolean;
  /** No other ran meanwhile, and no colleague changed anything. */
  isAlone: boolean;
  /** It brings a new package, which can't do without room. */
  isFirst: boolean;
  mayFail: boolean;
  /** The device took no writes for a while. */
  isFull: boolean;
}

/** Of these a check holds the server's rows as well, and sends all of a kind together once one of them was changed. */
const SENT_TOGETHER = ['problem', 'order'];

/** One plan as its user knows it: the model to which the app is held. */
export class KnownPlan {
  readonly row: PlanRecord;
  store!: RoutinePlanStore<RoutinePackage>;
  /** Whether the phone may list it as downloaded. */
  listed = new Set([false]);
  entries = new Map<string, Entry>();
  transfer?: Transfer;
  /** The device took no writes during a transfer. */
  lackedRoom = false;
  /** The last transfer has brought everything to the server. */
  isSent = false;
  /** The kinds of which something may have been changed here since the last sync. */
  private readonly touched = new Set<string>();

  constructor(
    row: PlanRecord,
    private readonly phone: Phone,
    private readonly office: Office,
  ) {
    this.row = { ...row };
  }

  get isReview(): boolean {
    return this.row.planType === PlanType.Review;
  }

  entry(key: string): Entry {
    const entry = this.entries.get(key) ?? this.fromServer([null]);
    this.entries.set(key, entry);
    return entry;
  }

  /** Something that was entered is there for certain, and has yet to be sent. */
  get hasToSend(): boolean {
    return [...this.entries.values()].some(({ isUnsent, may }) => isUnsent && (may.size === 1 || !may.has(null)));
  }

  /** All that was ever entered has arrived. */
  get hasNothingToSend(): boolean {
    return this.isSent && ![...this.entries.values()].some(({ isTouched }) => isTouched);
  }

  /** From now on the phone may hold this value too. */
  touch(key: string, value: Value): Entry {
    const entry = this.entry(key);
    entry.may.add(value);
    entry.isTouched = true;
    entry.life = this.phone.life;
    this.touched.add(kindOf(key));
    return entry;
  }

  /** From now on nothing else may be found. What no transfer could have sent is gone for good. */
  settle(entry: Entry, value: Value): void {
    for (const other of entry.may) if (other !== value) this.giveUp(other);
    entry.may = new Set([value]);
  }

  giveUp(value: Value): void {
    if (value !== null && !this.mayBeSent(value)) this.office.gone.add(value);
  }

  mayBeSent(value: Value): boolean {
    return this.office.tried.has(value) || this.office.had(value);
  }

  /** The plan has left the phone. */
  forget(): void {
    for (const [key, entry] of this.entries) {
      const isPhoto = kindOf(key) === 'photo';
      // The photos of a check stay in the package; their removals don't.
      if (isPhoto && !this.isReview && !isGone(entry)) continue;
      this.settle(entry, isPhoto ? entry.base : null);
      this.entries.delete(key);
    }
    this.isSent = false;
    this.touched.clear();
  }

  /** Compares what the phone shows with what it may show. */
  compare(shown: ReadonlyMap<string, Value>, groups: readonly string[], groupOf: (key: string) => string): void {
    // The phone died as a download ended: this is what it has brought, beside photos that an earlier one has left.
    if ([...this.entries.keys()].every((key) => kindOf(key) === 'photo'))
      for (const [key, value] of shown) if (!this.entries.has(key)) this.entries.set(key, this.fromServer([value]));
    for (const [key, entry] of this.entries) {
      const value = shown.get(key) ?? null;
      const isPhoto = kindOf(key) === 'photo';
      // The photos of a problem that was deleted have no place any more.
      if (isPhoto && !groups.includes(groupOf(key))) continue;
      // Where there was no room, a photo that the server has leaves the phone. Nobody has deleted it.
      if (isPhoto && value === null && !isGone(entry) && this.lackedRoom && this.office.value(key)) continue;
      if (!entry.may.has(value))
        throw new Breach(`the phone shows the wrong ${kindOf(key)}`, `${key} is ${value}, not ${[...entry.may].join(' or ')}`);
      if (entry.life === this.phone.life || entry.may.size === 1) continue;
      // Of a photo that never arrived, the server needn't hear that it is gone.
      const hasArrived = [...entry.may].some((text) => text !== null && this.office.had(text));
      this.settle(entry, value);
      entry.isUnsent = entry.isTouched && (value === null ? isPhoto && hasArrived : !this.office.had(value));
    }
  }

  beginTransfer(isAlone: boolean, isFirst: boolean): void {
    const { office } = this;
    // What was answered before is no news of this transfer.
    office.lastAnswer = undefined;
    this.transfer = {
      before: office.values,
      since: office.log.length,
      heard: office.heard.length,
      completes: this.phone.step.act === 'complete' || office.isFinished(this.row.id),
      isAlone,
      isFirst,
      mayFail: false,
      isFull: false,
    };
    this.hinder();
    for (const { may } of this.entries.values()) for (const value of may) office.tried.add(value);
  }

  /** The mishaps of the present step meet the transfer too. */
  hinder(): void {
    const { transfer, phone } = this;
    if (!transfer) return;
    transfer.isFull ||= !!phone.step.full;
    transfer.mayFail ||= !!phone.step.fails || (transfer.isFirst && transfer.isFull);
  }

  /** The transfer has failed somewhere: what was sent may be here as it was, or as the server has it. */
  breakOff(): void {
    if (!this.transfer) return;
    const { before, since, isFull } = this.transfer;
    const arrived = this.heardOf(this.transfer);
    this.lackedRoom ||= isFull;
    this.isSent = false;
    for (const [key, entry] of this.entries) {
      // A problem that is closed takes no further decision.
      const closed = this.office.value(key) === 'status 4' ? ['status 4'] : [];
      const news = [...this.office.newsOf(key, since), ...closed];
      const known = before.get(key) ?? null;
      // What has arrived, or was there before, may be changed by others from now on.
      if (news.some((value) => entry.may.has(value)) || (entry.may.size === 1 && entry.may.has(known))) entry.isUnsent = false;
      entry.life = this.phone.life;
      for (const value of news) entry.may.add(value);
      // What was not entered here may have been fetched before a colleague changed it.
      if (!entry.isTouched || (!entry.isUnsent && !news.length)) entry.may.add(known);
      if (arrived.has(kindOf(key))) entry.isUnsent = entry.isTouched = false;
    }
    for (const kind of arrived) this.touched.delete(kind);
    this.transfer = undefined;
  }

  /** The kinds that have arrived as the phone knows: they are the server's now, and no later transfer has a reason to send them again. */
  private heardOf({ heard, completes, isAlone }: Transfer): Set<string> {
    if (completes) return new Set();
    const isOurs = (answer: string) => (kindOf(answer) === 'record' ? idOf(answer) === this.row.id : isAlone);
    return new Set(this.office.heard.slice(heard).filter(isOurs).map(kindOf));
  }

  /**
   * A transfer has told the user that everything is on the server. Only the photos of a package that was deleted wait for the
   * first upload of the next one.
   */
  verify(): void {
    const { office } = this;
    const { since, before, isAlone, isFirst } = this.transfer!;
    for (const [key, entry] of this.entries) {
      const kind = kindOf(key);
      if (isFirst && kind === 'photo') continue;
      const value = office.value(key);
      const detail = `${key} is ${value}, not ${[...entry.may].join(' or ')}`;
      // Another plan, or a colleague, may have sent something newer since.
      const hasArrived = value === 'status 4' || [value, ...office.newsOf(key, since)].some((text) => entry.may.has(text));
      if (entry.isUnsent && !hasArrived) throw new Breach(`a sync reports success without the ${kind}`, detail);
      const isDecided = [...entry.may].some((text) => text?.startsWith(kind) && office.had(text));
      if (entry.isUnsent && kind === 'verdict' && isDecided && !office.isTied(idOf(key)))
        throw new Breach('a sync reports success without what ties a decision to its review', detail);
      const isOurs = hasArrived && (SENT_TOGETHER.includes(kind) ? this.touched.has(kind) : entry.isTouched);
      if (isAlone && !entry.isUnsent && !isOurs && value !== (before.get(key) ?? null))
        throw new Breach(`a sync undoes a colleague's ${kind}`, `${key} was ${before.get(key)} and is ${value}`);
    }
    if (office.value(`end/${this.row.id}`) && !office.isFinished(this.row.id))
      throw new Breach('the record of an open plan stays finished after a sync');
  }

  /** The phone has told the user that it has what the server has. */
  renew(): void {
    const { office, entries } = this;
    const { since, before, isAlone, isFirst, isFull } = this.transfer!;
    this.entries = new Map();
    for (const key of office.keysOf(this.row)) {
      // Others may have changed it after this plan had asked.
      const others = isAlone ? [] : [before.get(key) ?? null, ...office.newsOf(key, since)];
      // A photo may have found none.
      const kept = isFull && kindOf(key) === 'photo' ? (entries.get(key)?.may ?? [null]) : [];
      this.entries.set(key, this.fromServer([office.value(key), ...others, ...kept]));
    }
    for (const [key, entry] of entries) {
      if (kindOf(key) !== 'photo' || !(isGone(entry) || (isFirst && (entry.isUnsent || entry.may.size > 1)))) continue;
      if (!isFirst) Object.assign(entry, { isUnsent: false, isTouched: false, base: null });
      this.entries.set(key, entry);
    }
    // The place that was taken here stays, whatever another phone has sent.
    const place = entries.get('place/');
    if (place) this.entries.get('place/')!.may = new Set([...place.may, ...(place.isUnsent ? [] : [office.value('place/')])]);
    this.touched.clear();
    this.lackedRoom ||= isFull;
    this.isSent = true;
  }

  private fromServer(values: Value[]): Entry {
    return { may: new Set(values), isUnsent: false, isTouched: false, base: values[0], life: this.phone.life };
  }
}
