import { ValueDataType } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { IdSet, sameId } from '@core/values/same-id';
import { ENTRY_LISTS, ROW_GROUPS, TargetFormula } from '../rating/codes';
import { isEntered } from '../rating/formula-check.service';
import { lastMeasured } from '../rating/last-measured';
import { type MeasurePanelData, formulaOf } from './panel-data';

/**
 * The state of a place, or of a target: what the station has there, with that laid over it row by row which was entered or changed
 * here. Colour, pass share and the rating of a group are read from it, so that they are the same whichever day has brought a row.
 */
export function layOver(sent: readonly MeasuredValueRecord[], own: readonly MeasuredValueRecord[]): readonly MeasuredValueRecord[] {
  if (!own.length) return sent;
  if (!sent.length) return own;
  const changed = new IdSet(own.map(({ id }) => id));
  return [...own, ...sent.filter(({ id }) => !changed.has(id))];
}

/** Of the state of a place the rows that tell how it stands. A place that was only looked at stands as before. */
export function standingRows(state: readonly MeasuredValueRecord[], data: MeasurePanelData): readonly MeasuredValueRecord[] {
  const measured = state.filter(({ dataType, groupId, values }) => {
    return dataType !== ValueDataType.Camera && (!!groupId || !values || values.some(isEntered));
  });
  return [...ownOrOthers(state.filter(isFinding), data), ...lastMeasured(measured, formulaOf(data))];
}

/** The finding of another role counts until it is followed by one's own. */
export function ownOrOthers(findings: readonly MeasuredValueRecord[], { matter }: MeasurePanelData): readonly MeasuredValueRecord[] {
  const own = findings.filter(({ matterId }) => sameId(matterId, matter.id));
  return own.length ? own : findings;
}

/**
 * What the same matter was sent with at a point for a target. Other roles have matters of their own. Where two phones have sent one
 * each, the worse comes first: changing the other would mend nothing.
 */
export function sentRows({ matter, remoteValues }: MeasurePanelData, pointId: string, target: string): MeasuredValueRecord[] {
  return remoteValues
    .filter((row) => sameId(row.geomeryPointId, pointId) && sameId(row.targetId, target) && sameId(row.matterId, matter.id))
    .sort(worstFirst);
}

/** Those of them with which an entry goes on: a verdict is changed in place, and a row or group gets the entries that it lacks. */
export function unfinishedRows(data: MeasurePanelData, pointId: string, target: TargetRecord): readonly MeasuredValueRecord[] {
  const formula = formulaOf(data);
  const sent = sentRows(data, pointId, target.id);
  if (formula === TargetFormula.MainControl) return sent.slice(0, 1);
  const last = lastMeasured(sent, formula);
  // The id of a row begins with its place in the group.
  return last.some((row) => lacksEntries(row, target)) ? [...last].sort((one, other) => parseInt(one.id) - parseInt(other.id)) : [];
}

/** Whether the entry of a row can go on on a later day. A list without a given length is complete at any time. */
export function lacksEntries({ values }: MeasuredValueRecord, { formula = 0, singleGroup }: TargetRecord): boolean {
  const wanted = ROW_GROUPS.includes(formula) ? 1 : ENTRY_LISTS.includes(formula) ? (singleGroup ?? 0) : 0;
  return !!values && values.filter(isEntered).length < wanted;
}

export const worstFirst = (one: MeasuredValueRecord, other: MeasuredValueRecord): number => other.result - one.result;

const isFinding = ({ dataType }: MeasuredValueRecord): boolean => dataType === ValueDataType.Camera;
