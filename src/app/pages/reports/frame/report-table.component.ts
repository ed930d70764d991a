import { ChangeDetectionStrategy, Component, ElementRef, effect, inject, input } from '@angular/core';
import type { HeadCell, ReportField, ReportLayout, ReportRow } from './report-table';

/** A table that scrolls both ways, while its headings and the names of its rows stay in sight. */
@Component({
  selector: 'report-table',
  templateUrl: './report-table.component.html',
  styleUrl: './report-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { tabindex: '0', role: 'region', 'aria-label': '报表' },
})
export class ReportTableComponent {
  readonly layout = input.required<ReportLayout>();
  readonly head = input.required<readonly (readonly HeadCell[])[]>();
  readonly fields = input.required<readonly ReportField[]>();
  readonly rows = input.required<readonly ReportRow[]>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    // Other rows are read from their beginning.
    effect(() => {
      this.rows();
      this.element.scrollTop = 0;
    });
  }
}
