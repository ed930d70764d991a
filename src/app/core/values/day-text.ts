import dayjs from 'dayjs';

const DAY = 'YYYY-MM-DD';

/** The local day of a moment, such as 2026-05-01; the empty text where there is none to be read. */
export function dayText(moment: string | number | Date | null | undefined): string {
  const day = dayjs(moment ?? null);
  return day.isValid() && !namesNoDay(moment) ? day.format(DAY) : '';
}

/** The server's word for a date that was never set. */
const UNSET = '0001-01-01';

/** The parser would make some other day of 2026-13-45 or 0000-00-00. */
function namesNoDay(moment: unknown): boolean {
  const written = typeof moment === 'string' && /^\d{4}-\d\d-\d\d/.exec(moment)?.[0];
  return !!written && (written === UNSET || dayjs(written).format(DAY) !== written);
}
