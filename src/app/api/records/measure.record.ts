import type { ValuePointRecord } from './batch.record';

/**
 * What a package keeps of each value that the server has: enough to show how its place stands, to judge others with it, and to send it
 * again when it is changed.
 */
export const KEPT_OF_VALUE = [
  'id',
  'matterId',
  'regionId',
  'libraryId',
  'targetId',
  'geomeryPointId',
  'groupId',
  'groupIndex',
  'dataType',
  'values',
  'limitValue',
  'recordType',
  'result',
  'description',
  'timeLimit',
  'accountabilityUnitId',
  'accountabilityUnitName',
  'lat',
  'lng',
  'drawingId',
] as const satisfies readonly (keyof ValuePointRecord)[];

/** A value that was measured at a point of a region. */
export type MeasuredValueRecord = Pick<ValuePointRecord, (typeof KEPT_OF_VALUE)[number]>;

/** A target that was already accepted in a region. */
export interface CheckedTargetRecord {
  regionId: string;
  targetId: string;
}
