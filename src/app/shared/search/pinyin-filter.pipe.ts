import { Pipe, PipeTransform, inject } from '@angular/core';
import { PinyinService } from './pinyin.service';

@Pipe({ name: 'pinyinFilter' })
export class PinyinFilterPipe implements PipeTransform {
  private readonly py = inject(PinyinService);

  transform<T extends object>(
    list: readonly T[] | null | undefined,
    query?: string | null,
    fields?: readonly string[],
    limit?: number,
  ): T[] {
    return (list ?? []).filter((row) => this.isIn(row[(fields ?? ['name'])[0] as keyof T], query)).slice(0, limit || 50);
  }

  isIn(value: unknown, query: string | null | undefined): boolean {
    return this.py.isIn(String(value), query);
  }
}
