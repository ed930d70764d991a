/*
 * Answers read-only queries on libraries, their target ships and their categories by filtering the
 * lists in the shared data.
 */
import type { FastifyInstance } from 'fastify';
import type { StationContext } from '../station-context';
import { filters, hasBit } from '../support/query';

/** Libraries of problems, clauses and check items. */
export function libraryRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.get('/library/libraries', (request) => {
    const { type, categoryId } = filters(request);
    // The type is tested as a bit mask, while the category must be equal. Leaving out categoryId
    // gives the libraries of every category that pass the type test.
    return data.libraries.filter((library) => hasBit(type, library.type) && (!categoryId || library.categoryId === categoryId));
  });

  server.get('/library/libraries/queryTargetShips', (request) => {
    const { libraryId } = filters(request);
    // Without a libraryId the ships of all libraries are returned.
    return data.targetShips.filter((ship) => !libraryId || ship.libraryId === libraryId);
  });

  server.get('/library/categories', (request) => {
    const { type } = filters(request);
    return data.categories.filter((category) => hasBit(type, category.type));
  });
}
