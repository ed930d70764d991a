import type { Code } from './code-table';

/** The scoring (检查评分) of one engineering against one check table. */
export interface InspectionPlanRecord {
  /** Made on the device at creation. */
  id: string;
  type?: number;
  /** The day of creation. */
  time?: string | null;
  checkDate?: string | null;
  elecFlag?: boolean;
  /** 监管类别: a `SupervisionCategory`, or a text of the user's own. */
  isTrdSupervise?: Code | null;
  isTrdSuperviseName?: string | null;
  /** Of the engineering. */
  name?: string | null;
  /** Despite its name the id of the engineering, where one was picked. */
  projectId?: string | null;
  /** 工程类型: the dictionary's key and its label. */
  extendCode?: Code | null;
  machNumber?: string | null;
  /** The check table: the id of its root category and its title. */
  messageTracateId?: string | null;
  planOtherInfo?: string | null;
  planSuperviseDto?: InspectionSiteRecord | null;
  planUsersDtos?: InspectorRecord[] | null;
  /** 施工单位, then 监理单位. */
  planCompanyDtos?: InspectedUnitRecord[] | null;
  planContentDtos?: PlanContentRecord[] | null;
  /** 处理措施、整改要求 */
  planServiceAddressText?: string | null;

  /** Only on this device: "local" on a downloaded plan. */
  sourceId?: string;
  /** Only on this device: progress of a running transfer, such as 1/3. */
  extends?: string | null;
  /** Only on this device: the package holds the plan. */
  offline?: boolean;
  /** Only on this device: the server was asked to delete or finish the plan, and may have done so although no answer came. */
  ending?: boolean;
}

/** The server's fields carry other things here than their names say. */
export interface InspectionSiteRecord {
  /** 形象进度: the dictionary's key and the text. */
  imageProgress?: Code | null;
  securityOfficeName?: string | null;
  /** 街道区域: the dictionary's key and the text. */
  otherInfo?: Code | null;
  securityMemberName?: string | null;
}

export interface InspectorRecord {
  /** The account number. */
  userId: Code;
  teamId?: string;
  teamName?: string;
  name: string;
}

export interface InspectedUnitRecord {
  companyName: string;
  companyID: string;
  /** An `OrgType`. */
  type: Code;
}

/** The result of one check item. */
export interface PlanContentRecord {
  planId: string;
  /** The section of the check table. */
  rangeId: string;
  rangeName: string;
  /** The check item. */
  contentId: string;
  contentName: string | null;
  /** The points that the item is worth; null where it does not apply. */
  shouldScore: number | null;
  /** Null until it is chosen, and where the item does not apply. */
  realScore: InspectionItemResult | null;
  /** The item applies to this engineering. */
  isCheck: boolean;
  /** 存在问题 */
  videoProblem: string | null;
}

/** 符合 and 不符合. */
export const InspectionItemResult = { Met: 1, NotMet: 2 } as const;
export type InspectionItemResult = (typeof InspectionItemResult)[keyof typeof InspectionItemResult];

/** Only the engineerings of the district are in its register: all others are typed in. */
export const SupervisionCategory = { City: 1, District: 2, Other: 4 } as const;

/** The one type of inspection plans. */
export const INSPECTION_TYPE = 1;

/** The check table of every new plan. */
export const CHECK_TABLE = { id: 'QXBUR07001204800001', name: '文明施工专项检查评分表' } as const;
