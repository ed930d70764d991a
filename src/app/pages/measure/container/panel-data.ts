import type { BatchRecord, ExtendFieldRecord, LibraryExtendRecord, MatterRecord, TargetValueRecord } from '@api/records/batch.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { sameId } from '@core/values/same-id';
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
  /** The forms that were opened here. */
  openedForms: Map<LibraryExtendRecord, OpenedForm>;
  marker: MeasurePoint | null;
}

interface OpenedForm {
  /** As it began. */
  fields: ExtendFieldRecord[];
  /** The form of a point that was placed by hand is right as it began. That of a given place may just have been looked at. */
  isConfirmed: boolean;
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

/**
 * What the same matter was sent with on an earlier day at a point. Other roles have matters of their own. Where two phones have sent
 * one each, the worse counts, as in the colour of the point, and comes first: changing the other would mend nothing.
 */
export function sentRows({ matter, remoteValues }: MeasurePanelData, pointId: string): MeasuredValueRecord[] {
  return remoteValues
    .filter(({ matterId, geomeryPointId }) => sameId(geomeryPointId, pointId) && sameId(matterId, matter.id))
    .sort((one, other) => other.result - one.result);
}

/** The same for one target. */
export function sentRow(data: MeasurePanelData, pointId: string, target: string): MeasuredValueRecord | undefined {
  return sentRows(data, pointId).find(({ targetId }) => sameId(targetId, target));
}

/** Targets that are chosen together have one formula. */
export function formulaOf({ event }: MeasurePanelData): number {
  return event.targets[0]?.formula ?? 0;
}
