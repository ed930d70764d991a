import { Component, input, output, viewChild } from '@angular/core';
import { dayText } from '@core/values/day-text';
import { DayPipe } from '../day.pipe';
import { DayPickerComponent } from '../pickers';
import { FormRowComponent } from './form-row.component';

/** A row for a day. What it was given stays as it is until a day is chosen. */
@Component({
  selector: 'day-row',
  imports: [DayPickerComponent, DayPipe, FormRowComponent],
  template: `
    <form-row [label]="label()" [note]="(day() | day) || placeholder()" (click)="choose()" />
    <day-picker />
  `,
})
export class DayRowComponent {
  readonly label = input.required<string>();
  readonly day = input<string | null>();
  readonly placeholder = input('');
  /** The last day that is offered. */
  readonly max = input<string>();
  readonly dayChange = output<string>();
  private readonly picker = viewChild.required(DayPickerComponent);

  choose(): void {
    this.picker()
      .open(dayText(this.day()), undefined, this.max())
      .subscribe((day) => this.dayChange.emit(day));
  }
}
