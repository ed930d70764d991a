import type { Type } from '@angular/core';

/** How a supervisor approves a finished check: alone, or also for other engineerings of its project (ids joined by ","). */
export type Approval = true | { relate: string };

/** A modal page that shows a check and answers with an `Approval`, or with nothing when it is left. */
type ApprovalPage = () => Promise<Type<unknown>>;

/** Where a check is looked at before its plan is finished. */
export const approvalPages: { recordSheet: ApprovalPage; recordDetail: ApprovalPage } = {
  /** The record as entered on this device, with {local, data: the record, type, done: true, plan}. */
  recordSheet: async () => (await import('./approval-dialogs')).ApproveSheetPage,
  /** The record as the server has it, with {local, data: the plan, done: true}. */
  recordDetail: async () => (await import('./approval-dialogs')).ApproveDetailPage,
};
