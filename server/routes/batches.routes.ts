import type { FastifyInstance } from 'fastify';
import type { StationContext } from '../station-context';
import type { Id } from '../support/collection';

interface Row {
  id: Id;
}

/** Batches of measurements, with their matters and values. */
export function batchRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.post<{ Body: Row[] }>('/batch/batchs/batchs', ({ body }) => body.map((row) => data.batches.save(row)).length);
  server.post<{ Body: Row[] }>('/batch/matters/batchs', ({ body }) => body.map((row) => data.matters.save(row)).length);
  for (const address of ['/batch/targetValues', '/batch/libraryExtends', '/batch/acceptanceBatchsQuery', '/batch/Region/batchTargetInfo'])
    server.get(address, () => []);
}
