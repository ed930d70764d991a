import { Directive } from '@angular/core';
import { OnlinePage } from '../online-page';
import { PAGE } from '../page';
import { type SheetRow, SheetRowsComponent } from './sheet-rows.component';
import { TaskSheetComponent } from './task-sheet.component';
import type { TaskSheet } from './task-sheets';

/** What the template `task-record.html` is made of. */
export const TASK_RECORD = [PAGE, SheetRowsComponent, TaskSheetComponent] as const;
// The compiler looks for the members of the list where the list itself is imported from.
export { SheetRowsComponent, TaskSheetComponent };

/** The record sheet of a finished task that is kept on the server alone. Its pages share the template `task-record.html`. */
@Directive()
export abstract class TaskRecord extends OnlinePage {
  abstract readonly title: string;
  /** Where the task was done: labels alone until the server has answered. */
  rows: SheetRow[] = [];
  /** What the task itself says. */
  sheet!: TaskSheet;
  /** For a task of which the server makes a PDF. */
  readonly openPdf?: () => void;
}
