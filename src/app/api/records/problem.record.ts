import type { Labels } from './code-table';

/** A problem found in a check, or the one behind an enforcement document. */
export interface ProblemRecord {
  /** Made on the device. For the problem behind a document it is the document's id. */
  id: string;
  /** The check in which it was registered: the plan's id. */
  bid: string;
  problemLocation?: string | null;
  responsibilityUnit?: string;
  /** Days, counted from `creationTime`. */
  rectificationTimeLimit?: number | string | null;
  /** The inspector's own words. */
  description?: string | null;
  /** File group of the photos. */
  groupId?: string;
  /** Place on the project's operation picture. */
  lat?: number | null;
  lng?: number | null;
  /** What was chosen from the library; of a document problem only the part before the first "+" is shown. */
  problemDescription?: string;
  ProblemSources?: number;
  /** Class of the problem: 行为监督, 实体监督 or 其它监督. */
  tags?: string | null;
  problems?: ProblemItem[] | null;
  status: ProblemStatus;
  engineeringId?: string;

  /** From here on given by the server. */
  sourceType?: ProblemSourceType;
  creationTime?: string;
  planType?: number;

  /** The decision of a review. */
  logs?: ProblemLogRecord[];
  /** Only on this device: number of the document behind the problem. */
  code?: string | null;
  /** Only on this device: the status that follows from decisions and deadlines. */
  compareValue?: ProblemStatus;
}

/** A chosen item of the problem library. */
export interface ProblemItem {
  bid: string;
  /** Ends in "QT" for an item that the inspector added; empty for a free text. */
  problemId: string;
  problemDescription: string;
  problemType: string;
}

/** One step in the history of a problem. */
export interface ProblemLogRecord {
  id?: string;
  bid?: string;
  /** Of a decision made here a problem status, of the server's history a code of `PROBLEM_LOG_STATUS_LABELS`. */
  status: number;
  remark?: string | null;
  problemRecoredId?: string;
  groupId?: string;
  creationTime?: string;
  creatorUserName?: string;
}

export const ProblemStatus = {
  ToRectify: 1,
  ToAccept: 2,
  Closed: 4,
  /** Worked out on the device, never stored as a status. */
  Overdue: 8,
} as const;
export type ProblemStatus = (typeof ProblemStatus)[keyof typeof ProblemStatus];

export const ProblemSourceType = { Check: 1, Document: 2 } as const;
export type ProblemSourceType = (typeof ProblemSourceType)[keyof typeof ProblemSourceType];

export const PROBLEM_LOG_STATUS_LABELS: Labels = { 1: '创建问题', 2: '提交整改', 4: '确认整改', 8: '退回整改', 16: '关闭问题' };

/** Who must rectify. These are not the codes of `OrgType`. */
export const RESPONSIBILITY_UNIT_LABELS: Labels = { '1': '施工单位', '2': '监理单位', '4': '建设单位' };

/** The relation between a decided problem and the review that decided it. */
export interface ProblemRecordShipRecord {
  id: string;
  /** The review plan. */
  bid: string;
  problemRecordId: string;
  bizType: number;
}

/** The decision on the problem behind a document. */
export interface DocumentDecisionRecord {
  id: string;
  status: ProblemStatus;
  description?: string;
}
