/*
 * Keeps enforcement documents, lists them by plan or engineering, and renders them as files. A
 * document that is sent again replaces the kept one, except for what the station settled on first
 * receipt. The rendered file is stored under a name made from the document's id and type, so
 * saving and rendering must build that name in the same way.
 */
import type { FastifyInstance } from 'fastify';
import { type DocumentDownloadLogRecord, ENFORCEMENT_DOCUMENT_LABELS } from '@api/records/document.record';
import { type KeptDocument, documentCode } from '../data/plans';
import type { StationContext } from '../station-context';
import { type ById, missing } from '../support/by-id';
import { between, day, instant } from '../support/dates';
import { filters } from '../support/query';
import { renderedFile } from './rendered-file';

/** Enforcement documents. */
export function documentRoutes(server: FastifyInstance, { data, currentUser }: StationContext): void {
  const { documents } = data;
  /** The newest first. */
  const ofEngineering = (id: string | undefined) =>
    documents.filter((document) => document.engineeringId === id).sort((one, other) => other.creationTime.localeCompare(one.creationTime));

  // Without a bid the answer holds the documents of every plan.
  server.get('/Business/Plan/Document', (request) => {
    const { bid } = filters(request);
    return documents.filter((document) => !bid || document.bid === bid);
  });

  server.post<{ Body: KeptDocument[] }>('/Business/Plan/Document', (request) => {
    const isFinish = filters(request)['isFinish'] === 'true';
    for (const sent of request.body) {
      const known = documents.get(sent.id);
      // A file rendered from the earlier content would no longer match, so it is removed under the
      // name that rendering uses.
      data.files.remove(printed(sent));
      // The sent fields are spread first so that the kept ones win. Once finished, a document
      // stays finished, even if it is sent again without the flag. Code, releaser and creation
      // time survive from the first receipt; a new document takes the next number, so with five
      // kept it gets 6.
      documents.replace({
        ...sent,
        isFinish: isFinish || !!known?.isFinish,
        code: known?.code ?? documentCode(sent.type, documents.rows.length + 1),
        releaseName: known?.releaseName ?? currentUser(request).name,
        creationTime: known?.creationTime ?? instant(),
      });
    }
    return true;
  });

  server.get('/Business/Plan/Document/GetEngineeringAllDoc', (request) => ofEngineering(filters(request)['engineeringId']));
  server.get('/Business/Project/ProjectDocuments', (request) => ofEngineering(filters(request)['regionId']));

  // Answers with problem ids alone, for documents released since day(30) unless the request names
  // another number of days. A problem named by two documents appears twice.
  server.get('/Business/Plan/Document/GetEngDocumentLibrary', (request) => {
    const { engId, days = '30' } = filters(request);
    return ofEngineering(engId)
      .filter((document) => !!document.problemId && between(document.releaseTime, day(Number(days)), undefined))
      .map(({ problemId }) => ({ problemId }));
  });

  server.get<ById>('/Business/Plan/Document/:id/fileType/:type', ({ params }, reply) => {
    const document = documents.get(params.id);
    if (!document) return missing(reply);
    // The title follows the type of the kept document, not the one in the address.
    return renderedFile(data.files, printed(document), ENFORCEMENT_DOCUMENT_LABELS[document.type]!, [
      `编号：${document.code}`,
      `责任主体：${document.accountabilityUnitName ?? ''}`,
      `存在问题：${found(document)}`,
      `签发日期：${document.releaseTime ?? ''}`,
    ]);
  });

  server.post<ById & { Body: DocumentDownloadLogRecord }>(
    '/Business/Plan/Document/:id/AddDocumentDownloadLog',
    ({ params, body }, reply) => {
      // A download is logged only for a document that is known.
      if (!documents.get(params.id)) return missing(reply);
      data.downloadLog.push(body);
      return true;
    },
  );
}

/** The names of the problems. What was written besides follows them after a "+". */
function found({ problemDescription }: KeptDocument): string {
  // "A+B" gives "A", a text without a plus sign comes back whole, and a missing description gives
  // an empty text.
  return problemDescription?.split('+')[0] ?? '';
}

/** The file group of a document's PDF. */
function printed({ id, type }: KeptDocument): string {
  // Id "order" with type 1 gives "document1_order_pdf".
  return `document${type}_${id}_pdf`;
}
