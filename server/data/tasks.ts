/*
 * Fills three collections with sample tasks for the engineerings of the given sites. One small
 * builder supplies the id, the engineering and the creation time, and the builder of each kind
 * lays its own fields over that. State settings go deeper: a suspension is built on a filled
 * setting, which is built on an untouched one. The index handed down decides ids and dates alike,
 * so it must not repeat within a collection.
 */
import { DISCLOSURE_DOCUMENTS, DisclosureStatus, type SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import { EngStateTaskStatus, type EngStateRecord } from '@api/records/eng-state.record';
import { EvaluationLevel, EvaluationStatus, type StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import type { ProjectRecord } from '@api/records/project.record';
import { Collection } from '../support/collection';
import { day, moment } from '../support/dates';
import { QUALITY_TEAM } from './people';
import { GARDEN_FIRST_PHASE, SCHOOL_GYM, type Sites, listedEngineerings } from './sites';

/** Tasks that are no plans: disclosures, state settings and evaluations, each with open and finished ones. */
export function makeTasks(sites: Sites) {
  // The first three engineerings are read by position and must exist, since the builders read
  // their parentId; the slices further down merely come out shorter when there are fewer.
  const engineerings = listedEngineerings(sites);
  // Both projects must be among the sites, or the builders below fail when they read from
  // undefined.
  const [garden, gym] = [GARDEN_FIRST_PHASE, SCHOOL_GYM].map((id) => sites.projects.get(id)!);
  return {
    disclosures: new Collection([
      untouchedDisclosure(engineerings[0]),
      ...engineerings
        .slice(1, 6)
        .map((row, index) => filledDisclosure(row, index, index === 0 ? DisclosureStatus.Open : DisclosureStatus.Done)),
      { ...filledDisclosure(gym, 10, DisclosureStatus.Done), supervisionDate: day(7) },
      { ...filledDisclosure(garden, 11, DisclosureStatus.Done), supervisionDate: day() },
    ]),
    engStates: new Collection([
      untouchedState(engineerings[0], 0),
      engState(engineerings[1], EngStateTaskStatus.Approved, 1),
      engState(engineerings[2], EngStateTaskStatus.HandedOver, 2),
      engState(engineerings[0], EngStateTaskStatus.Approved, 3),
      { ...engState(garden, EngStateTaskStatus.Approved, 10), settingDate: day() },
      suspension(garden, 4),
    ]),
    evaluations: new Collection(engineerings.slice(0, 4).map((row, index) => evaluation(row, index))),
  };
}

/**
 * The index gives both the number in the id and the creation time: kind "state" with index 3
 * becomes "state-0004", created at moment(22). The engineering must have a parent, which is taken
 * as the project.
 */
function task(kind: string, engineering: ProjectRecord, index: number) {
  return {
    id: `${kind}-${String(index + 1).padStart(4, '0')}`,
    projectId: engineering.parentId!,
    engineeringId: engineering.id,
    engineeringName: engineering.name,
    creationTime: moment(10 + index * 4),
  };
}

/** As it stands after its creation: nobody has been entered yet. */
function untouchedDisclosure(engineering: ProjectRecord): SupervisionDisclosureRecord {
  return {
    ...task('disclosure', engineering, 0),
    status: DisclosureStatus.Open,
    projectProgressType: '1024',
    supervisorName: null,
    disclosureContents: [],
  };
}

/**
 * The index is shifted by one because the untouched disclosure already holds "disclosure-0001".
 * With index 2 the id is "disclosure-0004", the creation time moment(22) and the supervision date
 * day(16). The contents carry the id of the record they belong to, so that is worked out first.
 */
function filledDisclosure(engineering: ProjectRecord, index: number, status: DisclosureStatus): SupervisionDisclosureRecord {
  const record = task('disclosure', engineering, index + 1);
  return {
    ...record,
    status,
    imageProgress: '1024',
    projectProgressType: '1024',
    supervisorId: 'm1,m2',
    supervisorName: '李工,王工',
    supervisorGroupId: 'T0001',
    supervisorGroupName: '监督一组',
    supervisionDate: day(8 + index * 4),
    disclosureContents: [
      { supervisionDisclosureId: record.id, contentId: '1', content: DISCLOSURE_DOCUMENTS[1] },
      { supervisionDisclosureId: record.id, contentId: '', content: '危险性较大的分部分项工程管理要求' },
    ],
  };
}

/**
 * The index is passed on unshifted, so callers share one numbering for all states, whether
 * untouched, filled or suspended.
 */
function untouchedState(engineering: ProjectRecord, index: number): EngStateRecord {
  return { ...task('state', engineering, index), status: EngStateTaskStatus.Open, creationName: '李工', supervisoryName: '监督一组' };
}

/** Filled in, and ready to be handed to an approver. */
function suspension(engineering: ProjectRecord, index: number): EngStateRecord {
  // Starts from a complete setting with status Open and then overrides what differs. The progress,
  // department and content entries of the base remain, while the material list is replaced as a
  // whole.
  const record = engState(engineering, EngStateTaskStatus.Open, index);
  return {
    ...record,
    setStatus: 2,
    subStatus: null,
    material: [{ engStateSettingId: record.id, materialType: '8', materialDes: '施工单位停工报告' }],
  };
}

/**
 * Status is laid over the Open one that the untouched state brings. The date follows the index: 1
 * gives day(10), with a creation time of moment(14). Content and material refer back to the id of
 * this same record.
 */
function engState(engineering: ProjectRecord, status: EngStateTaskStatus, index: number): EngStateRecord {
  const record = untouchedState(engineering, index);
  return {
    ...record,
    status,
    statusType: 2,
    setStatus: 4,
    subStatus: 1,
    isAllDone: 0,
    scope: '',
    progressType: '1024',
    progressTypeDes: '主体',
    deptId: 'T0001',
    deptName: '监督一组',
    settingDate: day(6 + index * 4),
    content: [{ engStateSettingId: record.id, itemType: '1', itemDes: '主体结构' }],
    material: [{ engStateSettingId: record.id, materialType: '4', materialDes: '现场照片' }],
  };
}

/**
 * The index picks the stage: 0 is open with nothing entered, 1 is open but filled in, 2 is handed
 * over by the group "T0001", and 3 is handed over by the quality team.
 */
function evaluation(engineering: ProjectRecord, index: number): StandardizationEvaluationRecord {
  const status = index < 2 ? EvaluationStatus.Open : EvaluationStatus.HandedOver;
  const created = { ...task('evaluation', engineering, index), status, evaluationDate: day(5 + index) };
  const department = index === 3 ? { deptId: QUALITY_TEAM, deptName: '综合科/技术质量组' } : { deptId: 'T0001', deptName: '监督一组' };
  return index === 0 ? created : { ...created, ...department, level: EvaluationLevel.Passed, remark: '现场管理较规范' };
}
