import type { Code } from '@api/records/code-table';
import { type EnforcementDocumentRecord, WARNING_CARD_LABELS, WarningCard } from '@api/records/document.record';
import { sameId } from '@core/values/same-id';
import type { SheetRow } from '@shared/sheets';

type Document = Partial<EnforcementDocumentRecord>;

export const LONG_TERM = '长期';
/** From so many months on, a warning counts as long-term. */
const LONG_TERM_MONTHS = 1000;

/** The months of a warning; a library gives them as a number, a person or a stored document as text. */
export type Months = Code | null | undefined;

/** As a record holds it: "6个月" or "长期". An empty duration stays as it is. */
export function writeDuration(months: Months): Months {
  if (!months) return months;
  return Number(months) >= LONG_TERM_MONTHS ? LONG_TERM : `${months}个月`;
}

export function readDuration(duration: Months): Months {
  if (!duration || typeof duration === 'number') return duration;
  return duration === LONG_TERM ? LONG_TERM_MONTHS : duration.slice(0, -'个月'.length);
}

/** Months that somebody typed stand as they are, however many. */
export function typedDuration(months: Months): string {
  return !months || months === LONG_TERM ? String(months || '') : `${months}个月`;
}

/** Only the red and the yellow card are named. */
export function cardName(warning: number | null | undefined): string {
  return isCard(warning) ? WARNING_CARD_LABELS[warning!]! : '';
}

export function isCard(warning: Code | null | undefined): boolean {
  return sameId(warning, WarningCard.Red) || sameId(warning, WarningCard.Yellow);
}

export function unitCodeRow({ orgCode, creditCode }: Pick<Document, 'orgCode' | 'creditCode'>): SheetRow {
  return orgCode ? { label: '组织机构代码', value: orgCode } : { label: '社会信用代码', value: creditCode };
}

/** How the province, the city and the district file the behaviour, and what each deducts for it. */
export type Deductions = Pick<
  Document,
  | 'provinceSysCode'
  | 'citySysCode'
  | 'districtSysCode'
  | 'provinceSysdeduct'
  | 'citySysdeduct'
  | 'districtSysdeduct'
  | 'termValidity'
  | 'districtTermValidity'
>;

export function systemCodeRows(document: Deductions): SheetRow[] {
  return [
    { label: '省编码', value: document.provinceSysCode },
    { label: '市编码', value: document.citySysCode },
    { label: '区编码', value: document.districtSysCode },
  ];
}

export function deductionRows(document: Deductions): SheetRow[] {
  const credit = (points: unknown, months: unknown) => (points ? `${points}分,` : '') + (months ? `有效期${months}个月` : '');
  return [
    { label: '省动态扣分', value: document.provinceSysdeduct ? `${document.provinceSysdeduct}分` : '' },
    { label: '市信用扣分', value: credit(document.citySysdeduct, document.termValidity) },
    { label: '区信用扣分', value: credit(document.districtSysdeduct, document.districtTermValidity) },
  ];
}
