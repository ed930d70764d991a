import type { EquipmentRecord, RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import { Collection } from '../support/collection';
import { day } from '../support/dates';
import type { makeSites } from './sites';

export type KeptEquipment = EquipmentRecord & { engineeringId: string };

const HAZARDS: [category: string, library: string, name: string][] = [
  ['基坑工程', '深基坑', '地下室基坑开挖与支护'],
  ['模板工程及支撑体系', '高大模板', '报告厅高支模'],
  ['起重吊装及起重机械安装拆卸', '塔式起重机', '1号塔式起重机安装'],
];

/** Machines and hazardous works of every engineering. Deadlines lie behind, shortly ahead and far ahead. */
export function makeHazards(sites: ReturnType<typeof makeSites>) {
  const engineerings = sites.projects.filter((row) => !!row.parentId).map((row) => row.id);
  const works = engineerings.flatMap(hazardousWorks);
  return {
    equipment: new Collection(engineerings.flatMap(machines)),
    riskConstructions: new Collection(works),
    riskSupervisions: new Collection(works.filter((work) => work.status === 2).map(filing)),
  };
}

function machines(engineeringId: string): KeptEquipment[] {
  return ['塔式起重机', '施工升降机', '物料提升机'].map((equipmentName, index) => {
    const id = `equipment-${engineeringId}-${index + 1}`;
    return {
      id,
      engineeringId,
      equipmentNumber: `KS-${index + 1}`,
      equipmentName,
      sceneCode: `${index + 1}号`,
      manufacturingUnit: 'Havrel重型机械厂',
      productionDate: day(365 * (index === 2 ? 16 : 4)),
      useRegistrationCode: `HZ${2000 + index}`,
      allowUseLife: 15,
      propertyUnit: 'Havrel机械租赁有限公司',
      propertyRightRecordCode: `CQ-${300 + index}`,
      installationTime: day(120),
      initialInstallationHeight: '30',
      installationUnit: 'Havrel设备安装有限公司',
      isUsed: 1,
      inspectionReportIssueDate: day(100),
      inspectionReportEndDate: day([-265, -10, 5][index]),
      detectionUnit: 'Kesmor特种设备检测所',
      fzQ1InspectionDeadline: index === 1 ? day(-20) : null,
      fzQ2InspectionDeadline: index === 1 ? day(3) : null,
      unit: index === 0 ? [{ id: `${id}-j1`, equipmentRegistrationId: id, dsjJ_Time: day(60), dsjJ_Unit: 'Havrel设备安装有限公司' }] : [],
      demolitionTime: null,
      demolitionUnit: null,
      remark: '',
    };
  });
}

function hazardousWorks(engineeringId: string): RiskConstructionRecord[] {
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
