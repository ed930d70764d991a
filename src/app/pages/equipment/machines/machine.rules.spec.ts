/*
 * Tests the colour of a machine in the list, the badge of its editor and the cutting of times off
 * dates. The colour cases run at one fixed moment unless a case brings its own, and several come
 * in pairs, just before and just after a limit.
 */
import type { EquipmentRecord } from '@api/records/equipment.record';
import { reduceToDays } from '../reduce-to-days';
import { StateColour, isPastLife, stateColour } from './machine.rules';

const { Fine, DueSoon, Overdue } = StateColour;
/**
 * Without a zone this is read as local time, whereas a bare day in a field begins in UTC. The two
 * cases around the start of a day therefore bring moments that end in Z.
 */
const NOW = '2026-12-31T10:00:00';
/**
 * Its life ended on 1 May 2025, well before `NOW`.
 */
const old = { productionDate: '2010-05-01', allowUseLife: 15 };

// A readable demolition date outweighs all deadlines. A life of 16.9 years is cut to 16 and ends
// on 1 May 2026. Two months after 31 December is 28 February at the same hour, and a deadline at
// exactly that moment is still Fine.
it.each<[string, Partial<EquipmentRecord>, StateColour, string?]>([
  ['without dates', {}, Fine],
  ['demolished', { ...old, fzQ1InspectionDeadline: '2020-01-01', demolitionTime: '2026-01-01' }, Fine],
  ['with an unreadable demolition', { ...old, demolitionTime: '待定' }, Overdue],
  ['past its life', old, Overdue],
  ['with the number 0 for its life', { ...old, allowUseLife: 0 }, Fine],
  ['with a typed 0 for its life', { ...old, allowUseLife: '0' }, Overdue],
  ['with words for its life', { ...old, allowUseLife: '十年' }, Fine],
  ['with a fraction of a year left', { ...old, allowUseLife: '16.9' }, Overdue],
  ['made on a leap day, on 28 February', { productionDate: '2016-02-29T08:00:00', allowUseLife: 10 }, Fine, '2026-02-28T23:00:00'],
  ['made on a leap day, on 1 March', { productionDate: '2016-02-29T08:00:00', allowUseLife: 10 }, Overdue, '2026-03-01T08:00:01'],
  ['with one deadline passed', { fzQ1InspectionDeadline: '2030-01-01', fzQ2InspectionDeadline: '2026-12-29' }, Overdue],
  ['with one deadline unreadable', { fzQ1InspectionDeadline: '0000-00-00', inspectionReportEndDate: '2027-01-31' }, DueSoon],
  ['due this moment', { inspectionReportEndDate: NOW }, DueSoon],
  ['due just within two months', { inspectionReportEndDate: '2027-02-28T09:59:59' }, DueSoon],
  ['due in two months', { inspectionReportEndDate: '2027-02-28T10:00:00' }, Fine],
  ['just before its day begins in UTC', { inspectionReportEndDate: '2026-06-01' }, DueSoon, '2026-05-31T23:59:59Z'],
  ['just after its day begins in UTC', { inspectionReportEndDate: '2026-06-01' }, Overdue, '2026-06-01T00:00:01Z'],
])('colours a machine %s', (_, fields, colour, now = NOW) => {
  expect(stateColour({ id: 'm', ...fields }, new Date(now))).toBe(colour);
});

// Ten years from 2016-05-01 end on 2026-05-01: that day itself is not past, the next one is. Blank
// text means no known life, so it gives false.
it.each([
  ['2016-05-01', 10, '2026-05-01', false],
  ['2016-05-01', '10', '2026-05-02', true],
  ['2016-02-29', 10, '2026-03-01', true],
  ['2016-05-01', '', '2026-05-02', false],
  ['2016-05-01', ' ', '2026-05-02', false],
  ['不详', 1, '2026-05-02', false],
  [null, 1, '2026-05-02', false],
])('made on %s for %j years, on %s past its life: %s', (productionDate, allowUseLife, today, expected) => {
  expect(isPastLife({ id: 'm', productionDate, allowUseLife }, today)).toBe(expected);
});

// The field `e` is not in the record and must not be added, not even as undefined, which
// `toStrictEqual` would notice.
it('rewrites only dates that can be read', () => {
  const dates: Record<string, string | null> = { a: '2026-05-01T09:30:00', b: '不详', c: null, d: '0001-01-01T00:00:00' };
  reduceToDays(dates, ['a', 'b', 'c', 'd', 'e']);
  expect(dates).toStrictEqual({ a: '2026-05-01', b: '不详', c: null, d: '0001-01-01T00:00:00' });
});
