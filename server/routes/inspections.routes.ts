/*
 * Serves inspection plans from the shared store: it lists and filters them, saves and deletes
 * them, and gives out a scoring sheet as a PDF. The PDF is rendered on first request and kept in
 * the file store under a group name made from the plan's id. Saving a plan removes that group, so
 * the next request renders the new content.
 */
import type { FastifyInstance } from 'fastify';
import { InspectionItemResult, type InspectionPlanRecord, type PlanContentRecord } from '@api/records/inspection.record';
import { PlanStatus } from '@api/records/plan.record';
import type { StationContext } from '../station-context';
import { type ById, deleteFrom, missing } from '../support/by-id';
import { filters, page } from '../support/query';
import { renderedFile } from './rendered-file';

/** Inspection plans, which are scored against a check table. */
export function inspectionRoutes(server: FastifyInstance, { data: { inspections, files } }: StationContext): void {
  server.get('/DailySupervise', (request) => {
    const query = filters(request);
    // An absent or empty filter lets the plan through. Query values are text, so numbers are
    // compared as strings. A plan without users yields an empty list and therefore fails any
    // UserId or TeamId filter.
    const fits = (filter: string, values: unknown[] = []) => !query[filter] || values.map(String).includes(query[filter]);
    const wanted = inspections.filter(
      ({ status, type, planUsersDtos }) =>
        fits('Status', [status]) &&
        fits('Type', [type]) &&
        fits(
          'UserId',
          planUsersDtos?.map(({ userId }) => userId),
        ) &&
        fits(
          'TeamId',
          planUsersDtos?.map(({ teamId }) => teamId),
        ),
    );
    // Of the plans of one day, the one that came last stands first.
    const latestFirst = wanted.reverse().sort((a, b) => (b.time ?? '').localeCompare(a.time ?? ''));
    // Reversing comes before sorting because the sort is stable: with times 05-01 (A), 05-02 (B),
    // 05-02 (C) the result is C, B, A. Paging has to come last, or it would cut the list before it
    // is in order.
    return page(latestFirst, query);
  });

  server.get<ById>('/DailySupervise/Plan/:id', ({ params }, reply) => inspections.get(params.id) ?? missing(reply));

  server.post<{ Body: InspectionPlanRecord | null }>('/DailySupervise/Plan', (request, reply) => {
    const { body } = request;
    if (!body?.id) return reply.code(400).send({ message: '缺少计划' });
    // The status comes from the query and the store, not from the body: isFinish=true finishes the
    // plan, otherwise a known plan keeps its status and a new one starts as open.
    const status = filters(request)['isFinish'] === 'true' ? PlanStatus.Finished : (inspections.get(body.id)?.status ?? PlanStatus.Open);
    // Without this the file route would go on giving out the PDF of the earlier content.
    files.remove(printed(body.id));
    return inspections.save({ ...body, status });
  });

  server.post<ById>('/DailySupervise/:id/delete', deleteFrom(inspections));

  server.get<ById>('/DailySupervise/plan/:id/fileType/:type/EngineeringCheckTaskFile', ({ params }, reply) => {
    const plan = inspections.get(params.id);
    if (!plan) return missing(reply);
    return renderedFile(files, printed(plan.id), plan.planOtherInfo ?? '检查评分表', [
      `工程名称：${plan.name ?? ''}`,
      `检查时间：${plan.checkDate ?? ''}`,
      ...(plan.planContentDtos ?? []).map(resultLine),
      `处理措施、整改要求：${plan.planServiceAddressText ?? ''}`,
    ]);
  });
}

function resultLine({ rangeName, contentName, isCheck, realScore, videoProblem }: PlanContentRecord): string {
  // Any score other than Met, also an absent one, reads as not met, but the result is printed only
  // for items with isCheck set; the others read 不适用.
  const result = realScore === InspectionItemResult.Met ? '符合' : '不符合';
  return `${rangeName} ${contentName}：${isCheck ? result : '不适用'} ${videoProblem ?? ''}`;
}

/** The file group of a plan's PDF. */
function printed(planId: string): string {
  return `inspection_${planId}_pdf`;
}
