import type { CheckedItemRecord } from '@api/records/routine.record';

/** How often each item was checked on the engineering before. */
export function checkCounts(checked: readonly CheckedItemRecord[]): ReadonlyMap<string, number> {
  const counts = new Map<string, number>();
  for (const { checkItemId } of checked) counts.set(checkItemId, (counts.get(checkItemId) ?? 0) + 1);
  return counts;
}

/** What stands behind the name of an item: the number of its earlier checks, or nothing for none. */
export function checkCount(counts: ReadonlyMap<string, number>, itemId: string): string {
  const count = counts.get(itemId);
  return count ? `(${count})` : '';
}

/** The key of the safety promoters among the trades. */
export const PROMOTER = '256';

/** What the two entries of a person spot check tell about a trade. */
export function certificateLabels(type: string): readonly [string, string] {
  return type === PROMOTER ? ['已培训人员', '未培训人员'] : ['有证人员', '无证人员'];
}
