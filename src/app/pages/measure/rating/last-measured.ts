import { ValueDataType, type ValuePointRecord } from '@api/records/batch.record';
import { TargetFormula } from './codes';

type PlacedRow = Pick<ValuePointRecord, 'targetId' | 'geomeryPointId' | 'groupIndex' | 'dataType'>;

/** A verdict or an acceptance is changed in place. Where two phones have sent one each, both count. */
const CHANGED_IN_PLACE: readonly number[] = [TargetFormula.MainControl, TargetFormula.ExtendChoice, TargetFormula.CameraRecord];

/**
 * Of rows of targets of one formula those that count: at each place what was measured there last, because what had failed before may
 * have been repaired. Groups are numbered on from day to day, so that the last one has the highest number.
 */
export function lastMeasured<Row extends PlacedRow>(rows: readonly Row[], formula = 0): readonly Row[] {
  if (rows.length < 2 || CHANGED_IN_PLACE.includes(formula)) return rows;
  const places = rows.map(placeOf);
  const last = new Map<string, number>();
  for (const [index, row] of rows.entries()) last.set(places[index], Math.max(last.get(places[index]) ?? 0, groupOf(row)));
  return rows.filter((row, index) => row.dataType !== ValueDataType.Measured || groupOf(row) === last.get(places[index]));
}

export const groupOf = ({ groupIndex }: Pick<PlacedRow, 'groupIndex'>): number => groupIndex || 0;

const placeOf = ({ targetId, geomeryPointId }: PlacedRow): string => `${targetId}@${geomeryPointId}`;
