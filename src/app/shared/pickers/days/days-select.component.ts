import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonModal } from '@ionic/angular';
import { Observable, Subject } from 'rxjs';

/** The chosen number of days; null when the row for a typed number was chosen without a number. */
export interface DaysSelectResult {
  selected: number | null;
}

export interface DaysChoice {
  name: string;
  value: number;
}

export const USUAL_DAYS: readonly DaysChoice[] = [3, 5, 7, 14].map((value) => ({ name: `${value}天`, value }));

/** A bottom sheet for a time limit. A page places it in its template and calls `open`. */
@Component({
  selector: 'days-select',
  imports: [FormsModule, IonModal],
  templateUrl: './days-select.component.html',
  styleUrl: './days-select.component.scss',
})
export class DaysSelectComponent {
  datas = USUAL_DAYS;
  unit = '天';
  placeholder = '其他天数';

  display = false;
  header = '';
  selected: number | null = null;
  /** Whether one of the given choices is chosen, not the row for a typed number. */
  inputSelect = true;
  inputNumber: number | null = null;
  private before = { inputSelect: true, inputNumber: null as number | null };
  private result?: Subject<DaysSelectResult>;

  /** Emits once on 确定, and completes without a value on 取消. A number that was typed and confirmed stands there again. */
  open(selected: number | null | undefined, header = this.header): Observable<DaysSelectResult> {
    this.cancel();
    this.selected = selected ?? null;
    this.header = header;
    this.before = { inputSelect: this.inputSelect, inputNumber: this.inputNumber };
    this.display = true;
    return (this.result = new Subject<DaysSelectResult>());
  }

  selectDay(value: number | null, fixed: boolean): void {
    this.selected = value;
    this.inputSelect = fixed;
  }

  submit(): void {
    if (!this.display) return;
    if (!this.inputSelect && this.inputNumber) this.selected = this.inputNumber;
    this.display = false;
    this.result?.next({ selected: this.selected });
    this.result?.complete();
  }

  cancel(): void {
    if (!this.display) return;
    Object.assign(this, this.before);
    this.display = false;
    this.result?.complete();
  }
}
