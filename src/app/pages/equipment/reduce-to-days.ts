import { dayText } from '@core/values/day-text';

/** Cuts the time off the server's dates. One that is missing or can't be read goes back to the server as it came. */
export function reduceToDays<Field extends string>(record: Partial<Record<Field, string | null>>, fields: readonly Field[]): void {
  for (const field of fields) {
    const day = dayText(record[field] || null);
    if (day) record[field] = day;
  }
}
