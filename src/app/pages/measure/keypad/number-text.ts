import Big from 'big.js';

/** The keys beside the digits and ".", which stand for themselves. */
export const Key = { Sign: '+/-', Backspace: 'x', Clear: '', Next: 'next', Confirm: null } as const;

/** What a tap on the keypad reports. */
export type KeyValue = string | null;

const LEADING_NUMBER = /^[-+]?(\d+\.?\d*|\.\d+)/;

/** The number that a text begins with, in its shortest decimal form; empty where it begins with none. */
export function leadingNumber(text: string): string {
  const number = LEADING_NUMBER.exec(text)?.[0];
  return number ? new Big(number.replace('+', '')).toFixed() : '';
}

/**
 * What a key makes of the text of a number.
 * @param first the first key at a value that stands there already: all but the backspace begin it anew
 */
export function editNumber(text: string, key: KeyValue, first = false): string {
  if (key === Key.Confirm || key === Key.Next) return text;
  if (key === Key.Backspace) return text.slice(0, -1);
  if (key === Key.Clear) return '';
  const before = first ? '' : text;
  if (key === Key.Sign) return negated(before);
  if (before.includes('.')) return key === '.' ? before : before + key;
  if (key === '.' || before === '-') return before + key;
  return Number(leadingNumber(before)) ? before + key : key;
}

function negated(text: string): string {
  const number = leadingNumber(text);
  if (number) return new Big(number).neg().toFixed();
  return text === '-' ? '' : '-';
}
