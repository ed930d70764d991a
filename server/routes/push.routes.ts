/*
 * Lists push messages newest first, marks them as read and deletes them singly or by time range,
 * all on the one message table in the shared data.
 */
import type { FastifyInstance } from 'fastify';
import type { StationContext } from '../station-context';
import { type ById, deleteFrom } from '../support/by-id';
import { filters, page } from '../support/query';

/** The messages of the push service. */
export function pushRoutes(server: FastifyInstance, { data }: StationContext): void {
  const { messages } = data;

  server.get('/push/Message', (request) => {
    const query = filters(request);
    // The filter is lowercased because the flag prints as "true" or "false": "True" therefore
    // finds the read messages.
    const wanted = messages.filter(({ checked }) => !query['Checked'] || String(checked) === query['Checked'].toLowerCase());
    return page(
      wanted.sort((one, other) => other.creationTime.localeCompare(one.creationTime)),
      query,
    );
  });

  server.patch('/push/Message/CheckAll', () => {
    for (const message of messages.rows) message.checked = true;
    return true;
  });

  server.delete<{ Body: { start: string; end: string } }>('/push/Message/Scene', ({ body }) => {
    const start = Date.parse(body.start);
    const end = Date.parse(body.end);
    // Both ends belong to the deleted range: with start 10:00 and end 11:00, messages of exactly
    // 10:00 and 11:00 go, and those of 09:59 and 11:01 stay.
    messages.rows = messages.filter(({ creationTime }) => Date.parse(creationTime) < start || Date.parse(creationTime) > end);
    return true;
  });

  // The fixed path ending in Scene is matched ahead of this parameter, so "Scene" does not arrive
  // here as an id.
  server.delete<ById>('/push/Message/:id', deleteFrom(messages));
}
