import { Observable, concat, forkJoin, map, merge, of, switchMap, toArray } from 'rxjs';
import { PlanType } from '@api/records/plan.record';
import {
  type DocumentDecisionRecord,
  type ProblemLogRecord,
  type ProblemRecord,
  type ProblemRecordShipRecord,
  ProblemStatus,
} from '@api/records/problem.record';
import { CoreService } from '@core/core.service';
import type { LocalTable } from '@core/local/local-table';
import { IdSet, sameId } from '@core/values/same-id';
import type { ReviewPlanPackage } from './package/review-plan-package';
import { derivedStatus, isClosed, isDocumentProblem, rowOf } from './problem.rules';

/** What the two tables of decisions have in common. */
export type Decision = Pick<ProblemRecord, 'id' | 'status' | 'description' | 'logs'>;

/** What the reviewer adds to a decision. */
export interface Feedback {
  remark?: string | null;
  /** File group of the photos. */
  groupId?: string;
}

/**
 * What is decided on the problems of a review. A relation row without a decision does nothing, but a decision without its row
 * would close the problem for no review: the row comes first and goes last, as the phone may die in between.
 */
export class Decisions {
  constructor(
    private readonly local: ReviewPlanPackage,
    private readonly planId = local.planId,
  ) {}

  /** The problems of the review, each with the number of its document and the status that it has here. */
  list(): Observable<ProblemRecord[]> {
    const { businessPlanRoutine, documets } = this.local;
    return forkJoin([businessPlanRoutine.findAll(), documets.findAll(), this.all()]).pipe(
      map(([problems, documents, decisions]) => {
        const now = new Date();
        return problems.map((problem) => {
          const document = rowOf(documents, problem.id);
          const compareValue = derivedStatus(problem, rowOf(decisions, problem.id), now);
          return { ...problem, ...(document && { code: document.code }), compareValue };
        });
      }),
    );
  }

  on(problem: ProblemRecord): Observable<Decision | undefined> {
    return this.tableOf(problem).find(({ id }) => sameId(id, problem.id));
  }

  /** Sends a problem back, or closes it. */
  decide(problem: ProblemRecord, status: ProblemStatus, { remark, groupId }: Feedback): Observable<unknown> {
    const decision = isDocumentProblem(problem)
      ? documentDecision(problem, status, remark)
      : { ...decidedCopy(problem, status, { remark, groupId }), description: remark };
    // A row may be there already, where the device took it but not the decision.
    const tied = this.local.problemRecoredsShips.find(({ problemRecordId }) => sameId(problemRecordId, problem.id));
    return concat(tied.pipe(switchMap((row) => (row ? of(row) : this.tie([problem])))), this.tableOf(problem).addOrUpdate(decision));
  }

  /** A problem that the server has closed counts as open again: else the form would close it anew. */
  withdraw(problem: ProblemRecord): Observable<unknown> {
    const table = this.local.businessPlanRoutine;
    const reopen = table
      .find(({ id }) => sameId(id, problem.id))
      .pipe(
        switchMap((stored) => (stored && isClosed(stored) ? table.addOrUpdate({ ...stored, status: ProblemStatus.ToRectify }) : of(null))),
      );
    return concat(this.withdrawAll([problem]), reopen);
  }

  closeAll(problems: readonly ProblemRecord[]): Observable<unknown> {
    const close = (problem: ProblemRecord) => this.tableOf(problem).addOrUpdate(plainClose(problem));
    return concat(this.tie(problems), this.forUnclosed(problems, close));
  }

  /** One table after the other: where the device refuses the first, what is told as failed must not go on in the others. */
  withdrawAll(problems: readonly ProblemRecord[]): Observable<unknown> {
    if (!problems.length) return of(null);
    const { problemRecoredsShips, localDocument, localProblemRecored } = this.local;
    const ids = new IdSet(problems.map(({ id }) => id));
    return concat(
      localDocument.removeAll(({ id }) => ids.has(id)),
      localProblemRecored.removeAll(({ id }) => ids.has(id)),
      problemRecoredsShips.removeAll(({ problemRecordId }) => ids.has(problemRecordId)),
    );
  }

  /** What the server has closed in this review is closed here too. Nobody entered that, so it is no unsent work. */
  mirrorClosed(): Observable<unknown> {
    const mirror = (problem: ProblemRecord) => this.tableOf(problem).delayed.addOrUpdate(plainClose(problem));
    return this.local.businessPlanRoutine.findAll(isClosed).pipe(switchMap((closed) => this.forUnclosed(closed, mirror)));
  }

  /**
   * Drops the mirrored closes that the server doesn't hold any more: sent again, they would close what a colleague has reopened.
   * They are those without a relation row. Only by the problems that were closed here before is a mirrored close known as such, so it
   * must have gone before newer ones take their place.
   * @param present the review's problems as the server has them now; asked only where something is mirrored
   */
  forgetReopened(present: Observable<readonly ProblemRecord[]>): Observable<unknown> {
    const { businessPlanRoutine, problemRecoredsShips } = this.local;
    const forget = (problem: ProblemRecord) => this.tableOf(problem).enforced.delete(problem.id);
    return forkJoin([businessPlanRoutine.findAll(isClosed), this.all(), problemRecoredsShips.findAll()]).pipe(
      switchMap(([closed, decisions, ships]) => {
        const decidedHere = new IdSet(ships.map(({ problemRecordId }) => problemRecordId));
        const mirrored = closed.filter(({ id }) => isClosed(rowOf(decisions, id)) && !decidedHere.has(id));
        return mirrored.length ? present.pipe(map((now) => mirrored.filter(({ id }) => !isClosed(rowOf(now, id))))) : of([]);
      }),
      switchMap((reopened) => merge(...reopened.map(forget)).pipe(toArray())),
    );
  }

  /** The server's rows. It doesn't tell what was given with a close: that stays with the problem for as long as it is closed. */
  withFeedback(problems: readonly ProblemRecord[]): Observable<ProblemRecord[]> {
    const { businessPlanRoutine, localProblemRecored } = this.local;
    return forkJoin([localProblemRecored.findAll(isClosed), businessPlanRoutine.findAll()]).pipe(
      map((known) => known.flat().filter((row) => feedbackIn(row, row))),
      map((known) => problems.map((problem) => (isClosed(problem) ? { ...problem, logs: rowOf(known, problem.id)?.logs } : problem))),
    );
  }

  /** The review's problems as the server has them now. Closes that it doesn't hold any more are dropped here. */
  tiedNow(): Observable<ProblemRecord[]> {
    const asked = this.local.businessPlanRoutine.askTied();
    return asked.pipe(switchMap((tied) => this.forgetReopened(of(tied)).pipe(map(() => tied))));
  }

  /** Reports the rectification of a problem. That is no verdict of the review, and ties nothing to it. */
  submit(problem: ProblemRecord, status: ProblemStatus, feedback: Feedback): Observable<unknown> {
    const copy = isDocumentProblem(problem) ? CoreService.copy(problem) : decidedCopy(problem, status, feedback);
    const submission = { ...copy, status, compareValue: status, description: feedback.remark };
    return this.tableOf(problem).addOrUpdate(submission);
  }

  withdrawSubmission(problem: ProblemRecord): Observable<unknown> {
    return this.tableOf(problem).delete(problem.id);
  }

  private all(): Observable<Decision[]> {
    const { localProblemRecored, localDocument } = this.local;
    return forkJoin([localProblemRecored.findAll(), localDocument.findAll()]).pipe(map((tables) => tables.flat()));
  }

  private tableOf(problem: ProblemRecord): LocalTable<Decision> {
    const { localDocument, localProblemRecored } = this.local;
    return (isDocumentProblem(problem) ? localDocument : localProblemRecored) as LocalTable;
  }

  /** A close that was made here already keeps its remark and its photos. */
  private forUnclosed(problems: readonly ProblemRecord[], close: (problem: ProblemRecord) => Observable<unknown>): Observable<unknown> {
    return this.all().pipe(switchMap((decisions) => merge(...problems.filter(({ id }) => !isClosed(rowOf(decisions, id))).map(close))));
  }

  private tie(problems: readonly ProblemRecord[]): Observable<unknown> {
    const ship = ({ id }: ProblemRecord): ProblemRecordShipRecord => ({
      id: CoreService.uuid(),
      bid: this.planId,
      problemRecordId: id,
      bizType: PlanType.Review,
    });
    return this.local.problemRecoredsShips.append(problems.map(ship));
  }
}

/**
 * What the reviewer has given with a decision, or where it is to go. The photos lie in the group that its log names; those for a
 * document under its id, whatever is decided. A close without feedback has no group: its words are those of the check.
 */
export function feedbackOn(problem: ProblemRecord, decision?: Decision): Feedback {
  if (isDocumentProblem(problem)) return { groupId: problem.id, remark: decision?.description };
  if (!decision) return { groupId: `problem-recored-log-${problem.id}-${CoreService.uuid()}` };
  return feedbackIn(problem, decision) ?? feedbackIn(problem, problem) ?? { remark: decision.description };
}

/** A plain close names the photos of the check. */
function feedbackIn({ groupId }: ProblemRecord, { logs }: Decision): ProblemLogRecord | undefined {
  return logs?.find((log) => log.groupId !== groupId);
}

/** A close without feedback: the problem's own words and photos stand for it. */
function plainClose(problem: ProblemRecord): Decision {
  const { description: remark, groupId } = problem;
  return isDocumentProblem(problem)
    ? documentDecision(problem, ProblemStatus.Closed)
    : decidedCopy(problem, ProblemStatus.Closed, { remark, groupId });
}

function documentDecision({ id }: ProblemRecord, status: ProblemStatus, remark?: string | null): DocumentDecisionRecord {
  return remark ? { id, status, description: remark } : { id, status };
}

function decidedCopy(problem: ProblemRecord, status: ProblemStatus, { remark, groupId }: Feedback): ProblemRecord {
  const log = { id: CoreService.uuid(), bid: problem.bid, status, remark, problemRecoredId: problem.id, groupId };
  return { ...CoreService.copy(problem), status, logs: [log] };
}
