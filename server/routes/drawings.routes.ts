/*
 * Serves the geometries drawn on drawings and takes them back in batches.
 */
import type { FastifyInstance } from 'fastify';
import type { EmptyGroupRecord, GeometryRecord } from '@api/records/geometry.record';
import type { StationContext } from '../station-context';
import { filters } from '../support/query';

/**
 * Stands in the address in place of a drawing's id.
 */
const EVERY_DRAWING = 'all';

/** What is drawn on the drawings. */
export function drawingRoutes(server: FastifyInstance, { data }: StationContext): void {
  // Without a group every row of the drawing matches; with startsWith set to "true" the group "a"
  // also finds "ab".
  server.get<{ Params: { uniqueId: string } }>('/drawings/:uniqueId/geomertries', (request) => {
    const { uniqueId } = request.params;
    const { group, startsWith } = filters(request);
    return data.geometries.filter(
      (row) =>
        (uniqueId === EVERY_DRAWING || row.uniqueId === uniqueId) &&
        (!group || (startsWith === 'true' ? !!row.group?.startsWith(group) : row.group === group)),
    );
  });

  server.post<{ Params: { uniqueId: string }; Body: (GeometryRecord | EmptyGroupRecord)[] }>(
    '/drawings/:uniqueId/geomertries/batchs',
    ({ params, body }) => {
      // Sent for every drawing, the rows are all that their groups hold from now on.
      if (params.uniqueId === EVERY_DRAWING) {
        // Must run before the saving below, or it would drop the new rows too.
        const groups = new Set(body.map(({ group }) => group));
        data.geometries.rows = data.geometries.filter(({ group }) => !groups.has(group));
      }
      // A row with a null id only names its group: sent for every drawing, it leaves that group
      // empty. It still counts in the returned length.
      for (const row of body) if (row.id !== null) data.geometries.save(row);
      return body.length;
    },
  );
}
