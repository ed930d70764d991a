import type { FastifyReply } from 'fastify';

/** The operation exists, what it was asked for doesn't. */
export function missing(reply: FastifyReply): FastifyReply {
  return reply.code(404).send({ message: '没有此记录' });
}
