/**
 * Ids and codes come as numbers from one server operation and as text from another: "12" is the same id as 12,
 * and a missing id is the same as null.
 */
export function sameId(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (a === null || a === undefined) return b === null || b === undefined;
  if (typeof a === 'number' && typeof b === 'string') return readsAsNumber(b) && Number(b) === a;
  if (typeof a === 'string' && typeof b === 'number') return sameId(b, a);
  return false;
}

/** Many ids, to be looked up by the rule of `sameId`. */
export class IdSet {
  private readonly ids = new Set<unknown>();
  /** What the texts among them read as. */
  private readonly numbers = new Set<number>();

  constructor(ids: Iterable<unknown> = []) {
    for (const id of ids) this.add(id);
  }

  add(id: unknown): void {
    this.ids.add(id ?? null);
    if (typeof id === 'string' && readsAsNumber(id)) this.numbers.add(Number(id));
  }

  has(id: unknown): boolean {
    if (this.ids.has(id ?? null)) return true;
    if (typeof id === 'number') return this.numbers.has(id);
    return typeof id === 'string' && readsAsNumber(id) && this.ids.has(Number(id));
  }
}

const readsAsNumber = (text: string): boolean => text.trim() !== '' && !Number.isNaN(Number(text));
