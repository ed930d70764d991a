import type { FastifyRequest } from 'fastify';

type Query = Record<string, string>;

/** The filters of a request. An absent one, an empty one and "null" all mean: no filter. */
export function filters(request: FastifyRequest): Partial<Query> {
  const sent = request.query as Query;
  return Object.fromEntries(Object.entries(sent).filter(([, value]) => value !== '' && value !== 'null'));
}

interface Page<T> {
  items: T[];
  totalNum: number;
}

/** One page of the rows that a request asks for with Skip and Limit. `totalNum` counts all of them. */
export function page<T>(rows: T[], query: Partial<Query>): Page<T> {
  const skip = Number(query['Skip'] ?? 0);
  const limit = Number(query['Limit'] ?? rows.length);
  return { items: rows.slice(skip, skip + limit), totalNum: rows.length };
}

/** A filter that is a sum of bits asks for every row that has one of them. */
export function hasBit(mask: string | undefined, value: number): boolean {
  return mask === undefined || (Number(mask) & value) !== 0;
}
