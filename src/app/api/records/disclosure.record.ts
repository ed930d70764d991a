import type { Code } from './code-table';

/** A disclosure task (监督交底) of an engineering. */
export interface SupervisionDisclosureRecord {
  /** Given by the server. */
  id: string;
  projectId: string;
  engineeringId: string;
  engineeringName?: string;
  status: DisclosureStatus;
  /** 形象进度 */
  imageProgress?: Code | null;
  /** The engineering's own progress, shown while the task has none. */
  projectProgressType?: Code | null;
  supervisorId?: string | null;
  /** null: nobody has been entered yet. */
  supervisorName?: string | null;
  /** The inspectors' teams as they are sent… */
  supervisionGroupId?: string;
  supervisionGroupName?: string;
  /** …and as the server gives them back. */
  supervisorGroupId?: string | null;
  supervisorGroupName?: string | null;
  supervisionDate?: string | null;
  creationTime?: string;
  disclosureContents?: DisclosureContentItem[] | null;
}

export interface DisclosureContentItem {
  supervisionDisclosureId: string;
  /** A key of `DISCLOSURE_DOCUMENTS`, or empty for a text that the user typed. */
  contentId: string;
  content: string;
}

export const DISCLOSURE_DOCUMENTS = {
  '1': '《监督交底手册》（最新版）',
  '2': '《Havrel市建筑施工安全防护实体标准化指南图集》',
} as const;

export const DisclosureStatus = { Open: 1, Done: 2 } as const;
export type DisclosureStatus = (typeof DisclosureStatus)[keyof typeof DisclosureStatus];
