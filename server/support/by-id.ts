import type { FastifyReply, FastifyRequest } from 'fastify';

/** A request that names one record in its path. */
export interface ById {
  Params: { id: string };
}

/** The operation exists, what it was asked for doesn't. */
export function missing(reply: FastifyReply): FastifyReply {
  return reply.code(404).send({ message: '没有此记录' });
}

/** The operation that deletes one of these rows. */
export function deleteFrom(rows: { remove(id: string): boolean }) {
  return ({ params }: FastifyRequest<ById>, reply: FastifyReply) => rows.remove(params.id) || missing(reply);
}
