import Big from 'big.js';

const decimal = (value: unknown): Big => {
  const number = Number(value);
  return new Big(Number.isFinite(number) ? number : 0);
};

/** Arithmetic on decimal fractions as people write them: 0.1 + 0.2 is 0.3. What is not a number counts as 0. */
export const math = {
  add: (...values: unknown[]): number => values.reduce<Big>((sum, value) => sum.plus(decimal(value)), new Big(0)).toNumber(),

  sub: (first: unknown, ...others: unknown[]): number =>
    decimal(first)
      .minus(math.add(...others))
      .toNumber(),

  mul: (...values: unknown[]): number =>
    values.length ? values.reduce<Big>((product, value) => product.times(decimal(value)), new Big(1)).toNumber() : 0,

  /** Without a usable divisor the result is what the language gives for a division by zero. */
  div: (dividend: unknown, ...divisors: unknown[]): number => {
    const divisor = math.mul(...divisors);
    return divisor === 0 ? decimal(dividend).toNumber() / 0 : decimal(dividend).div(divisor).toNumber();
  },
};
