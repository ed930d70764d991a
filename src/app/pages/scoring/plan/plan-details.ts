import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { type InspectionPlanRecord, SupervisionCategory } from '@api/records/inspection.record';
import type { ProjectCompanyRecord } from '@api/records/project.record';
import { dayText } from '@core/values/day-text';
import { sameId } from '@core/values/same-id';
import { dictionaryLabel } from '@offline/data-dictionary';
import { unitOf } from '@shared/projects/project-tree';
import type { SheetRow } from '@shared/sheets';
import { inspectorNames } from '../inspection.rules';
import { CATEGORIES, UNIT_TYPES } from './plan-form';

/** Whether the plan's engineering is one of the district's register, and not one that is typed in. */
export const isRegistered = (plan: InspectionPlanRecord | null): boolean => sameId(plan?.isTrdSupervise, SupervisionCategory.District);

/**
 * The sheet of a plan. All labels stand there, whatever is known.
 * @param units those of today: for a registered engineering they stand in place of the ones that the plan names
 */
export function planDetails(
  plan: InspectionPlanRecord | null,
  dictionary: readonly DataDictionaryRecord[],
  units: readonly ProjectCompanyRecord[] | null,
): SheetRow[] {
  const site = plan?.planSuperviseDto;
  const label = (list: DictionaryType, key: unknown) => isRegistered(plan) && dictionaryLabel(dictionary, list, key);
  const [contractor, supervisor] = UNIT_TYPES.map((type, index) =>
    isRegistered(plan) ? unitOf(units, type)?.orgName : plan?.planCompanyDtos?.[index]?.companyName,
  );
  return [
    { label: '检查类别', value: plan?.planOtherInfo },
    { label: '监管类别', value: CATEGORIES.find(({ key }) => sameId(key, plan?.isTrdSupervise))?.value ?? plan?.isTrdSuperviseName },
    { label: '工程名称', value: plan?.name },
    { label: '工程类型', value: plan?.machNumber },
    { label: '形象进度', value: label(DictionaryType.ImageProgress, site?.imageProgress) || site?.securityOfficeName },
    { label: '街道区域', value: label(DictionaryType.Street, site?.otherInfo) || site?.securityMemberName },
    { label: '施工单位', value: contractor },
    { label: '监理单位', value: supervisor },
    { label: '检查时间', value: dayText(plan?.checkDate) },
    { label: '检查人员', value: inspectorNames(plan?.planUsersDtos) },
  ];
}
