import { Pipe, PipeTransform } from '@angular/core';
import type { SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import type { EngStateRecord } from '@api/records/eng-state.record';
import { PLAN_TYPE_LABELS, PlanType } from '@api/records/plan.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { newestFirst } from './done-pages';

/** The type of a plan or supervision record in words. */
@Pipe({ name: 'superviseType' })
export class SuperviseTypePipe implements PipeTransform {
  transform(type: unknown): string | undefined {
    return typeof type === 'number' ? PLAN_TYPE_LABELS[type] : undefined;
  }
}

/** A disclosure among the supervision records. It keeps its own fields: its sheet is drawn from the row. */
export function disclosureRow(task: SupervisionDisclosureRecord): SupervisionRecordRow {
  return {
    ...task,
    type: PlanType.Disclosure,
    supervisionGroupName: task.supervisorGroupName,
    checkPersonName: task.supervisorName,
    checkTime: task.supervisionDate,
  };
}

/** The same for a state setting. */
export function engStateRow(task: EngStateRecord): SupervisionRecordRow {
  return {
    ...task,
    type: PlanType.StateSetting,
    supervisionGroupName: task.supervisoryName,
    checkPersonName: task.creationName,
    checkTime: task.settingDate,
  };
}

/** The latest record first, and last those whose time can't be read. A bare day begins at local midnight. */
export const latestRecordFirst = newestFirst<SupervisionRecordRow>(({ checkTime }) => checkTime);
