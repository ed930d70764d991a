import { Pipe, PipeTransform } from '@angular/core';
import { dayText } from '@core/values/day-text';

/** Shows the day of a date, such as 2026-05-01. */
@Pipe({ name: 'day' })
export class DayPipe implements PipeTransform {
  transform(moment: string | Date | null | undefined): string {
    return dayText(moment);
  }
}
