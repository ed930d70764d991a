/** How long the screen may wait for a piece of a table that is being written out. */
const SLICE = 8;
/** Rows between two looks at the clock. */
const ROWS = 50;

/** JSON of plain data. Of an object that stands inside itself only the inner mention is left out. */
export function toText(value: unknown): string {
  try {
    return JSON.stringify(value) ?? 'null';
  } catch {
    return JSON.stringify(value, withoutBackReferences()) ?? 'null';
  }
}

function withoutBackReferences() {
  const around: unknown[] = [];
  return function (this: unknown, _key: string, part: unknown): unknown {
    while (around.length && around.at(-1) !== this) around.pop();
    if (around.includes(part)) return undefined;
    if (typeof part === 'object' && part !== null) around.push(part);
    return part;
  };
}

/**
 * The JSON of a table in pieces, between which the page has its turn.
 * null: `isCurrent` told meanwhile that the rows have changed again.
 */
export async function tableText(rows: readonly unknown[], isCurrent: () => boolean): Promise<string[] | null> {
  const pieces: string[] = [];
  const all = [...rows];
  let next = 0;
  do {
    const texts: string[] = [];
    const end = performance.now() + SLICE;
    do {
      for (const last = Math.min(next + ROWS, all.length); next < last; next++) texts.push(toText(all[next]));
    } while (next < all.length && performance.now() < end);
    pieces.push((pieces.length ? ',' : '[') + texts.join(',') + (next < all.length ? '' : ']'));
    await nextTurn();
    if (!isCurrent()) return null;
  } while (next < all.length);
  return pieces;
}

export function nextTurn(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}
