import { isNewer } from './settings-tab';

it.each([
  ['1.90.0.0', true],
  ['1.100.0.0', true],
  ['1.89.0.0', false],
  ['1.88.9.9', false],
  ['2', true],
  ['1', false],
  ['false', false],
])('takes %s for newer than 1.89.0.0: %s', (version, newer) => expect(isNewer(version, '1.89.0.0')).toBe(newer));
