import { CoreService } from '@core/core.service';
import { FormulaCheckService } from '../rating/formula-check.service';
import { newPackage, panelData, point, row, selection } from '../testing';
import { checkHasEmpty, moveRows, rateMatter, removeRows } from './matter-edits';

const check = new FormulaCheckService();

describe('rateMatter', () => {
  it.each([
    [80, 3, 4],
    [80, 4, 2],
    [100, 3, 2],
  ])(
    'rates a main-control failure by the %s percent asked for, beside %s passes, and leaves findings alone',
    (qualifiedRate, passes, result) => {
      const data = panelData(newPackage(), selection([{ formula: 1, qualifiedRate }]));
      const failed = [row('a', ['2'], { result: 2 }), row('b', [], { dataType: 2, result: 2 }), row('c', [], { dataType: 2, result: 4 })];
      data.targetValues[0].values.push(...failed, ...Array.from({ length: passes }, () => row('d', ['1'])));
      rateMatter(data, check, false);
      expect([data.targetValues[0].rate, failed.map((one) => one.result)]).toEqual([passes / (passes + 1), [result, 2, 4]]);
    },
  );

  it('rates each group by itself, and drops every empty row but that of the current point', () => {
    const data = panelData(newPackage(), selection([{ formula: 4, warpOperate: 2, warpValue: '3' }]));
    const [value] = data.targetValues;
    value.values.push(row('x', []), row('y', ['']), row('a', ['1']), row('b', ['9']), row('c', ['5'], { groupIndex: 2 }));
    value.values.push(row('current', [], { groupIndex: 2 }));
    rateMatter(data, check, false, point('current'));
    expect(value.values.map(({ geomeryPointId, result }) => geomeryPointId + result)).toEqual(['a2', 'b2', 'c1', 'current1']);

    value.values.splice(0, 3);
    rateMatter(data, check, true, point('current'));
    expect([value.rate, data.matter.libraries]).toEqual([null, []]);
  });
});

it('moves and removes the rows of a point under every target', () => {
  const { matter, targetValues } = panelData(newPackage(), selection([{}, {}]));
  for (const { values } of targetValues) values.push(row('a', ['1']), row('b', ['1']));
  matter.libraries[0].libraryExtends.push({ geomeryPointId: 'b' });
  moveRows(matter, point('a'));
  removeRows(matter, point('b'));
  expect(targetValues.flatMap(({ values }) => values.map(({ lat, lng }) => `${lat},${lng}`))).toEqual(['-10,20', '-10,20']);
  expect(matter.libraries[0].libraryExtends).toEqual([]);
});

it.each([
  [1, [[]], true, false],
  [2, [[]], false, true],
  [2, [['1'], ['']], true, true],
  [2, [['1']], true, false],
  [64, [['1', '']], true, false],
  [4096, [['1', '']], true, true],
  [16, [['']], true, false],
])('finds under formula %s in %j values: %s, and gaps: %s', (formula, rows, hasValue, emptyValue) => {
  const data = panelData(newPackage(), selection([{ formula }]));
  CoreService.config.set({ 'check:formula:16': 0 });
  data.targetValues[0].values.push(...rows.map((values) => row('a', values)), row('camera', [], { dataType: 2 }));
  expect(checkHasEmpty(data)).toEqual({ hasValue, emptyValue });
});
