import {
  DutySubjectKind,
  ENFORCEMENT_DOCUMENT_LABELS,
  type EnforcementDocumentRecord,
  EnforcementDocumentType,
  WARNING_CARD_LABELS,
} from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import { dayText } from '@core/values/day-text';
import type { SheetRow } from './sheet-rows.component';

type Document = Partial<EnforcementDocumentRecord>;

const { Rectification, StopWork, BadBehaviour, Warning } = EnforcementDocumentType;

/** Every type that isn't known counts as a warning notice. */
export function documentName(type: number | undefined): string {
  return ENFORCEMENT_DOCUMENT_LABELS[type ?? ''] ?? ENFORCEMENT_DOCUMENT_LABELS[Warning]!;
}

export function termLabel(type: number | undefined): string {
  return type === StopWork ? '停工时间' : '整改时限';
}

/** A description holds the names of its problem items, "+", and what they add. */
export function descriptionParts(description: string | null | undefined): { names?: string; additions?: string } {
  const [names, additions] = description?.split('+') ?? [];
  return { names, additions };
}

export function rowsIf(condition: boolean, ...rows: SheetRow[]): SheetRow[] {
  return condition ? rows : [];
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

/** How the sheet of an issued document begins: what it is, where it was issued, and to what kind of subject. */
export function issueRows(
  document: Document,
  engineering: Partial<ProjectExtend> | null | undefined,
  engineeringType?: string,
): SheetRow[] {
  return [
    { label: '文书类型', value: documentName(document.type) },
    { label: '文书编号', value: document.code },
    { label: '检查类型', value: document.supervisorTypes?.map(({ extendValue }) => extendValue).join(',') },
    { label: '工程名称', value: engineering?.name },
    { label: '工程类型', value: engineeringType },
    { label: '施工许可证', value: engineering?.workPermit },
    { label: '责任主体', value: document.unitTypeName },
  ];
}

/** Where a document doesn't tell the kind of its subject, a finding is against a person and an order against a unit. */
export function subjectKind({ type, unitType }: Document): number {
  return Number(unitType) || (type === BadBehaviour ? DutySubjectKind.Person : DutySubjectKind.Unit);
}

export function partyRows(document: Document, unitCode: SheetRow): SheetRow[] {
  const { type, unitType } = document;
  const kind = subjectKind(document);
  const hasCode = unitType ? type !== Warning : type === Rectification || type === StopWork;
  return [
    { label: kind === DutySubjectKind.Unit ? '责任单位' : '责任个人', value: document.accountabilityUnitName },
    ...rowsIf(kind === DutySubjectKind.Unit && hasCode, unitCode),
    ...rowsIf(kind === DutySubjectKind.Person, ...personRows(document.orgCode, document)),
  ];
}

/** The term, the scope of a stop of work, and the warning. */
export function sanctionRows({ type, rectificationTerm, stoppageScope, warning, warningTime }: Document): SheetRow[] {
  return [
    { label: termLabel(type), value: Number(rectificationTerm) ? `${rectificationTerm}天` : '-' },
    ...rowsIf(type === StopWork, { label: '停工范围', value: stoppageScope }),
    ...rowsIf(type !== Warning, { label: '警示', value: (WARNING_CARD_LABELS[warning ?? ''] ?? '无') + (warningTime || '') }),
  ];
}

export function signatureRows(document: Document): SheetRow[] {
  return [
    { label: '签收人', value: document.signUp },
    { label: '联系电话', value: document.contactNumber },
    { label: '签收日期', value: dayText(document.signInTime) },
    { label: '执法人员', value: document.releaseName },
    { label: '签发日期', value: dayText(document.releaseTime) },
  ];
}
