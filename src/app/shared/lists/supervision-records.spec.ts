/*
 * Checks the label pipe, the functions that turn server records into rows of one common shape, and
 * the comparator that sorts such rows. Everything is called directly, without Angular's test bed.
 * For the order, each row gets its place in the input as id, so an expected array lists input
 * places in sorted order.
 */
import dayjs from 'dayjs';
import type { SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import type { EngStateRecord } from '@api/records/eng-state.record';
import { SuperviseTypePipe, disclosureRow, engStateRow, latestRecordFirst } from './supervision-records';

it.each([
  [32, '专项检查'],
  [256, undefined],
  [3, undefined],
  ['32', undefined],
  [null, undefined],
])('SuperviseTypePipe: %j is %s', (type, label) => {
  expect(new SuperviseTypePipe().transform(type)).toBe(label);
});

it('makes rows of a disclosure and of a state setting, which keep their own fields', () => {
  const disclosure = { id: 'd', supervisorName: '李工', supervisorGroupName: '监督一组', supervisionDate: '2026-03-05' };
  const state = { id: 's', creationName: '李工', supervisoryName: '监督一组', settingDate: '2026-03-05', reason: '完工' };
  const common = { checkPersonName: '李工', supervisionGroupName: '监督一组', checkTime: '2026-03-05' };
  expect(disclosureRow(disclosure as SupervisionDisclosureRecord)).toEqual({ ...disclosure, ...common, type: 2 });
  expect(engStateRow(state as EngStateRecord)).toEqual({ ...state, ...common, type: 128 });
});

describe('the order of supervision records', () => {
  // Turns a wall-clock time of the machine running the tests into UTC text, so the cases with bare
  // days don't depend on its time zone.
  const local = (time: string) => dayjs(time).toISOString();

  it.each<[string, (string | null | undefined)[], number[]]>([
    ['compares moments, not texts', ['2026-03-05T07:00:00+08:00', '2026-03-04T23:30:00Z'], [1, 0]],
    ['begins a bare day at local midnight', [local('2026-03-04 23:50'), '2026-03-05', local('2026-03-05 00:20')], [2, 1, 0]],
    ['keeps equal times as they came', ['2026-03-05', local('2026-03-05 00:00'), '2026-03-05'], [0, 1, 2]],
    ['puts those without a readable time last, as they came', [null, '不详', '1969-01-01', undefined, ''], [2, 0, 1, 3, 4]],
  ])('%s', (_, times, order) => {
    // In the first case 07:00+08:00 is 23:00Z of the day before, half an hour ahead of 23:30Z, so
    // index 1 leads although its text sorts lower.
    const rows = times.map((checkTime, index) => ({ id: String(index), type: 1, checkTime }));
    expect(rows.sort(latestRecordFirst).map(({ id }) => Number(id))).toEqual(order);
  });
});
