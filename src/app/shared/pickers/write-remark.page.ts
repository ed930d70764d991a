import { Component } from '@angular/core';
import { PickerPage } from './picker-page';

/** Edits one text. */
@Component({ selector: 'write-remark', template: '' })
export class WriteRemarkPage extends PickerPage<string> {
  title = '';
  sel?: string | null;
}
