/*
 * Carries problems through review, from rectification to acceptance and closing. Issued documents
 * take part as problems too: they are converted on each read, and their status is kept in a table
 * of its own. Both patch routes lead to one function, which drops repeated decisions, logs a step
 * and then saves the new status. Ties between reviews and problems are kept as separate rows,
 * which the plan routes also create and read.
 */
import { randomUUID } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import type { PlanRecord } from '@api/records/plan.record';
import {
  type DocumentDecisionRecord,
  type ProblemLogRecord,
  type ProblemRecord,
  type ProblemRecordShipRecord,
  ProblemSourceType,
  ProblemStatus,
} from '@api/records/problem.record';
import type { KeptDocument } from '../data/plans';
import { Step, tie } from '../data/reviews';
import type { StationData } from '../data/station-data';
import type { StationContext } from '../station-context';
import { instant } from '../support/dates';
import { filters } from '../support/query';

/** What reviews ask about problems, and what they decide. */
export function reviewRoutes(server: FastifyInstance, { data, currentUser }: StationContext): void {
  const { problems, documents, documentStatuses, problemShips, problemSteps } = data;
  // Built anew on each call, so that a decision saved a moment ago already shows in a document's
  // status.
  const everyProblem = () => [...documents.rows.map(problemBehind), ...problems.rows];
  const problemOf = (id: string | undefined) => everyProblem().find((problem) => problem.id === id);
  const stepsOf = (id: string) => problemSteps.filter(({ problemRecoredId }) => problemRecoredId === id);

  server.get('/Business/Problem/ProblemRecoredClose', (request) => {
    const { EngineeringId, EndTime, Bid } = filters(request);
    // Bid is the id of a review, not of the check that found the problem, so it is looked up among
    // the ties. The end time itself is still included.
    return everyProblem().filter(
      (problem) =>
        (!EngineeringId || problem.engineeringId === EngineeringId) &&
        (!EndTime || Date.parse(problem.creationTime!) <= Date.parse(EndTime)) &&
        (!Bid || isTied(data, problem, Bid)),
    );
  });

  server.get('/Business/Problem/ProblemRecoredsLogs', (request) => {
    const problem = problemOf(filters(request)['problemRecoredId']);
    // The first log entry is not stored but derived from the problem, so even a problem without
    // any decision has a history of one step.
    return problem ? [registration(problem), ...stepsOf(problem.id)] : [];
  });

  server.patch<{ Body: ProblemRecord[] }>('/Business/Problem/PatchProblemRecoreds', (request) => {
    // Only the first log of each problem is used. The problem's status and the signed-in user's
    // name come after it and override what the log says.
    for (const { id, status, logs } of request.body) decide(id, { ...logs?.[0], status, creatorUserName: currentUser(request).name });
    return true;
  });

  server.patch<{ Body: DocumentDecisionRecord[] }>('/Business/Problem/PatchProblemDocumentRecoreds', (request) => {
    for (const { id, status, description } of request.body) {
      // No step id is passed on here, so repetition is recognised by status and remark.
      decide(id, { status, remark: description, groupId: id, creatorUserName: currentUser(request).name });
    }
    return true;
  });

  server.patch<{ Body: ProblemRecordShipRecord[] }>('/Business/Problem/PatchProblemRecoredsShips', ({ body }) => {
    for (const ship of body) problemShips.save(ship);
    return true;
  });

  function problemBehind({ id, bid, engineeringId, problemDescription, rectificationTerm, creationTime }: KeptDocument): ProblemRecord {
    // A document nobody has decided on has no status row and counts as still to be rectified.
    return {
      id,
      bid,
      engineeringId,
      problemDescription,
      rectificationTimeLimit: rectificationTerm,
      creationTime,
      sourceType: ProblemSourceType.Document,
      status: documentStatuses.get(id)?.status ?? ProblemStatus.ToRectify,
    };
  }

  function registration({ id, bid, creationTime, description, groupId }: ProblemRecord): ProblemLogRecord {
    // The check may name several people separated by commas; "A,B" gives A.
    const creatorUserName = data.routines.get(bid)?.checkPersonName?.split(',')[0];
    return { bid, problemRecoredId: id, status: Step.Registered, creationTime, creatorUserName, remark: description, groupId };
  }

  /** @param decision bears the problem's new status */
  function decide(id: string, decision: ProblemLogRecord): void {
    const problem = problemOf(id);
    // Unknown problems and repeated decisions are passed over without an error, so a device may
    // send the same batch again and the log does not grow.
    if (!problem || isRepeated(problem, decision)) return;
    const status = decision.status as ProblemStatus;
    // An id sent with the decision replaces the random one, which is how a repetition is found
    // later. The decision's problem status is replaced by a step number, worked out from the
    // problem's old status and therefore before the new one is saved.
    const step = { id: randomUUID(), ...decision, problemRecoredId: id, status: stepTo(status, problem), creationTime: instant() };
    problemSteps.save(step);
    // A document's status must go to its own table, because the problem made from it is not a
    // stored row.
    (documents.get(id) ? documentStatuses : problems).save({ id, status });
  }

  /** The decision on a document has no id of its own, and is known again by what it says. */
  function isRepeated(problem: ProblemRecord, { id, status, remark }: ProblemLogRecord): boolean {
    const changesNothing = status === problem.status;
    // Closing a closed problem again is a repetition, even under a new step id.
    if (changesNothing && status === ProblemStatus.Closed) return true;
    if (id) return !!problemSteps.get(id);
    const last = stepsOf(problem.id).at(-1);
    // Without an id only the latest step counts: returning a document again with the same remark
    // is dropped, but with a new remark it is logged although the status stays the same.
    return changesNothing && !!last && last.remark === remark;
  }
}

export function isTied({ problemShips }: StationData, problem: ProblemRecord, review: string): boolean {
  return problemShips.rows.some(({ bid, problemRecordId }) => bid === review && problemRecordId === problem.id);
}

/** A new review takes on what the checks of its engineering have found and nobody has closed yet. */
export function tieOpenProblems({ problems, problemShips }: StationData, review: PlanRecord): void {
  // Only stored problems are looked at; documents that appear as problems elsewhere are not tied
  // here.
  const open = problems.filter(({ engineeringId, status }) => engineeringId === review.engineeringId && status !== ProblemStatus.Closed);
  for (const { id } of open) problemShips.save(tie(review.id, id));
}

function stepTo(status: ProblemStatus, from: ProblemRecord): number {
  if (status === ProblemStatus.ToRectify) return Step.Returned;
  if (status === ProblemStatus.ToAccept) return Step.Submitted;
  // Closing has two meanings: from ToAccept it confirms a submitted rectification, from any other
  // status it closes the problem directly.
  return from.status === ProblemStatus.ToAccept ? Step.Confirmed : Step.Closed;
}
