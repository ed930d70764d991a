import { type MatterRecord, type TargetValueRecord, ValueDataType, ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/same-id';
import type { MeasureSelectionEvent } from '../chooser/selection';
import { TargetFormula } from '../rating/codes';
import { isEntered } from '../rating/formula-check.service';
import { type PassShare, fallsShort, passRate, passShare } from '../rating/pass-share';

/**
 * Rates the matter's values of the chosen targets in the chosen region, one target after the other.
 * @param rate false drops the target's entry
 * @param dropEmpty a library that is left without targets goes too
 */
export function rateTargets(
  matter: MatterRecord,
  { region, targets }: MeasureSelectionEvent,
  rate: (value: TargetValueRecord, target: TargetRecord) => boolean,
  dropEmpty: boolean,
): void {
  matter.libraries = matter.libraries.filter((library) => {
    if (!sameId(library.regionId, region.id)) return true;
    library.targets = library.targets.filter((value) => {
      const target = targets.find(({ id }) => sameId(id, value.targetId));
      return !target || rate(value, target);
    });
    return !dropEmpty || library.targets.length > 0;
  });
}

export function measuredRows({ values }: Pick<TargetValueRecord, 'values'>) {
  return values.filter(({ dataType }) => dataType === ValueDataType.Measured);
}

/** Where too few values pass, those that fail count as bursts. A burst of the main control is one for that reason alone. */
export function applyPassRate(value: TargetValueRecord, { formula, qualifiedRate }: TargetRecord, share: PassShare): void {
  const verdict = fallsShort(share, qualifiedRate ?? 0) ? ValueResult.BurstPoint : ValueResult.OutOfTolerance;
  for (const row of measuredRows(value)) {
    const failed = formula === TargetFormula.MainControl ? row.result !== ValueResult.Pass : row.result === ValueResult.OutOfTolerance;
    if (failed) row.result = verdict;
  }
}

/**
 * The matter as it is stored when its selection is left: with its pass rates, and without what has stayed empty.
 * A copy, because the panels go on with the matter itself where it can't be stored.
 */
export function settledMatter(open: MatterRecord, event: MeasureSelectionEvent, checkfull: boolean): MatterRecord {
  const matter = CoreService.copy(open);
  const fullCheck = checkfull && CoreService.config.get('check:formula:16') !== 0;
  rateTargets(matter, event, (value, target) => settle(value, target, fullCheck), true);
  return matter;
}

function settle(value: TargetValueRecord, target: TargetRecord, fullCheck: boolean): boolean {
  // A camera record is complete without entries.
  if (fullCheck) value.values = value.values.filter((row) => row.dataType === ValueDataType.Camera || isEntered(row.values?.[0]));
  const share = passShare(measuredRows(value));
  value.rate = passRate(share);
  if (Number(target.qualifiedRate)) applyPassRate(value, target, share);
  return share.count > 0 || value.values.some(({ dataType }) => dataType === ValueDataType.Camera);
}
