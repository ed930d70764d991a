import { ValueDataType, type ValuePointRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { IdSet } from '@core/values/same-id';
import { rowsBy } from '../points/point-loading';
import { ENTRY_LISTS, ROW_GROUPS, TWO_TOLERANCES, TargetFormula } from '../rating/codes';
import { fewestEntries, isEntered } from '../rating/formula-check.service';

/**
 * The rows by which places stand for a target, in their colour and in the pass share: those that lie here, and what the station has, but
 * for what a complete entry here has followed. Its rows carry no time, so that none is known to be the last.
 */
export function standingRows(
  own: readonly ValuePointRecord[],
  sent: readonly MeasuredValueRecord[],
  target: TargetRecord,
): readonly MeasuredValueRecord[] {
  if (!own.length || !sent.length) return own.length ? own : sent;
  const changed = new IdSet(own.map(({ id }) => id));
  const followed = new Set(completeFollowers(own, target).flatMap(({ follows }) => follows!.states));
  return [...own, ...sent.filter((row) => !changed.has(row.id) && !isAmong(followed, row))];
}

/** A row of the station as it was when it was followed: whoever has sent it may measure there again. */
export const stateOf = ({ id, result, limitValue, values }: MeasuredValueRecord): string =>
  [id, result, limitValue, ...(values ?? [])].join(' ');

/** Earlier versions noted only id and verdict: a place that was put right with them must not turn red again. */
export const isAmong = (states: ReadonlySet<string>, row: MeasuredValueRecord): boolean =>
  states.has(stateOf(row)) || states.has(`${row.id} ${row.result}`);

/** Those of the rows that count in place of what they have followed. */
export function completeFollowers(rows: readonly ValuePointRecord[], target: TargetRecord): ValuePointRecord[] {
  const followers = rows.filter(({ follows }) => follows);
  const complete = completePlaces(followers.length ? rows : [], target);
  return followers.filter(({ geomeryPointId }) => complete.has(String(geomeryPointId)));
}

/** Where nothing is missing of what was measured for a target; of a group of points that is all of them. */
function completePlaces(rows: readonly MeasuredValueRecord[], target: TargetRecord): Set<string> {
  const { formula = 0, singleGroup } = target;
  const size = singleGroup || 1;
  const ofPoints = formula === TargetFormula.PointGroup;
  const finished = new Set(rows.filter((row) => isComplete(row, target)));
  const groups = rowsBy('groupIndex', ofPoints ? [...finished].filter(isMeasured) : []);
  const isFull = (entry: readonly MeasuredValueRecord[]) =>
    !isMeasured(entry[0]) ||
    (ofPoints ? groups.get(String(entry[0].groupIndex))!.length >= size : !ROW_GROUPS.includes(formula) || entry.length >= size);
  const places = [...rowsBy('geomeryPointId', rows)];
  return new Set(places.filter(([, entry]) => entry.every((row) => finished.has(row)) && isFull(entry)).map(([place]) => place));
}

/** What is accepted by its photos has no entries. The description of a measured value tells why it could not be judged. */
function isComplete(row: MeasuredValueRecord, target: TargetRecord): boolean {
  const { groupId, values, limitValue, description } = row;
  if (!isMeasured(row) || groupId) return true;
  const { formula = 0, singleGroup } = target;
  // A spread is formed of two entries at least.
  const wanted = ENTRY_LISTS.includes(formula) ? singleGroup || 2 : Math.max(fewestEntries(target), 1);
  return (
    (values ?? []).filter(isEntered).length >= wanted && !description && (!TWO_TOLERANCES.includes(formula) || Number.isFinite(limitValue))
  );
}

const isMeasured = ({ dataType }: MeasuredValueRecord): boolean => dataType === ValueDataType.Measured;
