import { type MatterRecord, type TargetValueRecord, ValueDataType, ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/same-id';
import { applyPassRate, measuredRows, rateTargets } from '../container/matter.rules';
import { type MeasurePanelData, formulaOf } from '../container/panel-data';
import type { MeasurePoint } from '../points/measure-point';
import { rowsBy } from '../points/point-loading';
import { ENTRY_LISTS, TargetFormula } from '../rating/codes';
import { type FormulaCheckService, isEntered } from '../rating/formula-check.service';
import { passRate, passShare } from '../rating/pass-share';

/**
 * Rates all values of the chosen targets anew, and drops the rows that were left with too few entries.
 * @param strict even those of the current point, and then the targets and libraries that have no values
 */
export function rateMatter({ matter, event }: MeasurePanelData, check: FormulaCheckService, strict: boolean, current?: MeasurePoint): void {
  const rate = (value: TargetValueRecord, target: TargetRecord) => {
    // Group by group, or each row would look for its group among all the others.
    for (const values of rowsBy('groupIndex', measuredRows(value)).values()) {
      const group = [{ targetId: value.targetId, values }];
      for (const row of values) check.setResult(row, target, value, strict, group, ValueResult.Pass, current);
    }
    const share = passShare(measuredRows(value));
    value.rate = passRate(share);
    const { formula, qualifiedRate } = target;
    if (formula === TargetFormula.MainControl && qualifiedRate && qualifiedRate < 100) applyPassRate(value, target, share);
    return !strict || share.count > 0;
  };
  rateTargets(matter, event, rate, strict);
}

/** A point serves all targets of its library, chosen or not. */
export function rowsAt({ libraries }: MatterRecord, { id }: MeasurePoint) {
  return libraries.flatMap(({ targets }) => targets.flatMap(({ values }) => values.filter((row) => sameId(row.geomeryPointId, id))));
}

export function moveRows(matter: MatterRecord, point: MeasurePoint): void {
  const [lat, lng] = point.latlng.map(String);
  for (const row of rowsAt(matter, point)) Object.assign(row, { lat, lng });
}

/** @param only the targets whose rows go; all where none are named. The point's form goes with its last row. */
export function removeRows(matter: MatterRecord, point: MeasurePoint, only?: readonly TargetValueRecord[]): void {
  const isElsewhere = ({ geomeryPointId }: { geomeryPointId?: string }) => !sameId(geomeryPointId, point.id);
  for (const target of only ?? matter.libraries.flatMap(({ targets }) => targets)) target.values = target.values.filter(isElsewhere);
  if (rowsAt(matter, point).length) return;
  for (const library of matter.libraries) library.libraryExtends = library.libraryExtends.filter(isElsewhere);
}

/** Whether anything is entered for the chosen targets, and whether anything is missing. A camera record lacks no entry. */
export function checkHasEmpty(data: MeasurePanelData): { hasValue: boolean; emptyValue: boolean } {
  const formula = formulaOf(data);
  const mayBeEmpty = formula === TargetFormula.Counted && CoreService.config.get('check:formula:16') === 0;
  if (formula === TargetFormula.MainControl || mayBeEmpty) return { hasValue: true, emptyValue: false };
  const rows = data.targetValues.flatMap(({ values }) => values.filter(({ dataType }) => dataType !== ValueDataType.Camera));
  const entries = rows.map(({ values }) => values ?? []);
  const isFilled = (list: string[]) => list.some(isEntered) && (ENTRY_LISTS.includes(formula) || list.every(isEntered));
  return { hasValue: entries.some((list) => list.some(isEntered)), emptyValue: !entries.every(isFilled) };
}
