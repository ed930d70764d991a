import {
  type LibraryExtendRecord,
  type MatterRecord,
  type TargetValueRecord,
  ValueDataType,
  type ValuePointRecord,
  ValueResult,
} from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import { targetOf } from '../chooser/selection';
import { isFilledIn } from '../fields/fields';
import type { MeasurePoint } from '../points/measure-point';
import { rowsBy } from '../points/point-loading';
import { ROW_GROUPS, TargetFormula } from '../rating/codes';
import { type FormulaCheckService, fewestEntries, isEntered } from '../rating/formula-check.service';
import { lastMeasured } from '../rating/last-measured';
import { type PassShare, fallsShort, passRate, passShare } from '../rating/pass-share';
import type { MeasurePanelData } from './panel-data';
import { lacksEntries, layOver } from './place-state';

/** The open matter, what it is entered for, and what the station has of it. */
type Measured = Pick<MeasurePanelData, 'matter' | 'event' | 'sentBefore' | 'openedForms'>;

/** Rates all values that the matter holds in the chosen region: those of the chosen targets, and of the library's others. */
export function rateMatter(open: Measured, check: FormulaCheckService): void {
  for (const [value, target] of ratedTargets(open)) {
    const rows = value.values.filter(isMeasured);
    if (!rows.length) continue;
    const { formula, qualifiedRate } = target;
    rate(rows, value, target, measuredState(value, open), check);
    if (formula === TargetFormula.MainControl && qualifiedRate && qualifiedRate < 100) {
      applyPassRate(rows, target, shareOf(measuredState(value, open), target));
    }
    if (open.sentBefore.length && formula !== TargetFormula.MainControl && rows.some(isBegun)) takeAlong(value, target, open, check);
  }
}

/** @param state the rows among which each finds its group: that of a point lies at the point, unless it consists of points */
function rate(
  rows: readonly ValuePointRecord[],
  value: TargetValueRecord,
  target: TargetRecord,
  state: readonly MeasuredValueRecord[],
  check: FormulaCheckService,
): void {
  const ofPoints = target.formula === TargetFormula.PointGroup;
  const hasGroups = ofPoints || ROW_GROUPS.includes(target.formula ?? 0);
  const groupOf = (row: MeasuredValueRecord) => (ofPoints ? String(row.groupIndex) : entryOf(row));
  // Group by group, or each row would look for its group among all the others.
  const groups = rowsBy(groupOf, hasGroups ? state : []);
  for (const row of rows) {
    const group = hasGroups ? [{ targetId: value.targetId, values: groups.get(groupOf(row)) ?? [] }] : [];
    check.setResult(row, target, value, false, group, ValueResult.Pass, { id: row.geomeryPointId });
  }
}

/**
 * What is measured can change the verdict of what the station has: of the points of its group, and of all that fail by the share that
 * passes. Such rows go out with it, as if all had been measured on one day. What lacks an entry stays, and so does a switched verdict:
 * a colleague may have gone on with the one, and switched the other.
 */
function takeAlong(value: TargetValueRecord, target: TargetRecord, open: Measured, check: FormulaCheckService): void {
  const state = measuredState(value, open);
  const own = new Set<MeasuredValueRecord>(value.values);
  const joined = new Set(target.formula === TargetFormula.PointGroup ? value.values.map(({ groupIndex }) => groupIndex) : []);
  const mayChange = ({ result, groupIndex }: MeasuredValueRecord) => result !== ValueResult.Pass || joined.has(groupIndex);
  const sent = lastMeasured(state.filter(isBegun), target.formula).filter(
    (row) => !own.has(row) && mayChange(row) && !lacksEntries(row, target),
  );
  const rated = sent.map((row): ValuePointRecord => ({ ...row, batchId: value.batchId, values: [...row.values] }));
  rate(rated, value, target, state, check);
  // Outside its groups nothing was repaired: a failure that passes now owes that to a tolerance that has changed since.
  const again = rated.filter(mayChange);
  const failure = failureBy(shareOf(layOver(state, again), target), target);
  const verdict = ({ result }: ValuePointRecord) => (result === ValueResult.OutOfTolerance ? failure : result);
  const before = new Map(sent.map(({ id, result }) => [id, result]));
  value.values.push(...again.filter((row) => verdict(row) !== before.get(row.id)));
}

/** Clears away what was left without enough entries. At the current point they may still come. */
export function dropUnfinished(open: Measured, current?: MeasurePoint): void {
  for (const [value, target] of ratedTargets(open)) {
    const finished = new Set(finishedRows(value, target));
    value.values = value.values.filter((row) => finished.has(row) || isAt(row, current));
  }
}

/**
 * A rated matter as it is stored: a copy with its pass rates, and without what is empty.
 * @param current here an unfinished entry is kept, so that it isn't lost with the phone
 */
export function settledMatter(open: Measured, checkfull: boolean, current?: MeasurePoint): MatterRecord {
  const fullCheck = checkfull && CoreService.config.get('check:formula:16') !== 0;
  const rated = new Map(ratedTargets(open));
  const libraries = open.matter.libraries.map((library) => {
    const targets = library.targets.map((value) => {
      const target = rated.get(value);
      return target ? settle(value, target, open, fullCheck, current) : value;
    });
    const forms = enteredForms(library.libraryExtends, targets, open.openedForms);
    return { ...library, targets: targets.filter(({ values }) => values.length), libraryExtends: CoreService.copy(forms) };
  });
  return { ...open.matter, libraries: libraries.filter(({ targets, libraryExtends }) => targets.length || libraryExtends.length) };
}

/** A form that was only opened is left out: nobody has said that it is right. Its category is told with the values. */
function enteredForms(
  forms: LibraryExtendRecord[],
  targets: TargetValueRecord[],
  opened: MeasurePanelData['openedForms'],
): LibraryExtendRecord[] {
  const hasValues = (pointId?: string) => targets.some(({ values }) => values.some((row) => sameId(row.geomeryPointId, pointId)));
  return forms.filter((form) => {
    const begun = opened.get(form);
    return !begun || isFilledIn(form, begun) || (form.aliasName && hasValues(form.geomeryPointId));
  });
}

function settle(
  value: TargetValueRecord,
  target: TargetRecord,
  open: Measured,
  fullCheck: boolean,
  current?: MeasurePoint,
): TargetValueRecord {
  const settled = { ...value, values: finishedRows(value, target, fullCheck, current).map(copyOf) };
  if (!settled.values.length) return settled;
  const share = shareOf(measuredState(settled, open), target);
  if (Number(target.qualifiedRate)) applyPassRate(settled.values.filter(isMeasured), target, share);
  return holdsNothingNew(settled.values, target, open) ? { ...settled, values: [] } : { ...settled, rate: passRate(share) };
}

/** The value that had changed the verdicts of such rows is given up. A verdict that was switched may have got photos since. */
function holdsNothingNew(rows: readonly ValuePointRecord[], { formula }: TargetRecord, { sentBefore }: Measured): boolean {
  if (!sentBefore.length || formula === TargetFormula.MainControl) return false;
  const told = ({ id, groupIndex, values, limitValue, result, lat, lng }: MeasuredValueRecord) =>
    [id, groupIndex, values, limitValue, result, lat, lng].join('|');
  const sent = new Set(sentBefore.map(told));
  return rows.every((row) => isMeasured(row) && !row.groupId && sent.has(told(row)));
}

/** Of a group of rows some may have stayed empty, and don't count as passes. */
function shareOf(state: readonly MeasuredValueRecord[], target: TargetRecord): PassShare {
  const rated = state.filter((row) => !row.values || isBegun(row) || needsNoEntry(row, target));
  return passShare(lastMeasured(rated, target.formula));
}

/** All measured rows of a target, those of earlier days, too. */
export function measuredState({ values, targetId }: TargetValueRecord, { sentBefore }: Measured): readonly MeasuredValueRecord[] {
  const sent = sentBefore.filter((row) => isMeasured(row) && sameId(row.targetId, targetId));
  return layOver(sent, values.filter(isMeasured));
}

function ratedTargets({ matter, event }: Measured): [TargetValueRecord, TargetRecord][] {
  const libraries = matter.libraries.filter(({ regionId }) => sameId(regionId, event.region.id));
  return libraries.flatMap(({ targets }) => targets.map((value): [TargetValueRecord, TargetRecord] => [value, targetOf(event, value)]));
}

/** @param fullCheck the first entry must not be missing either */
function finishedRows({ values }: TargetValueRecord, target: TargetRecord, fullCheck = false, current?: MeasurePoint): ValuePointRecord[] {
  const begun = new Set(values.every(isBegun) ? [] : values.filter(isBegun).map(entryOf));
  // Each row of a group has its place at the point, also beside an empty one.
  const hasEnough = (row: ValuePointRecord) =>
    ROW_GROUPS.includes(target.formula ?? 0) || row.values.filter(isEntered).length >= fewestEntries(target);
  return values.filter((row) => {
    if (needsNoEntry(row, target)) return true;
    if (!isBegun(row) && !begun.has(entryOf(row))) return false;
    return isAt(row, current) || (hasEnough(row) && (!fullCheck || isEntered(row.values[0])));
  });
}

/** A camera record has no entries, nor has what is accepted by its photos. */
function needsNoEntry({ dataType, groupId }: MeasuredValueRecord, target: TargetRecord): boolean {
  return dataType !== ValueDataType.Measured || !!groupId || (target.formula === TargetFormula.Counted && !fewestEntries(target));
}

/** Of a thousand rows, at each 确定: the builds for old web views make the spread of an object slow. */
function copyOf(row: ValuePointRecord): ValuePointRecord {
  return Object.assign({}, row, { values: row.values?.slice() });
}

function isBegun({ values }: MeasuredValueRecord): boolean {
  return !!values?.some(isEntered);
}

/** What is measured at a place in one go has one number. */
function entryOf({ groupIndex, geomeryPointId }: MeasuredValueRecord): string {
  return `${groupIndex}@${geomeryPointId}`;
}

function isMeasured({ dataType }: MeasuredValueRecord): boolean {
  return dataType === ValueDataType.Measured;
}

function isAt({ geomeryPointId }: ValuePointRecord, point?: MeasurePoint): boolean {
  return !!point && sameId(geomeryPointId, point.id);
}

/** Where too few values pass, those that fail count as bursts. A burst of the main control is one for that reason alone. */
function applyPassRate(rows: readonly ValuePointRecord[], target: TargetRecord, share: PassShare): void {
  const verdict = failureBy(share, target);
  for (const row of rows) {
    const failed =
      target.formula === TargetFormula.MainControl ? row.result !== ValueResult.Pass : row.result === ValueResult.OutOfTolerance;
    if (failed) row.result = verdict;
  }
}

function failureBy(share: PassShare, { qualifiedRate }: TargetRecord): ValueResult {
  return fallsShort(share, qualifiedRate ?? 0) ? ValueResult.BurstPoint : ValueResult.OutOfTolerance;
}
