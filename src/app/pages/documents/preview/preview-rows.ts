/*
 * Turns the values of a form into labelled rows, with one layout for general documents and another
 * for bad-behaviour determinations. Both open with the same head rows, close with the same
 * signature rows and share the deadline; the middle differs in order and wording. Dictionary lists
 * are passed in by the caller and may be absent, so a preview can be built before they arrive. The
 * input is read and not changed.
 */
import dayjs from 'dayjs';
import type { Code } from '@api/records/code-table';
import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import {
  DELIVERY_METHOD_LABELS,
  DutySubjectKind,
  type EnforcementDocumentRecord,
  EnforcementDocumentType,
} from '@api/records/document.record';
import type { PlanRecord } from '@api/records/plan.record';
import { dayText } from '@core/values/day-text';
import { sameId } from '@core/values/same-id';
import type { SheetRow } from '@shared/sheets';
import { descriptionParts, documentName, personRows, rowsIf, termLabel } from '@shared/sheets/document-rows';
import { type Months, cardName, deductionRows, systemCodeRows, typedDuration, unitCodeRow, writeDuration } from '../document-texts';

/** What a form holds at one moment, saved or not. Where the record has ids, these have names. */
export interface DocumentPreviewData extends Partial<Omit<EnforcementDocumentRecord, 'supervisorTypes' | 'problems' | 'grade'>> {
  /** Its `type` is that of the engineering. */
  plan: Partial<PlanRecord>;
  workPermit?: string | null;
  supervisorTypes: string[];
  selUnitParentName?: DutySubjectKind;
  /** The work unit of a person. */
  enterpriseName?: string | null;
  /** The description. */
  problems?: string;
  /** The clauses. */
  againstLaws?: string;
  /** Without the unit. */
  warningTime?: Months;
  grade?: string;
}

/**
 * Just the key and value are asked for, so full dictionary records and bare pairs both fit.
 */
export type Entries = readonly Pick<DataDictionaryRecord, 'key' | 'value'>[];

const { StopWork, BadBehaviour, Warning } = EnforcementDocumentType;

/** Nothing without a code, "--" for one that the list lacks. */
function labelOf(code: Code | null | undefined, entries: Entries | undefined): string {
  // A code of 0 or empty text counts as no code. An absent list, or an entry without a value,
  // gives "--" as well: code 9 against a list that holds just 1 reads "--".
  return code ? (entries?.find(({ key }) => sameId(key, code))?.value ?? '--') : '';
}

/** The term is counted from the day of receipt. */
function deadline({ signInTime, rectificationTerm }: DocumentPreviewData): string {
  // A term of 0 reads "-" just as a missing one does.
  if (!rectificationTerm) return '-';
  // The `|| null` matters: dayjs takes undefined as the present moment but null as an invalid
  // date, so a missing day of receipt must not yield a deadline counted from today. Receipt on
  // 2026-12-28 with a term of 7 gives 2027-01-04.
  const due = dayText(
    dayjs(dayText(signInTime) || null)
      .add(Number(rectificationTerm), 'day')
      .toDate(),
  );
  // Without a deadline the text would begin with a space, which `trim` removes, leaving (7天).
  return `${due} (${rectificationTerm}天)`.trim();
}

/**
 * The type is a parameter of its own because a determination passes `BadBehaviour` whatever
 * `data.type` holds. `data.plan.type` is looked up separately, among the engineering types.
 */
function headRows(type: number | undefined, data: DocumentPreviewData, types: Entries | undefined): SheetRow[] {
  return [
    { label: '文书类型', value: documentName(type) },
    { label: '检查类型', value: data.supervisorTypes.join(',') },
    { label: '工程名称', value: data.plan.planName },
    { label: '工程类型', value: labelOf(data.plan.type, types) },
    { label: '施工许可证', value: data.workPermit },
    { label: '责任主体', value: data.unitTypeName },
  ];
}

/**
 * Local to these previews; the function of the same name in `document-rows` serves the rows of
 * server records. Days and names are shown exactly as the form holds them.
 */
function signatureRows(data: DocumentPreviewData): SheetRow[] {
  return [
    { label: '签收人', value: data.signUp },
    { label: '联系电话', value: data.contactNumber },
    { label: '签收日期', value: data.signInTime },
    { label: '执法人员', value: data.lawEnforcementPerson },
    { label: '签发日期', value: data.releaseTime },
  ];
}

/** How a document will read. */
export function previewRows(data: DocumentPreviewData, types?: Entries): SheetRow[] {
  const { type } = data;
  // While the kind of party is unset, the party row is labelled 责任个人, but neither the person rows
  // nor the unit code appear. That is why the person rows have a test of their own and do not rely
  // on `toUnit` being false.
  const toUnit = sameId(data.selUnitParentName, DutySubjectKind.Unit);
  // `type` is compared strictly, so it must be a number: the text "8" would not match `Warning`. A
  // warning notice omits the unit code, the clauses and the warning row, while a stop-work order
  // adds its scope.
  return [
    ...headRows(type, data, types),
    { label: toUnit ? '责任单位' : '责任个人', value: data.accountabilityUnitName },
    ...rowsIf(sameId(data.selUnitParentName, DutySubjectKind.Person), ...personRows(data.enterpriseName, data)),
    ...rowsIf(toUnit && type !== Warning, unitCodeRow(data)),
    { label: '行为描述', value: descriptionParts(data.problems).names },
    ...systemCodeRows(data),
    ...rowsIf(type !== Warning, { label: '违法条款', value: data.againstLaws }),
    { label: '责令整改内容', value: data.reformContent },
    ...deductionRows(data),
    { label: termLabel(type), value: deadline(data) },
    ...rowsIf(type === StopWork, { label: '停工范围', value: data.stoppageScope }),
    ...rowsIf(type !== Warning, { label: '警示', value: cardName(data.warning) + (writeDuration(data.warningTime) || '') }),
    { label: '送达方式', value: DELIVERY_METHOD_LABELS[data.pushType ?? ''] },
    ...signatureRows(data),
  ];
}

/** How a bad-behaviour determination will read. It names its warning as the dictionary does. */
export function determinationRows(data: DocumentPreviewData, warnings?: Entries, types?: Entries): SheetRow[] {
  // The description carries its codes after a plus sign: A,B+X1,X2+Y gives A,B as names and X1,X2
  // as additions.
  const { names, additions } = descriptionParts(data.problems);
  // The person rows are unconditional here, as no kind of party is consulted. With a dictionary
  // that calls warning 2 红牌, a duration of 1200 reads 红牌1200个月. A score of 0 is shown as "-", like
  // a missing one.
  return [
    ...headRows(BadBehaviour, data, types),
    { label: '责任人', value: data.accountabilityUnitName },
    ...personRows(data.enterpriseName, data),
    { label: '行为描述', value: names },
    { label: '违法条款', value: data.againstLaws },
    { label: '编码', value: additions },
    { label: '整改时限', value: deadline(data) },
    { label: '警示', value: labelOf(data.warning, warnings) + typedDuration(data.warningTime) },
    { label: '档次', value: data.grade },
    { label: '予以扣分', value: data.deductScore ? `${data.deductScore}分` : '-' },
    ...signatureRows(data),
  ];
}
