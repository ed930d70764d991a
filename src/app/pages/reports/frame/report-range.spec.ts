/*
 * Pins the first and last day of each range of a report, with cases at the edges of weeks, months
 * and years.
 */
import { monthSoFar, rangeOf } from './report-range';

// Weeks run from Monday to Sunday: Sunday 17 March 2024 still belongs to the week of the 11th.
it.each([
  [3, '2024-03-13', '2024-03-11', '2024-03-17'],
  [3, '2024-03-17', '2024-03-11', '2024-03-17'],
  [3, '2024-03-18', '2024-03-18', '2024-03-24'],
  [1, '2024-03-13', '2024-03-04', '2024-03-10'],
  [1, '2024-03-17', '2024-03-04', '2024-03-10'],
  [1, '2025-01-06', '2024-12-30', '2025-01-05'],
  [2, '2024-03-31', '2024-02-01', '2024-02-29'],
  [2, '2025-01-15', '2024-12-01', '2024-12-31'],
] as const)('the range of code %i on %s runs from %s to %s', (type, today, fromDate, toDate) => {
  expect(rangeOf(type, today)).toEqual({ fromDate, toDate });
});

it('the month so far ends today', () => {
  expect(monthSoFar('2024-03-13')).toEqual({ fromDate: '2024-03-01', toDate: '2024-03-13' });
});
