import { type TargetValueRecord, ValueDataType, type ValuePointRecord, ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { CoreService } from '@core/core.service';
import { IdSet, sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { MeasurePanelData } from '../container/panel-data';
import { layOver, sentRows, unfinishedRows } from '../container/place-state';
import type { MeasurePoint } from '../points/measure-point';
import { ENTRY_LISTS, ROW_GROUPS, TWO_TOLERANCES, TargetFormula } from '../rating/codes';
import { isEntered } from '../rating/formula-check.service';
import { groupOf } from '../rating/last-measured';

/** The rows of one target at the current point. */
export interface TargetInputEntry {
  target: TargetRecord;
  /** The main row: the first of `values`. */
  value: ValuePointRecord;
  values: ValuePointRecord[];
  /** The rows are not part of the matter yet: to look at a place where the station has something must send nothing. */
  isOnlyShown?: boolean;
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
  const here = rowsOf(targetValue).filter(({ geomeryPointId }) => sameId(geomeryPointId, point.id));
  const begun = here.find((row) => !isAsSent(row, data));
  const values = begun ? here.filter((row) => groupOf(row) === groupOf(begun)) : [];
  const sent = sentRows(data, point.id, target.id);
  const isOnlyShown = !begun && sent.length > 0;
  const unfinished = isOnlyShown ? unfinishedRows(data, point.id, target) : [];
  const known = begun ?? unfinished.at(0);
  const groupIndex = known ? groupOf(known) : nextGroup(targetValue, point, data);

  const wanted = (ROW_GROUPS.includes(formula) && target.singleGroup) || 1;
  while (values.length < wanted) {
    const again = unfinished.at(values.length);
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
      ...again,
      values: formula === TargetFormula.MainControl ? [String(again?.result ?? ValueResult.Pass)] : [...(again?.values ?? [])],
    };
    values.push(row);
    if (!isOnlyShown) targetValue.values.push(row);
  }

  const [value] = values;
  for (const row of values) row.values ??= [];
  if (ENTRY_LISTS.includes(formula)) makeRoom(value.values, target, formula === TargetFormula.Pair ? remembered : '');
  if (TWO_TOLERANCES.includes(formula) && !value.limitValue && remembered) value.limitValue = controlValue(remembered);
  if (point.tag.extend) for (const row of values) row.limitValue = controlValue(point.tag.extend);
  const isPhotographed = sent.some(({ id, result }) => id === value.id && result === ValueResult.BurstPoint);
  return { target, value, values, isOnlyShown, isPhotographed };
}

/**
 * Whoever changes rows that were only shown brings them into the matter, where they take the place of others under their ids. Gives
 * what takes them out again, for a change that wasn't to be.
 */
export function bringIn(entry: TargetInputEntry, local: LocalMeasure, { event, matter }: MeasurePanelData): () => void {
  if (!entry.isOnlyShown) return () => undefined;
  entry.isOnlyShown = false;
  const { region, library } = event;
  const target = local.newTargetValue(local.newLibraryValue(matter, region, library.id), region, entry.target.id);
  const ids = new IdSet(entry.values.map(({ id }) => id));
  target.values = [...target.values.filter(({ id }) => !ids.has(id)), ...entry.values];
  return () => {
    entry.isOnlyShown = true;
    target.values = target.values.filter((row) => !entry.values.includes(row));
  };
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

/** Such a row lies in the matter for its verdict alone, which another value has changed. What is measured at its place is a new one. */
function isAsSent({ id, values, limitValue }: ValuePointRecord, { remoteValues, event }: MeasurePanelData): boolean {
  if (event.targets[0].formula === TargetFormula.MainControl) return false;
  const sent = remoteValues.find((row) => row.id === id);
  return !!sent && sent.values?.join() === values?.join() && sameId(sent.limitValue, limitValue);
}

function rowsOf({ targetId, values }: TargetValueRecord): ValuePointRecord[] {
  return values.filter((row) => sameId(row.targetId, targetId));
}

/**
 * Each point begins a group, except under the formula whose groups consist of points: there the last one is filled up first, also over
 * an upload, unless it has the point already. Numbers go on from all that are known, so that at each place the highest is the last.
 */
function nextGroup(targetValue: TargetValueRecord, point: MeasurePoint, { event, matter, remoteValues }: MeasurePanelData): number {
  const rows = rowsOf(targetValue);
  const finished = rows.filter(({ values }) => !values || values.length === 1 || values.every(isEntered));
  const sent = remoteValues.filter(({ targetId }) => sameId(targetId, targetValue.targetId));
  const next = highestGroup([...finished, ...sent]) + 1;
  if (event.targets[0].formula !== TargetFormula.PointGroup) return next;

  const known = layOver(sent, rows);
  const own = known.filter(({ matterId }) => sameId(matterId, matter.id));
  const last = highestGroup(own);
  const size = Math.max(...event.targets.map(({ singleGroup }) => singleGroup ?? 0));
  const isFull = own.filter((row) => groupOf(row) === last).length >= size;
  const here = known.filter(({ geomeryPointId }) => sameId(geomeryPointId, point.id));
  return !last || isFull || highestGroup(here) >= last ? next : last;
}

function highestGroup(rows: readonly MeasuredValueRecord[]): number {
  return rows.reduce((highest, row) => Math.max(highest, groupOf(row)), 0);
}

function makeRoom(entries: string[], { singleGroup }: TargetRecord, lastEntry: string): void {
  if (!entries.length || isEntered(entries.at(-1))) {
    const length = singleGroup || entries.length + 1;
    while (entries.length < length) entries.push('');
  }
  if (!isEntered(entries.at(-1))) entries[entries.length - 1] = lastEntry;
}
