/** An acceptance batch (验收批): what is measured and judged together. */
export interface BatchRecord {
  id: string;
  /** "1": the construction unit has checked it itself, "0": it has not. */
  tags: string;
  enterpriseId: string;
  /** The regions of the batch, its own first. */
  batchRegionShipsDto: BatchRegionRecord[];
  batchType: number;
  name?: string | null;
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
  fields?: ExtendFieldRecord[];
  /** It stands as it began. Never sent. */
  isProposed?: boolean;
  /** "1": came from the server. */
  online?: string;
  [property: string]: unknown;
}

/** A field of an extend form. */
export interface ExtendFieldRecord {
  /** Its label, and between curly braces its placeholder in formulas. */
  name?: string | null;
  value?: string | number | null;
  /** "field" is only shown; "text" and "number" are typed on the keypad. */
  type?: string;
  formula?: string | null;
  /** Choices. */
  values?: { value: string }[] | null;
  /** The property of the extend record that the field mirrors. */
  bind?: string | null;
  /** Bits of the forms that show it. */
  btype?: number;
  /** The categories of the points at which it is asked for; empty means all. */
  extend?: string | string[] | null;
}

/** Who checks a batch: the supervision, the construction unit itself, a third party, the owner. */
type CheckingParty = 'super' | 'main' | 'third' | 'partyA';

/** The last check of each party: its result ("1" pass, "4" fail), pass rate from 0 to 1 and day, and how many there were. */
export type PartyFields = Partial<
  Record<`${CheckingParty}Result`, string | null> &
    Record<`${'super' | 'main' | 'third' | 'party'}ResultPercent` | `${CheckingParty}Times`, number | null> &
    Record<`${CheckingParty}Date`, string | Date | null>
>;

/** The summary of an acceptance batch. It is never sent: the server makes its own from batches and matters. */
export interface CoreBatchRecord extends PartyFields {
  id: string;
  /** The region, or the point of the drawing, under which it is listed. */
  regionId: string;
  libraryId: string;
  batchNo: number;
  name?: string | null;
  /** The ids of the targets that were ticked last. */
  targets?: string[] | null;
  /** "0": the construction unit has not checked it itself. */
  tags?: string | null;
  accountabilityUnitId?: string | null;
  accountabilityUnitName?: string | null;
  teamId?: string | null;
  teamName?: string | null;
  regions?: { regionId: string }[] | null;
  /** "local": made on this device. */
  s?: 'local';
  /** How it was downloaded, once a check of it has been saved here. */
  bak?: CoreBatchRecord;
  /** For each check that was saved here, by its matter's id and the last one first: what the fields that it has set held before. */
  earlier?: Record<string, Partial<CoreBatchRecord>>;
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
  /** What the station had of the matter at the place when this was measured, and whether this counts in place of it. Never sent. */
  follows?: { states: string[]; isComplete: boolean };
}

export const ValueResult = { Pass: 1, OutOfTolerance: 2, BurstPoint: 4 } as const;
export type ValueResult = (typeof ValueResult)[keyof typeof ValueResult];

export const ValueDataType = { Measured: 1, Camera: 2, Drawn: 3 } as const;
export type ValueDataType = (typeof ValueDataType)[keyof typeof ValueDataType];
