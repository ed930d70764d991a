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
import { type PassShare, fallsShort, passRate, passShare } from '../rating/pass-share';
import type { MeasurePanelData } from './panel-data';
import { completeFollowers, standingRows } from './place-state';

/** The open matter, what it is entered for, and what the station has of it. */
type Measured = Pick<MeasurePanelData, 'matter' | 'event' | 'sentBefore' | 'openedForms'>;

/** Rates all values that the matter holds in the chosen region: those of the chosen targets, and of the library's others. */
export function rateMatter(open: Measured, check: FormulaCheckService): void {
  for (const [value, target] of ratedTargets(open)) {
    const rows = value.values.filter(isMeasured);
    // Group by group, or each row would look for its group among all the others.
    for (const values of rowsBy('groupIndex', rows).values()) {
      const group = [{ targetId: value.targetId, values }];
      for (const row of values) check.setResult(row, target, value, false, group, ValueResult.Pass, { id: row.geomeryPointId });
    }
    const { formula, qualifiedRate } = target;
    if (formula === TargetFormula.MainControl && qualifiedRate && qualifiedRate < 100) {
      applyPassRate(rows, target, shareOf(value, target, open));
    }
  }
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

/** A form that was only opened is left out. One that stands as it began says so: the station may have another by the time it goes there. */
function enteredForms(
  forms: LibraryExtendRecord[],
  targets: TargetValueRecord[],
  opened: MeasurePanelData['openedForms'],
): LibraryExtendRecord[] {
  if (!forms.length) return forms;
  const rows = targets.flatMap(({ values }) => values);
  return forms.flatMap((form) => {
    const begun = opened.get(form);
    if (!begun) return [form];
    const isProposed = !isFilledIn(form, begun.fields);
    // A category is told with any value, and the rest with what is accepted by its photos, which has no entries.
    const tells = ({ geomeryPointId, groupId, values }: ValuePointRecord) =>
      sameId(geomeryPointId, form.geomeryPointId) && (form.aliasName || (groupId && !values.length));
    return !isProposed || begun.isConfirmed || rows.some(tells) ? [{ ...form, isProposed }] : [];
  });
}

function settle(
  value: TargetValueRecord,
  target: TargetRecord,
  open: Measured,
  fullCheck: boolean,
  current?: MeasurePoint,
): TargetValueRecord {
  const values = finishedRows(value, target, fullCheck, current).map(copyOf);
  const complete = new Set(completeFollowers(values, target));
  for (const row of values) if (row.follows) row.follows = { states: row.follows.states, isComplete: complete.has(row) };
  const share = shareOf({ ...value, values }, target, open);
  if (Number(target.qualifiedRate)) applyPassRate(values.filter(isMeasured), target, share);
  return { ...value, values, rate: passRate(share) };
}

/** Of the new values and of what the station has, which an older package tells without entries. Of a group some rows may be empty. */
function shareOf({ values, targetId }: TargetValueRecord, target: TargetRecord, { sentBefore }: Measured): PassShare {
  const sent = sentBefore.filter((row) => sameId(row.targetId, targetId));
  const rated = standingRows(values, sent, target).filter(
    (row) => isMeasured(row) && (!row.values || isBegun(row) || needsNoEntry(row, target)),
  );
  return passShare(rated);
}

function ratedTargets({ matter, event }: Measured): [TargetValueRecord, TargetRecord][] {
  const libraries = matter.libraries.filter(({ regionId }) => sameId(regionId, event.region.id));
  return libraries.flatMap(({ targets }) => targets.map((value): [TargetValueRecord, TargetRecord] => [value, targetOf(event, value)]));
}

/** @param fullCheck the first entry must not be missing either */
function finishedRows({ values }: TargetValueRecord, target: TargetRecord, fullCheck = false, current?: MeasurePoint): ValuePointRecord[] {
  const begun = new Set(values.filter(isBegun).map(({ geomeryPointId }) => geomeryPointId));
  // Each row of a group has its place at the point, also beside an empty one.
  const hasEnough = (row: ValuePointRecord) =>
    ROW_GROUPS.includes(target.formula ?? 0) || row.values.filter(isEntered).length >= fewestEntries(target);
  return values.filter((row) => {
    if (needsNoEntry(row, target)) return true;
    if (!begun.has(row.geomeryPointId)) return false;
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

function isMeasured({ dataType }: MeasuredValueRecord): boolean {
  return dataType === ValueDataType.Measured;
}

function isAt({ geomeryPointId }: ValuePointRecord, point?: MeasurePoint): boolean {
  return !!point && sameId(geomeryPointId, point.id);
}

/** Where too few values pass, those that fail count as bursts. A burst of the main control is one for that reason alone. */
function applyPassRate(rows: readonly ValuePointRecord[], { formula, qualifiedRate }: TargetRecord, share: PassShare): void {
  const verdict = fallsShort(share, qualifiedRate ?? 0) ? ValueResult.BurstPoint : ValueResult.OutOfTolerance;
  for (const row of rows) {
    const failed = formula === TargetFormula.MainControl ? row.result !== ValueResult.Pass : row.result === ValueResult.OutOfTolerance;
    if (failed) row.result = verdict;
  }
}
