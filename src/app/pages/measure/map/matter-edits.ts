import { type MatterRecord, type TargetValueRecord, ValueDataType } from '@api/records/batch.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import { type MeasurePanelData, formulaOf } from '../container/panel-data';
import type { MeasurePoint } from '../points/measure-point';
import { ENTRY_LISTS, TargetFormula, WITHOUT_KEYPAD } from '../rating/codes';
import { isEntered } from '../rating/formula-check.service';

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
  if (formula === TargetFormula.MainControl || formula & WITHOUT_KEYPAD || mayBeEmpty) return { hasValue: true, emptyValue: false };
  const rows = data.targetValues.flatMap(({ values }) => values.filter(({ dataType }) => dataType !== ValueDataType.Camera));
  const entries = rows.map(({ values }) => values ?? []);
  const isFilled = (list: string[]) => list.some(isEntered) && (ENTRY_LISTS.includes(formula) || list.every(isEntered));
  return { hasValue: entries.some((list) => list.some(isEntered)), emptyValue: !entries.every(isFilled) };
}
