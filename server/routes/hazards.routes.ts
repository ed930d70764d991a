/*
 * Lists and saves machines, hazardous works and the supervision of those works. Reads filter by
 * engineering, except for the hazardous works, which come back whole. Marks meant for the sender
 * are taken off a supervision, and off the unit entries of a machine, before they are kept.
 */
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
      // The engineering in the address wins over one in the row. A row without units gets no unit
      // key at all, while an empty list is kept as an empty list.
      for (const { unit, ...row } of body)
        equipment.save({ ...row, engineeringId: params.engineeringId, ...(unit && { unit: unit.map(withoutMarks) }) });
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
    // Unlike machines, these rows bring their engineering themselves.
    for (const row of body) riskSupervisions.save(withoutMarks(row));
    return true;
  });
}

/** A record may be deleted, and a decision changed, only until it is sent: the marks that allow it do not come back. */
function withoutMarks<T extends { new?: boolean; canEdit?: boolean }>({ new: _new, canEdit: _canEdit, ...row }: T) {
  // What is left is a new object, so the row that was sent keeps its marks.
  return row;
}
