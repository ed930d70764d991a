/*
 * Opens the inherited sheet with choices and a unit that are set anew on each call, then leaves
 * showing and answering to the base class.
 */
import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonModal } from '@ionic/angular';
import { Observable } from 'rxjs';
import { type DaysChoice, DaysSelectComponent, type DaysSelectResult } from './days-select.component';

/** The sheet for a time limit, with the caller's own choices and unit. */
@Component({
  selector: 'days-select-one',
  imports: [FormsModule, IonModal],
  templateUrl: './days-select.component.html',
  styleUrl: './days-select.component.scss',
})
export class DaysSelectOneComponent extends DaysSelectComponent {
  override placeholder = '其他';

  override open(
    selected: number | null | undefined,
    header?: string,
    datas: readonly DaysChoice[] = [],
    unit?: string,
  ): Observable<DaysSelectResult> {
    this.datas = datas;
    // An empty unit also falls back, so the unit of an earlier call never lingers.
    this.unit = unit || '天';
    // Without a header the last one used stays.
    return super.open(selected, header || this.header);
  }
}
