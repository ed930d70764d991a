import type { ExtendFieldRecord, LibraryExtendRecord } from '@api/records/batch.record';
import { type KeyValue, editNumber } from '../keypad/number-text';
import { evaluate } from './arithmetic';

/** The blank form of a library; none where it can't be read. */
export function readForm(form?: string | null): LibraryExtendRecord['fields'] {
  try {
    const fields = JSON.parse(form || '[]') ?? [];
    return Array.isArray(fields) ? fields.filter(Boolean) : undefined;
  } catch {
    return undefined;
  }
}

/** Whether anything was entered into a form: anything but what it began with, what it mirrors and what it works out. */
export function isFilledIn({ fields }: LibraryExtendRecord, began: readonly ExtendFieldRecord[]): boolean {
  const begun = (name: ExtendFieldRecord['name']) => began.find((field) => field.name === name)?.value;
  return !!fields?.some(({ name, value, bind, formula }) => !bind && !formula && String(value ?? '') !== String(begun(name) ?? ''));
}

/** The fields of a point's form that a package shows. */
export function shownFields(extend: LibraryExtendRecord | null, formType: number): ExtendFieldRecord[] {
  return (extend?.fields ?? []).filter(({ btype }) => (btype ?? 0) & formType);
}

/** A field that mirrors a property of the extend record takes its value, where it has one. */
export function takeBoundValues(fields: readonly ExtendFieldRecord[], extend: LibraryExtendRecord | null): void {
  for (const field of fields) {
    const value = field.bind && extend?.[field.bind];
    if (value) field.value = value as string | number;
  }
}

/**
 * Works out the fields that have a formula.
 * @param others further fields that a formula may name
 */
export function calc(fields: readonly ExtendFieldRecord[], others: readonly ExtendFieldRecord[] = []): void {
  const computed = fields.filter(({ formula }) => formula);
  const filled = (field: ExtendFieldRecord) =>
    [...fields, ...others]
      .filter(({ name }) => name !== field.name)
      .reduce((text, { name, value }) => text.split(`{${name}}`).join(String(value ?? '')), field.formula!);
  // A formula may name a computed field further down: each round settles at least one more.
  for (let rounds = computed.length; rounds > 0; rounds--) for (const field of computed) field.value = evaluate(filled(field));
}

export function takesKeys({ type, values, formula }: ExtendFieldRecord): boolean {
  return type !== 'field' && !values?.length && !formula;
}

export function typeInto(field: ExtendFieldRecord, key: KeyValue, first = false): void {
  field.value = editNumber(String(field.value ?? ''), key, first);
}
