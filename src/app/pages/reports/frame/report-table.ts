/** A column of values. */
export interface ReportField {
  /** The key of its cells in the rows. */
  value: string;
  /** Holds long names, which begin at the left. */
  wide?: boolean;
}

export interface HeadCell {
  lines: readonly string[];
  colspan?: number;
  rowspan?: number;
}

export interface ReportRow {
  name: string;
  isRed?: boolean;
  /** Makes the name a link. */
  open?: () => void;
  /** The texts as they are shown, by column. */
  cells: ReadonlyMap<string, string>;
}

/** How a report's table looks, whatever stands in it. */
export interface ReportLayout {
  corner: string;
  /** The width of the column of names, in characters. */
  nameWidth: number;
  /** The same for a column of values. */
  cellWidth: number;
  /** The names have the colour of links, whether or not they lead anywhere. */
  tinted?: boolean;
}

type Value = string | number | null | undefined;

export const plainText = (value: Value): string => String(value ?? '');

/** A zero is a dash, so that the figures stand out. The text 0.00 is a figure. */
export const countText = (value: Value): string => (plainText(value) === '0' ? '-' : plainText(value));

/** The items under their keys, in the order of each key's first item. A number and its digits are one key. */
export function gather<T>(items: readonly T[] | null | undefined, keyOf: (item: T) => Value): Map<string, T[]> {
  const groups = new Map<string, T[]>();
  for (const item of listed(items)) {
    const key = plainText(keyOf(item));
    groups.set(key, [...(groups.get(key) ?? []), item]);
  }
  return groups;
}

/** An answer that is no list has no items. */
export const listed = <T>(items: readonly T[] | null | undefined): T[] => (Array.isArray(items) ? items.filter(Boolean) : []);
