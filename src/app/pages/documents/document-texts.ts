import { ENFORCEMENT_DOCUMENT_LABELS, type EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { SheetRow } from '@shared/sheets';

type Document = Partial<EnforcementDocumentRecord>;

/** Every type that isn't known counts as a warning notice. */
export function documentName(type: number | undefined): string {
  return ENFORCEMENT_DOCUMENT_LABELS[type ?? ''] ?? ENFORCEMENT_DOCUMENT_LABELS[EnforcementDocumentType.Warning]!;
}

export function termLabel(type: number | undefined): string {
  return type === EnforcementDocumentType.StopWork ? '停工时间' : '整改时限';
}

/** A description holds the names of its problem items, "+", and what they add. */
export function descriptionParts(description: string | null | undefined): { names?: string; additions?: string } {
  const [names, additions] = description?.split('+') ?? [];
  return { names, additions };
}

export function rowsIf(condition: boolean, ...rows: SheetRow[]): SheetRow[] {
  return condition ? rows : [];
}

export function unitCodeRow({ orgCode, creditCode }: Pick<Document, 'orgCode' | 'creditCode'>): SheetRow {
  return orgCode ? { label: '组织机构代码', value: orgCode } : { label: '社会信用代码', value: creditCode };
}

export function personRows(
  workUnit: string | null | undefined,
  person: Pick<Document, 'personIdentityCard' | 'personCertificateName' | 'personCertificateCode'>,
): SheetRow[] {
  return [
    { label: '工作单位', value: workUnit },
    { label: '责任人身份证', value: person.personIdentityCard },
    { label: '资格证书名称', value: person.personCertificateName },
    { label: '资格证书编号', value: person.personCertificateCode },
  ];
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
