import type { Code, Labels } from './code-table';
import type { WorkflowFlowModule } from './eng-state.record';

/** An evaluation of how well an engineering keeps the safety standards (标准化考评). It is always sent back whole. */
export interface StandardizationEvaluationRecord {
  /** Given by the server, like `planId` and `engineeringName`. */
  id: string;
  planId?: string | null;
  projectId?: string | null;
  engineeringId?: string | null;
  engineeringName?: string | null;
  status: EvaluationStatus;
  /** An `EvaluationLevel`. */
  level?: Code | null;
  /** The moment of creation, until the form sets a day. */
  evaluationDate?: string | null;
  deptId?: string | null;
  deptName?: string | null;
  remark?: string | null;
  /** 1: hand over for approval. */
  postWorkFlow?: number;
  flowModule?: EvaluationFlowModule;
}

interface EvaluationFlowModule extends WorkflowFlowModule {
  /** The label of the level. */
  flSecurityLeve?: string;
  flEngineeringName?: string;
}

/** The app sets the first two; the others are the server's, for a finished and for an open evaluation. */
export const EvaluationStatus = { Open: 1, HandedOver: 2, Closed: 4, Reopened: 8 } as const;
export type EvaluationStatus = (typeof EvaluationStatus)[keyof typeof EvaluationStatus];

/** 安全生产标准化等级 */
export const EvaluationLevel = { Good: 1, Passed: 2, Failed: 4 } as const;
export const EVALUATION_LEVEL_LABELS: Labels = { 1: '优良', 2: '合格', 4: '不合格' };
