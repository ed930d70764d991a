/*
 * Builds a flat list of dictionary rows, one for each selectable value, carrying the type of its
 * list, a code and the text. The texts come from the constant lists here and from label tables of
 * the API records; two helpers turn them into rows, and one function joins the results. Nothing is
 * kept between calls, so each call yields fresh rows.
 */
import type { Labels } from '@api/records/code-table';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import {
  DELEGATE_TYPE_LABELS,
  ENGINEERING_STATUS_LABELS,
  ENGINEERING_TYPE_LABELS,
  IMAGE_PROGRESS_LABELS,
} from '@api/records/project.record';
import { WORKER_KIND_LABELS } from '@api/records/routine.record';

/**
 * Position decides the code: 临江 gets '1', 东溪 '2', 西溪 '4' and the sixteenth, 山前, '32768'. Append
 * new names at the end, since an insertion changes the code of every later street.
 */
const STREETS = [
  '临江',
  '东溪',
  '西溪',
  '南塘',
  '北塘',
  '松岗',
  '柳湾',
  '青石',
  '白鹭',
  '云坪',
  '桃源',
  '金穗',
  '和平',
  '新桥',
  '渡口',
  '山前',
];
const GRADES = ['一档', '二档', '三档', '四档', '五档', '六档', '七档', '八档', '九档', '十档'];
const SUPERVISION_TYPES = ['日常检查', '专项检查', '飞行检查', '复工检查', '节后复工检查', '投诉举报核查', '其它检查'];
const SPECIAL_CHECKS = [
  '起重机械专项检查',
  '深基坑专项检查',
  '高大模板专项检查',
  '临时用电专项检查',
  '消防安全专项检查',
  '防汛防台专项检查',
  '有限空间专项检查',
];
const FIRST_SUPERVISION = [
  '参建各方项目管理人员到岗及资格情况',
  '安全生产责任制及管理制度建立情况',
  '危险性较大的分部分项工程清单及专项方案编制情况',
  '施工现场总平面布置及临时设施搭设情况',
  '安全文明施工措施费用支付计划',
];
const ENGINEERING_CONTENTS = ['主体结构', '装饰装修', '机电安装', '室外工程', '其它'];
const MATERIALS = ['终止监督申请表', '竣工验收报告', '现场照片', '施工单位停工报告', '建设单位情况说明', '其它'];

/** Codes are powers of two unless the list only numbers its entries. */
function bits(type: number, values: string[]): DataDictionaryRecord[] {
  return values.map((value, index) => ({ type, key: String(2 ** index), value }));
}

/**
 * Codes that look like whole numbers come out in ascending order, however the table declares them.
 * With Number as key the code '4' becomes 4; an undefined label becomes an empty text.
 */
function labels(type: number, table: Labels, key: (text: string) => string | number = String): DataDictionaryRecord[] {
  return Object.entries(table).map(([code, value]) => ({ type, key: key(code), value: value ?? '' }));
}

/** Some lists hold their codes as text and some as numbers, as in every grown installation. */
export function makeDictionary(): DataDictionaryRecord[] {
  // The extra delegate type 4 goes into a copy, which leaves the shared label table unchanged.
  // Grades run from 1 to 10 instead of doubling, so they bypass the helper for bits.
  return [
    ...labels(DictionaryType.ImageProgress, IMAGE_PROGRESS_LABELS),
    ...labels(DictionaryType.EngineeringStatus, ENGINEERING_STATUS_LABELS, Number),
    ...labels(DictionaryType.DelegateType, { ...DELEGATE_TYPE_LABELS, 4: '应急抢险' }, Number),
    ...bits(DictionaryType.SupervisionType, SUPERVISION_TYPES),
    ...labels(DictionaryType.WorkerKind, WORKER_KIND_LABELS),
    ...bits(
      DictionaryType.Street,
      STREETS.map((name) => `${name}街道`),
    ),
    ...GRADES.map((value, index) => ({ type: DictionaryType.DocumentGrade, key: String(index + 1), value })),
    ...bits(DictionaryType.WarningLevel, ['一般预警', '红色警示', '黄色警示']),
    ...labels(DictionaryType.EngineeringType, ENGINEERING_TYPE_LABELS),
    ...bits(DictionaryType.EngineeringContent, ENGINEERING_CONTENTS),
    ...bits(DictionaryType.Material, MATERIALS),
    ...bits(DictionaryType.SupervisionContent, FIRST_SUPERVISION),
    ...bits(DictionaryType.SpecialCheck, SPECIAL_CHECKS),
  ];
}
