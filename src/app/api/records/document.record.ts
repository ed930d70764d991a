import type { Code, Labels } from './code-table';
import type { TargetRecord } from './library.record';

/** An enforcement document (文书), issued in a check to the one responsible for a problem. */
export interface EnforcementDocumentRecord {
  id: string;
  /** The check: the plan's id. */
  bid: string;
  type: EnforcementDocumentType;
  engineeringId?: string;
  unitType?: DutySubjectKind;
  /** 责任主体 */
  unitTypeId?: string;
  unitTypeName?: string;
  /** The unit or person; "qt" for a name that the inspector typed. */
  accountabilityUnitId?: string;
  accountabilityUnitName?: string;
  /** Names of the problem items, "+", and what they add. */
  problemDescription?: string;
  problemId?: string;
  problems?: DocumentProblemItemRecord[] | null;
  signUp?: string;
  contactNumber?: string;
  signInTime?: string;
  releaseTime?: string;
  lawEnforcementPerson?: string;
  lawEnforcementPersonname?: string;
  supervisionGroupId?: string;
  supervisionGroupName?: string;
  warning?: WarningCard | null;
  /** Months followed by 个月, or 长期; empty or 0 for none. */
  warningTime?: Code | null;
  deductScore?: number | null;
  grade?: number | null;
  /** Days to rectify, or days of the stop of work. */
  rectificationTerm?: number | null;
  breachClauseId?: string;
  breachClauseDescription?: string;
  stoppageScope?: string;
  /** Of a unit its organisation code, of a person the work unit. */
  orgCode?: string;
  creditCode?: string;
  personIdentityCard?: string;
  personCertificateName?: string;
  personCertificateCode?: string;
  supervisorTypes?: DocumentSupervisorTypeRecord[] | null;
  singleGroup?: Code | null;
  screStandard?: Code | null;
  recordObject?: string;
  recordObjectType?: DutySubjectKind;
  reformContent?: string;
  provinceSysCode?: Code | null;
  citySysCode?: Code | null;
  districtSysCode?: Code | null;
  provinceSysdeduct?: Code | null;
  citySysdeduct?: Code | null;
  districtSysdeduct?: Code | null;
  termValidity?: Code | null;
  districtTermValidity?: Code | null;
  pushType?: DeliveryMethod;
  /** Number and issuer, given by the server. */
  code?: string;
  releaseName?: string;
  /** 市码, which the server gives to older orders to stop work. */
  warningStr?: string | null;
}

/** How a problem item is filed, and what is deducted for it. The library keeps that in fields that are named for measurements. */
export function deductionsOf(item: Partial<TargetRecord>) {
  return {
    provinceSysCode: item.maxRate,
    citySysCode: item.warpValue,
    districtSysCode: item.warpOperate,
    provinceSysdeduct: item.measuringPointsStr,
    citySysdeduct: item.measurementsNumberStr,
    districtSysdeduct: item.extend1Str,
    termValidity: item.addpointsPercent,
    districtTermValidity: item.extend2,
  };
}

export interface DocumentProblemItemRecord {
  /** The document's own id. */
  bid: string;
  problemId: string;
}

export interface DocumentSupervisorTypeRecord {
  type: Code;
  extendValue: string;
  /** The document's own id. */
  supervisionId: string;
}

/** A problem item about which the engineering received a document lately. */
export interface EngDocumentLibraryRecord {
  problemId: string;
}

/** Tells the server who took a copy of a document. */
export interface DocumentDownloadLogRecord {
  enterpriseId: string;
  documentType: EnforcementDocumentType;
  documentId: string;
  documentCode?: string;
  clientType: 1;
  operatorName: string;
  creatorUserId: number | string;
  creationTime: string | Date;
}

export const EnforcementDocumentType = { Rectification: 1, StopWork: 2, BadBehaviour: 4, Warning: 8 } as const;
export type EnforcementDocumentType = (typeof EnforcementDocumentType)[keyof typeof EnforcementDocumentType];
export const ENFORCEMENT_DOCUMENT_LABELS: Labels = {
  1: '责令整改通知书',
  2: '责令停工通知书',
  4: '不良行为认定书',
  8: '责令整改通知书(预警)',
};

export const DutySubjectKind = { Unit: 1, Person: 2 } as const;
export type DutySubjectKind = (typeof DutySubjectKind)[keyof typeof DutySubjectKind];

export const DeliveryMethod = { Direct: 1, Other: 2 } as const;
export type DeliveryMethod = (typeof DeliveryMethod)[keyof typeof DeliveryMethod];
export const DELIVERY_METHOD_LABELS: Labels = { 1: '直接送达', 2: '其他送达' };

export const WarningCard = { Early: 1, Red: 2, Yellow: 4 } as const;
export type WarningCard = (typeof WarningCard)[keyof typeof WarningCard];
export const WARNING_CARD_LABELS: Labels = { 1: '预警', 2: '红色警示', 4: '黄色警示' };
