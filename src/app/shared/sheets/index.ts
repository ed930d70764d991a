/*
 * Gathers the sheet components, the row builders and their types under one import path, with
 * `SHEET` as a list that a component can put into its `imports` whole.
 */
import { SheetListComponent } from './sheet-list.component';
import { SheetRowsComponent } from './sheet-rows.component';
import { SheetSectionComponent } from './sheet-section.component';
import { SheetTextComponent } from './sheet-text.component';

/** What the read-only sheets of records are made of. */
export const SHEET = [SheetListComponent, SheetRowsComponent, SheetSectionComponent, SheetTextComponent] as const;

/**
 * These must match the members of `SHEET`: the compiler looks for them where the list is imported
 * from.
 */
export { SheetListComponent, SheetRowsComponent, SheetSectionComponent, SheetTextComponent };
export { type EngineeringData, engineeringHead, engineeringRows } from './engineering';
export type { SheetRow } from './sheet-rows.component';
export { unitRows, unitsOfCheck } from './units';
export { TaskSheetComponent } from './task-sheet.component';
export { type TaskSheet, disclosureSheet, engStateSheet } from './task-sheets';
