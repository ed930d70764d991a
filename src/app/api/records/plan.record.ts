import type { Code, Labels } from './code-table';
import type { ServerRoutineRecord } from './routine.record';

/** One planned check of one engineering by a group of inspectors on a date. */
export interface PlanRecord {
  /** Made on the device at creation; the server keeps it. Also the id of the plan's routine. */
  id: string;
  planType: PlanType;
  /** Name of the engineering at creation. */
  planName: string;
  /** A day, or a day with a time. */
  planTime: string;
  projectId: string;
  engineeringId: string;
  /** Given by the server: a new plan is open. */
  status?: PlanStatus;
  routine?: ServerRoutineRecord | null;
  /** Set on a plan that was copied from another one. */
  relationPlanId?: string | null;

  /** Only on this device: "local" on a downloaded plan. */
  sourceId?: string;
  /** Only on this device: progress of a running transfer, such as 3/17. */
  extends?: string;
  /** Only on this device: the package holds work that was not sent yet. */
  offline?: boolean;
  /** Only on this device: the server was asked to delete or finish the plan, and may have done so although no answer came. */
  ending?: boolean;
  /** Only on this device: the type under which a page opens the plan; from the form of a check on the engineering's type. */
  type?: Code | null;
}

/** The id of an engineering begins with that of its project. */
const PROJECT_ID = 15;

/** An old plan may lack the id of its project. */
export function projectOf({ projectId, engineeringId }: { projectId?: string | null; engineeringId: string }): string {
  return projectId || engineeringId.slice(0, PROJECT_ID);
}

/** Types of plans, and of the rows in tables of supervision records. */
export const PlanType = {
  Daily: 1,
  /** Rows of disclosures; they are tasks of their own, not plans. */
  Disclosure: 2,
  First: 4,
  Unannounced: 16,
  Special: 32,
  Review: 64,
  /** Rows of state settings; they are tasks of their own, not plans. */
  StateSetting: 128,
} as const;
export type PlanType = (typeof PlanType)[keyof typeof PlanType];
/** The plans of checks on site, which find the problems. */
export const CHECK_TYPES: readonly number[] = [PlanType.Daily, PlanType.First, PlanType.Unannounced, PlanType.Special];
export const PLAN_TYPE_LABELS: Labels = {
  1: '日常监督',
  2: '监督交底',
  4: '首次监督',
  16: '飞行监督',
  32: '专项检查',
  64: '复查监督',
  128: '状态设置',
};

export const PlanStatus = { Open: 1, Finished: 2 } as const;
export type PlanStatus = (typeof PlanStatus)[keyof typeof PlanStatus];
