/** One page of a list that the server pages. */
export interface PagedResultRecord<T> {
  items: T[];
  /** All rows that match the query, over all pages. */
  totalNum: number;
}

/** The rows of a page. For none the server may answer null, or leave `items` null. */
export const itemsOf = <T>(page: PagedResultRecord<T> | null | undefined): T[] => page?.items ?? [];
