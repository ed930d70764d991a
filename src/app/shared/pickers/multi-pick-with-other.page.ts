import { Component } from '@angular/core';
import { PickerPage } from './picker-page';
import type { PickEntry } from './single-pick.page';

/** Ticks several entries of a dictionary list whose last entry is 其它, with a text of the user's own. */
@Component({ template: '' })
export class MultiPickWithOtherPage<Entry extends PickEntry = PickEntry> extends PickerPage<PickEntry[]> {
  title = '';
  data: Entry[] = [];
  sel: PickEntry[] = [];
}
