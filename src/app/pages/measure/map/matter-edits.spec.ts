/*
 * Checks that edits reach a point's rows under both targets, and how the formula decides whether
 * entries are present or missing.
 */
import { CoreService } from '@core/core.service';
import { newPackage, panelData, point, row, selection } from '../testing';
import { checkHasEmpty, moveRows, removeRows } from './matter-edits';

it('moves and removes the rows of a point under every target', () => {
  const { matter, targetValues } = panelData(newPackage(), selection([{}, {}]));
  for (const { values } of targetValues) values.push(row('a', ['1']), row('b', ['1']));
  // With the last row of b gone, its form has to go as well.
  matter.libraries[0].libraryExtends.push({ geomeryPointId: 'b' });
  moveRows(matter, point('a'));
  removeRows(matter, point('b'));
  expect(targetValues.flatMap(({ values }) => values.map(({ lat, lng }) => `${lat},${lng}`))).toEqual(['-10,20', '-10,20']);
  expect(matter.libraries[0].libraryExtends).toEqual([]);
});

// One row holding ["1", ""] has no gap under 64, where one entry is enough, but has one under
// 4096, where each entry counts. Formulas 16 and 512 report a value though nothing is entered.
it.each([
  [1, [[]], true, false],
  [2, [[]], false, true],
  [2, [['1'], ['']], true, true],
  [2, [['1']], true, false],
  [64, [['1', '']], true, false],
  [4096, [['1', '']], true, true],
  [16, [['']], true, false],
  [512, [[]], true, false],
])('finds under formula %s in %j values: %s, and gaps: %s', (formula, rows, hasValue, emptyValue) => {
  const data = panelData(newPackage(), selection([{ formula }]));
  CoreService.config.set({ 'check:formula:16': 0 });
  // The camera row has no values; were it counted, even the row ["1"] under formula 2 would show a
  // gap.
  data.targetValues[0].values.push(...rows.map((values) => row('a', values)), row('camera', [], { dataType: 2 }));
  expect(checkHasEmpty(data)).toEqual({ hasValue, emptyValue });
});
