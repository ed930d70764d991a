/**
 * Ids and codes come as numbers from one server operation and as text from another: "12" is the same id as 12,
 * and a missing id is the same as null.
 */
export function sameId(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (a === null || a === undefined) return b === null || b === undefined;
  if (typeof a === 'number' && typeof b === 'string') return b.trim() !== '' && Number(b) === a;
  if (typeof a === 'string' && typeof b === 'number') return sameId(b, a);
  return false;
}
