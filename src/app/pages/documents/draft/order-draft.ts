import { DeliveryMethod, DutySubjectKind, type EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { PlanRecord } from '@api/records/plan.record';
import { sameId } from '@core/values/same-id';
import { cardName } from '../document-texts';
import { DocumentDraft } from './document-draft';
import type { FormTables } from './form-tables';
import { Identity } from './identity';
import {
  type Party,
  type Subject,
  TYPED,
  documentsTo,
  getUnitType,
  isIdentityNumber,
  keyPersons,
  personParty,
  storedParty,
  storedPerson,
  storedSubject,
  subjectCategories,
  unitParty,
  unitsOf,
  withTyped,
} from './parties';
import {
  type Clause,
  ITEM_FIELDS,
  type ItemFields,
  type ItemSelection,
  describe,
  getCate,
  itemFields,
  offeredClauses,
  passedOn,
  setPath,
} from './problem-items';

/** The two codes by which a unit is known. A new document asks for the credit code; a stored one without it, for the other. */
const ORGANISATION_CODE = { field: 'orgCode', name: '组织机构代码', length: 9 } as const;
const CREDIT_CODE = { field: 'creditCode', name: '社会信用代码', length: 18 } as const;

/** A document that cites a problem item: a rectification order, a stop-work order or a bad-behaviour finding. */
export class OrderDraft extends DocumentDraft {
  selProblem: ItemSelection = { item: [], level: [] };
  /** They stay in sight after a change of subject, until the next item is chosen. */
  fromItem: ItemFields = {};
  codeType: typeof ORGANISATION_CODE | typeof CREDIT_CODE = CREDIT_CODE;
  codes: { orgCode?: string; creditCode?: string } = {};
  identity = new Identity();
  stoppageScope?: string;
  reformContent?: string;
  pushType?: DeliveryMethod = DeliveryMethod.Direct;

  private readonly partners = this.tables.companies.map(unitParty);
  /** Who can be the party of the present subject. */
  private currentPt = this.partners;
  private readonly categories = getCate(this.tables);

  constructor(
    readonly type: EnforcementDocumentType,
    plan: PlanRecord,
    tables: FormTables,
    checkDate?: string,
  ) {
    super(plan, tables, checkDate);
  }

  /** It goes to a unit, has a scope, and may be repeated without a question. */
  get stopsWork(): boolean {
    return this.type === EnforcementDocumentType.StopWork;
  }

  get needsDays(): boolean {
    return this.type !== EnforcementDocumentType.BadBehaviour;
  }

  get toUnit(): boolean {
    return this.stopsWork || sameId(this.selUnit?.flags, DutySubjectKind.Unit);
  }

  get toPerson(): boolean {
    return !this.stopsWork && sameId(this.selUnit?.flags, DutySubjectKind.Person);
  }

  get partyLabel(): string {
    return this.toUnit ? '责任单位' : '责任个人';
  }

  get unValidCode(): boolean {
    return this.codes[this.codeType.field]?.length !== this.codeType.length;
  }

  get unValidIdCode(): boolean {
    return !isIdentityNumber(this.identity.idCode);
  }

  get warningText(): string {
    const { warning, warningTime } = this.fromItem;
    return cardName(warning) + ((warning && warningTime) || '');
  }

  get isComplete(): boolean {
    const { selPartner, identity } = this;
    if (!this.selProblem.item.length || !selPartner?.name) return false;
    if (this.toUnit && this.unValidCode) return false;
    if (this.toPerson && (!selPartner.enterpriseName || this.unValidIdCode || !identity.idName || !identity.idNumber)) return false;
    if (this.needsDays && !this.days) return false;
    return [this.pushType, this.signUp?.trim(), this.contactNumber?.trim(), this.lawEnforcementPerson.id, this.reformContent].every(
      Boolean,
    );
  }

  /** A subject brings its company along; a person and the problem item have to be chosen anew. */
  chooseSubject(subject: Subject): void {
    const kind = getUnitType(subjectCategories(this.tables), subject.id)?.flags;
    const isPerson = sameId(kind, DutySubjectKind.Person);
    this.selUnit = subject;
    this.currentPt = isPerson ? keyPersons(subject, this.tables) : this.partners;
    this.problemdes = '';
    this.selProblem = { item: [], level: [] };

    const [unit] = unitsOf(subject, this.currentPt);
    this.setParty(unit);
    if (!unit) return;
    const [earlier] = documentsTo(subject, unit, this.tables.earlier);
    const { field } = this.codeType;
    this.codes = earlier ? { creditCode: earlier.creditCode } : { [field]: unit[field] };
  }

  /** The companies of the subject's kind; where there are none, whoever else can be its party. */
  offeredParties(subject: Subject): Party[] {
    const units = unitsOf(subject, this.currentPt);
    return units.length ? units : withTyped(this.currentPt, this.selPartner);
  }

  /** What an earlier document tells of the party comes before what the project's register tells. */
  chooseParty(subject: Subject, party: Party): void {
    const earlier = documentsTo(subject, party, this.tables.earlier).find((one) => one.accountabilityUnitName === party.name);
    this.setParty(party);
    if (this.toUnit) {
      const takesOrgCode = this.codeType === ORGANISATION_CODE && party.orgCode;
      this.codes = takesOrgCode ? { orgCode: takesOrgCode } : { creditCode: (earlier ?? party).creditCode ?? undefined };
    } else if (earlier && party.id !== TYPED) {
      // Two typed names may well be two people.
      this.identity = new Identity(earlier);
      if (earlier.orgCode) this.setWorkUnit(earlier.orgCode);
    } else {
      this.identity.idCode = party.identityCard ?? undefined;
    }
  }

  offeredClauses(subject: Subject): Clause[] {
    return offeredClauses(this.categories, this.type, subject.id);
  }

  chooseItems(selection: ItemSelection): void {
    this.selProblem = selection;
    this.problemdes = describe(selection.item);
    this.fromItem = itemFields(selection.item[0], this.tables);
  }

  override restore(stored: EnforcementDocumentRecord): void {
    super.restore(stored);
    this.selUnit = storedSubject(subjectCategories(this.tables), stored);
    this.restoreParty(stored);
    this.restoreItems(stored);
    this.stoppageScope = stored.stoppageScope;
    this.reformContent = stored.reformContent;
    this.pushType = stored.pushType;
  }

  override toRecord(): EnforcementDocumentRecord {
    const subject = this.subjectAndTeams();
    return {
      ...super.toRecord(),
      ...subject,
      recordObject: subject.unitTypeName,
      recordObjectType: subject.unitType,
      orgCode: this.codes.orgCode || (this.selPartner?.enterpriseName ?? undefined),
      creditCode: this.codes.creditCode,
      ...(this.stopsWork ? { stoppageScope: this.stoppageScope } : this.identity.toFields()),
      problemId: this.selProblem.item[0]?.id,
      problems: this.problemsOf(this.selProblem),
      ...this.fromItem,
      reformContent: this.reformContent,
      pushType: this.pushType,
    };
  }

  /** Nothing of the former party may pass to the next. */
  private setParty(party: Party | undefined): void {
    this.selPartner = party;
    this.codes = {};
    this.identity = new Identity();
  }

  private restoreParty(stored: EnforcementDocumentRecord): void {
    const { members } = this.tables;
    if (this.toPerson) {
      const employer = this.selUnit?.tags?.split('-')[0];
      this.currentPt = members.filter(({ enterpriseType }) => !!employer && sameId(enterpriseType, employer)).map(personParty);
    }
    this.selPartner = this.toPerson ? storedPerson(stored, members) : storedParty(stored, this.partners);
    this.identity = new Identity(stored);
    this.codeType = stored.creditCode ? CREDIT_CODE : ORGANISATION_CODE;
    const { field } = this.codeType;
    // Of a person, the field of the organisation code holds the work unit.
    if (!this.toPerson || field !== 'orgCode') this.codes = { [field]: stored[field] };
  }

  /** What the library can't tell any more keeps its stored value. */
  private restoreItems(stored: EnforcementDocumentRecord): void {
    this.selProblem = setPath(stored, this.categories);
    const known = this.categories.flatMap(({ children }) => children).find(({ id }) => sameId(id, this.selProblem.item[0]?.id));
    this.fromItem = { ...Object.fromEntries(ITEM_FIELDS.map((field) => [field, stored[field]])), ...(known && passedOn(known)) };
  }
}
