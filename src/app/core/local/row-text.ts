/** Characters of a piece of a table that is being written out: the screen must never wait for one to be put into bytes. */
const PIECE = 100_000;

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
  let piece = '[';
  for (const [index, row] of [...rows].entries()) {
    piece += (index ? ',' : '') + toText(row);
    if (piece.length < PIECE) continue;
    pieces.push(piece);
    piece = '';
    await nextTurn();
    if (!isCurrent()) return null;
  }
  return [...pieces, `${piece}]`];
}

export function nextTurn(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}
