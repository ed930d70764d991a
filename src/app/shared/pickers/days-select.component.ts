import { Component } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/** The chosen number of days; null when the row for a typed number was chosen without a number. */
export interface DaysSelectResult {
  selected: number | null;
}

export interface DaysChoice {
  name: string;
  value: number;
}

/** A bottom sheet for a time limit. A page places it in its template and calls `open`. */
@Component({ selector: 'days-select', template: '' })
export class DaysSelectComponent {
  open(selected: number | null | undefined, header?: string): Observable<DaysSelectResult> {
    void selected;
    void header;
    return new Subject<DaysSelectResult>();
  }
}
