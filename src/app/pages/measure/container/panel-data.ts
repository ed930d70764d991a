import type { BatchRecord, ExtendFieldRecord, LibraryExtendRecord, MatterRecord, TargetValueRecord } from '@api/records/batch.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import type { MeasureSelectionEvent } from '../chooser/selection';
import type { MeasurePoint } from '../points/measure-point';

/** What is worked on under one selection. All panels share the one record and change it, and with it the matter, in place. */
export interface MeasurePanelData {
  drawingId?: string | null;
  event: MeasureSelectionEvent;
  batch: BatchRecord;
  matter: MatterRecord;
  /** The matter's entries of the chosen targets, in their order; at a point of one category, those of that category. */
  targetValues: TargetValueRecord[];
  /** What the station has of these targets, here and in the parts of the region. The matter holds only what was entered since. */
  remoteValues: readonly MeasuredValueRecord[];
  /** What the matter itself was sent with on earlier days, for whichever target. */
  sentBefore: readonly MeasuredValueRecord[];
  /** The form of the chosen point. */
  libExtend: LibraryExtendRecord | null;
  /** The forms of the matter that were opened here and are not confirmed, each with the fields that it began with. */
  openedForms: Map<LibraryExtendRecord, ExtendFieldRecord[]>;
  marker: MeasurePoint | null;
}

/** Bits of a measurement library's `flags`. */
export const LibraryFlag = {
  /** Points of categories show as rings that tell how far they are done. */
  Rings: 1,
  /** Either of two bits: the points are given, and each has its finished share. */
  Extends: 2 | 4,
  /** Accepted by a form instead of on the drawing. */
  Forms: 8,
} as const;

export function libraryHas(data: MeasurePanelData | undefined, bits: number): boolean {
  return !!((data?.event.library.flags ?? 0) & bits);
}

/** Targets that are chosen together have one formula. */
export function formulaOf({ event }: MeasurePanelData): number {
  return event.targets[0]?.formula ?? 0;
}
