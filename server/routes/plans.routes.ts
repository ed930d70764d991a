/*
 * Keeps supervision plans and, under the same id, the routine that records each plan's check.
 * Plans are created as open, may be copied to other engineerings, and on finishing pass their
 * findings on to the project. Problems are not read from the stored routine but joined in whenever
 * it is read, so they show their present state. Two PDFs per plan, a letter and a record table,
 * are rendered on demand and dropped when the routine is saved.
 */
import { randomUUID } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import { PlanStatus, PlanType, type PlanRecord } from '@api/records/plan.record';
import type { ServerRoutineRecord, SupervisionRecordRow } from '@api/records/routine.record';
import type { KeptRoutine } from '../data/plans';
import type { StationContext } from '../station-context';
import { type ById, missing } from '../support/by-id';
import { between, instant } from '../support/dates';
import { filters, page } from '../support/query';
import { renderedFile } from './rendered-file';
import { isTied, tieOpenProblems } from './reviews.routes';

/** Supervision plans and the records of their checks. */
export function planRoutes(server: FastifyInstance, { data }: StationContext): void {
  const { plans, routines, projects } = data;

  server.get('/Business/Plan', (request) => {
    const query = filters(request);
    // Filter values are text, so "0" counts as a given filter and selects the plans whose value is
    // 0; only an absent or empty one is ignored.
    const wanted = plans.filter(
      (plan) =>
        (!query['PlanType'] || plan.planType === Number(query['PlanType'])) &&
        (!query['Status'] || plan.status === Number(query['Status'])) &&
        (!query['EngineeringId'] || plan.engineeringId === query['EngineeringId']),
    );
    // The routine is attached before sorting because the comparison reads its check time.
    return page(wanted.map((plan) => ({ ...plan, routine: routineOf(plan.id) })).sort(latestFirst), query);
  });

  server.post<{ Body: PlanRecord }>('/Business/Plan', ({ body }) => {
    // The ties are saved under the id sent in the body and cover the problems open at this moment;
    // problems found later are not added here.
    if (body.planType === PlanType.Review) tieOpenProblems(data, body);
    // The status comes after the body, so a plan sent with another status is still saved as open.
    return plans.save({ ...body, status: PlanStatus.Open });
  });

  server.patch<ById & { Body: Partial<PlanRecord> }>('/Business/Plan/:id', ({ params, body }, reply) => {
    if (!plans.get(params.id)) return missing(reply);
    const plan = plans.save({ ...body, id: params.id });
    // This reads the stored routine, so the routine has to be posted before the plan is finished.
    // Posting it afterwards does not bring its check time to the project.
    if (plan.status === PlanStatus.Finished) noteOnEngineering(plan);
    return plan;
  });

  server.post<ById>('/Business/Plan/:id', ({ params }, reply) => {
    // The routine goes first and regardless of whether the plan is found; only the plan decides
    // between true and the missing answer.
    routines.remove(params.id);
    return plans.remove(params.id) ? true : missing(reply);
  });

  server.post<ById & { Params: { engineerings: string } }>(
    '/Business/Plan/copyPlan/planId/:id/engineeringId/:engineerings',
    ({ params }, reply) => {
      const plan = plans.get(params.id);
      if (!plan) return missing(reply);
      // Ids are separated by commas: "a,b" makes two copies, each with an id of its own.
      for (const engineeringId of params.engineerings.split(',')) copyTo(engineeringId, plan);
      return true;
    },
  );

  // Disclosures and state settings are asked for by the same pages: they have no routine, which is no error.
  server.get<ById>('/Business/Plan/:id/routine', ({ params }) => routineOf(params.id));

  server.post<ById & { Body: Partial<KeptRoutine> | null }>('/Business/Plan/:id/routine', ({ params, body }, reply) => {
    if (!plans.get(params.id)) return missing(reply);
    if (!body) return reply.code(400).send({ message: '缺少监督记录' });
    // Both PDFs are made from the routine, so both have to go before the new one is saved, or the
    // file route would still return the old renderings.
    for (const group of [opinionLetter(params.id), recordTable(params.id)]) data.files.remove(group);
    // The path decides id and planId, whatever the body says, because lookups go by plan id. The
    // creation time is set at the first save and carried over on later ones.
    return routines.save({ ...body, id: params.id, planId: params.id, creationTime: routines.get(params.id)?.creationTime ?? instant() });
  });

  server.get<ById>('/Business/Plan/:id/routine/fileType/:type', (request, reply) => {
    const { id } = request.params;
    const routine = routineOf(id);
    if (!routine) return missing(reply);
    const lines = [
      `工程名称：${plans.get(id)?.planName}`,
      `检查时间：${routine.checkTime?.slice(0, 10) ?? ''}`,
      `检查人员：${routine.checkPersonName}`,
      ...(routine.checkItemInputs ?? []).map((item) => `检查内容：${item.checkItemName ?? item.extend}`),
      ...(routine.problemRecoreds ?? []).map((problem) => `存在问题：${problem.problemDescription}`),
    ];
    // Both documents have the same lines and differ in heading and file group, so one never
    // replaces the other. The type in the path is not read.
    return filters(request)['isOpinion'] === 'true'
      ? renderedFile(data.files, opinionLetter(id), '监督意见书', lines)
      : renderedFile(data.files, recordTable(id), '监督记录表', lines);
  });

  server.get('/Business/Plan/list', (request) => {
    const query = filters(request);
    // The region is matched as a prefix of the engineering's id: region "01" takes in engineering
    // "0102". The finished-plan switch narrows the list only when it is exactly "true".
    const wanted = plans.filter(
      (plan) =>
        (!query['RegionId'] || plan.engineeringId.startsWith(query['RegionId'])) &&
        (!query['Type'] || plan.planType === Number(query['Type'])) &&
        (query['IsFliterFinishPlan'] !== 'true' || plan.status === PlanStatus.Finished) &&
        between(routines.get(plan.id)?.checkTime, query['StTime'], query['EdTime']),
    );
    return page(wanted.map(recordRow), query);
  });

  function routineOf(planId: string): ServerRoutineRecord | null {
    const routine = routines.get(planId);
    // A problem belongs to the plan if it was found in its check or is tied to it as a review. For
    // a review this brings in problems that bear the id of an earlier check.
    const problemRecoreds = data.problems.filter((problem) => problem.bid === planId || isTied(data, problem, planId));
    // The joined list replaces any problems stored with the routine. Without a routine the answer
    // is null, even if problems were found for the plan.
    return routine ? { ...routine, problemRecoreds } : null;
  }

  /** An engineering stands as its last check or review has found it. */
  function noteOnEngineering({ id, engineeringId }: PlanRecord): void {
    const { checkTime, graphicProgress } = routines.get(id) ?? {};
    // Spreading an empty value adds no key, so a routine with a check time but no progress sends
    // only lastCheckTime, and no undefined progressType.
    const extend = { ...(checkTime && { lastCheckTime: checkTime }), ...(graphicProgress && { progressType: graphicProgress }) };
    projects.save({ id: engineeringId, extend });
  }

  function copyTo(engineeringId: string, plan: PlanRecord): void {
    const id = randomUUID();
    // The new keys follow the spread and so win over the source's. The copy takes the name of the
    // target project, or the plan's own name if the project is unknown, and relationPlanId points
    // back to the source. The status is copied as it is.
    plans.save({ ...plan, id, engineeringId, planName: projects.get(engineeringId)?.name ?? plan.planName, relationPlanId: plan.id });
    const routine = routines.get(plan.id);
    // The routine must take the same new id as the copied plan, since it is looked up by plan id.
    if (routine) routines.save({ ...routine, id, planId: id, engineeringId, creationTime: instant() });
  }

  /** A check as a row of the tables of supervision records. */
  function recordRow(plan: PlanRecord): SupervisionRecordRow {
    const routine = routineOf(plan.id);
    const issued = (type: number) => data.documents.filter((document) => document.bid === plan.id && document.type === type).length;
    // The routine is spread first so that the plan's own id and type win. A plan without a routine
    // still gives a row, with zero problems; spreading null adds nothing.
    return {
      ...routine,
      id: plan.id,
      type: plan.planType,
      engineeringId: plan.engineeringId,
      engineeringName: plan.planName,
      problemRecoredsNum: routine?.problemRecoreds?.length ?? 0,
      documentType1: issued(1),
      documentType2: issued(2),
      documentType3: issued(4),
      documentType4: issued(8),
    };
  }
}

function opinionLetter(planId: string): string {
  return `supervisionyjs_${planId}_pdf`;
}

function recordTable(planId: string): string {
  return `supervisionjlb_${planId}_pdf`;
}

function latestFirst(one: PlanRecord, other: PlanRecord): number {
  // The arguments are swapped to sort descending. A plan not yet checked is placed by its planned
  // time, among those placed by the time of their check.
  return (other.routine?.checkTime ?? other.planTime).localeCompare(one.routine?.checkTime ?? one.planTime);
}
