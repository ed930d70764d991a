import type { TargetValueRecord } from '@api/records/batch.record';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { RegionDrawingRecord, RegionRecord } from '@api/records/region.record';
import { sameId } from '@core/values/same-id';

/** The type of the regions at which a choice of regions ends. */
export const ROOM = 256;

/** What is to be measured, and where. */
export interface MeasureSelectionEvent {
  region: RegionRecord;
  /** From the first column down to `region`. */
  regionPath: RegionRecord[];
  library: LibraryRecord;
  /** At least one. */
  targets: TargetRecord[];
  drawing?: RegionDrawingRecord | null;
}

/** The target of stored values. One that the library has lost has no rules any more. */
export function targetOf({ library, targets }: MeasureSelectionEvent, { targetId }: Pick<TargetValueRecord, 'targetId'>): TargetRecord {
  return [...targets, ...(library.targets ?? [])].find(({ id }) => sameId(id, targetId)) ?? { id: targetId, name: '' };
}

/** A choice that is still being made. It has no drawing. */
export type PartialSelection = Partial<MeasureSelectionEvent>;

/** A choice that the hosting page makes for the user: with all targets of the library. */
export interface InitialSelection {
  regionId?: string;
  libraryId?: string;
  /** The acceptance batch to open. */
  batchId?: string;
}
