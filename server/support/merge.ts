export type Fields = Record<string, unknown>;

/**
 * Lays what was sent over what is kept: a field that was not sent stays, also inside a nested record.
 * Lists and single values are replaced as a whole.
 */
export function merge<T extends object>(kept: T, sent: object): T {
  const result = { ...kept } as Fields;
  for (const [field, value] of Object.entries(sent)) {
    const before = result[field];
    result[field] = isRecord(before) && isRecord(value) ? merge(before, value) : value;
  }
  return result as T;
}

function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
