/*
 * Plays the server in memory for a simulated phone. A request enters through `ask`, goes over the
 * phone's network to the handler that the constructor registered, and changes plain arrays and
 * maps. After it, everything is read into a fresh map of key to text, and each difference from the
 * last map is appended to `log`. `KnownPlan` judges the app by that map, the log and `heard`. What
 * must not happen is reported to the phone as a `Breach`. Changes made without a request have to
 * go through `change`, or they are noted only with the next request.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Observable, from, lastValueFrom, tap } from 'rxjs';
import type { RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import type { FileRecord } from '@api/records/file.record';
import { type PlanRecord, PlanStatus, PlanType } from '@api/records/plan.record';
import { type ProblemRecord, type ProblemRecordShipRecord, ProblemSourceType, ProblemStatus } from '@api/records/problem.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { FileTransfer } from '@platform/file-transfer';
import { FakeStation, merged } from '@testing/fake-station';
import { Breach, Phone, isChange } from './phone';

export const PROJECT = '990100120240001';
/**
 * The project's id with three digits appended: 990100120240001001.
 */
export const ENGINEERING = `${PROJECT}001`;
/**
 * `Date.UTC` counts months from zero: the first 2 is March, the second the day.
 */
export const START = Date.UTC(2026, 2, 2, 1);

/** What a plan holds is told apart by a text; null: there is none. */
export type Value = string | null;

/** The field that is changed in each kind of row that a check holds. */
export const FIELDS = {
  problem: 'description',
  order: 'problemDescription',
  machine: 'remark',
  hazard: 'supervisionOpinion',
  work: 'name',
} as const;
export type RowKind = keyof typeof FIELDS;

/** The requests that send all of a kind. */
const SENDING: Partial<Record<string, RowKind | 'record'>> = {
  'businessPlan.putRoutine': 'record',
  'businessProblem.postProblemRecoreds': 'problem',
  'businessPlan.postDocument': 'order',
  'routineSupervision.patchEquipment': 'machine',
  'businessPlan.postGreaterRiskSupervise': 'hazard',
  'businessPlan.patchRiskConstruction': 'work',
};

/**
 * Takes a bare kind too: `heard` holds `problem` as well as `record/P0`, and both give their kind.
 */
export const kindOf = (key: string) => key.split('/')[0];
/**
 * For `place/` this is the empty string, for a bare kind undefined. An id must hold no slash, as
 * the rest would be cut off.
 */
export const idOf = (key: string) => key.split('/')[1];

export const photo = (id: string, group: string): FileRecord => ({ id, uniqueId: id, group, name: `${id}.jpg` });

/** The station's server with two checks and a review of one engineering. Notes each value that anything in it has ever had. */
export class Office extends FakeStation {
  /** What there is now, by keys such as problem/old0. */
  values = new Map<string, Value>();
  /**
   * Only ever appended to: its length serves as a point in time, which a transfer keeps and later
   * hands to `newsOf`. Trimming or sorting it would shift those points.
   */
  readonly log: [key: string, value: Value][] = [];
  /** What was deleted or replaced on the phone before any transfer could send it. */
  readonly gone = new Set<Value>();
  /** What a transfer may have sent, whether or not it has arrived. */
  readonly tried = new Set<Value>();

  /** What the phone has been told to have arrived, and has noted: its transfer has gone on to send the next thing. */
  readonly heard: string[] = [];
  /**
   * An answer that the phone got but has not yet shown to have noted. It moves to `heard` when the
   * next change is requested, and `beginTransfer` clears it.
   */
  lastAnswer?: string;

  hazards: RiskSuperviseRecord[] = [];
  works: RiskConstructionRecord[] = [];
  private readonly routines = new Map<string, ServerRoutineRecord>();
  /**
   * The latest status of each problem; one without an entry counts as `ToRectify`.
   */
  private readonly decided = new Map<string, ProblemStatus>();
  private readonly decisions = new Set<string>();
  /** What ties problems to the review. */
  private ships: ProblemRecordShipRecord[] = [];

  /**
   * `fill` comes last, and its closing `noteChanges` compares with an empty map. So the log begins
   * with the initial texts, and `had('first')` is true from the start.
   */
  constructor(private readonly phone: Phone) {
    super();
    this.answerForPlans();
    this.answerForReviews();
    this.answer('businessPlan.getRiskConstruction', () => this.works);
    this.answer('businessPlan.patchRiskConstruction', (_, rows) => (this.works = merged(this.works, rows)));
    this.answer('businessPlan.getGreaterRiskSupervise', () => this.hazards);
    this.answer('businessPlan.postGreaterRiskSupervise', (_, rows) => (this.hazards = merged(this.hazards, rows)));
    // File contents bypass the request handlers, so both spies lead through `ask`: photos then
    // meet the same network as everything else.
    vi.spyOn(FileTransfer, 'download').mockImplementation(async (address) => {
      await lastValueFrom(this.ask('files.content', [address]));
      return new Blob(['photo']);
    });
    vi.spyOn(FileTransfer, 'upload').mockImplementation(async (_, form) => {
      // Keeps the form's fields except the blob itself; they become the file's record in `files`.
      await lastValueFrom(this.ask('files.upload', [Object.fromEntries([...(form as FormData)].filter(([name]) => name !== 'file'))]));
      return 'null';
    });
    this.fill();
  }

  /** What a colleague does in the office. */
  change(work: () => unknown): void {
    work();
    this.noteChanges();
  }

  value(key: string): Value {
    return this.values.get(key) ?? null;
  }

  /**
   * Oldest first, with null for a deletion. A value that was changed and changed back appears as
   * two entries, which a comparison of two maps would miss.
   */
  newsOf(key: string, since: number): Value[] {
    return this.log.slice(since).flatMap(([changed, value]) => (changed === key ? [value] : []));
  }

  /** Whether a value was ever here. */
  had(value: Value): boolean {
    // Searches under all keys, so it says something only of texts that are unique, as those with a
    // running number are. `status 1` counts for whichever problem had it, and null matches once
    // anything was deleted.
    return this.log.some(([, text]) => text === value);
  }

  planOf(id: string): PlanRecord | undefined {
    return this.plans.find((plan) => plan.id === id);
  }

  isFinished(id: string): boolean {
    return this.planOf(id)?.status === PlanStatus.Finished;
  }

  isTied(problem: string): boolean {
    return this.ships.some(({ problemRecordId }) => problemRecordId === problem);
  }

  /** Everything that the package of a plan takes along. */
  keysOf({ id, planType }: PlanRecord): string[] {
    // A row without `bid` belongs to every plan, as the initial machines, hazards and works do;
    // the checks share them.
    const own = ({ bid }: { bid?: string }) => !bid || bid === id;
    const groups = [scenePhotoGroup({ id, engineeringId: ENGINEERING }), ...this.problems.filter(own).map(({ groupId }) => groupId)];
    const keys = (kind: string, rows: readonly { id: string }[]) => rows.map((row) => `${kind}/${row.id}`);
    const photos = this.files.filter(({ group }) => groups.includes(group));
    const common = [`record/${id}`, `people/${id}`, ...keys('photo', photos)];
    // At the start P2 gets the open orders order0 and order1 from the first call, and the tied
    // problems old0 and old1 from the second.
    if (planType === PlanType.Review) return [...common, ...keys('verdict', [...this.reviewed(), ...this.reviewed(id)])];
    return [...common, 'place/', ...Object.entries(this.rows).flatMap(([kind, rows]) => keys(kind, rows.filter(own)))];
  }

  private get rows(): Record<RowKind, readonly any[]> {
    return { problem: this.problems, order: this.documents, machine: this.equipment, hazard: this.hazards, work: this.works };
  }

  writeRecord(id: string, part: Partial<ServerRoutineRecord>): void {
    // Later parts are laid over earlier ones: P0 keeps its `checkPersonName` when `fill` adds the
    // remark. The ids stand last, so that no body can replace them.
    this.routines.set(id, { ...this.routines.get(id), ...part, id, planId: id } as ServerRoutineRecord);
  }

  /** One that is sent again changes nothing. */
  decide(problem: string, status: ProblemStatus, remark = '', id = `${problem} ${remark}`): void {
    // Closing what is closed is ignored even under a new id. Where the caller has no id, problem
    // and remark together make one, so the same remark for the same problem counts once.
    const isClosed = status === ProblemStatus.Closed && this.decided.get(problem) === status;
    if (isClosed || this.decisions.has(id)) return;
    // `read` gives only the status of a problem. The text is therefore logged here, where `had`
    // finds it, though `value` never returns it.
    if (remark.startsWith('verdict')) this.note(`verdict/${problem}`, remark);
    this.decisions.add(id);
    this.decided.set(problem, status);
  }

  /** Every request takes its way over the network of the phone. */
  protected override ask(name: string, args: unknown[]): Observable<unknown> {
    // Copied at once, and the answer again below, so that phone and server share no object and
    // neither sees later edits of the other.
    const sent = structuredClone(args);
    const kind = SENDING[name];
    // A record is the first thing that a transfer sends: it may also be that of another plan, for which somebody is named.
    if (this.lastAnswer && isChange(name) && kind !== 'record') {
      this.heard.push(this.lastAnswer);
      this.lastAnswer = undefined;
    }
    const answered = this.phone.request(name, () => {
      for (const rows of sent) {
        // Rows without an id count as the same row here.
        if (Array.isArray(rows) && new Set(rows.map(({ id }) => id)).size < rows.length)
          this.phone.report(new Breach('a row is sent twice in one request', name));
      }
      // The handler must run before the changes are noted. If it throws, nothing is noted until
      // the next request or `change`.
      const answer = structuredClone(this.take(name, sent));
      this.noteChanges();
      return answer;
    });
    // The second argument of `putRoutine` is the plan's id. A request outside `SENDING` gives
    // undefined and leaves `lastAnswer` as it was.
    const heard = kind === 'record' ? `record/${sent[1]}` : kind;
    return from(answered).pipe(tap(() => heard && (this.lastAnswer = heard)));
  }

  private answerForPlans(): void {
    const known = (id: string) => this.planOf(id) ?? notFound();
    this.answer('businessPlan.getPlan', (_, __, ___, type, status) => {
      const items = this.plans.filter((plan) => plan.planType === type && plan.status === status);
      return { items, totalNum: items.length };
    });
    this.answer('businessPlan.patchPlan', (_, id, part) => Object.assign(known(id), part));
    // `known` throws for a plan that is not there; otherwise `indexOf` would give -1 and `splice`
    // would remove the last plan.
    this.answer('businessPlan.deletePlan', (_, id) => this.plans.splice(this.plans.indexOf(known(id)), 1));
    this.answer('businessPlan.putRoutine', (_, id, body) => known(id) && this.writeRecord(id, body));
    this.answer('businessPlan.getRoutine', (_, id) => {
      const isOfReview = known(id).planType === PlanType.Review;
      // A check gets the problems that bear its id, a review those tied to it through `ships`,
      // which bear the id of their check.
      const problemRecoreds = this.problems.filter((row) => (isOfReview ? this.isTied(row.id) : row.bid === id));
      return { ...this.routines.get(id), problemRecoreds };
    });
    this.answer('businessPlan.getDocuments', (_, __, id) => this.documents.filter(({ bid }) => bid === id));
    this.answer('files.upload', (record) => (this.files = merged(this.files, [record])));
    this.answer('files._delete', (id) => {
      // Deleting a photo a second time is answered with 404.
      if (!this.files.some((file) => file.id === id)) notFound();
      this.files = this.files.filter((file) => file.id !== id);
    });
  }

  private answerForReviews(): void {
    this.answer('businessProblem.problemRecoredClose', (_, __, ___, review) => this.reviewed(review));
    this.answer('businessProblem.patchProblemRecoreds', (_, rows) =>
      rows.forEach(({ id, status, logs }: ProblemRecord) => this.decide(id, status, logs?.[0]?.remark ?? '', logs?.[0]?.id)),
    );
    // Orders carry their remark in `description` and no log id, so `decide` forms the id itself.
    this.answer('businessProblem.patchProblemDocumentRecoreds', (_, rows) =>
      rows.forEach(({ id, status, description }: ProblemRecord) => this.decide(id, status, description ?? '')),
    );
    this.answer('businessProblem.patchProblemRecoredsShips', (_, rows) => (this.ships = merged(this.ships, rows)));
    this.answer('businessPlan.projectDocuments', () => this.documents);
  }

  /** What was found in the checks, and what stands for their orders. */
  private get reviewable(): Pick<ProblemRecord, 'id' | 'status' | 'sourceType'>[] {
    // The list is fixed: problems and orders entered during a run never come up for review.
    return ['old0', 'old1', 'order0', 'order1'].map((id) => {
      const sourceType = id.startsWith('old') ? ProblemSourceType.Check : ProblemSourceType.Document;
      return { id, sourceType, status: this.decided.get(id) ?? ProblemStatus.ToRectify };
    });
  }

  /** The problems that are tied to the review, or the orders that are open. */
  private reviewed(review?: string | null) {
    // Without a review's id, closed orders are left out; with one, tied problems are listed
    // whatever their status.
    const isOpenOrder = ({ sourceType, status }: Partial<ProblemRecord>) =>
      sourceType === ProblemSourceType.Document && status !== ProblemStatus.Closed;
    return this.reviewable.filter((row) => (review ? this.isTied(row.id) : isOpenOrder(row)));
  }

  private fill(): void {
    this.projects = [PROJECT, ENGINEERING].map((id) => ({ id, name: id, extend: { id, exportStatus: 4, status: 4 } }));
    for (const [index, planType] of [PlanType.Daily, PlanType.Daily, PlanType.Review].entries()) {
      const id = `P${index}`;
      const place = { projectId: PROJECT, engineeringId: ENGINEERING };
      this.plans.push({ id, planType, planName: '教学楼', planTime: '2026-03-02', status: PlanStatus.Open, ...place });
      this.writeRecord(id, { checkPersonId: '1001', checkPersonName: '李工', isFinish: false });
      this.files.push(photo(`scene${index}`, scenePhotoGroup({ id, ...place })));
      // The review gets a plan, a record and a scene photo, but no problem or order of its own.
      if (planType === PlanType.Review) continue;
      const problem = `old${index}`;
      this.problems.push({ id: problem, bid: id, description: problem, groupId: `photos of ${problem}`, status: 1 });
      // P2 is the id that the loop gives the review, third in the list. Reordering the plan types
      // would tie the problems to a check.
      this.ships.push({ id: problem, bid: 'P2', problemRecordId: problem, bizType: PlanType.Review });
      this.documents.push({ id: `order${index}`, bid: id, engineeringId: ENGINEERING, problemDescription: `order${index}`, type: 1 });
      this.files.push(photo(`detail${index}`, `photos of ${problem}`));
    }
    this.writeRecord('P0', { remark: 'first', checkTime: '2026-03-01T09:00:00+08:00' });
    this.equipment = ['crane', 'lift'].map((id) => ({ id, remark: id }));
    this.hazards = [{ id: 'pit', engineeringId: ENGINEERING, riskRelationId: 'digging', type: 1, supervisionOpinion: 'pit' }];
    this.works = [{ id: 'digging', engineeringId: ENGINEERING, name: 'digging' }];
    this.noteChanges();
  }

  /** Compares everything with what it was before. */
  private noteChanges(): void {
    const before = this.values;
    // The map is replaced, not changed: a transfer keeps the old one as its `before`.
    this.values = new Map(this.read());
    // Both key sets are needed: a deleted thing is only in the old map, a new one only in the new.
    // Absent and null count as equal, so a new row without text is not logged.
    for (const key of new Set([...before.keys(), ...this.values.keys()])) {
      if ((before.get(key) ?? null) !== this.value(key)) this.note(key, this.value(key));
    }
  }

  private note(key: string, value: Value): void {
    const kind = kindOf(key);
    // Checked before the push below, so finishing passes the first time. If P0 is deleted
    // afterwards, its record remains and `end/P0` changes to `the record of P0 is finished`, which
    // is reported.
    if (kind === 'end' && this.had(`${idOf(key)} is finished`))
      this.phone.report(new Breach('a finished plan was deleted or opened again', key));
    if (value !== null && this.gone.has(value))
      this.phone.report(new Breach(`what was deleted or replaced came back (${kind})`, `${key} ${value}`));
    this.log.push([key, value]);
  }

  private *read(): Generator<[string, Value]> {
    for (const [kind, rows] of Object.entries(this.rows)) {
      for (const row of rows) yield [`${kind}/${row.id}`, row[FIELDS[kind as RowKind]] ?? null];
    }
    for (const { id } of this.files) yield [`photo/${id}`, id];
    for (const [id, { remark, checkPersonName, isFinish }] of this.routines) {
      yield [`record/${id}`, remark ?? null];
      yield [`people/${id}`, checkPersonName ?? null];
      // Tells three states apart: the record is open, only the record is finished, or the plan is
      // finished too. `verify` objects to the middle one after a successful sync.
      yield [`end/${id}`, !isFinish ? null : this.isFinished(id) ? `${id} is finished` : `the record of ${id} is finished`];
    }
    for (const { id, status } of this.reviewable) yield [`verdict/${id}`, `status ${status}`];
    yield ['place/', this.projects[0].extend?.latitudeAndLongitude ?? null];
  }
}

/**
 * Returning `never` lets `planOf(id) ?? notFound()` have the type of a plan.
 */
function notFound(): never {
  throw new HttpErrorResponse({ status: 404 });
}
