import { Observable, filter } from 'rxjs';
import type { Code } from '@api/records/code-table';
import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import { type Pickers, SinglePickPage } from '../pickers';

/** The dictionary's entry for the 形象进度 of a task; none for an empty code, or one that it lacks. */
export function progressOf(entries: readonly DataDictionaryRecord[], code: Code | null | undefined): DataDictionaryRecord | undefined {
  return code ? entries.find(({ key }) => Number(key) === Number(code)) : undefined;
}

export function chooseProgress(
  pickers: Pickers,
  data: DataDictionaryRecord[],
  chosen: DataDictionaryRecord | undefined,
): Observable<DataDictionaryRecord> {
  return pickers
    .open(SinglePickPage<DataDictionaryRecord>, { title: '形象进度', data, sel: chosen?.key })
    .pipe(filter((entry) => 'key' in entry));
}
