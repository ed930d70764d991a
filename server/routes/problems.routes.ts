import type { FastifyInstance } from 'fastify';
import type { ProblemRecord } from '@api/records/problem.record';
import type { StationContext } from '../station-context';
import { instant } from '../support/dates';

/** Problems found in checks. */
export function problemRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.post<{ Body: ProblemRecord[] }>('/Business/Problem', ({ body }) => {
    for (const sent of body) {
      const known = data.problems.get(sent.id);
      data.problems.save({
        ...sent,
        // Only a review changes it: the check's copy may be older than its decision.
        status: known?.status ?? sent.status,
        sourceType: 1,
        creationTime: known?.creationTime ?? instant(),
        planType: data.plans.get(sent.bid)?.planType,
      });
    }
    return true;
  });
}
