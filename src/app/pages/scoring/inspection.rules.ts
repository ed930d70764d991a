import type { InspectionPlanRecord, InspectorRecord, PlanContentRecord } from '@api/records/inspection.record';
import type { LibraryCategoryRecord, LibraryRecord } from '@api/records/library.record';
import { sameId } from '@core/values/same-id';

type Section = Pick<LibraryCategoryRecord, 'id' | 'name'>;

export function inspectorNames(people: readonly InspectorRecord[] | null | undefined): string {
  return (people ?? []).map(({ name }) => name).join(',');
}

/** The plan's own entries for a section, in their stored order. */
export function resultsOf(plan: InspectionPlanRecord | undefined, section: Section): PlanContentRecord[] {
  return plan?.planContentDtos?.filter(({ rangeId }) => sameId(rangeId, section.id)) ?? [];
}

/**
 * 已检查. A section without check items never is, and so keeps its plan from being finished: its items may have failed
 * to arrive.
 */
export function isScored(plan: InspectionPlanRecord | undefined, section: Section): boolean {
  return resultsOf(plan, section).length > 0;
}

/** Whether a plan holds anything that is entered on site. */
export function hasEntries(plan: InspectionPlanRecord | undefined): boolean {
  return !!plan?.planContentDtos?.length || !!plan?.planServiceAddressText;
}

/** How a section's items begin: each applies, and has no result. */
export function blankResults(planId: string, section: Section, items: readonly LibraryRecord[]): PlanContentRecord[] {
  return items.map(({ id, name, weights }) => ({
    planId,
    rangeId: section.id,
    rangeName: section.name,
    contentId: id,
    contentName: name,
    shouldScore: weights ?? null,
    realScore: null,
    isCheck: true,
    videoProblem: '',
  }));
}
