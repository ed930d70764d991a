/*
 * Handles three kinds of tasks: disclosures, engineering states and evaluations. New ones get
 * their id, creation time and engineering name here, while a later change is saved under the id
 * already given. Disclosures can also be fetched as a PDF, which is kept until the disclosure is
 * next saved. Their saves therefore go through a shared function that drops the PDF and renames
 * the team fields.
 */
import { randomUUID } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import type { SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import type { EngStateRecord } from '@api/records/eng-state.record';
import type { StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import type { StationContext } from '../station-context';
import { type ById, deleteFrom, missing } from '../support/by-id';
import { between, instant } from '../support/dates';
import { filters, page } from '../support/query';
import { renderedFile } from './rendered-file';

/** Disclosures, state settings and evaluations: tasks whose ids the server gives. */
export function taskRoutes(server: FastifyInstance, { data, currentUser }: StationContext): void {
  const { disclosures, engStates, evaluations, projects } = data;

  /** What the server knows of a new task without being told. */
  const created = (engineeringId: string) => ({
    id: randomUUID(),
    engineeringName: projects.get(engineeringId)?.name ?? '',
    creationTime: instant(),
  });

  server.get('/routineSupervision/supervisionDisclosure', (request) => {
    const query = filters(request);
    // Each filter applies only if it is given, and the date range is tested on the supervision
    // date, not on the time of creation.
    const wanted = disclosures.filter(
      (row) =>
        (!query['Id'] || row.id === query['Id']) &&
        (!query['Status'] || row.status === Number(query['Status'])) &&
        between(row.supervisionDate, query['StTime'], query['EdTime']),
    );
    return page(wanted, query);
  });

  server.post<{ Body: SupervisionDisclosureRecord }>('/routineSupervision/supervisionDisclosure', ({ body }) => {
    // A body with an id is a change to an existing disclosure; one with an empty or absent id is a
    // new one.
    if (body.id) return saveDisclosure(body);
    const { progressType } = projects.get(body.engineeringId)?.extend ?? {};
    // The order matters: the generated values follow the body, so an empty id sent by the device
    // is replaced by the new one. Supervisor and contents start out blank whatever was sent.
    return disclosures.save({
      ...body,
      ...created(body.engineeringId),
      projectProgressType: progressType,
      supervisorName: null,
      disclosureContents: [],
    });
  });

  // The id in the path wins over one in the body, and an unknown id is answered as missing before
  // anything is saved.
  server.patch<ById & { Body: SupervisionDisclosureRecord }>('/routineSupervision/supervisionDisclosure/:id', ({ params, body }, reply) =>
    disclosures.get(params.id) ? saveDisclosure({ ...body, id: params.id }) : missing(reply),
  );

  server.post<ById>('/routineSupervision/supervisionDisclosure/:id', deleteFrom(disclosures));

  server.get<ById>('/routineSupervision/supervisionDisclosure/:id/fileType/:type', ({ params }, reply) => {
    const row = disclosures.get(params.id);
    if (!row) return missing(reply);
    // The first request fixes the content of the PDF; later ones get the same file until a save
    // removes the group.
    return renderedFile(data.files, printed(row.id), '监督交底', [
      `工程名称：${row.engineeringName}`,
      `交底日期：${row.supervisionDate ?? ''}`,
      `检查人员：${row.supervisorName ?? ''}`,
      ...(row.disclosureContents ?? []).map(({ content }) => `交底内容：${content}`),
    ]);
  });

  server.get('/routineSupervision/engState', (request) => {
    const query = filters(request);
    // Here the date range applies to the setting date. Project and engineering are separate
    // filters, and a row must satisfy both if both are given.
    const wanted = engStates.filter(
      (row) =>
        (!query['projectId'] || row.projectId === query['projectId']) &&
        (!query['EngineeringId'] || row.engineeringId === query['EngineeringId']) &&
        (!query['Status'] || row.status === Number(query['Status'])) &&
        between(row.settingDate, query['StTime'], query['EdTime']),
    );
    return page(wanted, query);
  });

  server.get<ById>('/routineSupervision/engState/:id', ({ params }, reply) => engStates.get(params.id) ?? missing(reply));

  server.post<{ Body: EngStateRecord }>('/routineSupervision/engState', (request) => {
    const { body } = request;
    // A state that already has an id is saved as sent; the generated fields are for new ones, or
    // its creation time would change with every save.
    if (body.id) return engStates.save(body);
    // The supervisory name is taken from the project at creation, as a copy: later changes to the
    // project do not reach this row by themselves. It is empty if the project or its group is
    // unknown.
    const supervisoryName = projects.get(body.engineeringId)?.extend?.supervisionGroupName ?? '';
    return engStates.save({ ...body, ...created(body.engineeringId), creationName: currentUser(request).name, supervisoryName });
  });

  server.post<{ Body: EngStateRecord }>('/routineSupervision/engState/put', (request, reply) => {
    // The id comes from the query string rather than the path or the body. An empty one is
    // answered as missing, like an unknown one.
    const { id } = filters(request);
    return id && engStates.get(id) ? engStates.save({ ...request.body, id }) : missing(reply);
  });

  server.post<ById>('/routineSupervision/engState/:id', deleteFrom(engStates));

  server.get('/routineSupervision/StandardizationEvaluation', () => evaluations.rows);

  server.post<{ Body: StandardizationEvaluationRecord & { engineeringId: string } }>(
    '/routineSupervision/StandardizationEvaluation',
    ({ body }) => evaluations.save({ ...body, ...created(body.engineeringId) }),
  );

  server.patch<ById & { Body: StandardizationEvaluationRecord }>(
    '/routineSupervision/StandardizationEvaluation/:id',
    ({ params, body }, reply) => (evaluations.get(params.id) ? evaluations.save({ ...body, id: params.id }) : missing(reply)),
  );

  server.post<ById>('/routineSupervision/StandardizationEvaluation/:id', deleteFrom(evaluations));

  // The units archived with a plan: there are none, so that the pages ask for those of the engineering.
  server.get('/routineSupervision/WorkPlan/SupervisionShip', () => []);

  /** The inspectors' teams are sent under one name and given back under another. */
  function saveDisclosure({ supervisionGroupId, supervisionGroupName, ...row }: SupervisionDisclosureRecord): SupervisionDisclosureRecord {
    // The renamed fields are added only if a team was sent, so a save without one does not carry
    // undefined team values. Sending supervisionGroupId "g1" saves supervisorGroupId "g1", and the
    // sent names themselves are not kept. A null is not undefined and is passed on.
    const teams =
      supervisionGroupId === undefined ? {} : { supervisorGroupId: supervisionGroupId, supervisorGroupName: supervisionGroupName };
    // The row must already have its id here, since the group name is built from it; both callers
    // see to that.
    data.files.remove(printed(row.id));
    return disclosures.save({ ...row, ...teams });
  }
}

/** The file group of a disclosure's PDF. */
function printed(disclosureId: string): string {
  // The prefix keeps these files apart from those of inspections and plans, which lie in the same
  // store. Rendering and removal must use the same name.
  return `disclosure_${disclosureId}_pdf`;
}
