type Fields = Record<string, unknown>;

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

/**
 * The same for rows that are told apart by some of their fields. New ones come last.
 * @param lists what becomes of the lists within a row that was kept
 */
export function mergeRows<T extends object>(
  kept: readonly T[] = [],
  sent: readonly T[] = [],
  key: readonly (keyof T)[],
  lists: (kept: T, sent: T) => Partial<T> = () => ({}),
): T[] {
  const isSame = (a: T, b: T) => key.every((field) => a[field] === b[field]);
  const before = (row: T) => kept.find((one) => isSame(one, row));
  const merged = kept.map((row) => {
    const again = sent.find((one) => isSame(one, row));
    return again ? { ...merge(row, again), ...lists(row, again) } : row;
  });
  return [...merged, ...sent.filter((row) => !before(row))];
}

function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
