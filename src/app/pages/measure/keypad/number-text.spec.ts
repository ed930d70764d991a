/*
 * Pins down how the keypad's text grows key by key, and how a number is read from text that may
 * hold more than a number.
 */
import { Key, KeyValue, editNumber, leadingNumber } from './number-text';

describe('editNumber', () => {
  // Zero and text without a leading number give way to a digit: "-0" with 7 becomes "7", sign and
  // all, while "0." keeps its point and becomes "0.5".
  it.each<[string, KeyValue, string]>([
    ['', '5', '5'],
    ['0', '5', '5'],
    ['1', '0', '10'],
    ['-', '5', '-5'],
    ['-0', '7', '7'],
    ['0.', '5', '0.5'],
    ['A3', '5', '5'],
    ['3A', '5', '3A5'],
    ['', '.', '.'],
    ['.', '5', '.5'],
    ['1.5', '.', '1.5'],
    ['12', Key.Sign, '-12'],
    ['-3.5', Key.Sign, '3.5'],
    ['1.50', Key.Sign, '-1.5'],
    ['2.', Key.Sign, '-2'],
    ['.00000001', Key.Sign, '-0.00000001'],
    ['0', Key.Sign, '0'],
    ['', Key.Sign, '-'],
    ['-', Key.Sign, ''],
    ['12', Key.Backspace, '1'],
    ['', Key.Backspace, ''],
    ['12', Key.Clear, ''],
    ['12', Key.Confirm, '12'],
    ['12', Key.Next, '12'],
  ])('makes of "%s" with the key %s "%s"', (before, key, after) => {
    expect(editNumber(before, key)).toBe(after);
  });

  // Only keys that write something begin anew; the backspace still shortens "2900" to "290".
  it.each<[KeyValue, string]>([
    ['5', '5'],
    ['.', '.'],
    [Key.Sign, '-'],
    [Key.Backspace, '290'],
    [Key.Confirm, '2900'],
  ])('with %s as the first key, makes of "2900" "%s"', (key, after) => {
    expect(editNumber('2900', key, true)).toBe(after);
  });
});

it('reads the number that a text begins with as plain digits', () => {
  expect(['-12.', '.50', '+3A', '-0', '-', '.', 'A3'].map(leadingNumber)).toEqual(['-12', '0.5', '3', '0', '', '', '']);
});
