/*
 * Splits a text into tokens and reads them by recursive descent. A sum is made of products, a
 * product of factors, and a factor may be a sum in parentheses; all three take from the front of
 * one shared token list, so the order of calls is the precedence.
 */
import { math } from '@core/values/decimal';

/** What a text of decimal numbers, + - * / and parentheses comes to. Anything else gives no value: the text is read, never run. */
export function evaluate(text: string): number | undefined {
  // Any other sign becomes a token of its own and is refused later: "1e3" gives 1, e, 3, and the
  // two left over make the result undefined.
  const tokens = text.match(/\d+\.?\d*|\.\d+|\S/g) ?? [];
  const take = (...signs: string[]) => (signs.includes(tokens[0]!) ? tokens.shift() : undefined);

  function sum(): number {
    let total = product();
    // Folds from the left: 8-2-1 becomes 6, then 5.
    for (let sign; (sign = take('+', '-'));) total = (sign === '+' ? math.add : math.sub)(total, product());
    return total;
  }

  function product(): number {
    let total = factor();
    for (let sign; (sign = take('*', '/'));) {
      const next = factor();
      // Thrown at once, or 1/(1/0) would come out as 0.
      if (sign === '/' && !next) throw new RangeError('Division by zero');
      total = (sign === '*' ? math.mul : math.div)(total, next);
    }
    return total;
  }

  function factor(): number {
    if (take('+')) return factor();
    if (take('-')) return 0 - factor();
    const grouped = take('(');
    // With no token left this is Number(undefined), NaN, which ends "2*" as an error.
    const value = grouped ? sum() : Number(tokens.shift());
    if (Number.isNaN(value) || (grouped && !take(')'))) throw new SyntaxError(text);
    return value;
  }

  try {
    const value = sum();
    return tokens.length || !Number.isFinite(value) ? undefined : value;
  } catch {
    return undefined;
  }
}
