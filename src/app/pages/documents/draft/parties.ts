import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { type LibraryCategoryRecord, LibraryCategoryType, type LibraryRecord } from '@api/records/library.record';
import { type EngineeringMemberRecord, OrgType, type ProjectCompanyRecord } from '@api/records/project.record';
import { sameId } from '@core/values/same-id';
import type { PickEntry } from '@shared/pickers';
import { subjectKind } from '@shared/sheets/document-rows';
import type { FormTables } from './form-tables';

/** 责任主体: a kind of responsible party. `flags` tells units from persons, `tags` whose company is meant. */
export type Subject = Pick<LibraryRecord, 'id' | 'tags' | 'flags'> & { name?: string };

/** Whom a document is addressed to: a company of the project, one of its people, or a name that was typed. */
export interface Party extends PickEntry {
  id: string;
  name: string;
  orgType?: OrgType;
  enterpriseType?: OrgType;
}

/** The id of a party that was typed. */
export const TYPED = 'qt';

const EMPLOYERS: Readonly<Record<string, OrgType | undefined>> = {
  '2-1': OrgType.Constructor,
  '2-2': OrgType.Constructor,
  '2-4': OrgType.Constructor,
  '1-1': OrgType.Supervisor,
  '1-2': OrgType.Supervisor,
  '4-1': OrgType.Owner,
};

const KEY_PERSONS = [
  'contactId',
  'projectLeaderId',
  'primaryLeaderId',
  'professionUserId',
  'securityDirectorId',
  'professionUserId2',
  'professionUserId3',
] as const;

const IDENTITY_NUMBER =
  /^[1-9]\d{5}((18|19|[23]\d)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]|\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3})$/;

/** By its form alone: neither the check digit nor the calendar is asked. */
export const isIdentityNumber = (text: string | undefined): boolean => IDENTITY_NUMBER.test(text ?? '');

/** The kind of company that employs a kind of person, such as 2-1. */
export const employerOf = (personKind: string | null | undefined): OrgType | undefined => EMPLOYERS[personKind ?? ''];

export function subjectCategories({ categories }: Pick<FormTables, 'categories'>): LibraryCategoryRecord[] {
  return categories.filter(({ type }) => sameId(type, LibraryCategoryType.DutySubject));
}

/** The category that holds a subject. */
export function getUnitType(categories: readonly LibraryCategoryRecord[], subjectId: string): LibraryCategoryRecord | undefined {
  return categories.find(({ libraries }) => libraries?.some(({ id }) => sameId(id, subjectId)));
}

/** The subject of a stored document. One that has left the library stays as the document tells it; where it tells none, it is the first. */
export function storedSubject(
  categories: readonly LibraryCategoryRecord[],
  document: Partial<EnforcementDocumentRecord>,
): Subject | undefined {
  const { unitTypeId, unitTypeName } = document;
  if (!unitTypeId) return categories[0]?.libraries?.[0];
  const known = getUnitType(categories, unitTypeId)?.libraries?.find(({ id }) => sameId(id, unitTypeId));
  return known ?? { id: unitTypeId, name: unitTypeName, flags: subjectKind(document) };
}

const entry = (id: string, name: string): Party => ({ id, name, key: id, value: name });

export function unitParty({ orgId, orgName, orgType, orgCode, creditCode }: ProjectCompanyRecord): Party {
  return { ...entry(orgId, orgName), orgType, orgCode, creditCode };
}

export function personParty({ id, name, enterpriseName, enterpriseType, identityCard }: EngineeringMemberRecord): Party {
  return { ...entry(id, name), enterpriseName, enterpriseType, identityCard };
}

/** Those of the candidates that are the kind of company which a subject names. */
export function unitsOf({ tags }: Subject, candidates: readonly Party[]): Party[] {
  return candidates.filter(({ orgType }) => !!orgType && sameId(orgType, tags));
}

/** The people whom the subject's company names as its key persons. */
export function keyPersons({ tags }: Subject, { companies, members }: Pick<FormTables, 'companies' | 'members'>): Party[] {
  const employer = employerOf(tags);
  const company = employer && companies.find(({ orgType }) => sameId(orgType, employer));
  if (!company) return [];
  return members
    .filter(({ id, enterpriseType }) => sameId(enterpriseType, employer) && KEY_PERSONS.some((field) => sameId(company[field], id)))
    .map(personParty);
}

/** A name that was typed stands first. */
export function withTyped(candidates: readonly Party[], chosen: Party | undefined): Party[] {
  return chosen?.id === TYPED ? [entry(TYPED, chosen.name), ...candidates] : [...candidates];
}

/** The party of a stored document; none where it is not among the listed ones any more. */
export function storedParty(
  { accountabilityUnitId, accountabilityUnitName }: EnforcementDocumentRecord,
  listed: readonly Party[],
): Party | undefined {
  if (accountabilityUnitId === TYPED) return { id: TYPED, name: accountabilityUnitName ?? '' };
  return accountabilityUnitId ? listed.find(({ id }) => sameId(id, accountabilityUnitId)) : undefined;
}

/** A person without a work unit of their own has the one that was typed for the document. */
export function storedPerson(document: EnforcementDocumentRecord, members: FormTables['members']): Party | undefined {
  const person = storedParty(document, members.map(personParty));
  return person && { ...person, enterpriseName: person.enterpriseName || document.orgCode };
}

/** The earlier documents that went to a party as this subject. */
export function documentsTo(subject: Subject, party: Party, earlier: FormTables['earlier']): EnforcementDocumentRecord[] {
  return earlier.filter(
    ({ unitType, unitTypeId, accountabilityUnitId }) =>
      sameId(unitType, subject.flags) && sameId(unitTypeId, subject.id) && sameId(accountabilityUnitId, party.id),
  );
}
