import type { FastifyInstance } from 'fastify';
import type { RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import type { KeptEquipment } from '../data/hazards';
import type { StationContext } from '../station-context';
import { filters } from '../support/query';

/** Machines, and the hazardous parts of the works with their supervision. */
export function hazardRoutes(server: FastifyInstance, { data }: StationContext): void {
  const { equipment, riskConstructions, riskSupervisions } = data;

  server.get('/routineSupervision/equipment', (request) => {
    const { engineeringId } = filters(request);
    return equipment.filter((row) => row.engineeringId === engineeringId);
  });

  server.post<{ Params: { engineeringId: string }; Body: KeptEquipment[] }>(
    '/routineSupervision/equipment/:engineeringId',
    ({ params, body }) => {
      for (const row of body) equipment.save({ ...row, engineeringId: params.engineeringId });
      return true;
    },
  );

  server.get('/Business/RiskConstruction', () => riskConstructions.rows);
  server.patch<{ Body: RiskConstructionRecord[] }>(
    '/Business/RiskConstruction',
    ({ body }) => body.map((row) => riskConstructions.save(row)).length,
  );

  server.get('/Business/GreaterRiskSupervise', (request) => {
    const { engineeringId } = filters(request);
    return riskSupervisions.filter((row) => row.engineeringId === engineeringId);
  });

  server.post<{ Body: RiskSuperviseRecord[] }>('/Business/GreaterRiskSupervise', ({ body }) => {
    // Only the device that made a record may still delete it, so the mark does not come back.
    for (const { new: _, ...row } of body) riskSupervisions.save(row);
    return true;
  });
}
