import { resolve } from 'node:path';
import formbody from '@fastify/formbody';
import multipart from '@fastify/multipart';
import files from '@fastify/static';
import fastify, { type FastifyError, type FastifyInstance, type FastifyRequest } from 'fastify';
import type { StartupFile } from '@core/start-up';
import type { User } from './data/people';
import { type StationData, makeStationData } from './data/station-data';
import { batchRoutes } from './routes/batches.routes';
import { documentRoutes } from './routes/documents.routes';
import { drawingRoutes } from './routes/drawings.routes';
import { enterpriseRoutes } from './routes/enterprises.routes';
import { fileRoutes, streetMapRoutes } from './routes/files.routes';
import { hazardRoutes } from './routes/hazards.routes';
import { inspectionRoutes } from './routes/inspections.routes';
import { libraryRoutes } from './routes/libraries.routes';
import { planRoutes } from './routes/plans.routes';
import { problemRoutes } from './routes/problems.routes';
import { projectRoutes } from './routes/projects.routes';
import { pushRoutes } from './routes/push.routes';
import { regionRoutes } from './routes/regions.routes';
import { reportRoutes } from './routes/reports.routes';
import { reviewRoutes } from './routes/reviews.routes';
import { securityRoutes } from './routes/security.routes';
import { taskRoutes } from './routes/tasks.routes';
import type { StationContext } from './station-context';
import { KeyPair } from './support/key-pair';
import { makeStartupFile } from './support/start-up-file';

interface StationOptions {
  /** 0 or absent: any free one. */
  port?: number;
  /** The folder of the built application; without one only the server's operations are answered. */
  app?: string;
  /** The key pair to use; without one all stations of a process share one that is made for them. */
  keys?: KeyPair;
  /** The start-up file to hand out; without one it is made from the sample. */
  startup?: StartupFile;
  /** Told of each request that no operation answers. */
  onUnknown?: (request: string) => void;
}

export interface RecordedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
  body: unknown;
}

export interface Station {
  address: string;
  /** All requests to the server's operations, in the order in which they came. */
  requests: RecordedRequest[];
  /** What the station keeps at this moment; tests may read and change it. */
  data: StationData;
  close(): Promise<void>;
}

declare module 'fastify' {
  interface FastifyContextConfig {
    /** Answered without a token. */
    open?: boolean;
  }
}

const COMMON_ROUTES = [securityRoutes, fileRoutes, drawingRoutes, pushRoutes];

/** The same station answers under every key of its enterprise. */
const ENTERPRISE_ROUTES = [
  enterpriseRoutes,
  projectRoutes,
  regionRoutes,
  planRoutes,
  documentRoutes,
  problemRoutes,
  reviewRoutes,
  hazardRoutes,
  inspectionRoutes,
  reportRoutes,
  taskRoutes,
  libraryRoutes,
  batchRoutes,
];

const HOST = '127.0.0.1';
const LARGEST_BODY = 256 * 1024 * 1024;

/** Starts a fresh, independent station on the loopback address. */
export async function startStation(options: StationOptions = {}): Promise<Station> {
  const keys = options.keys ?? KeyPair.shared();
  const data = makeStationData();
  const requests: RecordedRequest[] = [];
  const context: StationContext = { data, keys, currentUser: (request) => userOf(request)! };

  const server = fastify({ bodyLimit: LARGEST_BODY, forceCloseConnections: true });
  acceptEmptyJson(server);
  await server.register(formbody);
  await server.register(multipart, { attachFieldsToBody: 'keyValues', limits: { fileSize: LARGEST_BODY } });

  server.addHook('preHandler', async (request, reply) => {
    if (!request.url.startsWith('/api/')) return;
    requests.push(record(request));
    if (!request.is404 && !request.routeOptions.config.open && !userOf(request)) await reply.code(401).send({ message: '登录已失效' });
  });
  server.setErrorHandler<FastifyError>((error, request, reply) => {
    const status = error.statusCode ?? 500;
    if (status >= 500) console.error(`${request.method} ${request.url}`, error);
    return reply.code(status).send({ message: error.message });
  });
  server.setNotFoundHandler((request, reply) => {
    options.onUnknown?.(`${request.method} ${request.url}`);
    return reply.code(404).send({ message: '没有此操作' });
  });

  await server.register(async (api) => COMMON_ROUTES.forEach((addTo) => addTo(api, context)), { prefix: '/api/v2' });
  await server.register(async (api) => ENTERPRISE_ROUTES.forEach((addTo) => addTo(api, context)), {
    prefix: '/api/v2/enterprise/:enterprise',
  });
  streetMapRoutes(server);

  server.get('/startup.json', () => options.startup ?? makeStartupFile(keys.publicKey));
  if (options.app) await server.register(files, { root: resolve(options.app) });

  const address = await server.listen({ host: HOST, port: options.port ?? 0 });
  return { address, requests, data, close: () => server.close() };

  /** Uploads carry the bare token, everything else "Bearer " before it. */
  function userOf(request: FastifyRequest): User | undefined {
    const id = keys.readToken((request.headers.authorization ?? '').replace(/^Bearer /, ''));
    return id === null ? undefined : data.users.get(id);
  }
}

/** Requests without a body come with the type of JSON all the same. */
function acceptEmptyJson(server: FastifyInstance): void {
  const parse = server.getDefaultJsonParser('error', 'error');
  server.addContentTypeParser('application/json', { parseAs: 'string' }, (request, body, done) => {
    if (body) parse(request, body as string, done);
    else done(null, null);
  });
}

function record(request: FastifyRequest): RecordedRequest {
  const { method, url, query, headers, body } = request;
  return { method, path: decodeURIComponent(url.split('?')[0]), query: query as Record<string, string>, headers, body };
}
