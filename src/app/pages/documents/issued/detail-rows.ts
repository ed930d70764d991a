/*
 * Lays out a server record in a fixed order, from issue and party through conduct and sanctions to
 * delivery and signatures. Helpers return arrays that are spread in place, so a group that does
 * not apply leaves no gap.
 */
import { DELIVERY_METHOD_LABELS, type EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import type { SheetRow } from '@shared/sheets';
import { descriptionParts, issueRows, partyRows, rowsIf, sanctionRows, signatureRows } from '@shared/sheets/document-rows';
import { deductionRows, systemCodeRows, unitCodeRow } from '../document-texts';

/** A document as the server holds it, line by line. */
export function detailRows(
  document: Partial<EnforcementDocumentRecord>,
  engineering: Partial<ProjectExtend> | null | undefined,
  engineeringType?: string,
): SheetRow[] {
  // The clause row depends on the type; the other rows written out here stay even when their value
  // is missing. A missing `pushType` is looked up under an empty key.
  return [
    ...issueRows(document, engineering, engineeringType),
    ...partyRows(document, unitCodeRow(document)),
    { label: '行为描述', value: descriptionParts(document.problemDescription).names },
    ...systemCodeRows(document),
    ...rowsIf(document.type !== EnforcementDocumentType.Warning, { label: '违法条款', value: document.breachClauseDescription }),
    { label: '责令整改内容', value: document.reformContent },
    ...deductionRows(document),
    ...sanctionRows(document),
    { label: '送达方式', value: DELIVERY_METHOD_LABELS[document.pushType ?? ''] },
    ...signatureRows(document),
  ];
}
