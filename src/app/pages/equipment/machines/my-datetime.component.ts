import { Component, input, output, viewChild } from '@angular/core';
import { defaultIfEmpty } from 'rxjs';
import { dayText } from '@core/values/day-text';
import { DayPickerComponent } from '@shared/pickers';

/** One day picker for several rows of a form. */
@Component({ selector: 'my-datetime', imports: [DayPickerComponent], template: '<day-picker />' })
export class MyDatetimeComponent {
  /** The latest year that is offered. */
  readonly max = input.required<string>();
  /** No day was chosen; tells the one on which the picker opened. */
  readonly outPut = output<string>();
  readonly surePut = output<string>();
  private readonly picker = viewChild.required(DayPickerComponent);

  current = '';

  open(value?: string | null): void {
    this.current = dayText(value || null) || dayText(new Date());
    this.picker()
      .open(this.current, undefined, `${this.max()}-12-31`)
      .pipe(defaultIfEmpty(null))
      .subscribe((day) => (day ? this.surePut.emit((this.current = day)) : this.outPut.emit(this.current)));
  }
}
