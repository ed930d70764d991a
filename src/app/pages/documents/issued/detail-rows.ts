import {
  DELIVERY_METHOD_LABELS,
  DutySubjectKind,
  type EnforcementDocumentRecord,
  EnforcementDocumentType,
  WARNING_CARD_LABELS,
} from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import { dayText } from '@core/day-text';
import type { SheetRow } from '@shared/sheets';
import {
  deductionRows,
  descriptionParts,
  documentName,
  personRows,
  rowsIf,
  systemCodeRows,
  termLabel,
  unitCodeRow,
} from '../document-texts';

const { Rectification, StopWork, BadBehaviour, Warning } = EnforcementDocumentType;

/** A document as the server holds it, line by line. */
export function detailRows(
  document: Partial<EnforcementDocumentRecord>,
  engineering: Partial<ProjectExtend> | null | undefined,
  engineeringType?: string,
): SheetRow[] {
  const { type, rectificationTerm } = document;
  const warning = (WARNING_CARD_LABELS[document.warning ?? ''] ?? '无') + (document.warningTime || '');
  return [
    { label: '文书类型', value: documentName(type) },
    { label: '文书编号', value: document.code },
    { label: '检查类型', value: document.supervisorTypes?.map(({ extendValue }) => extendValue).join(',') },
    { label: '工程名称', value: engineering?.name },
    { label: '工程类型', value: engineeringType },
    { label: '施工许可证', value: engineering?.workPermit },
    { label: '责任主体', value: document.unitTypeName },
    ...partyRows(document),
    { label: '行为描述', value: descriptionParts(document.problemDescription).names },
    ...systemCodeRows(document),
    ...rowsIf(type !== Warning, { label: '违法条款', value: document.breachClauseDescription }),
    { label: '责令整改内容', value: document.reformContent },
    ...deductionRows(document),
    { label: termLabel(type), value: rectificationTerm ? `${rectificationTerm}天` : '-' },
    ...rowsIf(type === StopWork, { label: '停工范围', value: document.stoppageScope }),
    ...rowsIf(type !== Warning, { label: '警示', value: warning }),
    { label: '送达方式', value: DELIVERY_METHOD_LABELS[document.pushType ?? ''] },
    { label: '签收人', value: document.signUp },
    { label: '联系电话', value: document.contactNumber },
    { label: '签收日期', value: dayText(document.signInTime) },
    { label: '执法人员', value: document.releaseName },
    { label: '签发日期', value: dayText(document.releaseTime) },
  ];
}

/** Where a document doesn't tell the kind of its subject, a finding is against a person and an order against a unit. */
function partyRows(document: Partial<EnforcementDocumentRecord>): SheetRow[] {
  const { type, unitType } = document;
  const kind = Number(unitType) || (type === BadBehaviour ? DutySubjectKind.Person : DutySubjectKind.Unit);
  const hasCode = unitType ? type !== Warning : type === Rectification || type === StopWork;
  return [
    { label: kind === DutySubjectKind.Unit ? '责任单位' : '责任个人', value: document.accountabilityUnitName },
    ...rowsIf(kind === DutySubjectKind.Unit && hasCode, unitCodeRow(document)),
    ...rowsIf(kind === DutySubjectKind.Person, ...personRows(document.orgCode, document)),
  ];
}
