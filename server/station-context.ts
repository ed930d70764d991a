import type { FastifyRequest } from 'fastify';
import type { User } from './data/people';
import type { StationData } from './data/station-data';
import type { KeyPair } from './support/key-pair';

/** What the operations of the server work with. */
export interface StationContext {
  data: StationData;
  keys: KeyPair;
  currentUser(request: FastifyRequest): User;
}
