import { type TargetValueRecord, ValueDataType, type ValuePointRecord, ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { type MeasurePanelData, sentRow } from '../container/panel-data';
import { stateOf } from '../container/place-state';
import type { MeasurePoint } from '../points/measure-point';
import { ENTRY_LISTS, ROW_GROUPS, TWO_TOLERANCES, TargetFormula } from '../rating/codes';
import { isEntered } from '../rating/formula-check.service';

/** The rows of one target at the current point. */
export interface TargetInputEntry {
  target: TargetRecord;
  /** The main row: the first of `values`. */
  value: ValuePointRecord;
  values: ValuePointRecord[];
  /** The rows are not part of the matter yet: to look at a place where the station has something must send nothing. */
  isOnlyShown?: boolean;
  /** Gives a verdict back that was switched, as long as nothing else has changed with it. */
  takeOut?: () => void;
  /** The station has it as failed, and with that its photo, whatever has been changed in it since. */
  isPhotographed?: boolean;
}

/** What is entered at the current point, and where the next key goes. */
export interface ValueInputReport {
  formula: number;
  inputs: TargetInputEntry[];
  targetIndex: number;
  /** Which of the target's rows. */
  targetValueIndex: number;
  /** Which of the row's entries. */
  valueIndex: number;
  /** The keys go to the control value instead. */
  limitValue: boolean;
}

/**
 * Finds the rows of a target at a point, and adds to the matter those that the formula wants there.
 * @param remembered the control value, or the second of two entries, as it was last typed for the target
 */
export function entryAt(
  point: MeasurePoint,
  target: TargetRecord,
  local: LocalMeasure,
  data: MeasurePanelData,
  remembered = '',
): TargetInputEntry {
  const { event, batch, matter } = data;
  const formula = event.targets[0].formula ?? 0;
  const targetValue = local.newTargetValue(local.newLibraryValue(matter, event.region, event.library.id), event.region, target.id);
  const groupIndex = nextGroup(targetValue, data);
  const values = rowsOf(targetValue).filter(({ geomeryPointId }) => sameId(geomeryPointId, point.id));

  const known = sentRow(data, point.id, target.id);
  const isOnlyShown = !values.length && !!known;
  // A verdict is changed in place.
  const verdict = formula === TargetFormula.MainControl ? known : undefined;

  const wanted = (ROW_GROUPS.includes(formula) && target.singleGroup) || 1;
  while (values.length < wanted) {
    const row: ValuePointRecord = {
      id: `${values.length}-${CoreService.uuid()}`,
      batchId: batch.id,
      matterId: matter.id,
      regionId: event.region.id,
      libraryId: target.libraryId ?? event.library.id,
      targetId: target.id,
      geomeryPointId: point.id,
      lat: String(point.latlng[0]),
      lng: String(point.latlng[1]),
      drawingId: point.drawingId,
      dataType: ValueDataType.Measured,
      result: ValueResult.Pass,
      description: '',
      groupId: '',
      compareValue: 0,
      groupIndex,
      limitValue: controlValue(remembered) ?? undefined,
      ...verdict,
      values: formula === TargetFormula.MainControl ? [String(verdict?.result ?? ValueResult.Pass)] : [],
    };
    values.push(row);
    if (!isOnlyShown) targetValue.values.push(row);
  }

  const [value] = values;
  for (const row of values) row.values ??= [];
  if (ENTRY_LISTS.includes(formula)) makeRoom(value.values, target, formula === TargetFormula.Pair ? remembered : '');
  if (TWO_TOLERANCES.includes(formula) && !value.limitValue && remembered) value.limitValue = controlValue(remembered);
  if (point.tag.extend) for (const row of values) row.limitValue = controlValue(point.tag.extend);
  const isPhotographed = verdict?.id === value.id && verdict.result === ValueResult.BurstPoint;
  return { target, value, values, isOnlyShown, isPhotographed };
}

/** Whoever changes rows that were only shown brings them into the matter. Gives what takes them out again, for a change that wasn't to be. */
export function bringIn(entry: TargetInputEntry, local: LocalMeasure, { event, matter }: MeasurePanelData): () => void {
  if (!entry.isOnlyShown) return () => undefined;
  entry.isOnlyShown = false;
  const { region, library } = event;
  const target = local.newTargetValue(local.newLibraryValue(matter, region, library.id), region, entry.target.id);
  target.values.push(...entry.values);
  return () => {
    entry.isOnlyShown = true;
    target.values = target.values.filter((row) => !entry.values.includes(row));
  };
}

/** What is measured now follows all that the station is known to have of the matter at the place. Once complete, it counts in place of that. */
export function follow({ value, values }: TargetInputEntry, { sentBefore }: MeasurePanelData): void {
  const earlier = sentBefore.filter(
    ({ id, targetId, geomeryPointId }) =>
      sameId(targetId, value.targetId) && sameId(geomeryPointId, value.geomeryPointId) && !values.some((row) => row.id === id),
  );
  if (earlier.length) value.follows = { states: earlier.map(stateOf), isComplete: false };
}

export function controlValue(text: string): number | null {
  const number = parseFloat(text);
  return Number.isNaN(number) ? null : number;
}

/** Entries that were passed over are empty. */
export function setEntry(entries: string[], index: number, text: string): void {
  while (entries.length < index) entries.push('');
  entries[index] = text;
}

/** A main-control item that fails is a burst, unless its target lets some of them fail. */
export function toggle({ target, value }: TargetInputEntry): void {
  const failure = target.qualifiedRate && target.qualifiedRate < 100 ? ValueResult.OutOfTolerance : ValueResult.BurstPoint;
  value.result = value.result === ValueResult.Pass ? failure : ValueResult.Pass;
  value.values = [String(value.result)];
}

function rowsOf({ targetId, values }: TargetValueRecord): ValuePointRecord[] {
  return values.filter((row) => sameId(row.targetId, targetId));
}

/** Each point begins a group, except under the formula whose groups consist of points. Numbers go on from all that are known. */
function nextGroup(targetValue: TargetValueRecord, { event, remoteValues }: MeasurePanelData): number {
  const rows = rowsOf(targetValue);
  const last = highestGroup(rows.filter(({ values }) => !values || values.length === 1 || values.every(isEntered)));
  const size = Math.max(...event.targets.map(({ singleGroup }) => singleGroup ?? 0));
  const isOpen =
    event.targets[0].formula === TargetFormula.PointGroup && rows.filter(({ groupIndex }) => groupIndex === last).length < size;
  if (last && isOpen) return last;
  return Math.max(last, highestGroup(remoteValues.filter(({ targetId }) => sameId(targetId, targetValue.targetId)))) + 1;
}

function highestGroup(rows: readonly Pick<ValuePointRecord, 'groupIndex'>[]): number {
  return rows.reduce((highest, { groupIndex }) => Math.max(highest, groupIndex || 0), 0);
}

function makeRoom(entries: string[], { singleGroup }: TargetRecord, lastEntry: string): void {
  if (!entries.length || isEntered(entries.at(-1))) {
    const length = singleGroup || entries.length + 1;
    while (entries.length < length) entries.push('');
  }
  if (!isEntered(entries.at(-1))) entries[entries.length - 1] = lastEntry;
}
