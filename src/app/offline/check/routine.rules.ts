import dayjs from 'dayjs';
import type { Code } from '@api/records/code-table';
import type { LibraryCategoryRecord } from '@api/records/library.record';
import type { PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { ProjectExtend } from '@api/records/project.record';
import {
  type CheckItemInputRecord,
  type CheckItemType,
  type ParticipantFields,
  RESULT_REPLIES,
  type RoutineBasics,
  type RoutineRecord,
  type ServerRoutineRecord,
  type SupervisorTypeRecord,
} from '@api/records/routine.record';
import { dayText } from '@core/values/day-text';
import { sameId } from '@core/values/same-id';

/** A routine that was only created with its plan has an id and the inspectors, but no plan id. */
export function isRoutineOf(planId: string): (routine: Partial<RoutineBasics>) => boolean {
  return (routine) => sameId(routine.planId, planId) || sameId(routine.id, planId);
}

export function isFilledIn(routine: ServerRoutineRecord | null | undefined): routine is ServerRoutineRecord & { checkTime: string } {
  return !!dayText(routine?.checkTime);
}

/** The chosen day with the time of day of the choice. */
export function checkTime(day: string | Date = new Date(), now = new Date()): string {
  const [hour, minute, second] = [now.getHours(), now.getMinutes(), now.getSeconds()];
  return dayjs(day).hour(hour).minute(minute).second(second).format();
}

/** The people of a record, with an empty text for whatever it lacks. */
export function participantsOf(record: Partial<ParticipantFields> | null | undefined): ParticipantFields {
  return {
    checkPersonName: record?.checkPersonName ?? '',
    checkPersonId: record?.checkPersonId ?? '',
    supervisionGroupId: record?.supervisionGroupId ?? '',
    supervisionGroupName: record?.supervisionGroupName ?? '',
  };
}

/** What the record of a check or a review that has yet to be made begins with. */
export function newBasics(plan: PlanRecord, server?: ServerRoutineRecord | null, engineering?: ProjectExtend | null): RoutineBasics {
  return {
    planId: plan.id,
    projectId: plan.projectId,
    engineeringId: plan.engineeringId,
    graphicProgress: engineering?.progressType,
    ...participantsOf(server?.checkPersonId ? server : plan.routine),
    isFinish: false,
    checkTime: checkTime(),
  };
}

/** The record of a check that has yet to be made. */
export function newRoutine(plan: PlanRecord, server?: ServerRoutineRecord | null, engineering?: ProjectExtend | null): RoutineRecord {
  return {
    ...newBasics(plan, server, engineering),
    supervisorTypes: [],
    checkItemInputs: [],
    personnalRandomChecks: [],
    resultReplyMode: RESULT_REPLIES[2],
  };
}

/** What a check and a review go on with where the server has a filled-in record. */
export function editableBasics(server: ServerRoutineRecord & { checkTime: string }, plan: PlanRecord): RoutineBasics {
  return {
    planId: server.planId ?? plan.id,
    projectId: server.projectId || plan.projectId,
    engineeringId: server.engineeringId ?? plan.engineeringId,
    graphicProgress: server.graphicProgress,
    ...participantsOf(server),
    checkTime: server.checkTime,
    remark: server.remark,
    isFinish: false,
  };
}

/** The record of a check to go on with where the server has a filled-in one. */
export function editableRoutine(server: ServerRoutineRecord & { checkTime: string }, plan: PlanRecord): RoutineRecord {
  return {
    ...editableBasics(server, plan),
    supervisorTypes: server.supervisorTypes ?? [],
    checkItemInputs: server.checkItemInputs ?? [],
    personnalRandomChecks: ownedBy(plan.id, server.personnalRandomChecks),
    thisCorrection: server.thisCorrection,
    materialSource: server.materialSource,
    checkItemStandard: server.checkItemStandard,
    resultReplyMode: server.resultReplyMode,
    isOpinion: server.isOpinion,
    requirement: server.requirement,
  };
}

/** Lists and sheets sort problems by the class of their first item. An old problem may lack that, or have no items. */
export function classed(problem: ProblemRecord): ProblemRecord {
  return { ...problem, tags: problem.problems?.[0]?.problemType || problem.tags || '其它' };
}

/** Everything that belongs to a check names its plan. */
export function ownedBy<T extends { supervisionId: string }>(planId: string, rows: readonly T[] | null | undefined): T[] {
  return (rows ?? []).map((row) => ({ ...row, supervisionId: planId }));
}

export interface SpecialCheckChoice {
  /** Chosen entries of the dictionary. */
  data: readonly { key: Code }[];
  /** 其他专项检查: counts only while it is ticked. */
  other: { checked: boolean; extendContent: string; extendValue: string };
}

/** The special checks of a record, as chosen. The one that the inspector describes has the type 0 and stands last. */
export function supervisorTypes({ data, other }: SpecialCheckChoice, planId: string): SupervisorTypeRecord[] {
  const chosen: SupervisorTypeRecord[] = data.map(({ key }) => ({ type: key, supervisionId: planId }));
  if (other.checked) chosen.push({ type: 0, supervisionId: planId, extendContent: other.extendContent, extendValue: other.extendValue });
  return chosen;
}

/** A check item that the inspector typed has its category's id followed by these letters. */
const FREE_ENTRY = 'QT';

export const isFreeEntry = (checkItemId: string | null): boolean => !!checkItemId?.includes(FREE_ENTRY);
export const freeEntryId = (categoryId: string): string => categoryId + FREE_ENTRY;

/** Puts the chosen items of one kind behind those of the other kind. */
export function withCheckItems(
  items: readonly CheckItemInputRecord[],
  type: CheckItemType,
  chosen: readonly { id: string; name: string }[],
  planId: string,
): CheckItemInputRecord[] {
  return [
    ...items.filter((item) => item.type !== type),
    ...chosen.map(({ id, name }) => ({
      extend: isFreeEntry(id) ? name : null,
      supervisionId: planId,
      type,
      checkItemId: id,
      checkItemName: isFreeEntry(id) ? null : name,
    })),
  ];
}

/** The item's name, or what the inspector typed, behind its category's name. */
export function checkItemLabel(
  { checkItemId, checkItemName, extend }: CheckItemInputRecord,
  categories: readonly Pick<LibraryCategoryRecord, 'id' | 'name'>[],
): string {
  const category = categories.find(({ id }) => checkItemId?.startsWith(id));
  return (category?.name ? `${category.name}>` : '') + (checkItemName || extend || '');
}
