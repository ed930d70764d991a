import { merge } from './merge';

export type Id = string | number;

/** The rows of one kind, in the order in which they came. Ids are compared as text, as they travel in addresses. */
export class Collection<T extends { id: Id }> {
  constructor(public rows: T[] = []) {}

  get(id: Id | undefined): T | undefined {
    return this.rows.find((row) => String(row.id) === String(id));
  }

  filter(test: (row: T) => boolean): T[] {
    return this.rows.filter(test);
  }

  /** Adds a row, or lays the sent fields over the row of the same id. */
  save(sent: Partial<T> & { id: Id }): T {
    const index = this.rows.findIndex((row) => String(row.id) === String(sent.id));
    if (index < 0) {
      this.rows.push(sent as T);
      return sent as T;
    }
    return (this.rows[index] = merge(this.rows[index], sent));
  }

  /** Adds a row, or puts it in the place of the row of the same id. */
  replace(sent: T): T {
    const kept = this.get(sent.id);
    if (kept) this.rows[this.rows.indexOf(kept)] = sent;
    else this.rows.push(sent);
    return sent;
  }

  remove(id: Id): boolean {
    const count = this.rows.length;
    this.rows = this.rows.filter((row) => String(row.id) !== String(id));
    return this.rows.length < count;
  }
}
