import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import {
  CHECK_TABLE,
  INSPECTION_TYPE,
  type InspectedUnitRecord,
  type InspectionPlanRecord,
  type InspectionSiteRecord,
  type InspectorRecord,
  SupervisionCategory,
} from '@api/records/inspection.record';
import { OrgType, type ProjectCompanyRecord } from '@api/records/project.record';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { dictionaryLabel } from '@offline/data-dictionary';
import type { UsableProject } from '@offline/supervised-projects';
import { unitOf } from '@shared/projects/project-tree';
import type { KeyValue } from './choosers/key-value-rows.component';

/** 监管类别, in the order in which they are offered. */
export const CATEGORIES: readonly KeyValue[] = [
  { key: SupervisionCategory.District, value: '区住建局管项目' },
  { key: SupervisionCategory.City, value: '市管项目' },
  { key: SupervisionCategory.Other, value: '其他' },
];

/** 施工单位, then 监理单位: their order in the form and in the plan. */
export const UNIT_TYPES = [OrgType.Constructor, OrgType.Supervisor] as const;

interface UnitField {
  orgName: string;
  /** The unit of the picked engineering. */
  picked?: ProjectCompanyRecord;
}

/**
 * What is entered for a new plan. An id or a key of the picked engineering goes into the plan only as long as its text
 * stands unchanged: a plan must not bear one name and point to something else.
 */
export class PlanForm {
  readonly data: InspectionPlanRecord = {
    id: CoreService.uuid(),
    type: INSPECTION_TYPE,
    time: dayText(new Date()),
    checkDate: dayText(new Date()),
    elecFlag: false,
    isTrdSupervise: SupervisionCategory.District,
    messageTracateId: CHECK_TABLE.id,
    planOtherInfo: CHECK_TABLE.name,
  };
  imageProgress = '';
  area = '';
  units: UnitField[] = UNIT_TYPES.map(() => ({ orgName: '' }));
  users: InspectorRecord[] = [];
  private picked?: { engineering: UsableProject; imageProgress: string; area: string };

  setEngineering(engineering: UsableProject, dictionary: readonly DataDictionaryRecord[]): void {
    const { progressType, area, type } = engineering.extend;
    const label = (list: DictionaryType, key: unknown) => dictionaryLabel(dictionary, list, key) ?? '';
    this.data.name = engineering.name;
    this.data.extendCode = type;
    this.data.machNumber = label(DictionaryType.EngineeringType, type);
    this.imageProgress = label(DictionaryType.ImageProgress, progressType);
    this.area = label(DictionaryType.Street, area);
    this.picked = { engineering, imageProgress: this.imageProgress, area: this.area };
  }

  setUnits(units: readonly ProjectCompanyRecord[] | null): void {
    this.units = UNIT_TYPES.map((type) => unitOf(units, type)).map((picked) => ({ orgName: picked?.orgName ?? '', picked }));
  }

  /** What the user is told of the first entry that is missing. */
  missing(): string | undefined {
    const { data, units } = this;
    const required: [text: string | null | undefined, message: string][] = [
      [data.isTrdSuperviseName, '请选择监管类别'],
      [data.name, '请选择工程名称'],
      [data.machNumber, '请选择工程类型'],
      [this.imageProgress, '请填写形象进度'],
      [this.area, '请填写街道区域'],
      [units[0].orgName, '请填写施工单位'],
      [units[1].orgName, '请填写监理单位'],
    ];
    return required.find(([text]) => !text?.trim())?.[1] ?? (this.users.length ? undefined : '请选择参与人员');
  }

  /** The registered engineering, as long as the plan bears its name. */
  get engineeringId(): string | undefined {
    const engineering = this.picked?.engineering;
    return engineering?.name === this.data.name ? engineering?.id : undefined;
  }

  /** @param again the plan was sent before, and the server may have it */
  toPlan(again = false): InspectionPlanRecord {
    // For a tie to the register that the plan doesn't have. Of an earlier try the server would keep what isn't sent again.
    const nothing = again ? null : undefined;
    return {
      ...this.data,
      extendCode: this.data.extendCode ?? nothing,
      projectId: this.engineeringId ?? nothing,
      planSuperviseDto: this.site(nothing),
      planCompanyDtos: this.units.map(unitRecord),
      planUsersDtos: this.users,
    };
  }

  private site(nothing: null | undefined): InspectionSiteRecord {
    const { picked, imageProgress, area } = this;
    return {
      imageProgress: picked?.imageProgress === imageProgress ? (picked.engineering.extend.progressType ?? nothing) : nothing,
      otherInfo: picked?.area === area ? (picked.engineering.extend.area ?? nothing) : nothing,
      securityOfficeName: imageProgress,
      securityMemberName: area,
    };
  }
}

function unitRecord({ orgName, picked }: UnitField, index: number): InspectedUnitRecord {
  const knownId = picked?.orgName === orgName && picked.orgId;
  return { companyName: orgName, companyID: knownId || CoreService.uuid(), type: UNIT_TYPES[index] };
}
