/*
 * Pins `dayText`: readable moments give a padded day, impossible or missing ones the empty text.
 */
import { dayText } from './day-text';

it.each([
  ['2026-05-01', '2026-05-01'],
  ['2026-05-01T23:30:00', '2026-05-01'],
  ['2026-3-5', '2026-03-05'],
  ['2026-02-30', ''],
  ['0000-00-00 00:00:00', ''],
  ['待定', ''],
  [undefined, ''],
])('reads %s as "%s"', (moment, day) => {
  expect(dayText(moment)).toBe(day);
});
