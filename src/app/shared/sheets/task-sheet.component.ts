/*
 * Lays out a `TaskSheet`: a titled section for each list, then the closing rows set off by a
 * border. Sections are tracked by heading, so headings within one sheet must differ.
 */
import { Component, input } from '@angular/core';
import { SheetListComponent } from './sheet-list.component';
import { SheetRowsComponent } from './sheet-rows.component';
import { SheetSectionComponent } from './sheet-section.component';
import type { TaskSheet } from './task-sheets';

/** The lists of a finished task, and its closing block. */
@Component({
  selector: 'task-sheet',
  imports: [SheetListComponent, SheetRowsComponent, SheetSectionComponent],
  styles: `
    sheet-rows {
      border-block: 8px solid var(--ion-background-color);
    }
  `,
  template: `
    @for (list of sheet().lists; track list.heading) {
      <sheet-section [heading]="list.heading"><sheet-list [lines]="list.lines" /></sheet-section>
    }
    <sheet-rows [rows]="sheet().closing" />
  `,
})
export class TaskSheetComponent {
  /**
   * A list whose `lines` are undefined still shows its heading with nothing beneath, whereas an
   * empty array shows "无".
   */
  readonly sheet = input.required<TaskSheet>();
}
