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
    let hits = 0;
    return list.filter((record) =>
      fields.some((field) => {
        const value = (record as Row)[field];
        if (!value) return false;
        const children = (record as { children?: readonly object[] | null }).children;
        if (children?.length) return children.some((child) => this.matches((child as Row)[field], query)) || this.matches(value, query);
        return hits < HITS && this.matches(value, query) && ++hits < HITS;
      }),
    );
  }

  private matches(value: unknown, query: string): boolean {
    if (!value) return false;
    const text = String(value);
    return text.includes(query) || this.py.isIn(text, query);
  }
}
