import dayjs from 'dayjs';

/** The local day of a moment, such as 2026-05-01; the empty text where there is none to be read. */
export function dayText(moment: string | number | Date | null | undefined): string {
  const day = dayjs(moment ?? null);
  return day.isValid() ? day.format('YYYY-MM-DD') : '';
}
