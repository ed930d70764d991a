import { Component, ViewEncapsulation, input } from '@angular/core';

/** A table of machines, hazardous works or their records. Its `tbody` stands inside. */
@Component({
  selector: 'site-table',
  host: { class: 'record-table' },
  styleUrl: './site-table.component.scss',
  encapsulation: ViewEncapsulation.None,
  template: `
    <table>
      <thead>
        <tr>
          @for (column of columns(); track column) {
            <th>{{ column }}</th>
          }
        </tr>
      </thead>
      <ng-content />
    </table>
  `,
})
export class SiteTableComponent {
  readonly columns = input.required<readonly string[]>();
}
