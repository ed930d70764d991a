/*
 * Turns an enforcement document into the labelled rows of a review, from head to signatures.
 * Shared builders supply the head, party, sanction and signature parts, and the rows between them
 * depend on the document's type and unit type.
 */
import type { Labels } from '@api/records/code-table';
import { type EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import type { SheetRow } from '@shared/sheets';
import { descriptionParts, issueRows, partyRows, rowsIf, sanctionRows, signatureRows } from '@shared/sheets/document-rows';

const GRADE_LABELS: Labels = { 1: '非常严重', 2: '很严重', 4: '严重', 8: '一般', 16: '轻微', 32: '无' };

/** A document as a review shows it, line by line. */
export function reviewedDocumentRows(stored: EnforcementDocumentRecord, engineering?: ProjectExtend, engineeringType?: string): SheetRow[] {
  // The type may be stored as '2'. It is converted once, and the copy below passes the number on,
  // because the comparisons here are strict.
  const type = Number(stored.type) as EnforcementDocumentType;
  const document = { ...stored, type };
  // From 临边,洞口+B1,B2+其余 the names are 临边,洞口 and the additions B1,B2.
  const { names, additions } = descriptionParts(document.problemDescription);
  const isBinding = type !== EnforcementDocumentType.Warning;
  // The order here is the order on the sheet. Deducted points of 3 read 3分, while 0, '0' and a
  // missing value read as a dash.
  return [
    ...issueRows(document, engineering, engineeringType),
    ...partyRows(document, { label: '组织机构代码', value: document.orgCode }),
    { label: '行为描述', value: names },
    ...rowsIf(isBinding, { label: '违法条款', value: document.breachClauseDescription }, { label: '编码', value: additions }),
    ...rowsIf(!document.unitType && type === EnforcementDocumentType.StopWork, { label: '市码', value: document.warningStr }),
    ...sanctionRows(document),
    ...rowsIf(
      isBinding,
      { label: '档次', value: GRADE_LABELS[document.grade ?? ''] },
      { label: '予以扣分', value: Number(document.deductScore) ? `${document.deductScore}分` : '-' },
    ),
    ...signatureRows(document),
  ];
}
