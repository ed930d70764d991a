/*
 * Turns a project record, its dictionary and its units into label and value rows for the register
 * sheet, or into the three rows that head a supervision record. Codes go through a label lookup,
 * dates through `dayText`, and people and organisations come from the unit of the matching kind.
 * The functions keep no state, so a caller can run them before the data is there and again
 * afterwards.
 */
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { OrgType, type ProjectCompanyRecord, type ProjectExtend } from '@api/records/project.record';
import { dayText } from '@core/values/day-text';
import { dictionaryLabel } from '@offline/data-dictionary';
import { PROJECT_GRADE, projectCodeLabel } from '../projects/project-codes';
import { unitOf } from '../projects/project-tree';
import type { SheetRow } from './sheet-rows.component';

/** What is registered of an engineering. */
export interface EngineeringData {
  /**
   * May be missing while nothing is known: the reads go through `?.`, so the rows keep their
   * labels and their values are undefined.
   */
  data?: ProjectExtend | null;
  dictionary: readonly DataDictionaryRecord[];
  units: readonly ProjectCompanyRecord[];
}

/**
 * Left out, both options fall back: `strictGrade` to false and `noOwner` to an empty string, which
 * leaves the owner's places blank.
 */
interface Display {
  /** Grades that come as text show nothing. */
  strictGrade?: boolean;
  /** Stands for a missing owner and their telephone number. */
  noOwner?: string;
}

/** The register sheet of an engineering. All labels stand there, whatever is known. */
export function engineeringRows(
  { data, dictionary, units }: EngineeringData,
  { strictGrade = false, noOwner = '' }: Display = {},
): SheetRow[] {
  const word = (type: DictionaryType, code: unknown) => dictionaryLabel(dictionary, type, code);
  // The names on the left must keep the order of the kinds on the right, or people appear under
  // the wrong organisation. A kind without a unit is tolerated by the `?.` in the rows below.
  const [supervisor, contractor, owner] = [OrgType.Supervisor, OrgType.Constructor, OrgType.Owner].map((kind) => unitOf(units, kind));
  return [
    { label: '工程名称', value: data?.name },
    { label: '工程编号', value: data?.code },
    { label: '施工许可证号', value: data?.workPermit },
    { label: '计划立项文号', value: data?.planProjectNumber },
    { label: '形象进度', value: word(DictionaryType.ImageProgress, data?.progressType) },
    { label: '工程状态', value: word(DictionaryType.EngineeringStatus, data?.status) },
    { label: '工程类型', value: word(DictionaryType.EngineeringType, data?.type) },
    { label: '委托类型', value: word(DictionaryType.DelegateType, data?.delegateType) },
    { label: '区域/街道', value: word(DictionaryType.Street, data?.area) },
    { label: '工程造价(万)', value: data?.engineeringCost },
    { label: '建筑红线面积(m²)', value: data?.coversAnArea },
    { label: '建筑面积(m²)', value: data?.capacitytoBuildSurface },
    { label: '层/栋', value: data?.floorInfo },
    { label: '合同开工日期', value: dayText(data?.startTime) },
    { label: '合同竣工日期', value: dayText(data?.finishTime) },
    { label: '分级', value: projectCodeLabel(data?.grade, PROJECT_GRADE, strictGrade) },
    { label: '工程地址', value: data?.address },
    { label: '监督组', value: data?.supervisionGroupName },
    { label: '监理单位', value: supervisor?.orgName },
    { label: '项目总监', value: supervisor?.projectLeaderName },
    { label: '项目总监联系电话', value: supervisor?.projectLeaderNumber },
    { label: '施工单位', value: contractor?.orgName },
    { label: '项目经理', value: contractor?.projectLeaderName },
    { label: '项目经理联系电话', value: contractor?.projectLeaderNumber },
    { label: '安全主任', value: contractor?.securityDirectorName },
    { label: '安全员', value: contractor?.professionUserName },
    { label: '建设单位', value: owner?.orgName || noOwner },
    { label: '建设单位项目负责人', value: owner?.primaryLeaderName },
    { label: '建设单位项目负责人联系电话', value: owner?.primaryLeaderNumber || noOwner },
  ];
}

/** How the sheet of a supervision record begins. */
export function engineeringHead(data: ProjectExtend | null | undefined, dictionary: readonly DataDictionaryRecord[]): SheetRow[] {
  return [
    { label: '工程名称', value: data?.name },
    { label: '工程地址', value: data?.address },
    { label: '工程类型', value: dictionaryLabel(dictionary, DictionaryType.EngineeringType, data?.type) },
  ];
}
