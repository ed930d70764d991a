import type { Code } from '@api/records/code-table';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type {
  DocumentProblemItemRecord,
  DutySubjectKind,
  EnforcementDocumentRecord,
  EnforcementDocumentType,
} from '@api/records/document.record';
import type { PlanRecord } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { dictionaryEntries, dictionaryLabel } from '@offline/data-dictionary';
import { type MemberEntry, participantFields } from '@shared/people';
import { readDuration } from '../document-texts';
import type { DocumentPreviewData } from '../preview/preview-rows';
import type { FormTables } from './form-tables';
import { type Party, type Subject, TYPED } from './parties';
import type { ItemSelection } from './problem-items';

/** 执法人员: member ids, names, and their teams, each list joined by ",". */
interface Officers {
  id?: string;
  name?: string;
  supervisionGroupId?: string;
  supervisionGroupName?: string;
}

/** The inspectors of the check. Its record names them by account number, a document by member id. */
export function checkOfficers({ routine, teams }: Pick<FormTables, 'routine' | 'teams'>): Officers {
  const accounts = (routine?.checkPersonId ?? '').split(',').filter(Boolean).map(Number);
  const members = teams
    .flatMap((team) => team.members ?? [])
    .filter(({ id, accountNumber }) => id && accounts.includes(Number(accountNumber)));
  return {
    id: [...new Set(members.map(({ id }) => id))].join(','),
    name: routine?.checkPersonName,
    supervisionGroupId: routine?.supervisionGroupId,
    supervisionGroupName: routine?.supervisionGroupName,
  };
}

/** The server's dates may carry a time. One that can't be read stays as it is. */
const storedDay = (date: string | undefined): string | undefined => dayText(date) || date;

/** A document while its form is open: what every kind of document holds, and how it is read from and written into its record. */
export abstract class DocumentDraft {
  abstract readonly type: EnforcementDocumentType;

  supervisorTypes: { type: Code; extendValue: string }[] = [];
  selUnit?: Subject;
  selPartner?: Party;
  problemdes?: string;
  days?: number | null = 7;
  signUp?: string;
  contactNumber?: string;
  lawEnforcementPerson: Officers;
  signInTime?: string;
  releaseTime?: string;

  /** Drawn once, so that a second attempt to save is the same document. */
  private id = CoreService.uuid();

  /** @param day of receipt and of issue; today where none is given */
  constructor(
    readonly plan: PlanRecord,
    readonly tables: FormTables,
    day?: string,
  ) {
    this.signInTime = this.releaseTime = dayText(day || new Date());
    this.lawEnforcementPerson = checkOfficers(tables);
  }

  /** The work unit of a listed person who has one is not for the inspector to change. */
  get takesWorkUnit(): boolean {
    return this.selPartner?.id === TYPED || !this.selPartner?.enterpriseName;
  }

  get workUnitText(): string {
    return this.selPartner?.enterpriseName || (this.selPartner?.id === TYPED ? '点击输入工作单位' : '');
  }

  setWorkUnit(enterpriseName: string): void {
    this.selPartner &&= { ...this.selPartner, enterpriseName };
  }

  setCheckTypes(entries: readonly DataDictionaryRecord[]): void {
    this.supervisorTypes = entries.map(({ key, value }) => ({ type: key, extendValue: value }));
  }

  setOfficers(people: readonly MemberEntry[]): void {
    const { checkPersonId, checkPersonName, ...teams } = participantFields(people);
    this.lawEnforcementPerson = { id: checkPersonId, name: checkPersonName, ...teams };
  }

  /** Copies, which a picker may tick. */
  entries(type: DictionaryType): DataDictionaryRecord[] {
    return dictionaryEntries(this.tables.dictionary, type).map((entry) => ({ ...entry }));
  }

  restore(stored: EnforcementDocumentRecord): void {
    const { supervisionGroupId, supervisionGroupName } = stored;
    this.id = stored.id;
    this.supervisorTypes = stored.supervisorTypes ?? [];
    this.problemdes = stored.problemDescription;
    this.days = stored.rectificationTerm;
    this.signUp = stored.signUp;
    this.contactNumber = stored.contactNumber;
    this.lawEnforcementPerson = {
      id: stored.lawEnforcementPerson,
      name: stored.lawEnforcementPersonname,
      supervisionGroupId,
      supervisionGroupName,
    };
    this.signInTime = storedDay(stored.signInTime);
    this.releaseTime = storedDay(stored.releaseTime);
  }

  toRecord(): EnforcementDocumentRecord {
    const { id, plan, type, signUp, contactNumber, signInTime, releaseTime } = this;
    return {
      id,
      bid: plan.id,
      type,
      engineeringId: plan.engineeringId,
      unitTypeId: this.selUnit?.id,
      accountabilityUnitId: this.selPartner?.id,
      accountabilityUnitName: this.selPartner?.name,
      problemDescription: this.problemdes,
      rectificationTerm: this.days,
      signUp,
      contactNumber,
      signInTime,
      releaseTime,
      lawEnforcementPerson: this.lawEnforcementPerson.id,
      lawEnforcementPersonname: this.lawEnforcementPerson.name,
      supervisorTypes: this.supervisorTypes.map(({ type, extendValue }) => ({ type, extendValue, supervisionId: id })),
    };
  }

  /** The record as it would be saved now, with names in place of ids. */
  toPreview(): DocumentPreviewData {
    const record = this.toRecord();
    return {
      ...record,
      plan: this.plan,
      workPermit: this.tables.engineering?.workPermit,
      supervisorTypes: this.supervisorTypes.map(({ extendValue }) => extendValue),
      unitTypeName: this.selUnit?.name,
      selUnitParentName: record.unitType,
      enterpriseName: this.selPartner?.enterpriseName,
      problems: record.problemDescription,
      againstLaws: record.breachClauseDescription,
      warningTime: readDuration(record.warningTime),
      grade: dictionaryLabel(this.tables.dictionary, DictionaryType.DocumentGrade, record.grade),
      lawEnforcementPerson: record.lawEnforcementPersonname,
    };
  }

  /** Of a document whose subject comes from the library of duty subjects. */
  protected subjectAndTeams(): Partial<EnforcementDocumentRecord> {
    const { supervisionGroupId, supervisionGroupName } = this.lawEnforcementPerson;
    const unitType = this.selUnit?.flags as DutySubjectKind | undefined;
    return { unitType, unitTypeName: this.selUnit?.name, supervisionGroupId, supervisionGroupName };
  }

  protected problemsOf({ item }: ItemSelection): DocumentProblemItemRecord[] {
    return item.map(({ id }) => ({ bid: this.id, problemId: id }));
  }
}
