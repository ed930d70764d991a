import type { FastifyInstance } from 'fastify';
import type { GeometryRecord } from '@api/records/geometry.record';
import type { StationContext } from '../station-context';
import { filters } from '../support/query';

const EVERY_DRAWING = 'all';

/** What is drawn on the drawings. */
export function drawingRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.get<{ Params: { uniqueId: string } }>('/drawings/:uniqueId/geomertries', (request) => {
    const { uniqueId } = request.params;
    const { group, startsWith } = filters(request);
    return data.geometries.filter(
      (row) =>
        (uniqueId === EVERY_DRAWING || row.uniqueId === uniqueId) &&
        (!group || (startsWith === 'true' ? !!row.group?.startsWith(group) : row.group === group)),
    );
  });

  server.post<{ Body: GeometryRecord[] }>(
    '/drawings/:uniqueId/geomertries/batchs',
    ({ body }) => body.map((row) => data.geometries.save(row)).length,
  );
}
