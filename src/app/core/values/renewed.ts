import { sameId } from './same-id';

/** The newer rows stand in the places of the older ones, and behind them. */
export function renewed<T extends { id: unknown }>(rows: readonly T[], newer: readonly T[]): T[] {
  const find = (list: readonly T[], { id }: T) => list.find((row) => sameId(row.id, id));
  return [...rows.map((row) => find(newer, row) ?? row), ...newer.filter((row) => !find(rows, row))];
}
