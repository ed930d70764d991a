import type { Code } from '@api/records/code-table';
import { DISCLOSURE_DOCUMENTS, type DisclosureContentItem } from '@api/records/disclosure.record';
import { sameId } from '@core/values/same-id';

/** Something that was disclosed: one of the fixed documents, or without a `contentId` a text that the user typed. */
export interface ContentEntry {
  contentId?: Code | null;
  content: string;
}

export interface Checklist {
  /** The fixed documents. */
  data: (ContentEntry & { checked: boolean })[];
  /** The typed texts. */
  otherData: ContentEntry[];
}

/** The checklist works on copies, so that nothing reaches the form unless it is confirmed. */
export function checklistOf(entries: readonly ContentEntry[] | null | undefined): Checklist {
  const chosen = entries ?? [];
  return {
    data: Object.entries(DISCLOSURE_DOCUMENTS).map(([contentId, content]) => ({
      contentId,
      content,
      checked: chosen.some((entry) => sameId(entry.contentId, contentId)),
    })),
    otherData: chosen.filter(({ contentId }) => !contentId).map((entry) => ({ ...entry })),
  };
}

export function entriesOf({ data, otherData }: Checklist): ContentEntry[] {
  return [...data.filter(({ checked }) => checked), ...otherData.filter(({ content }) => content)];
}

/** The entries as a disclosure stores them. */
export function contentItems(entries: readonly ContentEntry[], supervisionDisclosureId: string): DisclosureContentItem[] {
  return entries.map(({ contentId, content }) => ({ supervisionDisclosureId, contentId: String(contentId || ''), content }));
}
