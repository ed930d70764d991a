/*
 * Declares what a caller passes in: the entries, the former choice and, with defaults, field names
 * given as texts.
 */
import { Component } from '@angular/core';
import { PickerPage } from './picker-page';

/** Ticks several entries of a searchable list. */
@Component({ selector: 'supervise-type', template: '' })
export class SuperviseTypePage<Entry extends object = object> extends PickerPage<Entry[]> {
  title = '';
  data: Entry[] = [];
  nameFild = 'value';
  snameFild = 'value';
  keyFild = 'key';
  sel?: object[] | null;
}
