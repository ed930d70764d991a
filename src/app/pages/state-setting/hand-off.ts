import { contentUrl } from '@api/file-address';
import type { Labels } from '@api/records/code-table';
import {
  ENG_STATE_SET_STATUS_LABELS,
  type EngStateRecord,
  EngStateSetStatus,
  EngStateTaskStatus,
  type WorkflowFlowModule,
} from '@api/records/eng-state.record';
import type { FileRecord } from '@api/records/file.record';
import type { ProjectRecord } from '@api/records/project.record';
import { dayText } from '@core/values/day-text';
import { sameId } from '@core/values/same-id';
import { type HandOff, flowTitle } from '@shared/tasks';

type Attachment = Pick<FileRecord, 'uniqueId' | 'name'>;

const ALL_DONE: Labels = { 1: '是', 0: '否' };
const CHARACTER_REFERENCES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

export const isOpen = ({ status }: EngStateRecord): boolean =>
  sameId(status, EngStateTaskStatus.Open) || sameId(status, EngStateTaskStatus.Returned);

export const isFinished = ({ status }: EngStateRecord): boolean =>
  sameId(status, EngStateTaskStatus.Approved) || sameId(status, EngStateTaskStatus.HandedOver);

/** The whole task, as it goes to its approver. */
export function handedOver(task: EngStateRecord, attachments: readonly Attachment[], handOff: HandOff): EngStateRecord {
  const flowModule: WorkflowFlowModule = {
    flowTitle: flowTitle('状态设置', task.engineeringName),
    flName: task.engineeringName,
    FlStatusName: stateName(task),
    flSubmitInfo: (task.material ?? []).map(({ materialDes }) => materialDes).join(','),
    flSGCompleteDate: task.constructFinishTime && dayText(task.constructFinishTime),
    flIsComplete: ALL_DONE[task.isAllDone ?? ''],
    flRemarks: task.scope,
    flDepartment: task.deptName,
    flDate: task.settingDate && dayText(task.settingDate),
    ...handOff,
    flStatus: task.status,
    fileHtml: attachments.map(link).join('<br>'),
  };
  return { ...task, postWorkFlow: 1, flowModule, status: EngStateTaskStatus.HandedOver };
}

/** What gives the engineering the state of its task; nothing for a task without a state. */
export function engineeringUpdate({ engineeringId: id, setStatus }: EngStateRecord): Partial<ProjectRecord> | undefined {
  const status = Number(setStatus) as EngStateSetStatus;
  return status in ENG_STATE_SET_STATUS_LABELS ? { id, status, extend: { id, status } } : undefined;
}

function stateName({ setStatus, remark }: EngStateRecord): string | undefined {
  const name = ENG_STATE_SET_STATUS_LABELS[Number(setStatus)];
  return sameId(setStatus, EngStateSetStatus.Other) ? `${name}-${remark ?? ''}` : name;
}

/** The approver's system shows this as HTML: neither the name nor the id may break out of its place. */
function link({ uniqueId, name }: Attachment): string {
  // A whole address, also where the app comes from the server itself and names it by none.
  const address = new URL(contentUrl(uniqueId), location.href).href.replaceAll("'", '%27');
  const text = (name ?? '').replace(/[&<>"']/g, (character) => CHARACTER_REFERENCES[character]);
  return `<a download href='${address}'>${text}</a>`;
}
