/*
 * Describes the check form as data: groups of rows, each with a label, the plan types that have
 * it, a value read from the open check and an action on the page. formGroups picks the rows of one
 * plan type; the page then calls tap with itself, while value and when receive the check, so the
 * rows hold no state. The page is imported only as a type, because it imports this code for its
 * values, and a real import would close a circle.
 */
import type { Labels } from '@api/records/code-table';
import { DictionaryType } from '@api/records/dictionary.record';
import { PlanType } from '@api/records/plan.record';
import { CHECK_ITEM_STANDARD_LABELS, CheckItemType, MATERIAL_SOURCE_LABELS, SELF_CORRECTION_LABELS } from '@api/records/routine.record';
import { type Answer, answersOf } from '@shared/pickers';
import { projectCodeLabel } from '@shared/projects/project-codes';
import { CheckResultPipe } from '../supervision.pipes';
import type { DailySupervisePage } from './daily-supervise.page';
import type { OpenCheck } from './open-check';

/** A line of the check form. */
export interface FormRow {
  label: string;
  /** The plan types whose form has the row; all where none are given. */
  types?: readonly number[];
  /** Whether the row shows at this moment. */
  when?: (check: OpenCheck) => boolean;
  value?: (check: OpenCheck) => string | null | undefined;
  /** What a tap opens. */
  tap?: (page: DailySupervisePage) => void;
  isSwitch?: true;
}

const { Daily, First, Unannounced, Special } = PlanType;
/**
 * Made by hand, outside Angular's injection; one instance serves the three questions.
 */
const answers = new CheckResultPipe();

/**
 * Tells a missing record from an empty list: undefined gives an empty text, 0 gives 已选0项.
 */
const chosen = (count: number | undefined): string => (count === undefined ? '' : `已选${count}项`);

/** The rows in screen order. Each group is a list of its own. */
const GROUPS: readonly (readonly FormRow[])[] = [
  [
    {
      label: '形象进度',
      // The form is drawn before the record has been read, so saveData may still be missing here
      // and in the other values.
      value: ({ saveData }) => projectCodeLabel(saveData?.graphicProgress, DictionaryType.ImageProgress, true),
      tap: (page) => page.visualizeProgress(),
    },
    { label: '监督检查内容', types: [First], tap: (page) => page.superviseCheck() },
    {
      label: '专项检查内容',
      types: [Special],
      value: ({ saveData }) => chosen(saveData?.supervisorTypes.length),
      tap: (page) => page.specialCheck(),
    },
  ],
  [
    {
      label: '责任单位是否按要求完成自查自纠',
      types: [Special],
      value: ({ saveData }) => answers.transform(saveData?.thisCorrection, 1),
      tap: (page) => page.ask('thisCorrection'),
    },
    {
      label: '责任单位是否按要求上报自查资料',
      types: [Special],
      value: ({ saveData }) => answers.transform(saveData?.materialSource, 2),
      tap: (page) => page.ask('materialSource'),
    },
    {
      label: '现场是否符合专项检查文件要求',
      types: [Special],
      value: ({ saveData }) => answers.transform(saveData?.checkItemStandard, 4),
      tap: (page) => page.ask('checkItemStandard'),
    },
  ],
  [
    {
      label: '行为监督检查内容',
      types: [Daily, First, Unannounced],
      // The record keeps items of both kinds in one list, so the count is asked for by kind and
      // not taken from the length of the list.
      value: (check) => chosen(check.getLength(CheckItemType.Behaviour)),
      tap: (page) => page.behaviorSupervise(CheckItemType.Behaviour),
    },
    {
      label: '实体监督检查内容',
      types: [Daily, First, Unannounced],
      value: (check) => chosen(check.getLength(CheckItemType.Entity)),
      tap: (page) => page.behaviorSupervise(CheckItemType.Entity),
    },
    { label: '人员抽查', value: ({ saveData }) => chosen(saveData?.personnalRandomChecks.length), tap: (page) => page.personCheck() },
    { label: '问题登记', value: ({ problemNum }) => problemNum, tap: (page) => page.registerProblem() },
    {
      label: '有关要求',
      types: [Daily, Unannounced],
      value: ({ saveData }) => saveData?.requirement,
      tap: (page) => page.goRequirement(),
    },
    { label: '现场照片', value: ({ picNum }) => picNum, tap: (page) => page.sence() },
  ],
  [
    { label: '危险性较大的分部分项', tap: (page) => page.goDangerLibrary() },
    { label: '设备使用登记', tap: (page) => page.deviceUse() },
  ],
  [
    { label: '是否发放意见书', isSwitch: true },
    {
      label: '整改结果回复要求',
      // Looked at while the form is open, unlike types, which is settled when the groups are made.
      // The row can thus come and go with the opinion switch.
      when: ({ isOpinion }) => isOpinion,
      // Shows only that a reply is set, not its text.
      value: ({ saveData }) => (saveData?.resultReplyMode ? '已选择' : ''),
      tap: (page) => page.reformReply(),
    },
  ],
  [
    { label: '备注信息', tap: (page) => page.goRemark() },
    { label: '文书发放', value: ({ docNum }) => docNum, tap: (page) => page.goOffical() },
    { label: '检查人员', value: ({ saveData }) => saveData?.checkPersonName },
    { label: '检查日期', value: ({ checkDate }) => checkDate, tap: (page) => page.chooseDay() },
  ],
];

/** A question of a special check, with its answers. */
export interface Question {
  /**
   * These names are also the fields of the record: the page writes the answer under the name of
   * the question, so a new name here needs a field of the same name there.
   */
  field: 'thisCorrection' | 'materialSource' | 'checkItemStandard';
  answers: Answer[];
}

/**
 * Can call question before its declaration because function declarations are hoisted; as a const
 * arrow function it would fail when the module loads.
 */
export const QUESTIONS: Readonly<Record<Question['field'], Question>> = {
  thisCorrection: question('thisCorrection', SELF_CORRECTION_LABELS),
  materialSource: question('materialSource', MATERIAL_SOURCE_LABELS),
  checkItemStandard: question('checkItemStandard', CHECK_ITEM_STANDARD_LABELS),
};

function question(field: Question['field'], labels: Labels): Question {
  return { field, answers: answersOf(labels) };
}

/** The form of a plan type. */
export function formGroups(type: number): FormRow[][] {
  // A row without types belongs to every form. Groups left without rows are dropped, so no empty
  // list is drawn: a daily check loses the whole second group, whose three rows are for special
  // checks only. The rows themselves are shared and not copied.
  return GROUPS.map((rows) => rows.filter(({ types }) => !types || types.includes(type))).filter(({ length }) => length > 0);
}
