import dayjs, { type Dayjs } from 'dayjs';
import { dayText } from '@core/values/day-text';

export const ReportDateType = { LastWeek: 1, LastMonth: 2, ThisWeek: 3 } as const;
export type ReportDateType = (typeof ReportDateType)[keyof typeof ReportDateType];

/** Two local days, both included, as YYYY-MM-DD. */
export interface ReportRange {
  fromDate: string;
  toDate: string;
}

/** Weeks run from Monday to Sunday, so the current one may end after today. */
export function rangeOf(type: ReportDateType, today: string): ReportRange {
  const day = dayjs(today);
  if (type === ReportDateType.LastMonth) {
    const first = day.startOf('month').subtract(1, 'month');
    return range(first, first.endOf('month'));
  }
  const sinceMonday = (day.day() + 6) % 7;
  const monday = day.subtract(sinceMonday + (type === ReportDateType.LastWeek ? 7 : 0), 'day');
  return range(monday, monday.add(6, 'day'));
}

export function monthSoFar(today: string): ReportRange {
  return range(dayjs(today).startOf('month'), dayjs(today));
}

const range = (first: Dayjs, last: Dayjs): ReportRange => ({ fromDate: dayText(first.toDate()), toDate: dayText(last.toDate()) });
