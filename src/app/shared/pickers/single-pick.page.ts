import { Component } from '@angular/core';
import { PickerPage } from './picker-page';

export interface PickEntry {
  key?: string | number | null;
  value?: string | null;
}

/** What the user typed instead of choosing an entry. */
export interface TypedEntry {
  name: string;
  id: 'qt';
}

/** Chooses one entry of a list: a tap closes the page with the entry. */
@Component({ selector: 'visualize-progress', template: '' })
export class SinglePickPage<Entry extends PickEntry = PickEntry> extends PickerPage<Entry | TypedEntry> {
  title = '';
  data: Entry[] = [];
  sel?: string | number | null;
  search = false;
  /** 1 shows the details of units, 2 those of persons; both offer 新增. */
  unityType?: number | null;
}
