/*
 * Pins how three reports turn a server's flat list of figures into table rows. The functions are
 * called directly with made-up items, without a page or a station. Results are mostly read through
 * shown(), which goes by the columns, so a figure that has no column stays out of sight as it does
 * in the table.
 */
import type { ReportCountRecord } from '@api/records/report.record';
import type { ReportField, ReportRow } from '../frame/report-table';
import { LAW_ENFORCEMENT_FIELDS, reportAddress, statisticRows } from './law-enforcement';
import { SECURITY_FIELDS, departmentRows } from './security-check';
import { businessTable } from './supervision-stats';

/**
 * The statistic and the figure may be left out, which makes an item that merely names a department
 * or team.
 */
type Item = [id: ReportCountRecord['id'], dataType?: ReportCountRecord['dataType'], counts?: ReportCountRecord['counts']];

/**
 * The name is the id as text, so a case can create the team 技术质量组 by using that as its id.
 */
const answer = (items: Item[]) => ({ items: items.map(([id, dataType, counts]) => ({ id, name: String(id), dataType, counts })) });
const shown = ({ cells }: ReportRow, fields: readonly ReportField[]) => fields.map(({ value }) => cells.get(value) ?? '');

// Covers answers and item lists that are no arrays. The business table is judged by its columns,
// since its rows are there even without data.
it.each([null, {}, { items: null }, { items: 'none' }, [], 'text'])('the answer %j gives no table', (odd) => {
  expect([departmentRows(odd as never), businessTable(odd as never).tabelFields, statisticRows(odd)]).toEqual([[], [], []]);
});

describe('the security check report', () => {
  it('has a row for each department, named and placed by its first item', () => {
    // The number 20 and the text '20' must share one row, and '__proto__' must be a key like any
    // other. The order is that of first appearance, not ascending. Statistics 0 and 14 lie outside
    // the columns, which leaves the row of 3 empty.
    const { items } = answer([
      [20, 0],
      ['__proto__', 1, 1],
      ['20', 1, 5],
      [3, 14, 9],
    ]);
    // Renames the second item of department 20; the expected name '20' proves that the first item
    // gives the name.
    items[2].name = 'renamed';
    expect(departmentRows({ items }).map((row) => [row.name, shown(row, SECURITY_FIELDS).join('')])).toEqual([
      ['20', '5'],
      ['__proto__', '1'],
      ['3', ''],
    ]);
  });

  it.each<[Item[1], Item[2], string]>([
    [5, 7, '7'],
    ['13', '7', '7'],
    [5, 0, '-'],
    [5, '0', '-'],
    [5, null, ''],
    [3, 0, '0.00'],
    ['3', '1.5', '1.50'],
    [3, 0.333, '0.33'],
    [3, null, ''],
    [3, '', ''],
    [3, '无', ''],
  ])('shows for statistic %j the later figure %j as %j', (dataType, counts, text) => {
    // The figure 99 comes first in every case, so it would show up if a later null or empty figure
    // failed to replace it.
    const [row] = departmentRows(
      answer([
        ['A', dataType, 99],
        ['A', dataType, counts],
      ]),
    );
    // Statistics count from 1 and the shown cells from 0.
    expect(shown(row, SECURITY_FIELDS)[Number(dataType) - 1]).toBe(text);
  });
});

describe('the business statistics', () => {
  function table(items: Item[]) {
    const { tabelFields, reportList } = businessTable(answer(items));
    return {
      teams: tabelFields.map(({ label }) => label),
      ...Object.fromEntries(reportList.map((row) => [row.name, shown(row, tabelFields)])),
    };
  }

  it('put each statistic of the server into its row', () => {
    // Each figure equals the number of its statistic, so the joined cells spell out the order of
    // the rows. Statistic 9 stays empty and 25 has no row. In place of 16 stands the sum of the
    // visits: 10 + 11 + 12 + 13 + 14 + 15 + 18 = 93.
    const { reportList } = businessTable(answer(Array.from({ length: 25 }, (_, index) => ['A', String(index + 1), index + 1])));
    expect(reportList.map(({ cells }) => cells.get('A')).join()).toBe('1,19,2,3,4,5,6,7,8,,10,11,12,18,13,14,15,93,17,20,21,22,23,24');
  });

  // In the second case the 4 of A and the 3 of B appear as 7 under 技术质量组, while both teams keep a
  // dash and C, which reported none, stays empty. The frequency still counts the visits where they
  // were reported: 4, 5 and 3, not 12 for the collecting team.
  it.each<[string, Item[], object]>([
    ['have no column for a team with nothing but the rate', [['A', 9, 80], ['B'], ['A', '9', 1]], { teams: ['B'], 监督频次: ['-'] }],
    [
      'count 飞行监督 for the team that reports it, and show it under 技术质量组',
      [
        ['A', 13, 4],
        ['技术质量组', 12, 5],
        ['B', 13, 3],
        ['C', 1, 0],
      ],
      { 飞行监督: ['-', '7', '-', ''], 监督频次: ['4', '5', '3', '-'], 总监督计划数: ['', '', '', '-'] },
    ],
    [
      'show it under the last team where there is no such one',
      [
        [2, 13, 4],
        [1, 13, 3],
      ],
      { teams: ['2', '1'], 飞行监督: ['-', '7'] },
    ],
    ['show the later of two figures, and total both', [['A', 13, 4], ['A', 13, 3], ['B']], { 飞行监督: ['-', '7'], 监督频次: ['3', '-'] }],
    [
      'add exactly',
      [
        ['A', 10, 0.1],
        ['A', 11, '0.2'],
      ],
      { 监督频次: ['0.3'] },
    ],
    [
      'count what is no number as 0',
      [
        ['A', 10, null],
        ['A', 11, '无'],
        ['A', 12, 2],
      ],
      { 首次监督: [''], 监督频次: ['2'] },
    ],
  ])('%s', (_, items, expected) => {
    expect(table(items)).toMatchObject(expected);
  });
});

describe('the law-enforcement statistics', () => {
  it('show the figures as they come, in rows in the order of the answer', () => {
    // The second 责令整改数 for HV replaces 9 by 0, which stays '0' and not a dash. T9999 has no
    // column, and T00BJ is the last one, at index 16. An item with the type '0' or with none still
    // makes a row, but no cell.
    const rows = statisticRows([
      { textName: '责令整改数', teamId: 'HV', dataType: 1, counts: 9 },
      { textName: '2', teamId: 'HV', dataType: '0', counts: 9 },
      { textName: '责令整改数（含预警）', teamId: 'T00NR', dataType: '2', counts: '72.7%' },
      { textName: '责令整改数', teamId: 'HV', dataType: 1, counts: 0 },
      { textName: '责令整改数', teamId: 'T9999', dataType: 1, counts: 4 },
      { textName: '责令整改数', teamId: 'T00BJ', dataType: 1, counts: 5 },
      { textName: null, teamId: 'HV', counts: 9 },
      null,
    ]);
    // Spreading the cells into an object lets a case name a few columns by index; toMatchObject
    // would compare arrays at full length.
    expect(rows.map((row) => [row.name, row.isRed, { ...shown(row, LAW_ENFORCEMENT_FIELDS) }])).toMatchObject([
      ['责令整改数', false, { 0: '0', 1: '', 16: '5' }],
      ['2', false, { 0: '' }],
      ['责令整改数（含预警）', true, { 0: '', 1: '72.7%' }],
      ['', false, { 0: '' }],
    ]);
  });

  it('let nothing but days into the relayed address', () => {
    // The end date carries an extra parameter, and the pattern accepts nothing but digits and
    // hyphens after dateEd.
    const address = reportAddress({ fromDate: '2024-03-01', toDate: '2024-03-13&enterpriseId=other' });
    expect(address).toMatch(/^[^&]+\?enterpriseId=HVQXD01001&dateSt=2024-03-01&dateEd=[\d-]*$/);
  });
});
