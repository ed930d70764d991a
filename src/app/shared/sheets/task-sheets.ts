/*
 * Turns the record of a finished task into a `TaskSheet`, one function for disclosures and one for
 * changes of an engineering's state. Both accept partial records, so a page can build the sheet
 * with its labels before the record has come.
 */
import { DictionaryType } from '@api/records/dictionary.record';
import type { SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import { type EngStateRecord, EngStateSetStatus } from '@api/records/eng-state.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { dayText } from '@core/values/day-text';
import { projectCodeLabel } from '../projects/project-codes';
import type { SheetRow } from './sheet-rows.component';

/** What the sheet of a finished task shows below the engineering: its lists, then who set it down and when. */
export interface TaskSheet {
  /**
   * Undefined lines mean that the record holds no list; an empty array means that the list is
   * known to be empty.
   */
  lists: { heading: string; lines: string[] | undefined }[];
  closing: SheetRow[];
}

export function disclosureSheet({
  disclosureContents,
  checkPersonName,
  checkTime,
}: Partial<Pick<SupervisionDisclosureRecord, 'disclosureContents'> & SupervisionRecordRow>): TaskSheet {
  return {
    lists: [{ heading: '监督检查内容', lines: disclosureContents?.map(({ content }) => content) }],
    closing: [
      { label: '检查人员', value: checkPersonName },
      { label: '检查日期', value: dayText(checkTime) },
    ],
  };
}

/** @param stateName what the state is called, where that is not its label as the state of an engineering */
export function engStateSheet(record: Partial<EngStateRecord>, stateName?: string): TaskSheet {
  const { Terminated, UnderConstruction, Other } = EngStateSetStatus;
  // Makes 2 and "2" compare alike with the enum. A missing status becomes NaN, which equals no
  // member, so both optional rows stay away.
  const status = Number(record.setStatus);
  const hasEnd = status === Terminated || status === UnderConstruction;
  // An entry without a description is listed as "其它", also when it is an empty string. `stateName`
  // uses `??`, so only a missing name falls back to the label of the status. `isAllDone` gives "是"
  // for 1 or "1", and "否" for anything else, a missing value included.
  return {
    lists: [
      { heading: '工程内容', lines: record.content?.map(({ itemDes }) => itemDes || '其它') },
      { heading: '材料内容', lines: record.material?.map(({ materialDes }) => materialDes || '其它') },
    ],
    closing: [
      ...(hasEnd ? [{ label: '施工完成时间', value: dayText(record.constructFinishTime) }] : []),
      { label: '设置状态', value: stateName ?? projectCodeLabel(status, DictionaryType.EngineeringStatus) },
      { label: '是否完工', value: Number(record.isAllDone) === 1 ? '是' : '否' },
      { label: '范围', value: record.scope },
      ...(status === Other ? [{ label: '事由', value: record.reason }] : []),
      { label: '部门', value: record.deptName },
      { label: '日期', value: dayText(record.settingDate) },
    ],
  };
}
