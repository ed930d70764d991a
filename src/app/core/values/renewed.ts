import { sameId } from './same-id';

/** Each row once, at its first place, with the newer data. */
export function renewed<T extends { id: unknown }>(rows: readonly T[], newer: readonly T[]): T[] {
  const placeIn = (list: readonly T[], { id }: T) => list.findIndex((row) => sameId(row.id, id));
  const all = [...rows, ...newer];
  return all.filter((row, place) => place === placeIn(all, row)).map((row) => newer[placeIn(newer, row)] ?? row);
}
