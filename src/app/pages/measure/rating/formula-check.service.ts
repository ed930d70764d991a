import { Injectable } from '@angular/core';
import { type TargetValueRecord, ValueDataType, type ValuePointRecord, ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { math } from '@core/values/decimal';
import { sameId } from '@core/values/same-id';
import { TWO_TOLERANCES, TargetFormula, WarpOperate } from './codes';

export type TargetTolerance = Pick<TargetRecord, 'warpOperate' | 'maxRate' | 'qualifiedRate'> & { warpValue: string };

export interface RatingOutcome {
  result: ValueResult;
  /** Why the value could not be judged; empty where it could. */
  description: string;
}

type RowHolder = Pick<TargetValueRecord, 'values'>;
type TargetRows = Pick<TargetValueRecord, 'targetId' | 'values'>;
type CurrentPoint = { id?: string } | null;

/** What is held against the tolerance, and the numbers that it was formed from. */
interface Comparison {
  value: number;
  numbers: number[];
}

const NOT_ENTERED = '未录入';
const NO_VALUE = '未录入值';
const BAD_VALUE = '录入值异常';
const NO_CONTROL_VALUE = '未录入控制值';
const BAD_LIMIT = '配置值异常';

const HOLDS: Readonly<Record<number, ((value: number, limit: number) => boolean) | undefined>> = {
  [WarpOperate.Below]: (value, limit) => value < limit,
  [WarpOperate.AtMost]: (value, limit) => value <= limit,
  [WarpOperate.Above]: (value, limit) => value > limit,
  [WarpOperate.AtLeast]: (value, limit) => value >= limit,
};

/** Rates measured values by the formula and the tolerance of their target. */
@Injectable({ providedIn: 'root' })
export class FormulaCheckService {
  /**
   * Writes the row's `result`, `description` and `compareValue`. True: the row had too few entries and has left `targetValue`.
   * @param cacheTargets where the rows of a group are looked for
   * @param defaultResult for a row that can't be judged
   */
  setResult(
    row: ValuePointRecord,
    target: TargetRecord,
    targetValue: RowHolder,
    strict = false,
    cacheTargets: readonly TargetRows[] = [],
    defaultResult: ValueResult = ValueResult.Pass,
    current?: CurrentPoint,
  ): boolean {
    if (!row.values) return false;
    const entries = row.values.filter(isEntered);
    if (this.checkEmptyValue(row, entries, fewestEntries(target), targetValue, strict, current)) return true;

    const compared = compare(row, entries, target, cacheTargets);
    if (typeof compared === 'string') {
      Object.assign(row, { result: compared === NOT_ENTERED ? ValueResult.Pass : defaultResult, description: compared });
    } else if (compared) this.judge(row, target, compared, defaultResult);
    return false;
  }

  /** Removes a row with too few entries, unless it is still being entered. True where it does. */
  checkEmptyValue(
    row: ValuePointRecord,
    entries: readonly string[],
    minimum: number,
    targetValue: RowHolder,
    strict: boolean,
    current?: CurrentPoint,
  ): boolean {
    if (entries.length >= minimum || (!strict && current && sameId(row.geomeryPointId, current.id))) return false;
    const index = targetValue.values.indexOf(row);
    if (index >= 0) targetValue.values.splice(index, 1);
    return true;
  }

  /** Limits are written by hand, such as "≤8mm" or "－5，5": the tolerance is left with the bare numbers. */
  exec(value: number, tolerance: TargetTolerance, defaultResult: ValueResult): RatingOutcome {
    tolerance.warpValue = tolerance.warpValue
      .replaceAll('－', '-')
      .replaceAll('，', ',')
      .replace(/[^\d+,.-]/g, '');
    const multiple = parseFloat(String(tolerance.maxRate));
    return Number(tolerance.warpOperate) === WarpOperate.Between
      ? judgeRange(value, tolerance.warpValue, multiple, defaultResult)
      : this.exec2(tolerance.warpOperate, parseFloat(tolerance.warpValue), multiple, value, defaultResult);
  }

  /** @param multiple 爆点倍率; not a number where the target has none */
  exec2(operator: TargetRecord['warpOperate'], limit: number, multiple: number, value: number, defaultResult: ValueResult): RatingOutcome {
    if (Number.isNaN(limit)) return { result: defaultResult, description: BAD_LIMIT };
    const code = parseInt(String(operator));
    const holds = HOLDS[code];
    if (!holds) return judged(defaultResult);
    if (holds(value, limit)) return judged(ValueResult.Pass);
    if (Number.isNaN(multiple)) return failed(false);
    return failed(!holds(value, widened(limit, multiple, code === WarpOperate.Below || code === WarpOperate.AtMost)));
  }

  private judge(row: ValuePointRecord, target: TargetRecord, { value, numbers }: Comparison, defaultResult: ValueResult): void {
    const [first, second] = tolerances(target);
    Object.assign(row, first.warpValue.trim() ? this.exec(value, first, defaultResult) : judged(ValueResult.Pass), { compareValue: value });

    const own = parseFloat(row.values[0]);
    if (Number.isNaN(own) || row.result === ValueResult.BurstPoint) return;
    if (target.formula === TargetFormula.RowGroupRejudged && row.result === ValueResult.OutOfTolerance) {
      Object.assign(row, this.exec(this.distanceInGroup(own, numbers, first), first, defaultResult));
    }
    if (!second || !row.limitValue) return;
    for (const entry of target.formula === TargetFormula.SeveralWithControl ? numbers : [own]) {
      const deviation = math.sub(entry, row.limitValue);
      const outcome = this.exec(deviation, second, defaultResult);
      // A row of a group that fails by itself tells its own deviation, even where the group has failed as well.
      const toBeat = target.formula === TargetFormula.SeveralWithControl ? row.result : ValueResult.Pass;
      if (outcome.result > toBeat) Object.assign(row, outcome, { compareValue: deviation });
    }
  }

  /** From the end of the group by which fewer of its entries fail; on a tie, from the end to which they lie closer. */
  private distanceInGroup(own: number, group: number[], tolerance: TargetTolerance): number {
    const [smallest, largest] = extremes(group);
    const [up, down] = [(entry: number) => math.sub(entry, smallest), (entry: number) => math.sub(largest, entry)].map((distance) => {
      const distances = group.map(distance);
      const fails = distances.filter((one) => this.exec(one, tolerance, ValueResult.Pass).result === ValueResult.OutOfTolerance);
      return { fails: fails.length, sum: math.add(...distances), own: distance(own) };
    });
    return (down.fails === up.fails ? down.sum > up.sum : down.fails > up.fails) ? up.own : down.own;
  }
}

export function isEntered(entry: string | null | undefined): boolean {
  return (entry ?? '') !== '';
}

export function fewestEntries({ formula }: TargetRecord): number {
  if (formula === TargetFormula.Counted) return CoreService.config.get<number>('check:formula:16');
  if (formula === TargetFormula.Pair) return 2;
  return formula === TargetFormula.PointGroup ? 1 : 0;
}

/** A text says why nothing can be compared; null is for the formulas that aren't rated by numbers. */
function compare(row: ValuePointRecord, entries: string[], target: TargetRecord, all: readonly TargetRows[]): Comparison | string | null {
  switch (target.formula) {
    case TargetFormula.Single:
    case TargetFormula.Counted: {
      if (!entries.length) return NOT_ENTERED;
      const value = parseFloat(entries[0]);
      return Number.isNaN(value) ? BAD_VALUE : { value, numbers: [value] };
    }
    case TargetFormula.Pair:
    case TargetFormula.Several:
    case TargetFormula.SeveralWithControl:
      return spread(entries);
    case TargetFormula.PointGroup:
    case TargetFormula.RowGroup:
    case TargetFormula.RowGroupWithControl:
    case TargetFormula.RowGroupRejudged:
      return spread(groupEntries(row, target, all));
    case TargetFormula.Deviation:
      return largestDeviation(entries, row);
    default:
      return null;
  }
}

function groupEntries({ groupIndex }: ValuePointRecord, target: TargetRecord, all: readonly TargetRows[]): string[] {
  return (all.find(({ targetId }) => sameId(targetId, target.id))?.values ?? [])
    .filter((row) => row.dataType === ValueDataType.Measured && row.groupIndex === groupIndex)
    .map((row) => row.values?.[0])
    .filter(isEntered);
}

function spread(entries: string[]): Comparison | string {
  if (!entries.length) return NO_VALUE;
  const numbers = entries.map(Number);
  if (numbers.some(Number.isNaN)) return BAD_VALUE;
  const [smallest, largest] = extremes(numbers);
  return { value: math.sub(largest, smallest), numbers };
}

function largestDeviation(entries: string[], { limitValue }: ValuePointRecord): Comparison | string {
  const read = spread(entries);
  if (typeof read === 'string') return read;
  if (Number.isNaN(parseFloat(String(limitValue)))) return NO_CONTROL_VALUE;
  const [low, high] = extremes(read.numbers).map((entry) => math.sub(entry, limitValue));
  return { ...read, value: Math.abs(low) > Math.abs(high) ? low : high };
}

function extremes(numbers: number[]): [number, number] {
  return [Math.min(...numbers), Math.max(...numbers)];
}

function tolerances({ formula = 0, warpOperate, warpValue, maxRate, qualifiedRate }: TargetRecord): TargetTolerance[] {
  const [operators, limits] = [warpOperate, warpValue]
    .map((text) => String(text ?? ''))
    .map((text) => (TWO_TOLERANCES.includes(formula) ? text.split('|') : [text]));
  const places = operators[1] && limits[1] ? [0, 1] : [0];
  return places.map((place) => ({ warpOperate: operators[place], warpValue: limits[place], maxRate, qualifiedRate }));
}

function judgeRange(value: number, range: string, multiple: number, defaultResult: ValueResult): RatingOutcome {
  const bounds = range.split(',', 2).map(Number);
  if (bounds.length < 2 || bounds.some(Number.isNaN)) return { result: defaultResult, description: BAD_LIMIT };
  const [low, high] = extremes(bounds);
  if (low <= value && value <= high) return judged(ValueResult.Pass);
  if (Number.isNaN(multiple)) return failed(false);
  const lowest = widened(low, multiple, low <= 0);
  const highest = widened(high, multiple, high > 0);
  return failed(!(lowest <= value && value <= highest));
}

/** Exact products are slow, and all values on a drawing are held against the same few. */
const products = new Map<string, number>();

function widened(limit: number, multiple: number, multiplies: boolean): number {
  const key = `${limit} ${multiple} ${multiplies}`;
  const known = products.get(key) ?? (multiplies ? math.mul : math.div)(limit, multiple);
  products.set(key, known);
  return known;
}

function judged(result: ValueResult): RatingOutcome {
  return { result, description: '' };
}

function failed(burst: boolean): RatingOutcome {
  return judged(burst ? ValueResult.BurstPoint : ValueResult.OutOfTolerance);
}
