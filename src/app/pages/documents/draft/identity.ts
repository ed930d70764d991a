/*
 * Carries a responsible person's papers between a document record and the form, under shorter
 * names, and writes them back under the record's own.
 */
import type { EnforcementDocumentRecord } from '@api/records/document.record';

/** The papers of a responsible person. */
export class Identity {
  /** 责任人身份证 */
  idCode?: string;
  /** 资格证书名称 */
  idName?: string;
  /** 资格证书编号 */
  idNumber?: string;

  /**
   * Without a document all three stay undefined, which clears a former person's papers.
   */
  constructor(document: Partial<EnforcementDocumentRecord> = {}) {
    this.idCode = document.personIdentityCard;
    this.idName = document.personCertificateName;
    this.idNumber = document.personCertificateCode;
  }

  toFields(): Partial<EnforcementDocumentRecord> {
    return { personIdentityCard: this.idCode, personCertificateName: this.idName, personCertificateCode: this.idNumber };
  }
}
