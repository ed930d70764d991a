/*
 * Builds the supervision plans with their routines, problems and enforcement documents, dated by
 * days before or after today. makePlans fills four arrays through nested helpers and wraps them in
 * collections at the end. A plan starts with add, which also creates its routine; check fills that
 * routine in, and finish calls check and closes both. problemFound and issue attach problems and
 * documents by the plan's id, which serves as `bid`. Ids are composed from type and name, so
 * makeReviews can compose them anew to find the same records.
 */
import { type EnforcementDocumentRecord, type EnforcementDocumentType, deductionsOf } from '@api/records/document.record';
import { PlanStatus, PlanType, type PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { ProjectRecord } from '@api/records/project.record';
import { type CheckItemInputRecord, type ParticipantFields, RESULT_REPLIES, type ServerRoutineRecord } from '@api/records/routine.record';
import { Collection } from '../support/collection';
import { day, moment } from '../support/dates';
import type { makeLibraries } from './libraries';
import { BRIDGE, GARDEN_FIRST_PHASE, type Sites, listedEngineerings } from './sites';

type Libraries = ReturnType<typeof makeLibraries>;

/** The routine as it is kept: its problems stand in a collection of their own. */
export type KeptRoutine = Omit<ServerRoutineRecord, 'problemRecoreds'> & { id: string };
export type KeptDocument = EnforcementDocumentRecord & { creationTime: string; isFinish?: boolean };

/**
 * Counts the daily plan named `done` as well: the loop in makePlans runs from 1 to 100 and adds
 * f001 to f100.
 */
const FINISHED_DAILY_CHECKS = 101;

const INSPECTORS: ParticipantFields = {
  checkPersonId: '1001,1002',
  checkPersonName: '李工,王工',
  supervisionGroupId: 'T0001',
  supervisionGroupName: '监督一组',
};

const SECOND_TEAM: ParticipantFields = {
  checkPersonId: '1003',
  checkPersonName: '赵工',
  supervisionGroupId: 'T0002',
  supervisionGroupName: '监督二组',
};

/** The plans that are there for each type. None of their ids begins with another one. */
export function planId(type: PlanType, name: 'new' | 'filled' | 'copy' | 'done' | 'today' | 'bridge' | `f${string}`): string {
  return `plan-${String(type).padStart(2, '0')}-${name}`;
}

export function makePlans(sites: Sites, libraries: Libraries) {
  const plans: PlanRecord[] = [];
  const routines: KeptRoutine[] = [];
  const problems: ProblemRecord[] = [];
  const documents: KeptDocument[] = [];
  const [first, second, third, ...rest] = listedEngineerings(sites);

  const others = [second, third, ...rest];

  for (const [index, type] of [PlanType.Daily, PlanType.First, PlanType.Unannounced, PlanType.Special].entries()) {
    add(planId(type, 'new'), type, index ? others[index % others.length] : first, -index);
    const filled = add(planId(type, 'filled'), type, first, 2 + index);
    check(filled, 0);
    const copy = add(planId(type, 'copy'), type, second, 1 + index);
    copy.relationPlanId = planId(type, 'done');
    check(copy, 1);
    finish(add(planId(type, 'done'), type, first, 20), 20);
  }
  problemFound(planId(PlanType.Daily, 'filled'), first, 0);
  for (const type of [1, 2, 4, 8] as const) issue(planId(PlanType.Daily, 'filled'), first, type, 0);

  for (let index = 1; index < FINISHED_DAILY_CHECKS; index++) {
    // The checks lie three days apart, from 23 days ago for f001 to 320 for f100. As that is 20
    // days or more, their problems get status 4.
    const daysAgo = 20 + index * 3;
    const engineering = index % 5 === 0 ? first : others[index % others.length];
    // Three digits keep one id from being the beginning of another: f1 would begin f10, but f001
    // does not begin f010.
    const plan = add(
      planId(PlanType.Daily, `f${String(index).padStart(3, '0')}`),
      PlanType.Daily,
      engineering,
      daysAgo,
      index % 3 === 2 ? SECOND_TEAM : INSPECTORS,
    );
    finish(plan, daysAgo);
    // makeReviews takes a problem on the engineering of the finished review and reads its id; f084
    // supplies it. `others` holds 21 engineerings, and 84 is divisible by 4 and 21 but not by 5,
    // so this check alone puts a problem on others[0], which is `second`. Another number of
    // engineerings or other divisors can leave that review without one.
    if (index % 4 === 0) problemFound(plan.id, engineering, daysAgo);
    if (index % 10 === 0) issue(plan.id, engineering, 1, daysAgo);
  }

  // makeReviews refers to the default problem, the one ending in -people and the documents of
  // types 1 and 4 by these ids. The second and third problem need ids of their own because the
  // default is built from the plan alone.
  const done = planId(PlanType.Daily, 'done');
  problemFound(done, first, 20);
  problemFound(done, first, 20, '行为监督', `problem-${done}-people`);
  problemFound(done, first, 20, '其它监督', `problem-${done}-dust`);
  for (const type of [1, 4] as const) issue(done, first, type, 20);

  const garden = sites.projects.get(GARDEN_FIRST_PHASE)!;
  const today = add(planId(PlanType.Unannounced, 'today'), PlanType.Unannounced, garden, 0);
  finish(today, 0);
  problemFound(today.id, garden, 0);
  issue(today.id, garden, 1, 0);

  add(planId(PlanType.Daily, 'bridge'), PlanType.Daily, sites.projects.get(BRIDGE)!, 0);

  add(planId(PlanType.Review, 'new'), PlanType.Review, first, -1);
  finish(add(planId(PlanType.Review, 'done'), PlanType.Review, second, 12), 12);
  add(planId(PlanType.StateSetting, 'new'), PlanType.StateSetting, third, -1);

  // The day has to agree with the loop above: 20 + 43 * 3 = 149. 43 is divisible by neither 4 nor
  // 10, so this check has no other problem or document.
  findAgainstPerson(planId(PlanType.Daily, 'f043'), 149);

  return {
    plans: new Collection(plans),
    routines: new Collection(routines),
    problems: new Collection(problems),
    documents: new Collection(documents),
  };

  /** A plan as it stands after its creation: only the inspectors are known. */
  function add(id: string, planType: PlanType, engineering: ProjectRecord, daysAgo: number, people = INSPECTORS): PlanRecord {
    const plan: PlanRecord = {
      id,
      planType,
      planName: engineering.name,
      planTime: day(daysAgo),
      projectId: engineering.parentId!,
      engineeringId: engineering.id,
      status: PlanStatus.Open,
      relationPlanId: null,
    };
    plans.push(plan);
    // Plan and routine share one id, by which check finds the routine. A plan for today or later
    // counts as created yesterday, because daysAgo is raised to at least 1.
    routines.push({ id, planId: id, creationTime: moment(Math.max(daysAgo, 1)), ...people });
    return plan;
  }

  /** Fills in the record of a plan's check. */
  function check(plan: PlanRecord, daysAgo: number): KeptRoutine {
    // add must have run for this plan. Object.assign changes the stored routine and returns that
    // same object, so what finish sets afterwards stays in the array.
    const routine = routines.find((one) => one.id === plan.id)!;
    return Object.assign(routine, {
      projectId: plan.projectId,
      engineeringId: plan.engineeringId,
      graphicProgress: '1024',
      supervisorTypes: plan.planType === PlanType.Special ? [{ type: '1', supervisionId: plan.id }] : [],
      checkItemInputs: plan.planType === PlanType.Special ? [] : checkItems(plan.id, daysAgo),
      personnalRandomChecks: [{ type: '4', person1: '3', person2: '0', supervisionId: plan.id }],
      checkTime: moment(daysAgo, '10:20:00'),
      resultReplyMode: RESULT_REPLIES[2],
      remark: '现场总体受控',
      requirement: '加强临边洞口防护，及时清理作业面。',
      isOpinion: 1,
      isFinish: false,
    } satisfies Partial<KeptRoutine>);
  }

  // Calls check itself, so an open plan can be finished directly. Calling check again afterwards
  // would set isFinish back to false and replace the arrays extended here.
  function finish(plan: PlanRecord, daysAgo: number): void {
    plan.status = PlanStatus.Finished;
    const supervisionId = plan.id;
    const routine = check(plan, daysAgo);
    routine.isFinish = true;
    routine.requirement = '一、加强临边洞口防护，及时清理作业面。\n二、对进场人员重新进行安全技术交底。';
    routine.personnalRandomChecks!.push({ type: '256', person1: '12', person2: '1', supervisionId });
    if (plan.planType !== PlanType.Special) return;
    const own = { type: 0, extendContent: '高温天气作业防护', extendValue: 'KS专检第7号', supervisionId };
    routine.supervisorTypes!.push({ type: '16', supervisionId }, own);
    Object.assign(routine, { thisCorrection: 1, materialSource: 1, checkItemStandard: 2 } satisfies Partial<KeptRoutine>);
  }

  /** One item of each kind, not the same ones every day. */
  function checkItems(supervisionId: string, daysAgo: number): CheckItemInputRecord[] {
    return ['行为监督', '实体监督'].map((tags, index) => {
      const items = libraries.categories.filter((category) => category.tags === tags).flatMap((category) => category.children!);
      // Takes the same position in both lists: 23 days ago gives 23 % 7 = 2, the third item. Each
      // tag needs at least seven items and daysAgo must not be negative, or item is undefined and
      // reading its id throws.
      const item = items[daysAgo % 7];
      return { extend: null, supervisionId, type: index === 0 ? 1 : 2, checkItemId: item.id, checkItemName: item.name };
    });
  }

  // Uses the first library whose first target bears the tag, so problems with equal tags have
  // equal texts. The plan must have been added, since its type is looked up. The status follows
  // from age: 20 days or more gives 4, anything younger 1.
  function problemFound(bid: string, engineering: ProjectRecord, daysAgo: number, tags = '实体监督', id = `problem-${bid}`): void {
    const library = libraries.libraries.find((one) => one.targets?.[0]?.tags === tags)!;
    const area = libraries.categories.flatMap(({ children }) => children ?? []).find((one) => one.id === library.categoryId)!;
    const { id: problemId, name } = library.targets![0];
    const description = name.replace(/^\d+、/, '');
    problems.push({
      id,
      bid,
      problemLocation: '三层东侧',
      responsibilityUnit: '1',
      rectificationTimeLimit: 7,
      description: '现场要求立即整改',
      groupId: `normal-problem${bid}${id}`,
      problemDescription: `${tags}>${area.name}>${library.name}>${description}`,
      ProblemSources: 1,
      tags,
      problems: [{ bid: id, problemId, problemDescription: description, problemType: tags }],
      status: daysAgo >= 20 ? 4 : 1,
      engineeringId: engineering.id,
      sourceType: 1,
      creationTime: moment(daysAgo, '10:30:00'),
      planType: plans.find((plan) => plan.id === bid)!.planType,
    });
  }

  /** A finding against a project manager, as the office writes it: its dates carry a time. */
  function findAgainstPerson(bid: string, daysAgo: number): void {
    const { engineeringId } = plans.find(({ id }) => id === bid)!;
    // The builder's first member is its project leader, because unitsAndMembers walks UNITS in
    // order.
    const manager = sites.members.find((one) => one.engineeringId === engineeringId && one.enterpriseType === 2)!;
    issue(bid, sites.projects.get(engineeringId)!, 4, daysAgo);
    // issue has just pushed its document to the end of the array, so this overwrites that one,
    // including the unit's creditCode.
    Object.assign(documents.at(-1)!, {
      unitType: 2,
      unitTypeId: 'Z0201',
      unitTypeName: '项目经理',
      recordObject: '项目经理',
      recordObjectType: 2,
      accountabilityUnitId: manager.id,
      accountabilityUnitName: manager.name,
      orgCode: manager.enterpriseName,
      creditCode: undefined,
      personIdentityCard: manager.identityCard,
      personCertificateName: manager.certName,
      personCertificateCode: manager.certCode,
      signInTime: moment(daysAgo, '10:45:00'),
      releaseTime: moment(daysAgo, '10:40:00'),
    } satisfies Partial<KeptDocument>);
  }

  // Writes a document against the builder of the engineering and throws if sites.units has none
  // for it. The id consists of plan and type, so a second document of the same type on one plan
  // would repeat it. Type 8 refers to no problem or library: its problem list and clause are empty
  // and nothing is deducted.
  function issue(bid: string, engineering: ProjectRecord, type: EnforcementDocumentType, daysAgo: number): void {
    const id = `document-${bid}-${type}`;
    const { libraryId, target } = libraries.targetShips[type === 2 ? 2 : 0];
    const unit = sites.units.find((one) => one.engineeringId === engineering.id && one.orgType === 2)!;
    documents.push({
      id,
      bid,
      type,
      engineeringId: engineering.id,
      unitType: 1,
      unitTypeId: 'Z0101',
      unitTypeName: '施工单位',
      accountabilityUnitId: unit.orgId,
      accountabilityUnitName: unit.orgName,
      problemDescription: type === 8 ? '详见监督意见书' : `${target!.name}+`,
      problemId: type === 8 ? undefined : target!.id,
      problems: type === 8 ? [] : [{ bid: id, problemId: target!.id }],
      signUp: unit.projectLeaderName,
      contactNumber: unit.projectLeaderNumber,
      signInTime: day(daysAgo),
      releaseTime: day(daysAgo),
      lawEnforcementPerson: 'm1,m2',
      lawEnforcementPersonname: INSPECTORS.checkPersonName,
      supervisionGroupId: INSPECTORS.supervisionGroupId,
      supervisionGroupName: INSPECTORS.supervisionGroupName,
      warning: type === 8 ? 1 : 4,
      warningTime: '6个月',
      deductScore: type === 8 ? null : 3,
      ...(type === 8 ? {} : deductionsOf(target!)),
      grade: 2,
      rectificationTerm: 7,
      breachClauseId: type === 8 ? '' : libraryId,
      breachClauseDescription: type === 8 ? '' : libraries.libraries.find((one) => one.id === libraryId)!.name,
      stoppageScope: type === 2 ? '三层东侧作业面' : undefined,
      creditCode: unit.creditCode,
      supervisorTypes: [{ type: '1', extendValue: '日常检查', supervisionId: id }],
      recordObject: '施工单位',
      recordObjectType: 1,
      reformContent: '立即整改并书面回复',
      pushType: 1,
      code: documentCode(type, documents.length + 1),
      releaseName: '李工',
      creationTime: moment(daysAgo, '11:00:00'),
    });
  }
}

const DOCUMENT_WORDS = { 1: '责改', 2: '责停', 4: '不良', 8: '预警' } as const;

/** The number that a document bears. */
export function documentCode(type: EnforcementDocumentType, serial: number): string {
  // makePlans counts the serial across all types from 1, so the document it issues last bears
  // 0018. The year is that of today, not of the document's dates.
  return `KS安监${DOCUMENT_WORDS[type]}〔${day().slice(0, 4)}〕${String(serial).padStart(4, '0')}号`;
}
