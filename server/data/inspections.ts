/*
 * Makes the scored check table and five inspections that use it, three open and two finished. Each
 * inspection starts as a pending plan put together from a number, an age in days, a description of
 * the engineering and its inspectors; finishing it adds a result for every item of the table. Four
 * descriptions are read from the site data by project name, one is written out here. The library
 * data builds the same table by a separate call, and the ids agree because they depend on position
 * alone.
 */
import {
  CHECK_TABLE,
  INSPECTION_TYPE,
  InspectionItemResult,
  type InspectionPlanRecord,
  type InspectorRecord,
  type PlanContentRecord,
  SupervisionCategory,
} from '@api/records/inspection.record';
import { type LibraryCategoryRecord, LibraryCategoryType, type LibraryRecord } from '@api/records/library.record';
import { PlanStatus } from '@api/records/plan.record';
import { ENGINEERING_TYPE_LABELS, OrgType } from '@api/records/project.record';
import { Collection } from '../support/collection';
import { day } from '../support/dates';
import { USERS, teamName } from './people';
import type { Sites } from './sites';

type Inspection = InspectionPlanRecord & { status: PlanStatus };

/** The sections of the check table, each with its items and their points. */
const SECTIONS: [name: string, items: Record<string, number>][] = [
  ['现场围挡', { 围挡沿工地四周连续设置: 10, 围挡高度符合规定: 8, 围挡坚固整洁: 6 }],
  ['封闭管理', { 进出口设置大门: 8, 门卫值守制度落实: 6, 出入口设置车辆冲洗设施: 6 }],
  ['施工场地', { 主要道路及加工区地面硬化: 10, 排水设施通畅无积水: 8, 裸土覆盖及防尘措施到位: 8 }],
];

export function makeCheckTable(): { table: LibraryCategoryRecord; items: LibraryRecord[] } {
  const type = LibraryCategoryType.CheckTable;
  // A section's id is the table's id, a 0 and the position, which keeps two digits for up to nine
  // sections.
  const sections = SECTIONS.map(([name], index): LibraryCategoryRecord => {
    return { id: `${CHECK_TABLE.id}0${index + 1}`, name, type, parentId: CHECK_TABLE.id, orderNo: index + 1, children: [] };
  });
  // The items form one flat list and point to their section by categoryId, while the sections hang
  // in the table as children. Object.entries keeps the written order of these names, so the
  // numbering is stable. The points go into weights: 10 for the first item, 8 for the second.
  const items = sections.flatMap(({ id }, index) =>
    Object.entries(SECTIONS[index][1]).map(([name, weights], number): LibraryRecord => {
      return { id: `${id}-${number + 1}`, name, type, categoryId: id, weights };
    }),
  );
  return { table: { ...CHECK_TABLE, type, orderNo: 1, children: sections }, items };
}

/**
 * Padded to four digits: 4 becomes inspection-0004.
 */
export const inspectionId = (number: number): string => `inspection-${String(number).padStart(4, '0')}`;

export function makeInspections({ projects, units }: Sites) {
  const firstTeam = inspectors('T0001', 'lg', 'wg');

  // Describes an engineering found by its exact name. An unknown name, or an engineering without a
  // constructor or a supervisor among its units, throws when the missing row is destructured.
  const registered = (name: string): Partial<Inspection> => {
    const { id, extend } = projects.rows.find((row) => row.name === name)!;
    return {
      name,
      projectId: id,
      extendCode: extend?.type,
      machNumber: ENGINEERING_TYPE_LABELS[extend?.type ?? ''],
      isTrdSupervise: SupervisionCategory.District,
      isTrdSuperviseName: '区住建局管项目',
      planSuperviseDto: { imageProgress: extend?.progressType, otherInfo: extend?.area },
      planCompanyDtos: [OrgType.Constructor, OrgType.Supervisor].map((type) => {
        const { orgName, orgId } = units.find((unit) => unit.engineeringId === id && unit.orgType === type)!;
        return { companyName: orgName, companyID: orgId, type };
      }),
    };
  };
  // Has no projectId, since nothing is looked up in the site data, and its companies carry ids
  // that exist only here.
  const typed: Partial<Inspection> = {
    name: '轨道交通三号线临江站',
    extendCode: '16',
    machNumber: ENGINEERING_TYPE_LABELS[16],
    isTrdSupervise: SupervisionCategory.City,
    isTrdSuperviseName: '市管项目',
    planSuperviseDto: { securityOfficeName: '车站主体施工', securityMemberName: '临江街道' },
    planCompanyDtos: [
      { companyName: 'Havrel市政工程有限公司', companyID: 'typed-1', type: OrgType.Constructor },
      { companyName: 'Havrel轨道工程监理有限公司', companyID: 'typed-2', type: OrgType.Supervisor },
    ],
  };
  return {
    inspections: new Collection([
      pending(1, 1, registered('滨江花园一期'), firstTeam),
      pending(2, 2, registered('柳湾大桥主桥'), firstTeam),
      pending(3, 3, registered('临江医院住院楼'), inspectors('T0002', 'zg')),
      finished(pending(4, 12, registered('中心小学教学楼'), firstTeam)),
      finished(pending(5, 20, typed, firstTeam)),
    ]),
  };
}

/**
 * Filters USERS, so the result follows the order of that list and not of the arguments, and an
 * unknown user name is dropped without an error. Everyone found gets the given team.
 */
function inspectors(teamId: string, ...userNames: string[]): InspectorRecord[] {
  const people = USERS.filter(({ userName }) => userNames.includes(userName));
  return people.map(({ id, name }) => ({ userId: id, teamId, teamName: teamName(teamId), name }));
}

/**
 * The engineering is spread last, so its fields win over the defaults. The check table is noted by
 * id and name only; its items are added by finished.
 */
function pending(number: number, daysAgo: number, engineering: Partial<Inspection>, planUsersDtos: InspectorRecord[]): Inspection {
  return {
    id: inspectionId(number),
    type: INSPECTION_TYPE,
    status: PlanStatus.Open,
    time: day(daysAgo),
    checkDate: day(daysAgo),
    elecFlag: false,
    messageTracateId: CHECK_TABLE.id,
    planOtherInfo: CHECK_TABLE.name,
    planUsersDtos,
    ...engineering,
  };
}

/** The second item was not met. */
function finished(plan: Inspection): Inspection {
  const { table, items } = makeCheckTable();
  // The index runs over the flat list of all nine items, so index 1 is the second item of the
  // first section, 围挡高度符合规定. Its shouldScore is 8 points, while realScore holds the outcome code
  // and not points.
  const result = ({ id, name, categoryId, weights }: LibraryRecord, index: number): PlanContentRecord => ({
    planId: plan.id,
    rangeId: categoryId!,
    rangeName: table.children!.find((section) => section.id === categoryId)!.name,
    contentId: id,
    contentName: name,
    shouldScore: weights!,
    realScore: index === 1 ? InspectionItemResult.NotMet : InspectionItemResult.Met,
    isCheck: true,
    videoProblem: index === 1 ? '东侧围挡高度不足' : '',
  });
  // The status comes after the spread to replace Open; the dates remain those of the pending plan.
  return { ...plan, status: PlanStatus.Finished, planContentDtos: items.map(result), planServiceAddressText: '三日内加高东侧围挡' };
}
