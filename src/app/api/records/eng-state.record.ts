import type { Code, Labels } from './code-table';

/** A task that changes the state of an engineering (状态设置). */
export interface EngStateRecord {
  /** Given by the server. */
  id: string;
  projectId: string;
  engineeringId: string;
  engineeringName?: string;
  status: EngStateTaskStatus;
  /** Which set of states the form shows; only this tells 正常在建 from 在建(正常在建) again. */
  statusType?: EngStateStatusType | null;
  setStatus?: EngStateSetStatus | 0 | null;
  /** Has a meaning only while under construction. */
  subStatus?: EngStateSubStatus | number | null;
  /** 是否全部完工: 1 or 0. */
  isAllDone?: number | null;
  /** Asked for when an engineering is terminated: which of its buildings. */
  scope?: string | null;
  reason?: string | null;
  remark?: string | null;
  constructFinishTime?: string | null;
  /** 形象进度, with the dictionary's label. */
  progressType?: Code | null;
  progressTypeDes?: string | null;
  deptId?: string | null;
  deptName?: string | null;
  settingDate?: string | null;
  creationTime?: string;
  creationName?: string;
  supervisoryName?: string;
  content?: EngStateContentItem[] | null;
  material?: EngStateMaterialItem[] | null;
  /** 1: hand over for approval. */
  postWorkFlow?: number;
  flowModule?: WorkflowFlowModule;
}

export interface EngStateContentItem {
  engStateSettingId: string;
  itemType: Code;
  itemDes: string;
}

export interface EngStateMaterialItem {
  engStateSettingId: string;
  materialType: Code;
  materialDes: string;
}

/** What the approval workflow is told. Which fields are there depends on the kind of task. */
export interface WorkflowFlowModule {
  flowTitle: string;
  flName?: string;
  FlStatusName?: string;
  flSubmitInfo?: string;
  flSGCompleteDate?: string | null;
  flIsComplete?: string;
  flRemarks?: string | null;
  flDepartment?: string | null;
  flDate?: string | null;
  /** Login name of the approver. */
  node2AppUser?: string;
  starAppUser?: string;
  flStatus?: number;
  /** Links to the attachments, as HTML. */
  fileHtml?: string;
}

export const EngStateTaskStatus = { Open: 1, Approved: 2, HandedOver: 4, Returned: 8 } as const;
export type EngStateTaskStatus = (typeof EngStateTaskStatus)[keyof typeof EngStateTaskStatus];

export const EngStateStatusType = { Construction: 1, Engineering: 2 } as const;
export type EngStateStatusType = (typeof EngStateStatusType)[keyof typeof EngStateStatusType];
export const ENG_STATE_STATUS_TYPE_LABELS: Labels = { 1: '在建状态', 2: '工程状态' };

export const EngStateSetStatus = { Terminated: 1, Suspended: 2, UnderConstruction: 4, Other: 8 } as const;
export type EngStateSetStatus = (typeof EngStateSetStatus)[keyof typeof EngStateSetStatus];
export const ENG_STATE_SET_STATUS_LABELS: Labels = { 1: '终止', 2: '中止', 4: '在建', 8: '其他' };

export type EngStateSubStatus = 1 | 2 | 4 | 8;
export const ENG_STATE_SUB_STATUS_LABELS: Labels = { 1: '正常在建', 2: '已完工未办理终止监督手续', 4: '未开工', 8: '其他工程' };
