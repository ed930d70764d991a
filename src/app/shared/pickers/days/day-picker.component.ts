import { Component } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonModal } from '@ionic/angular/ion-modal';
import { Observable, Subject } from 'rxjs';
import { dayText } from '@core/values/day-text';

/** Without a bound the days would end with the year. */
const LAST_DAY = '2099-12-31';

/** What a screen reader says of the wheels, whose own names are English. */
const WHEELS = { year: '年', month: '月', day: '日' };

/** A bottom sheet for a day. A page places it in its template and calls `open`. */
@Component({
  selector: 'day-picker',
  imports: [IonDatetime, IonModal],
  styles: `
    ion-datetime {
      --background: var(--ion-item-background);
      --wheel-fade-background-rgb: 255, 255, 255;
    }
  `,
  template: `
    <ion-modal class="bottom-sheet" [isOpen]="display" (didPresent)="nameWheels($event)" (didDismiss)="close()">
      <ng-template>
        <ion-datetime
          presentation="date"
          size="cover"
          [locale]="locale"
          cancelText="取消"
          doneText="确定"
          [preferWheel]="true"
          [showDefaultButtons]="true"
          [min]="min"
          [max]="max"
          [value]="day"
          (ionChange)="choose($event.detail.value)"
        />
      </ng-template>
    </ion-modal>
  `,
})
export class DayPickerComponent {
  /** Writes months in digits. */
  readonly locale = 'zh-SG';
  display = false;
  day?: string;
  min?: string;
  max?: string;
  private result?: Subject<string>;

  /**
   * Emits the chosen day once, as YYYY-MM-DD; completes without a value when the user chooses none. Opens on the given day, or
   * where the bounds leave it out, on today.
   */
  open(day: string | null | undefined, min?: string, max = LAST_DAY): Observable<string> {
    this.close();
    const start = [day, dayText(new Date())].find((one) => one && (!min || one >= min) && one <= max);
    Object.assign(this, { day: start ?? max, min, max, display: true });
    return (this.result = new Subject<string>());
  }

  choose(value: unknown): void {
    if (typeof value === 'string') this.result?.next(value.slice(0, 10));
  }

  protected nameWheels({ target }: Event): void {
    const wheels = (target as HTMLElement).querySelector('ion-datetime')?.shadowRoot;
    for (const [part, name] of Object.entries(WHEELS)) wheels?.querySelector(`.${part}-column`)?.setAttribute('aria-label', name);
  }

  close(): void {
    this.display = false;
    this.result?.complete();
  }
}
