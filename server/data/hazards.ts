/*
 * Makes machines, hazardous works and supervision records for each engineering, that is, each
 * project row with a parent. Constant tables hold what differs between the entries and are
 * repeated for every engineering. The supervision records are derived from the status of the
 * works, so the works are built first. Dates count backwards from today: day(3) is three days ago
 * and day(-10) ten days ahead.
 */
import {
  type EquipmentRecord,
  RISK_SUPERVISE_OPINIONS,
  type RiskConstructionRecord,
  type RiskSuperviseRecord,
} from '@api/records/equipment.record';
import { Collection } from '../support/collection';
import { day, moment } from '../support/dates';
import type { Sites } from './sites';

export type KeptEquipment = EquipmentRecord & { engineeringId: string };

/**
 * The row's position sets status, dates and category number in hazardousWorks, so reordering the
 * rows changes which work is finished and which is under way.
 */
const HAZARDS: [category: string, library: string, name: string][] = [
  ['基坑工程', '深基坑', '地下室基坑开挖与支护'],
  ['模板工程及支撑体系', '高大模板', '报告厅高支模'],
  ['起重吊装及起重机械安装拆卸', '塔式起重机', '1号塔式起重机安装'],
];

/** In good order, with a deadline passed, past its service life, with a deadline at hand, and demolished after its life ran out. */
const MACHINES: (Partial<EquipmentRecord> & { equipmentName: string })[] = [
  { equipmentName: '塔式起重机' },
  { equipmentName: '施工升降机', inspectionReportEndDate: day(-10), fzQ1InspectionDeadline: day(-20), fzQ2InspectionDeadline: day(3) },
  { equipmentName: '物料提升机', productionDate: day(365 * 16), inspectionReportEndDate: day(5) },
  { equipmentName: '高处作业吊篮', inspectionReportEndDate: day(-30) },
  {
    equipmentName: '门式起重机',
    productionDate: day(365 * 17),
    isUsed: 0,
    demolitionTime: day(15),
    demolitionUnit: 'Havrel设备安装有限公司',
  },
];

/** Machines and hazardous works of every engineering. Deadlines lie behind, shortly ahead and far ahead. */
export function makeHazards(sites: Sites) {
  const engineerings = sites.projects.filter((row) => !!row.parentId).map((row) => row.id);
  // Used twice: as the stored works and as the source of their supervision records, whose
  // riskRelationId must match the ids made here.
  const works = engineerings.flatMap(hazardousWorks);
  return {
    equipment: new Collection(engineerings.flatMap(machines)),
    riskConstructions: new Collection(works),
    riskSupervisions: new Collection(works.flatMap(supervisions)),
  };
}

function machines(engineeringId: string): KeptEquipment[] {
  return MACHINES.map((particulars, index) => {
    const id = `equipment-${engineeringId}-${index + 1}`;
    // The defaults describe a machine in order: made four years ago with a service life of 15, and
    // a report issued 100 days ago that runs for another 265, a year in all. The particulars are
    // spread last and win, so an age of 16 years puts the third machine past its life. Only the
    // first machine has an entry in unit, which points back to it by equipmentRegistrationId.
    return {
      id,
      engineeringId,
      equipmentNumber: `KS-${index + 1}`,
      sceneCode: `${index + 1}号`,
      manufacturingUnit: 'Havrel重型机械厂',
      productionDate: day(365 * 4),
      useRegistrationCode: `HZ${2000 + index}`,
      allowUseLife: 15,
      propertyUnit: 'Havrel机械租赁有限公司',
      propertyRightRecordCode: `CQ-${300 + index}`,
      installationTime: day(120),
      initialInstallationHeight: '30',
      installationUnit: 'Havrel设备安装有限公司',
      isUsed: 1,
      inspectionReportIssueDate: day(100),
      inspectionReportEndDate: day(-265),
      detectionUnit: 'Kesmor特种设备检测所',
      fzQ1InspectionDeadline: null,
      fzQ2InspectionDeadline: null,
      unit: index === 0 ? [{ id: `${id}-j1`, equipmentRegistrationId: id, dsjJ_Time: day(60), dsjJ_Unit: 'Havrel设备安装有限公司' }] : [],
      demolitionTime: null,
      demolitionUnit: null,
      remark: '',
      ...particulars,
    };
  });
}

function hazardousWorks(engineeringId: string): RiskConstructionRecord[] {
  // For the three rows registration lies 90, 70 and 50 days back, the estimated construction time
  // 60, 30 and 0 days back, and the status is 4, 2 and 1. A further row needs a further status in
  // the list.
  return HAZARDS.map(([categoryName, libraryName, name], index) => ({
    id: `risk-${engineeringId}-${index + 1}`,
    engineeringId,
    name,
    categoryId: `RC0${index + 1}`,
    categoryName,
    libraryName,
    registrationTime: day(90 - index * 20),
    estimateConstructionTime: day(60 - index * 30),
    status: ([4, 2, 1] as const)[index],
  }));
}

/** The work under way waits for the decision on its filing; the finished one is filed and accepted. */
function supervisions(work: RiskConstructionRecord): RiskSuperviseRecord[] {
  // Each engineering ends up with three records: two for the work with status 4, one for status 2
  // and none for status 1.
  if (work.status === 2) return [filing(work)];
  if (work.status !== 4) return [];
  const { engineeringId, id: riskRelationId, categoryId } = work;
  // The second decision, shared by both records of the finished work. It must be spread after the
  // filing, whose null conclusion2 and recordCompletionTime would otherwise win.
  const granted = { conclusion2: 1, supervisorId2: '1003', supervisorName2: '赵工', recordCompletionTime: moment(40) };
  return [
    { ...filing(work), ...granted, supervisionOpinion: '方案已经专家论证，同意备案。', superviseDate2: moment(40) },
    {
      type: 2,
      id: `acceptance-${work.id}`,
      engineeringId,
      riskRelationId,
      categoryId,
      ...granted,
      supervisionOpinion: RISK_SUPERVISE_OPINIONS[2].value,
      superviseDate2: moment(12),
    },
  ];
}

/**
 * The filing as it stands after the first decision: submitted 50 days ago, decided 45 days ago,
 * with the second decision still null. It is used as it is for status 2; for status 4 the second
 * decision, 40 days ago, is laid over it.
 */
function filing(work: RiskConstructionRecord): RiskSuperviseRecord {
  return {
    type: 1,
    id: `filing-${work.id}`,
    engineeringId: work.engineeringId,
    riskRelationId: work.id,
    categoryId: work.categoryId,
    projectSubmissionTime: day(50),
    constructionApprovalStatus: 1,
    supervisorApprovalStatus: 1,
    expertReviewStatus: 1,
    conclusion1: 1,
    supervisorId1: '1001',
    supervisorName1: '李工',
    superviseDate1: day(45),
    conclusion2: null,
    supervisionOpinion: null,
    recordCompletionTime: null,
  };
}
