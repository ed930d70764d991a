/*
 * Checks the headings, times, groups and clearing ranges of messages against a fixed `NOW`, the
 * morning of 10 March 2026.
 */
import { getDateName, getTimeString, groupByDay, timesOf } from './message-days';

const NOW = new Date(2026, 2, 10, 9, 0);
const message = (creationTime: string) => ({ id: creationTime, title: '', content: '', creationTime, checked: false });

// Calendar days count, not hours: 23:30 on the 9th is under ten hours old and still yesterday. The
// limits differ: at seven days the heading turns to 一周前 but the time stays, and at eight the date
// replaces it.
it.each([
  ['2026-03-10T00:10:00', '今天', '00:10'],
  ['2026-03-09T23:30:00', '昨天', '23:30'],
  ['2026-03-08T12:00:00', '前天', '12:00'],
  ['2026-03-05T12:00:00', '2026-03-05', '12:00'],
  ['2026-03-03T12:00:00', '一周前', '12:00'],
  ['2026-03-02T12:00:00', '一周前', '03-02'],
])('puts %s under %s with the time %s', (time, name, text) => {
  expect([getDateName(time, NOW), getTimeString(time, NOW)]).toEqual([name, text]);
});

it('clears one day, and of the oldest group everything', () => {
  const groups = groupByDay(['2026-03-10T08:00:00', '2026-03-10T07:00:00', '2026-03-03T12:00:00', '2026-02-01T12:00:00'].map(message), NOW);
  expect(groups.map(({ name, messages }) => [name, messages.length])).toEqual([
    ['今天', 2],
    ['一周前', 2],
  ]);
  expect(groups.map(timesOf)).toEqual([
    { start: new Date(2026, 2, 10), end: new Date(2026, 2, 10, 23, 59, 59) },
    { start: new Date(2000, 1, 1), end: new Date(2026, 2, 3, 23, 59, 59) },
  ]);
});
