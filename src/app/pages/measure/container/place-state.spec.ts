import type { MeasuredValueRecord } from '@api/records/measure.record';
import { newPackage, panelData, row, selection } from '../testing';
import { layOver, standingRows } from './place-state';

/** A row at the one place; those of the station are named by their role, and come in no order. */
const known = (id: string, result: number, groupIndex: number, more: object = {}) =>
  row('p', [String(result)], { id, result: result as 1, groupIndex, matterId: `matter of ${id.split(' ')[0]}`, ...more });

describe('a place', () => {
  it.each([
    ['was repaired and measured again', 2, [known('own 1', 4, 1)], [known('own 2', 1, 2)], ['own 2']],
    ['was so on an earlier day', 2, [known('own 2', 1, 2), known('own 1', 4, 1)], [], ['own 2']],
    ['was repaired, as another role has found', 2, [known('own 1', 4, 1), known('other 2', 1, 2)], [], ['other 2']],
    ['has failed since', 2, [known('own 1', 1, 1), known('other 2', 4, 2)], [], ['other 2']],
    ['was only looked at', 2, [known('own 1', 4, 1)], [known('own 2', 1, 2, { values: [''] })], ['own 1']],
    [
      'has a group of rows, one of them empty',
      32,
      [known('own 1', 2, 1), known('own 2', 1, 2, { values: [] }), known('own 3', 1, 2)],
      [],
      ['own 3'],
    ],
    ['has a verdict that was changed', 1, [known('own 1', 4, 1)], [known('own 1', 1, 1)], ['own 1']],
    ['has a verdict of each role', 1, [known('own 1', 4, 1), known('other 2', 1, 2)], [], ['own 1', 'other 2']],
    ['has a finding of another role', 2, [known('other 1', 4, 0, { dataType: 2 })], [], ['other 1']],
    [
      'has one that was followed by a finding here',
      2,
      [known('other 1', 4, 0, { dataType: 2 })],
      [known('own 2', 1, 0, { dataType: 2 })],
      ['own 2'],
    ],
  ] as [string, number, MeasuredValueRecord[], MeasuredValueRecord[], string[]][])(
    'that %s stands as it was left last',
    (_, formula, sent, own, ids) => {
      const data = panelData(newPackage(), selection([{ formula }]));
      data.matter.id = 'matter of own';
      const rows = standingRows(layOver(sent, own), data);
      expect(rows.map(({ id }) => id)).toEqual(ids);
      expect(rows[0]).toBe([...own, ...sent].find(({ id }) => id === ids[0]));
    },
  );
});
