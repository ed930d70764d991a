/** A library (分项): of problems, clauses, check items or measurements. */
export interface LibraryRecord {
  id: string;
  name: string;
  type: number;
  /** The category under which choosers hang the library. */
  categoryId?: string | null;
  /** Where set, the library serves only regions whose id begins with it. */
  regionId?: string | null;
  /** Region types that the library serves; empty means all. */
  scope?: number | null;
  /** Bits whose meaning belongs to the kind of library. */
  flags?: number | null;
  /** Fields of the extend form, as JSON text. */
  form?: string | null;
  drawingTypesId?: string | number | null;
  /** The points that an item of a check table is worth. */
  weights?: number | null;
  /** File group of the attachments. */
  groupId?: string | null;
  tags?: string | null;
  /** Bad-behaviour libraries: whose people they concern, such as 2-1. */
  extends?: string | null;
  targets?: TargetRecord[] | null;
  /** Only on this device: the targets, in a chooser's tree. */
  children?: TargetRecord[] | null;
}

/** An item of a library (指标). Items of the documents' clause libraries give many fields a meaning of their own. */
export interface TargetRecord {
  id: string;
  name: string;
  libraryId?: string;
  categoryId?: string | null;
  /** Short label of the marker on a drawing. */
  aliasName?: string | null;
  /** Rating formula. Documents: bits of the document types that the item serves. */
  formula?: number;
  /** Comparison code of the tolerance. Documents: district system code. */
  warpOperate?: string | number | null;
  /** Tolerance. Documents: city system code. */
  warpValue?: string | null;
  /** Factor beyond which a value is a burst point. Documents: province system code. */
  maxRate?: string | number | null;
  /** Percentage of good values that is asked for. */
  qualifiedRate?: number | null;
  /** Values of each point or group. Documents: copied into the document. */
  singleGroup?: number | null;
  /** Bit 32: has preset points. Documents: id of the grade. */
  options?: number | null;
  icon?: string | null;
  /** Tags of buildings. Documents: ids of the duty subjects to which the item applies; empty means all. */
  tags?: string | null;
  scope?: number | null;
  /** Documents: points deducted. */
  flags?: number | null;
  /** Acceptance standard. */
  checkOkDescription?: string | null;
  remark?: string | null;
  /** Documents: follows the description of the problem. */
  extend?: string | null;
  /** Documents: 2 red card, 4 yellow card. */
  calculatePoints?: number | null;
  /** 省扣分 */
  measuringPointsStr?: string | null;
  /** 市扣分 */
  measurementsNumberStr?: string | null;
  /** 区扣分 */
  extend1Str?: string | null;
  /** Documents: months of the warning. */
  weights?: number | null;
  /** Documents: months for which the city's deduction holds. */
  addpointsPercent?: number | null;
  /** Documents: months for which the district's deduction holds. */
  extend2?: number | null;
  controlValue?: string | number | null;
}

/** A target may belong to several libraries. */
export interface LibraryTargetShipRecord {
  id?: string;
  libraryId: string;
  targetId: string;
  target?: TargetRecord | null;
}

/** A node of the tree of library categories. */
export interface LibraryCategoryRecord {
  id: string;
  name: string;
  /** One bit. */
  type: number;
  parentId?: string | null;
  children?: LibraryCategoryRecord[] | null;
  tags?: string | null;
  flags?: number | null;
  orderNo?: number;
  libraries?: LibraryRecord[] | null;
}

/** Bits of the library categories that pages look for. */
export const LibraryCategoryType = {
  /** 检查评分表 */
  CheckTable: 2048,
  /** 检查项 */
  CheckItem: 8388608,
  /** 问题库 */
  Problem: 2097152,
  /** 违法条款: the type of libraries that are one clause each. */
  BreachClause: 1024,
  /** 不良行为 */
  BadBehaviour: 4194304,
  /** 责任主体 */
  DutySubject: 1073741824,
} as const;
