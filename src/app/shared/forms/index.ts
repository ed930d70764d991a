import { DayRowComponent } from './day-row.component';
import { FormRowComponent } from './form-row.component';
import { OptionsRowComponent } from './options-row.component';
import { RemarkFieldComponent } from './remark-field.component';
import { TextRowComponent } from './text-row.component';

/** What the forms that are filled in on site are made of. */
export const FORM = [DayRowComponent, FormRowComponent, OptionsRowComponent, RemarkFieldComponent, TextRowComponent] as const;

export { DayRowComponent, FormRowComponent, OptionsRowComponent, RemarkFieldComponent, TextRowComponent };
export { FormPage } from './form-page';
