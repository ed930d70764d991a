/*
 * Lets the user choose two days through one shared picker and confirm them. Each picked day goes
 * straight into its model and so to the parent, before any confirmation; the button only emits
 * `confirmed`, on which the parent can load. Each choice is bounded by the other day, and the end
 * also by today.
 */
import { Component, input, model, output, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DayPickerComponent } from '@shared/pickers';

/** The row in which the user picks the first and the last day of a report. */
@Component({
  selector: 'custom-range',
  imports: [DayPickerComponent, IonButton],
  styles: `
    .row {
      display: flex;
      gap: 8px;
      align-items: center;
      padding: 8px 12px;
      border-bottom: 1px solid var(--ion-item-border-color);
      background: #fff;
      color: var(--muted-color);
    }

    button {
      position: relative;
      flex: 1;
      height: 40px;
      padding: 0;
      border: 1px solid var(--ion-item-border-color);
      border-radius: 8px;
      background: var(--ion-background-color);
      color: var(--ion-text-color);
      font-size: 15px;
      white-space: nowrap;

      /* A finger needs more room than the box has. */
      &::before {
        content: '';
        position: absolute;
        inset: -3px 0;
      }
    }

    ion-button {
      flex: none;
      min-height: 40px;
      margin: 0;
      font-size: 15px;
    }
  `,
  template: `
    <div class="row">
      <button type="button" [attr.aria-label]="'开始时间 ' + fromDate()" (click)="pickStart()">{{ fromDate() || '请输入开始时间' }}</button>
      <span aria-hidden="true">—</span>
      <button type="button" [attr.aria-label]="'结束时间 ' + toDate()" (click)="pickEnd()">{{ toDate() || '请输入结束时间' }}</button>
      <ion-button size="small" (click)="confirmed.emit()">确定</ion-button>
    </div>
    <day-picker />
  `,
})
export class CustomRangeComponent {
  /**
   * Days are compared as text further down, which works for the form YYYY-MM-DD because its
   * alphabetical order is that of time.
   */
  readonly fromDate = model.required<string>();
  readonly toDate = model.required<string>();
  readonly today = input.required<string>();
  readonly confirmed = output();

  private readonly picker = viewChild.required(DayPickerComponent);

  /**
   * The start has no lower bound, and its upper one is the end, not today. If today is 2024-03-13
   * and the range is this week, the end is 2024-03-17, so a start of 2024-03-15 can be picked.
   */
  pickStart(): void {
    this.picker()
      .open(this.fromDate(), undefined, this.toDate())
      .subscribe((day) => this.fromDate.set(day));
  }

  /** A start that lies ahead, in the rest of this week, leaves no day to offer. */
  pickEnd(): void {
    // With that start, 2024-03-15 is greater than 2024-03-13, and the picker stays closed because
    // its first day would lie after its last.
    if (this.fromDate() > this.today()) return;
    this.picker()
      .open(this.toDate(), this.fromDate(), this.today())
      .subscribe((day) => this.toDate.set(day));
  }
}
