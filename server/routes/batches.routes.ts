import type { FastifyInstance } from 'fastify';
import type { MatterRecord } from '@api/records/batch.record';
import type { StationContext } from '../station-context';
import type { Id } from '../support/collection';
import { filters } from '../support/query';

interface Row {
  id: Id;
}

/** Batches of measurements, with their matters and values. */
export function batchRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.post<{ Body: Row[] }>('/batch/batchs/batchs', ({ body }) => body.map((row) => data.batches.save(row)).length);
  server.post<{ Body: MatterRecord[] }>('/batch/matters/batchs', ({ body }) => body.map((row) => data.matters.save(row)).length);

  server.get('/batch/targetValues', (request) => {
    const { batchType, regionId = '' } = filters(request);
    return data.matters
      .filter((matter) => !batchType || String(matter.batchType) === batchType)
      .flatMap(({ libraries }) => libraries.flatMap(({ targets }) => targets.flatMap(({ values }) => values)))
      .filter((value) => value.regionId.startsWith(regionId));
  });

  server.get('/batch/acceptanceBatchsQuery', (request) => {
    const { regionId = '' } = filters(request);
    return data.batchSummaries.filter((summary) => summary.regionId.startsWith(regionId));
  });

  for (const address of ['/batch/libraryExtends', '/batch/Region/batchTargetInfo']) server.get(address, () => []);
}
