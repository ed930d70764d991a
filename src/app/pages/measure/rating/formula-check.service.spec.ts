/*
 * Pins down how measured rows are rated, when a row with too few entries is removed, and how pass
 * shares are counted. `rate` sends rows through `setResult` one after another and returns for each
 * its result with the description or the compared value. In the tables 1 is a pass, 2 is out of
 * tolerance and 4 is a burst point.
 */
import type { ValuePointRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { FormulaCheckService } from './formula-check.service';
import { fallsShort, passRate, passShare } from './pass-share';

const check = new FormulaCheckService();

/**
 * By default a measured row of group 1 at point `p`. `rate` names the same point as the current
 * one, so rows with too few entries are rated there and not removed.
 */
const row = (values: string[], more: Partial<ValuePointRecord> = {}) =>
  ({ values, dataType: 1, groupIndex: 1, geomeryPointId: 'p', ...more }) as ValuePointRecord;

const target = (formula: number, warpOperate: string | number, warpValue: string, maxRate?: number): TargetRecord => {
  return { id: 't', name: '', formula, warpOperate, warpValue, maxRate };
};

/** Rates the rows as those of one target; a row that can't be judged gets 2, to tell it from a pass. */
function rate(rated: TargetRecord, rows: ValuePointRecord[]) {
  // The holder gets a copy of the list, so a removal wouldn't disturb the loop over `rows`. It
  // also serves as the cache in which the rows of a group are found by target id.
  const holder = { targetId: 't', values: [...rows] };
  for (const one of rows) check.setResult(one, rated, holder, false, [holder], 2, { id: 'p' });
  return rows.map(({ result, compareValue, description }) => [result, description || compareValue]);
}

describe('FormulaCheckService', () => {
  // A test below sets the number of entries asked for; a new store keeps that from reaching the
  // next test.
  beforeEach(() => (CoreService.config = new ConfigStore()));

  // The multiple widens a limit away from the passing side. "Above 10" with multiple 2 bursts at
  // 10 / 2 = 5, so 6 gets 2 and 5 gets 4. The range 4 to 5 reaches down to 2, and -5 to -4 reaches
  // up to -2, so -1 bursts. The first line needs exact products: 0.1 × 3 in floating point is
  // slightly more than 0.3, and 0.3 would no longer burst.
  it.each([
    [1, '0.1', 3, 0.3, 4],
    [1, '0.1', 3, 0.1, 2],
    [2, '≤8', 1.5, 8, 1],
    ['2', '8mm', 1.5, 12, 2],
    [2, '8', undefined, 800, 2],
    [4, '10', 2, 6, 2],
    [4, '10', 2, 5, 4],
    [8, '10', 2, 5, 2],
    [16, '-5,5', 2, 5, 1],
    ['16', '5，－5', 2, -10, 2],
    [16, '-5,5', 2, 11, 4],
    [16, '-5,5', undefined, 11, 2],
    [16, '0,5', 2, -1, 4],
    [16, '4,5', 2, 2, 2],
    [16, '-5,-4', 2, -1, 4],
    [2, '  ', 2, 99, 1],
  ])('judges by operator %s, limit "%s" and multiple %s the value %s as %s', (operator, limit, multiple, value, result) => {
    expect(rate(target(2, operator, limit, multiple), [row([String(value)])])).toEqual([[result, value]]);
  });

  // In "the worst deviation" the spread 17 - 10 = 7 is within 9, then the deviations 0, 4, 6 and 7
  // are held against 3, which bursts above 4.5. 4 gives result 2 and 6 gives 4; 7 is no worse a
  // result, so 6 stays. A burst spread ends the rating before any deviation is looked at, and a
  // control value of zero skips the deviations for this formula.
  it.each<[string, TargetRecord, ValuePointRecord, unknown[]]>([
    ['the first entry that is there', target(2, 2, '8'), row(['', '7mm']), [1, 7]],
    ['no single entry', target(2, 2, '8'), row(['', '']), [1, '未录入']],
    ['a lone sign', target(16, 2, '8'), row(['-']), [2, '录入值异常']],
    ['a limit that is no number', target(2, 2, '无'), row(['1']), [2, '配置值异常']],
    ['half a range', target(2, 16, '5'), row(['1']), [2, '配置值异常']],
    ['an unknown operator', target(2, 3, '8'), row(['1']), [2, 1]],
    ['an exact spread', target(8, 2, '0.2'), row(['10.3', '10.1']), [1, 0.2]],
    ['one large entry', target(64, 2, '1'), row(['150000']), [1, 0]],
    ['one small entry', target(64, 2, '1'), row(['-20000']), [1, 0]],
    ['a row without entries', target(64, 2, '1'), row(['']), [2, '未录入值']],
    ['an entry with a unit among several', target(64, 2, '1'), row(['7mm']), [2, '录入值异常']],
    ['a group with a lone point', target(32, 2, '1'), row(['.']), [2, '录入值异常']],
    ['the largest deviation', target(4096, 16, '-5,5'), row(['3', '-6'], { limitValue: 1 }), [2, -7]],
    ['equal deviations', target(4096, 16, '-5,5'), row(['3', '-1'], { limitValue: 1 }), [1, 2]],
    ['a deviation from zero', target(4096, 16, '-5,5'), row(['3'], { limitValue: 0 }), [1, 3]],
    ['no control value', target(4096, 16, '-5,5'), row(['3'], { limitValue: null }), [2, '未录入控制值']],
    ['the worst deviation', target(256, '2|2', '9|3', 1.5), row(['10', '14', '16', '17'], { limitValue: 10 }), [4, 6]],
    ['a spread that has burst', target(256, '2|2', '1|3', 1.5), row(['11', '16'], { limitValue: 10 }), [4, 5]],
    ['a control value of zero', target(128, '2|2', '5|3'), row(['14'], { limitValue: 0 }), [1, 0]],
    ['a main-control row', target(1, 2, '0'), row(['4'], { result: 4 }), [4, undefined]],
    ['a row without a list', target(2, 2, '8'), row(null as never), [undefined, undefined]],
  ])('rates %s', (_, rated, one, outcome) => {
    expect(rate(rated, [one])).toEqual([outcome]);
  });

  it('rates a group by its measured rows alone, and then each row by its deviation', () => {
    // The spread of 12 and 14 is 2, within 5. The deviations are 2 and 4 against a limit of 3, so
    // only the second row fails and tells 4. The empty row has no deviation and keeps the outcome
    // of the group.
    const group = ['12', '14', ''].map((entry) => row([entry], { limitValue: 10 }));
    // Each differs from the group in one respect, the group number or the data type. Either would
    // raise the spread to 78 if it were counted.
    const strangers = [row(['90'], { groupIndex: 2 }), row(['90'], { dataType: 2 })];
    expect(rate(target(128, '2|2', '5|3'), [...group, ...strangers]).slice(0, 3)).toEqual([
      [1, 2],
      [2, 4],
      [1, 2],
    ]);
  });

  // Distances are taken from the end of the group by which fewer entries fail. For 0, 2, 6 with
  // limit 4 one entry fails either way, so the sums decide: 0 + 2 + 6 = 8 from below against 6 + 4
  // + 0 = 10 from above. Measured from below, only 6 fails.
  it.each([
    [
      [0, 1, 1, 1, 9],
      [1, 1, 1, 1, 2],
    ],
    [
      [0, 8, 8, 8, 9],
      [2, 1, 1, 1, 1],
    ],
    [
      [0, 2, 6],
      [1, 1, 2],
    ],
  ])('fails of the group %j only the row that stands out', (entries, results) => {
    const rows = entries.map((entry) => row([String(entry)]));
    expect(rate(target(2048, 2, '4', 3), rows).map(([result]) => result)).toEqual(results);
  });

  // Only formula 16 follows the configured number; formula 8 needs two entries whatever is
  // configured, and formula 4 needs one. The current point protects its row unless the check is
  // strict.
  it.each([
    [16, 2, 'other', false, true],
    [16, 2, 'p', false, false],
    [16, 2, 'p', true, true],
    [16, 0, 'other', true, false],
    [8, 0, 'other', false, true],
    [4, 2, 'other', false, false],
  ])('formula %s, %s entries asked for, at the point %s, strict %s: one entry is too few: %s', (formula, asked, point, strict, removed) => {
    CoreService.config.set({ 'check:formula:16': asked });
    const holder = { values: [row(['1'], { geomeryPointId: point })] };
    expect(check.setResult(holder.values[0], target(formula, 2, '8'), holder, strict, [], 1, { id: 'p' })).toBe(removed);
    expect(holder.values).toHaveLength(removed ? 0 : 1);
  });
});

describe('pass shares', () => {
  it('count only what was rated, and meet a percentage exactly', () => {
    // The 0 is not a rating, so 29 of 50 have passed. 100 × 29 equals 58 × 50, which meets 58
    // percent, while 58.1 × 50 = 2905 is more than 2900.
    const share = passShare([...Array(29).fill(1), ...Array(20).fill(2), 4, 0].map((result) => ({ result })));
    expect([passRate(share), fallsShort(share, 58), fallsShort(share, 58.1)]).toEqual([0.58, false, true]);
    // With nothing rated there is no rate, and no percentage is missed either.
    expect([passRate(passShare([])), fallsShort(passShare([]), 80)]).toEqual([null, false]);
  });
});
