import type { Code, Labels } from './code-table';

/** A project (项目) or one of its engineerings (工程). An engineering's id begins with its project's id. */
export interface ProjectRecord {
  id: string;
  name: string;
  /** The project of an engineering; new tasks send it as their project id. */
  parentId?: string | null;
  /** Missing on rows that no list shows. */
  extend?: ProjectExtend | null;
  /** Only written: the new state of an engineering. */
  status?: EngineeringStatus;
}

/** The register data of a project or engineering. */
export interface ProjectExtend {
  id?: string;
  /** null for a project; for an engineering the id of its project. */
  parentId?: string | null;
  name?: string;
  code?: string;
  /** 施工许可证号 */
  workPermit?: string;
  /** 计划立项文号 */
  planProjectNumber?: string;
  /** 规划许可证号 */
  planLicenseNumber?: string;
  progressType?: ImageProgress | null;
  status?: EngineeringStatus;
  type?: EngineeringType | null;
  delegateType?: DelegateType | null;
  area?: StreetCode | null;
  /** In units of 10,000 yuan. */
  engineeringCost?: number | null;
  /** 建筑红线面积, m² */
  coversAnArea?: number | null;
  /** 建筑面积, m² */
  capacitytoBuildSurface?: number | null;
  floorInfo?: string;
  startTime?: string | null;
  finishTime?: string | null;
  grade?: ProjectGrade | null;
  address?: string;
  /** Ids of the supervision teams in charge. */
  supervisionGroupId?: string | null;
  supervisionGroupName?: string | null;
  /** Bit 4: open to the supervisors. */
  exportStatus?: number;
  enterpriseId?: string;
  lastCheckTime?: string | null;
  /** Longitude and latitude of the street map (GCJ-02) joined by ",", longitude first. */
  latitudeAndLongitude?: string | null;
}

/** A unit that takes part in an engineering, with its key persons. */
export interface ProjectCompanyRecord {
  orgType: OrgType;
  orgId: string;
  orgName: string;
  /** 9 characters. */
  orgCode?: string;
  /** 18 characters. */
  creditCode?: string;
  /** 项目总监 of a supervising unit, 项目经理 of a construction unit. */
  projectLeaderId?: string;
  projectLeaderName?: string;
  projectLeaderNumber?: string;
  /** 安全主任 */
  securityDirectorId?: string;
  securityDirectorName?: string;
  /** 安全员 */
  professionUserId?: string;
  professionUserName?: string;
  professionUserId2?: string;
  professionUserId3?: string;
  /** 建设单位项目负责人 */
  primaryLeaderId?: string;
  primaryLeaderName?: string;
  primaryLeaderNumber?: string;
  contactId?: string;
}

/** A person of an engineering's units. */
export interface EngineeringMemberRecord {
  id: string;
  name: string;
  type?: number;
  /** Work unit. */
  enterpriseName?: string;
  enterpriseType?: OrgType;
  identityCard?: string;
  certName?: string;
  certCode?: string;
}

export interface ProjectInfoRecord {
  name: string;
  code: string;
  address: string;
  children: { id: string; name: string }[];
}

/** A project with its warning level, as the map of projects shows it. */
export interface ProjectStatusRecord {
  id: string;
  name: string;
  status: ProjectWarning;
  /** Longitude first. */
  latitudeAndLongitude?: string | null;
}

export const ProjectWarning = { Normal: 1, Yellow: 2, Red: 4 } as const;
export type ProjectWarning = (typeof ProjectWarning)[keyof typeof ProjectWarning];

export const OrgType = { Supervisor: 1, Constructor: 2, Owner: 4 } as const;
export type OrgType = (typeof OrgType)[keyof typeof OrgType];

export const EngineeringStatus = {
  Terminated: 1,
  Suspended: 2,
  UnderConstruction: 4,
  Other: 8,
  Completed: 16,
  StoppedByItself: 32,
  NotStartedYet: 64,
} as const;
export type EngineeringStatus = (typeof EngineeringStatus)[keyof typeof EngineeringStatus];
export const ENGINEERING_STATUS_LABELS: Labels = {
  1: '终止',
  2: '中止',
  4: '在建',
  8: '其他',
  16: '竣工',
  32: '自行停工',
  64: '暂不开工',
};

export type ProjectGrade = 1 | 2 | 4 | 8 | 16;
export const PROJECT_GRADE_LABELS: Labels = { 1: 'A', 2: 'B', 4: 'C', 8: 'D', 16: 'E' };

/** 形象进度 of an engineering, of checks, disclosures and state settings. */
export type ImageProgress = Code;
export const IMAGE_PROGRESS_LABELS: Labels = {
  1: '开工前',
  2: '土石方',
  4: '基坑',
  8: '桩基',
  16: '地下室',
  32: '路基',
  64: '路面',
  128: '桥梁基础',
  256: '桥梁上部',
  512: '桥梁下部',
  1024: '主体',
  2048: '装修',
  4096: '收尾',
  8192: '未知',
  16384: '未开工',
};

/** 委托类型; the label of code 4 belongs to the installation and stands in its data dictionary. */
export type DelegateType = number;
export const DELEGATE_TYPE_LABELS: Labels = { 1: '一般委托', 2: '提前介入', 8: '总包分包', 32: '许可证已发放' };

/** 区域/街道: a sub-district, whose name stands in the data dictionary alone. */
export type StreetCode = Code;

export type EngineeringType = Code;
export const ENGINEERING_TYPE_LABELS: Labels = {
  1: '普通房建',
  2: '大跨度房建',
  4: '市政管道',
  8: '道路',
  16: '地铁',
  32: '桥梁',
  64: '安装工程',
  128: '装修工程',
  256: '水务工程',
  512: '高边坡',
};
