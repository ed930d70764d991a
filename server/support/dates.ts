export const DAY = 24 * 60 * 60 * 1000;
/** The station keeps China Standard Time wherever the server runs. */
const OFFSET = 8 * 60 * 60 * 1000;

/** A day as YYYY-MM-DD; a negative number lies ahead. */
export function day(daysAgo = 0): string {
  return local(Date.now() - daysAgo * DAY).slice(0, 10);
}

/** A time of such a day, as records carry it. */
export function moment(daysAgo: number, time = '09:30:00'): string {
  return `${day(daysAgo)}T${time}+08:00`;
}

/** A point in time, now where none is given or it can't be read. */
export function instant(time: Date | string | undefined = new Date()): string {
  const milliseconds = new Date(time).getTime();
  return `${local(Number.isNaN(milliseconds) ? Date.now() : milliseconds).slice(0, 19)}+08:00`;
}

/** Whether a day or moment lies between two days, both included; a missing limit is none. */
export function between(value: string | null | undefined, start: string | undefined, end: string | undefined): boolean {
  const text = value?.slice(0, 10) ?? '';
  return (!start || text >= start.slice(0, 10)) && (!end || text <= end.slice(0, 10));
}

function local(time: number): string {
  return new Date(time + OFFSET).toISOString();
}
