import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import { sameId } from '@core/values/same-id';

/** The entries of one list of the dictionary, in the server's order. */
export function dictionaryEntries<T extends DataDictionaryRecord>(dictionary: readonly T[], type: number): T[] {
  return dictionary.filter((entry) => sameId(entry.type, type));
}

/** The words for a code: none without a code, the empty text for a code that the dictionary lacks. */
export function dictionaryLabel(dictionary: readonly DataDictionaryRecord[], type: number, key: unknown): string | undefined {
  if (!key) return undefined;
  return dictionaryEntries(dictionary, type).find((entry) => sameId(entry.key, key))?.value ?? '';
}
