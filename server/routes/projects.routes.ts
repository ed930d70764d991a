/*
 * Gives out projects with the companies, members and check items that belong to them, and accepts
 * changes to known projects. Projects and engineerings are rows of one table, linked through
 * parentId. The lists of companies, members and check items are picked by engineering id and are
 * simply empty for an unknown id, whereas a project asked for by id and not found gets the missing
 * answer.
 */
import type { FastifyInstance } from 'fastify';
import type { ProjectInfoRecord, ProjectRecord } from '@api/records/project.record';
import type { StationContext } from '../station-context';
import { type ById, missing } from '../support/by-id';
import { filters } from '../support/query';

/** Projects, their engineerings, and who takes part in them. */
export function projectRoutes(server: FastifyInstance, { data }: StationContext): void {
  const { projects } = data;

  // Every row goes out, also those that no list shows: the device sorts them out.
  server.get('/projects', () => projects.rows);
  server.get<ById>('/projects/:id', ({ params }, reply) => projects.get(params.id) ?? missing(reply));
  server.patch<ById>('/projects/:id', ({ params, body }, reply) => change(params.id, body) ?? missing(reply));
  // POST does the same as PATCH: it changes a known project and never creates one.
  server.post<ById>('/projects/:id', ({ params, body }, reply) => change(params.id, body) ?? missing(reply));
  server.get<ById>('/projects/:id/ProjectCompany', ({ params }) => data.units.filter((unit) => unit.engineeringId === params.id));
  server.get<ById>('/engineering/:id/members', ({ params }) => data.members.filter((member) => member.engineeringId === params.id));

  /** One row for each time that an item was looked at in a finished check. */
  server.get<ById>('/engineering/:id/checkItem', ({ params }) =>
    data.routines
      .filter((routine) => routine.engineeringId === params.id && !!routine.isFinish)
      .flatMap((routine) => (routine.checkItemInputs ?? []).map(({ checkItemId }) => ({ checkItemId }))),
  );

  server.get('/Business/Project/ProjectStatus', () => data.projectStatus.rows);

  server.get('/Business/Project/ProjectInfo', (request, reply) => {
    const project = projects.get(filters(request)['regionId']);
    if (!project) return missing(reply);
    const { code = '', address = '' } = project.extend ?? {};
    // Only direct children are listed, reduced to id and name; grandchildren have to be asked for
    // with the child's own id.
    const children = projects.filter((row) => row.parentId === project.id).map(({ id, name }) => ({ id, name }));
    return { name: project.name, code, address, children } satisfies ProjectInfoRecord;
  });

  function change(id: string, sent: unknown): ProjectRecord | undefined {
    // An unknown id stops at the first operand and gives undefined, which the routes turn into the
    // missing answer. The id is set last so that a body cannot redirect the change to another row.
    return projects.get(id) && projects.save({ ...(sent as Partial<ProjectRecord>), id });
  }
}
