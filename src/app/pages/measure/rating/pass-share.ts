import { ValueResult } from '@api/records/batch.record';
import { math } from '@core/values/decimal';

/** How many of the rated values have passed. */
export interface PassShare {
  passes: number;
  count: number;
}

const RATED: readonly number[] = Object.values(ValueResult);

/** A result that is none of the three counts nowhere. */
export function passShare(rows: readonly { result: number }[]): PassShare {
  const rated = rows.filter(({ result }) => RATED.includes(result));
  return { passes: rated.filter(({ result }) => result === ValueResult.Pass).length, count: rated.length };
}

/** From 0 to 1; null where nothing was rated. */
export function passRate({ passes, count }: PassShare): number | null {
  return count ? passes / count : null;
}

/** Whether the share is below a percentage. Not by way of the rate: 29 of 50 would be 57.99…. */
export function fallsShort({ passes, count }: PassShare, percent: number): boolean {
  return 100 * passes < math.mul(percent, count);
}
