import type { FastifyInstance, FastifyReply } from 'fastify';
import type { FileRecord } from '@api/records/file.record';
import { streetTile } from '../data/pictures';
import type { StationContext } from '../station-context';
import { type ById, missing } from '../support/by-id';
import { typeOf } from '../support/file-store';
import { filters } from '../support/query';

/** The record's fields as text, and the file itself as bytes. */
type Upload = Record<string, string> & { file?: Buffer };

/** What an image element asks for carries no token. */
const OPEN = { config: { open: true } };

/** The file store: records, uploads and contents. */
export function fileRoutes(server: FastifyInstance, { data }: StationContext): void {
  const { files } = data;

  server.get('/files', (request) => {
    const { group = '', startWith } = filters(request);
    return files.filter((file) => (startWith === 'true' ? file.group.startsWith(group) : file.group === group));
  });

  server.post<{ Body: Upload }>('/files', ({ body }, reply) => {
    const { file, ...record } = body;
    // Attachments come without an id of their own.
    const id = record['id'] || record['uniqueId'];
    if (!Buffer.isBuffer(file) || !id) return reply.code(400).send({ error: '缺少文件' });
    return files.store({ ...record, id }, file);
  });

  server.get<ById>('/files/:id', ({ params }, reply) => files.get(params.id) ?? missing(reply));

  server.patch<ById>('/files/:id', ({ params, body }, reply) => {
    const file = files.get(params.id);
    return file ? files.save({ ...(body as Partial<FileRecord>), id: file.id }) : missing(reply);
  });

  server.post<ById>('/files/:id', ({ params }, reply) => {
    const file = files.get(params.id);
    return file && files.remove(file.id) ? true : missing(reply);
  });

  // The picture of a drawing is asked for by a name too: "tile.png".
  for (const address of ['content', 'content/:name', 'thumb']) {
    server.get<ById>(`/files/:id/${address}`, OPEN, ({ params }, reply) => sendContent(params.id, reply));
  }

  /** The app may come from another address than its files. */
  async function sendContent(uniqueId: string, reply: FastifyReply): Promise<unknown> {
    const content = await files.read(uniqueId);
    return content ? reply.header('Access-Control-Allow-Origin', '*').type(typeOf(content)).send(content) : missing(reply);
  }
}

/** The tiles of the street map: the same few streets everywhere. */
export function streetMapRoutes(server: FastifyInstance): void {
  let tile: Buffer | undefined;
  server.get('/appmaptile', (_, reply) => reply.type('image/png').send((tile ??= streetTile())));
}
