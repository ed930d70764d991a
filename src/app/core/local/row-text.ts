/** Characters of a piece of a table that is being written out: the screen must never wait for one to be put into bytes. */
const PIECE = 100_000;

/** A row with a list of so many entries may be as large as a table, and is written in pieces too. */
const LONG_LIST = 100;
/** How far inside a row such a list is looked for. */
const DEPTH = 6;

/** JSON of plain data. Of an object that stands inside itself only the inner mention is left out. */
export function toText(value: unknown): string {
  return textWithin([], value) ?? 'null';
}

/** @param outer the objects in which the value stands */
function textWithin(outer: readonly unknown[], value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch {
    return JSON.stringify(value, withoutBackReferences(outer));
  }
}

function withoutBackReferences(outer: readonly unknown[]) {
  const around: unknown[] = [];
  return function (this: unknown, _key: string, part: unknown): unknown {
    while (around.length && around.at(-1) !== this) around.pop();
    if (around.includes(part) || outer.includes(part)) return undefined;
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
  let piece = '';
  for (const part of listParts(rows, [])) {
    piece += part;
    if (piece.length < PIECE) continue;
    pieces.push(piece);
    piece = '';
    await nextTurn();
    if (!isCurrent()) return null;
  }
  return piece ? [...pieces, piece] : pieces;
}

/** The entries are those of the moment in which the list is begun, whatever is put in or taken out between two pieces. */
function* listParts(list: readonly unknown[], outer: readonly unknown[]): Generator<string> {
  yield '[';
  for (const [index, entry] of [...list].entries()) {
    const comma = index ? ',' : '';
    if (isLarge(entry, outer)) yield* largeParts(comma, entry, outer);
    else yield comma + (textWithin(outer, entry) ?? 'null');
  }
  yield ']';
}

function* largeParts(before: string, value: object, outer: readonly unknown[]): Generator<string> {
  const around = [...outer, value];
  yield before;
  if (Array.isArray(value)) return yield* listParts(value, around);
  yield '{';
  let comma = '';
  for (const [key, field] of Object.entries(value)) {
    const name = `${comma}${JSON.stringify(key)}:`;
    if (isLarge(field, around)) yield* largeParts(name, field, around);
    else {
      const text = textWithin(around, field);
      if (text === undefined) continue;
      yield name + text;
    }
    comma = ',';
  }
  yield '}';
}

function isLarge(value: unknown, outer: readonly unknown[]): value is object {
  return !outer.includes(value) && holdsLongList(value, DEPTH - outer.length);
}

function holdsLongList(value: unknown, depth: number): boolean {
  if (depth <= 0 || typeof value !== 'object' || value === null || 'toJSON' in value) return false;
  if (Array.isArray(value) && value.length >= LONG_LIST) return true;
  return Object.values(value).some((part) => holdsLongList(part, depth - 1));
}

export function nextTurn(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}
