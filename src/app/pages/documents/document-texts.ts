import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { SheetRow } from '@shared/sheets';

type Document = Partial<EnforcementDocumentRecord>;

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
