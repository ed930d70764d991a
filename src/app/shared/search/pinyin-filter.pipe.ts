import { ChangeDetectorRef, Pipe, PipeTransform, inject } from '@angular/core';
import { PinyinService } from './pinyin.service';

/** A search shows one less than this many rows without children; the rest is reached by typing on. */
const HITS = 50;

type Row = Record<string, unknown>;

/**
 * Shows the records of a list that hold the typed text or match it by pinyin initials.
 * Like a pure pipe it works again only when an argument changes, and once more when the initials have arrived;
 * a page that changes its list in place must hand over a new one.
 */
@Pipe({ name: 'pinyinFilter', pure: false })
export class PinyinFilterPipe implements PipeTransform {
  private readonly py = inject(PinyinService);
  private last: unknown[] = [];
  private shown: object[] = [];

  constructor() {
    const view = inject(ChangeDetectorRef);
    void this.py.ready.then(() => {
      this.last = [];
      view.markForCheck();
    });
  }

  transform<T extends object>(
    list: readonly T[] | null | undefined,
    query?: string | null,
    fields?: readonly string[] | null,
    limit?: number | null,
  ): T[] {
    const now = [list, query, fields, limit];
    if (this.last.length === 0 || now.some((value, index) => value !== this.last[index])) {
      this.last = now;
      this.shown = this.filter(list ?? [], query, fields ?? ['name'], limit || HITS);
    }
    return this.shown as T[];
  }

  isIn(value: unknown, query: string | null | undefined): boolean {
    return this.py.isIn(String(value), query);
  }

  private filter(list: readonly object[], query: string | null | undefined, fields: readonly string[], limit: number): object[] {
    if (!query) return list.slice(0, limit);
    const inInitials = this.py.matcher(query);
    const matches = (value: unknown): boolean => {
      if (!value) return false;
      const text = String(value);
      return text.includes(query) || inInitials(text);
    };
    const matchesRow = (record: Row): boolean => {
      let index = 0;
      while (index < fields.length && !matches(record[fields[index]])) index++;
      return index < fields.length;
    };
    const matchesBranch = (record: Row, children: readonly Row[]): boolean =>
      fields.some((field) => record[field] && (matches(record[field]) || children.some((child) => matches(child[field]))));

    const shown: object[] = [];
    let hits = 0;
    for (const record of list as readonly Row[]) {
      const children = record['children'] as readonly Row[] | null | undefined;
      if (children?.length) {
        if (matchesBranch(record, children)) shown.push(record);
      } else if (hits < HITS - 1 && matchesRow(record)) {
        shown.push(record);
        hits++;
      }
    }
    return shown;
  }
}
