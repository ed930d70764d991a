import type { Code, Labels } from './code-table';
import type { ProblemRecord } from './problem.record';

/** The people of a check: parallel lists of ids and names, and their teams, each once; all joined by ",". */
export interface ParticipantFields {
  /** Account numbers. */
  checkPersonId: string;
  checkPersonName: string;
  supervisionGroupId: string;
  supervisionGroupName: string;
}

/** Who was on which engineering on which day. Every plan has exactly one record. */
export interface RoutineBasics extends ParticipantFields {
  /** Only on a record that came from the server: the plan's id. */
  id?: string;
  planId: string;
  projectId: string;
  engineeringId: string;
  /** 形象进度 */
  graphicProgress?: Code | null;
  isFinish: boolean;
  /** Local time with the device's offset from UTC. */
  checkTime: string;
  remark?: string | null;
}

/** What the inspectors found in a check. */
export interface RoutineRecord extends RoutineBasics {
  supervisorTypes: SupervisorTypeRecord[];
  checkItemInputs: CheckItemInputRecord[];
  personnalRandomChecks: PersonCheckRecord[];
  /** The text of one of the `RESULT_REPLIES`, not its key. */
  resultReplyMode?: string | null;
  /** 有关要求 */
  requirement?: string | null;
  thisCorrection?: SelfCorrectionStatus | null;
  materialSource?: MaterialSourceStatus | null;
  checkItemStandard?: CheckItemStandardResult | null;
  isOpinion?: OpinionLetterFlag | null;
}

/** What the inspectors concluded in a review. */
export interface ReviewRoutineRecord extends RoutineBasics {
  status?: ReviewConclusion | null;
}

/** Either as the server holds it. Until the first upload only the participants are there. */
export interface ServerRoutineRecord extends Partial<RoutineRecord>, Partial<ReviewRoutineRecord> {
  creationTime?: string | null;
  problemRecoreds?: ProblemRecord[] | null;
}

/** A special check, or with type 0 the one that the inspector describes. */
export interface SupervisorTypeRecord {
  type: Code;
  supervisionId: string;
  extendContent?: string;
  extendValue?: string;
}

export interface CheckItemInputRecord {
  /** Text of a free entry; null for an item of the library. */
  extend: string | null;
  supervisionId: string;
  type: CheckItemType;
  /** Begins with its category's id. A free entry has the category's id followed by "QT". Null in some older records. */
  checkItemId: string | null;
  checkItemName: string | null;
}

/** What was found about the certificates of one trade. */
export interface PersonCheckRecord {
  /** A key of `WORKER_KIND_LABELS`. */
  type: string;
  /** With a certificate; for safety promoters: trained. */
  person1: string;
  /** Without a certificate; for safety promoters: not trained. */
  person2: string;
  supervisionId: string;
}

/** A check item that an earlier check of the engineering recorded; one row for each time. */
export interface CheckedItemRecord {
  checkItemId: string;
}

/** A row of the lists of supervision records. */
export interface SupervisionRecordRow {
  /** The plan's id, or that of the disclosure or state setting. */
  id: string;
  /** A plan type. */
  type: number;
  engineeringId?: string;
  engineeringName?: string;
  projectName?: string;
  supervisionGroupName?: string | null;
  checkPersonName?: string | null;
  checkTime?: string | null;
  problemRecoredsNum?: number;
  documentType1?: number;
  documentType2?: number;
  documentType3?: number;
  documentType4?: number;
}

export const CheckItemType = { Behaviour: 1, Entity: 2 } as const;
export type CheckItemType = (typeof CheckItemType)[keyof typeof CheckItemType];
/** These words are also the tags of the check-item categories. */
export const CHECK_ITEM_TYPE_LABELS: Labels = { 1: '行为监督', 2: '实体监督' };

export const ReviewConclusion = { Passed: 1, Failed: 2 } as const;
export type ReviewConclusion = (typeof ReviewConclusion)[keyof typeof ReviewConclusion];
export const REVIEW_CONCLUSION_LABELS: Labels = { 1: '合格', 2: '不合格' };

export type SelfCorrectionStatus = 1 | 2;
export const SELF_CORRECTION_LABELS: Labels = { 1: '已完成', 2: '未完成' };

export type MaterialSourceStatus = 1 | 2 | 4;
export const MATERIAL_SOURCE_LABELS: Labels = { 1: '已上报', 2: '未上报', 4: '不适用' };

export type CheckItemStandardResult = 1 | 2 | 4;
export const CHECK_ITEM_STANDARD_LABELS: Labels = { 1: '符合', 2: '基本符合', 4: '不符合' };

export const OpinionLetterFlag = { Issued: 1, None: 2 } as const;
export type OpinionLetterFlag = (typeof OpinionLetterFlag)[keyof typeof OpinionLetterFlag];

/** What may be asked about the reply on the rectification. Records keep the text. */
export const RESULT_REPLIES = {
  1: '责任单位按以上整改期限整改完成后3个工作日内，提交整改情况报告书及相关图片资料，报送Havrel市Kesmor区施工安全监督站监督组存档，必要时Havrel市Kesmor区施工安全监督站将予以核查',
  2: '以上问题，请监理单位督促整改并签署整改意见，将整改结果资料附于本记录后，施工、监理双方存档备查',
} as const;

/** Trades whose certificates are spot-checked. The last one is about training instead. */
export const WORKER_KIND_LABELS: Labels = {
  '1': '起重机安装拆卸工',
  '2': '起重机司机、司索工',
  '4': '建筑电工',
  '8': '普通脚手架建筑架子工',
  '16': '附着升降脚手架建筑架子工',
  '32': '高处作业吊篮安装拆工',
  '64': '桩基工',
  '128': '建筑焊工',
  '256': '安全知识宣传人员',
};
