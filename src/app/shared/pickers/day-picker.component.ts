import { Component } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonModal } from '@ionic/angular/ion-modal';
import { Observable, Subject } from 'rxjs';

/** A bottom sheet for a day. A page places it in its template and calls `open`. */
@Component({
  selector: 'day-picker',
  imports: [IonDatetime, IonModal],
  template: `
    <ion-modal class="bottom-sheet" [isOpen]="display" (didDismiss)="close()">
      <ng-template>
        <ion-datetime
          presentation="date"
          size="cover"
          locale="zh-CN"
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
  display = false;
  day?: string;
  min?: string;
  max?: string;
  private result?: Subject<string>;

  /**
   * Emits the chosen day once, as YYYY-MM-DD; completes without a value when the user chooses none. A day outside of the bounds
   * is not offered: the sheet opens on the last one then.
   */
  open(day: string | null | undefined, min?: string, max?: string): Observable<string> {
    this.close();
    const isOffered = !!day && (!min || day >= min) && (!max || day <= max);
    Object.assign(this, { day: isOffered ? day : max, min, max, display: true });
    return (this.result = new Subject<string>());
  }

  choose(value: unknown): void {
    if (typeof value === 'string') this.result?.next(value.slice(0, 10));
  }

  close(): void {
    this.display = false;
    this.result?.complete();
  }
}
