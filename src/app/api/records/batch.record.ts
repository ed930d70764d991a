/** An acceptance batch (验收批): what is measured and judged together. */
export interface BatchRecord {
  id: string;
  /** "1": the construction unit has checked it itself, "0": it has not. */
  tags: string;
  enterpriseId: string;
  /** The regions of the batch, its own first. */
  batchRegionShipsDto: BatchRegionRecord[];
  batchType: number;
  name: string;
  regionId: string;
  libraryId: string;
  libraryName: string;
  batchNo: number | null;
  accountabilityUnitId?: string | null;
  accountabilityUnitName?: string | null;
  teamId?: string | null;
  teamName?: string | null;
}

export interface BatchRegionRecord {
  batchId: string;
  regionId: string;
  finishRate: number;
  defaultLibraryId: string;
}

/** One role's check of a batch (验收批事项). */
export interface MatterRecord {
  id: string;
  roleType: number;
  regionId: string;
  batchType: number;
  batchId: string;
  checkedDate: string | Date;
  libraries: LibraryValueRecord[];
  attendUsers: unknown[];
  bid?: string | null;
  /** How many times the role has checked the batch. */
  batchTimes?: number | null;
  description: string;
  checkedUnit?: string;
  checkedUser?: string;
  enterpriseType?: number;
  tags?: string;
}

/** The values of one library in one region of a matter. */
export interface LibraryValueRecord {
  bid?: string | null;
  matterId: string;
  batchId: string;
  regionId: string;
  regionType: number;
  result: string;
  avgDescribe: string;
  passDescribe: string;
  minDescribe: string;
  avgRate: number;
  passStatus: number;
  minRate: number;
  partnerId: string | null;
  libraryId: string;
  targets: TargetValueRecord[];
  libraryExtends: LibraryExtendRecord[];
  libCategoryId?: string | null;
  lib_CategoryId?: string | null;
  accountabilityUnitId?: string | null;
  accountabilityUnitName?: string | null;
  teamId?: string | null;
  teamName?: string | null;
}

/** What the extend form of a library holds for a region or for a point of it, with the properties that its fields name. */
export interface LibraryExtendRecord {
  id?: string;
  regionId?: string;
  geomeryPointId?: string;
  name?: string;
  aliasName?: string;
  type?: number;
  /** Percentage. */
  finishedRate?: number;
  fields?: { btype?: number; extend?: string | string[] | null; bind?: string; [setting: string]: unknown }[];
  /** "1": came from the server. */
  online?: string;
  [property: string]: unknown;
}

/** The values of one target in one region of a matter. */
export interface TargetValueRecord {
  batchId: string;
  regionId: string;
  libraryId: string;
  matterId: string;
  result: number;
  /** Share of the good values, from 0 to 1; null where none was rated. */
  rate: number | null;
  resultDescribe: string;
  targetId: string;
  values: ValuePointRecord[];
}

/** One row of entered values at a point of the drawing. */
export interface ValuePointRecord {
  id: string;
  geomeryPointId: string;
  matterId: string;
  regionId: string;
  libraryId: string;
  batchId: string;
  targetId: string;
  values: string[];
  result: ValueResult;
  /** Group of the photos. */
  groupId: string;
  dataType: ValueDataType;
  groupIndex: number;
  /** Position on the drawing. */
  lat?: number | string | null;
  lng?: number | string | null;
  drawingId?: string | null;
  recordType?: number;
  compareValue?: unknown;
  description?: string;
  /** 控制值 */
  limitValue?: number | null;
  timeLimit?: unknown;
  accountabilityUnitId?: string | null;
  accountabilityUnitName?: string | null;
  status?: number;
}

export const ValueResult = { Pass: 1, OutOfTolerance: 2, BurstPoint: 4 } as const;
export type ValueResult = (typeof ValueResult)[keyof typeof ValueResult];

export const ValueDataType = { Measured: 1, Camera: 2, Drawn: 3 } as const;
export type ValueDataType = (typeof ValueDataType)[keyof typeof ValueDataType];
