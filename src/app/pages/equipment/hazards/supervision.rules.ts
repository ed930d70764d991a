/*
 * Holds the answers, labels and rules that the supervision pages share. Whatever is not a filing
 * is treated as an acceptance. conclusion1 carries the first stage and conclusion2 the decision;
 * the label shown, whether the decision may change and the completion day of a filing follow from
 * them. None of the functions changes the record it is given.
 */
import type { Labels } from '@api/records/code-table';
import {
  RiskApprovalStatus,
  type RiskConstructionRecord,
  RiskProcedureConclusion,
  RiskSuperviseDecision,
  type RiskSuperviseRecord,
  RiskSuperviseType,
} from '@api/records/equipment.record';
import type { UserProfile } from '@api/records/user.record';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { sameId } from '@core/values/same-id';
import type { Choice } from '@shared/pickers';

/**
 * null stands for no user; the supervisor fields then become empty text.
 */
type Supervisor = Pick<UserProfile, 'id' | 'name'> | null;

/** The answers that the forms offer. */
export const ANSWERS = {
  approval: [
    { value: RiskApprovalStatus.Done, label: '已完成' },
    { value: RiskApprovalStatus.NotDone, label: '未完成' },
  ],
  procedure: [
    { value: RiskProcedureConclusion.Met, label: '符合' },
    { value: RiskProcedureConclusion.NotMet, label: '不符合' },
  ],
  filing: [
    { value: RiskSuperviseDecision.For, label: '同意' },
    { value: RiskSuperviseDecision.Against, label: '不同意' },
  ],
  acceptance: [
    { value: RiskSuperviseDecision.For, label: '合法' },
    { value: RiskSuperviseDecision.Against, label: '不合法' },
  ],
} satisfies Record<string, Choice[]>;

const FILING_RESULTS: Labels = { [RiskSuperviseDecision.For]: '同意备案', [RiskSuperviseDecision.Against]: '不同意备案' };
const ACCEPTANCE_RESULTS: Labels = { [RiskSuperviseDecision.For]: '验收程序合法', [RiskSuperviseDecision.Against]: '验收程序不合法' };
const PROCEDURE_RESULTS: Labels = { [RiskProcedureConclusion.Met]: '程序符合要求', [RiskProcedureConclusion.NotMet]: '程序不符合要求' };

/**
 * Compared by sameId because codes may come as text: a type of '1' is a filing just as 1 is.
 */
export function isFiling({ type }: Pick<RiskSuperviseRecord, 'type'>): boolean {
  return sameId(type, RiskSuperviseType.Filing);
}

export function isDecided({ conclusion2 }: RiskSuperviseRecord): boolean {
  // 0 means undecided, as null does. The text '0' is truthy, so it takes the second test to catch
  // it.
  return !!conclusion2 && !sameId(conclusion2, 0);
}

/** A decision can be changed until it has been sent. */
export function isOpenToDecide(record: RiskSuperviseRecord): boolean {
  // With conclusion2 1, the record is closed without canEdit and open with it.
  return !isDecided(record) || !!record.canEdit;
}

/** The decision; before there is one, the conclusion of the first stage. */
export function resultLabel(record: RiskSuperviseRecord): string {
  // conclusion2 0 with conclusion1 1 gives 程序符合要求. With neither set, the label is empty.
  if (!isDecided(record)) return PROCEDURE_RESULTS[record.conclusion1 ?? ''] ?? '';
  // An unlisted code such as 3 counts as decided, so it gives an empty label and not the
  // conclusion of the first stage.
  return (isFiling(record) ? FILING_RESULTS : ACCEPTANCE_RESULTS)[record.conclusion2!] ?? '';
}

/** How a sheet reads an answer: whatever is not the first one, none too, counts as the second. */
export function answerLabel([first, second]: Choice[], code: number | null | undefined): string {
  // Relies on the order of each pair in ANSWERS: with the two swapped, a null code would read as
  // the favourable answer.
  return (sameId(code, first.value) ? first : second).label;
}

/** A filing is complete on the day on which it is granted. An acceptance keeps the day that was entered. */
export function withCompletionTime(record: RiskSuperviseRecord): RiskSuperviseRecord {
  if (!isFiling(record)) return record;
  // Clears the day of an earlier grant: a filing complete on 2026-05-02 whose conclusion2 becomes
  // 2 ends with null.
  if (sameId(record.conclusion2, RiskSuperviseDecision.Against)) return { ...record, recordCompletionTime: null };
  const isGranted = sameId(record.conclusion2, RiskSuperviseDecision.For);
  // Without a decision, or with a grant that has no superviseDate2, the record keeps the day it
  // has.
  return isGranted && record.superviseDate2 ? { ...record, recordCompletionTime: record.superviseDate2 } : record;
}

/**
 * An id of 7 is stored as '7'. The fallback inside String keeps the word "undefined" out of the
 * record when there is no user.
 */
export function deciderFields(user: Supervisor): Pick<RiskSuperviseRecord, 'supervisorName2' | 'supervisorId2'> {
  return { supervisorName2: user?.name ?? '', supervisorId2: String(user?.id ?? '') };
}

/** What the user begins today about a hazardous work. */
export function newSupervision(type: RiskSuperviseType, work: RiskConstructionRecord, user: Supervisor): RiskSuperviseRecord {
  const today = dayText(new Date());
  const head = { type, id: CoreService.uuid(), engineeringId: work.engineeringId };
  const about = { riskRelationId: work.id, categoryId: work.categoryId };
  // An acceptance gets no first-stage fields at all, not even null, and a filing gets no decision
  // fields. The user becomes supervisor 2 here and supervisor 1 below.
  if (!isFiling(head)) {
    const decision = { conclusion2: null, supervisionOpinion: null, ...deciderFields(user), superviseDate2: null };
    return { ...head, ...about, recordCompletionTime: today, ...decision, new: true };
  }
  return {
    ...head,
    projectSubmissionTime: null,
    constructionApprovalStatus: null,
    supervisorApprovalStatus: null,
    expertReviewStatus: null,
    conclusion1: null,
    supervisorId1: String(user?.id ?? ''),
    supervisorName1: user?.name ?? '',
    superviseDate1: today,
    ...about,
    new: true,
  };
}
