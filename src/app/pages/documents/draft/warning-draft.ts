/*
 * Holds the state of one warning notice while its form is edited. It starts from defaults for the
 * subject, party and description, and choosing another subject sets the latter two anew. Restoring
 * lays a stored notice over these defaults, and toRecord joins the result with the base record.
 */
import { type EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import { OrgType } from '@api/records/project.record';
import { dayText } from '@core/values/day-text';
import { sameId } from '@core/values/same-id';
import { DocumentDraft } from './document-draft';
import { type Party, type Subject, storedParty, storedSubject, subjectCategories, unitParty, unitsOf, withTyped } from './parties';

const USUAL_DESCRIPTION = '详见监督意见书';

/** A warning notice: it goes to a unit, and describes the behaviour in free words. */
export class WarningDraft extends DocumentDraft {
  readonly type = EnforcementDocumentType.Warning;

  /**
   * Must stand before selPartner, whose initializer searches it: fields are initialized in the
   * order of declaration.
   */
  private readonly partners = this.tables.companies.map(unitParty);
  /** Only the server sets it. */
  private warning: EnforcementDocumentRecord['warning'];

  /**
   * An empty document names no subject, so this is the first one of the first category.
   */
  override selUnit = storedSubject(subjectCategories(this.tables), {});
  override selPartner = this.partners.find(({ orgType }) => sameId(orgType, OrgType.Constructor));
  override problemdes?: string = USUAL_DESCRIPTION;

  get isComplete(): boolean {
    return !!(this.selPartner?.name && this.days && this.problemdes);
  }

  chooseSubject(subject: Subject): void {
    this.selUnit = subject;
    // Undefined where the project has no company of that kind; the notice is then incomplete until
    // a party is picked.
    this.selPartner = unitsOf(subject, this.partners)[0];
    this.problemdes = USUAL_DESCRIPTION;
  }

  /** Every company, whatever the subject. */
  offeredParties(): Party[] {
    return withTyped(this.partners, this.selPartner);
  }

  override restore(stored: EnforcementDocumentRecord): void {
    super.restore(stored);
    this.selUnit = storedSubject(subjectCategories(this.tables), stored);
    // A company that is no longer listed gives undefined, so a party has to be chosen again before
    // saving.
    this.selPartner = storedParty(stored, this.partners);
    this.warning = stored.warning;
    // Fills in today only where the stored notice has no day; an existing one stays.
    this.signInTime ||= dayText(new Date());
    this.releaseTime ||= dayText(new Date());
  }

  override toRecord(): EnforcementDocumentRecord {
    return { ...super.toRecord(), ...this.subjectAndTeams(), warning: this.warning };
  }
}
