/** One page of a list that the server pages. */
export interface PagedResultRecord<T> {
  items: T[];
  /** All rows that match the query, over all pages. */
  totalNum: number;
}
