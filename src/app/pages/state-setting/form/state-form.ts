/*
 * Translates a state setting between the server's record and what the form edits, and judges
 * whether the form may be sent. formOf fills in defaults for what a task lacks, and recordOf
 * builds the full record from the form, taking only the ids from the task. The state number is
 * converted in form-state in both directions.
 */
import type { Code } from '@api/records/code-table';
import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import { type EngStateRecord, EngStateStatusType, EngStateTaskStatus } from '@api/records/eng-state.record';
import { dayText } from '@core/values/day-text';
import type { PickEntry } from '@shared/pickers';
import { type Department, progressOf } from '@shared/tasks';
import { FormState, formStateOf, statusFields } from './form-state';

/** What the form of a state setting holds. */
export interface StateForm extends Pick<
  EngStateRecord,
  'statusType' | 'scope' | 'reason' | 'remark' | 'constructFinishTime' | 'settingDate' | 'creationTime'
> {
  /** See `FormState`. */
  setStatus: number;
  /** 工程内容 */
  selgxContent: PickEntry[];
  /** 提交材料登记 */
  selContent: PickEntry[];
  /** 形象进度 */
  selMain?: DataDictionaryRecord;
  /** 是否全部完工: 1 or 0. */
  ifdo: number;
  /**
   * Absent while the task has no department, which keeps the form incomplete.
   */
  dept?: Department;
}

/** What shows until the task has come. */
export function blankForm(): StateForm {
  // Never passes isComplete, as both lists are empty and no department is set.
  return { statusType: EngStateStatusType.Construction, setStatus: FormState.Normal, selgxContent: [], selContent: [], ifdo: 1 };
}

export function formOf(task: EngStateRecord, progress: readonly DataDictionaryRecord[]): StateForm {
  const { statusType, scope, reason, remark, creationTime } = task;
  // Stands in for either date when the task has none.
  const today = dayText(new Date());
  // Only a missing isAllDone counts as done; a stored 0 stays 0. The department is taken from the
  // task itself, not looked up among the teams, so one that no longer exists there is kept.
  return {
    statusType,
    scope,
    reason,
    remark,
    creationTime,
    setStatus: formStateOf(task),
    selgxContent: (task.content ?? []).map(({ itemType, itemDes }) => ({ key: itemType, value: itemDes })),
    selContent: (task.material ?? []).map(({ materialType, materialDes }) => ({ key: materialType, value: materialDes })),
    selMain: progressOf(progress, task.progressType),
    ifdo: Number(task.isAllDone ?? 1),
    constructFinishTime: dayText(task.constructFinishTime) || today,
    settingDate: dayText(task.settingDate) || today,
    dept: task.deptId ? { id: task.deptId, name: task.deptName ?? '' } : undefined,
  };
}

/** Neither a kind nor a state is asked for. */
export function isComplete({ selgxContent, selContent, dept, selMain, setStatus }: StateForm): boolean {
  // A terminated engineering needs no progress; in every other state it is required. The scope
  // isn't looked at here, so the caller has to check it.
  return !!selgxContent.length && !!selContent.length && !!dept?.id && (setStatus === FormState.Terminated || !!selMain);
}

/** Every field is sent, whether or not its row shows. */
export function recordOf(form: StateForm, { id, projectId, engineeringId }: EngStateRecord): EngStateRecord {
  const { dept, selMain, statusType } = form;
  // The state number is split again: -8 under the engineering kind gives setStatus 8 and subStatus
  // null. With no progress chosen progressType stays undefined rather than NaN; the key '16'
  // becomes 16. Each material and content entry gets the task's id, and a missing text becomes ''.
  // The status is set to open whatever the task had.
  return {
    id,
    projectId,
    engineeringId,
    deptId: dept?.id,
    deptName: dept?.name,
    settingDate: form.settingDate,
    status: EngStateTaskStatus.Open,
    scope: form.scope,
    isAllDone: form.ifdo,
    reason: form.reason,
    constructFinishTime: form.constructFinishTime,
    progressType: selMain && Number(selMain.key),
    progressTypeDes: selMain?.value,
    ...statusFields(statusType, form.setStatus),
    statusType,
    creationTime: form.creationTime,
    remark: form.remark,
    material: form.selContent.map(({ key, value }) => ({ engStateSettingId: id, materialType: key as Code, materialDes: value ?? '' })),
    content: form.selgxContent.map(({ key, value }) => ({ engStateSettingId: id, itemType: key as Code, itemDes: value ?? '' })),
  };
}
