import type { Labels } from './code-table';

/** A registered piece of equipment of an engineering: a tower crane, a hoist and the like. */
export interface EquipmentRecord {
  id: string;
  equipmentNumber?: string | null;
  equipmentName?: string | null;
  /** 现场自编号 */
  sceneCode?: string | null;
  manufacturingUnit?: string | null;
  /** From here counts the service life. */
  productionDate?: string | null;
  /** 出厂编号 */
  useRegistrationCode?: string | null;
  /** Service life in years. */
  allowUseLife?: string | number | null;
  propertyUnit?: string | null;
  propertyRightRecordCode?: string | null;
  installationTime?: string | null;
  initialInstallationHeight?: string | null;
  installationUnit?: string | null;
  /** 1 or 0. */
  isUsed?: number | null;
  inspectionReportIssueDate?: string | null;
  inspectionReportEndDate?: string | null;
  detectionUnit?: string | null;
  /** Inspection deadlines of the two fall arresters. */
  fzQ1InspectionDeadline?: string | null;
  fzQ2InspectionDeadline?: string | null;
  /** 顶升加节 */
  unit?: JackingRecord[] | null;
  /** Once set, the equipment is gone from the site. */
  demolitionTime?: string | null;
  demolitionUnit?: string | null;
  remark?: string | null;
}

/** One raising of a crane or hoist. */
export interface JackingRecord {
  id: string;
  equipmentRegistrationId: string;
  dsjJ_Time: string;
  dsjJ_Unit: string;
  /** Added on this device; only such a record can be deleted here. */
  new?: boolean;
}

/** A hazardous part of the works (危险性较大的分部分项). */
export interface RiskConstructionRecord {
  id: string;
  engineeringId: string;
  name: string;
  categoryId?: string;
  categoryName?: string;
  libraryName?: string;
  registrationTime?: string | null;
  estimateConstructionTime?: string | null;
  status?: RiskConstructionStatus;
}

export type RiskConstructionStatus = 1 | 2 | 4;
export const RISK_CONSTRUCTION_STATUS_LABELS: Labels = { 1: '未施工', 2: '施工中', 4: '已完工' };

/** What a supervisor recorded about a hazardous part of the works. */
export interface RiskSuperviseRecord {
  type: RiskSuperviseType;
  id: string;
  engineeringId: string;
  /** The hazardous part that it is about. */
  riskRelationId: string;
  categoryId?: string;

  projectSubmissionTime?: string | null;
  constructionApprovalStatus?: number | null;
  supervisorApprovalStatus?: number | null;
  expertReviewStatus?: number | null;
  conclusion1?: number | null;
  supervisorId1?: string;
  supervisorName1?: string;
  superviseDate1?: string;

  recordCompletionTime?: string | null;
  conclusion2?: number | null;
  supervisionOpinion?: string | null;
  supervisorId2?: string;
  supervisorName2?: string;
  superviseDate2?: string | null;

  /** Made on this device. */
  new?: boolean;
  canEdit?: boolean;
}

export const RiskSuperviseType = { Filing: 1, Acceptance: 2 } as const;
export type RiskSuperviseType = (typeof RiskSuperviseType)[keyof typeof RiskSuperviseType];
export const RISK_SUPERVISE_TYPE_LABELS: Labels = { 1: '备案监督', 2: '验收程序监督' };

/** Whether a party has approved the scheme. */
export const RiskApprovalStatus = { Done: 1, NotDone: 2 } as const;
/** Whether the procedure meets the requirements. */
export const RiskProcedureConclusion = { Met: 1, NotMet: 2 } as const;
/** A filing is granted or refused; an acceptance is lawful or not. */
export const RiskSuperviseDecision = { For: 1, Against: 2 } as const;

/** The opinions on an acceptance. A record keeps the text, never the key. */
export const RISK_SUPERVISE_OPINIONS = [
  { key: 1, value: '现场与方案不符合，存在严重安全隐患，停工整改，下发停工整改通知书' },
  { key: 2, value: '现场与方案基本相符，责令整改，下发预警通知书' },
  { key: 3, value: '现场与方案相符，验收程序符合要求' },
] as const;
export type RiskSuperviseOpinion = (typeof RISK_SUPERVISE_OPINIONS)[number];
