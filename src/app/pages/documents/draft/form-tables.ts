import { Observable, forkJoin } from 'rxjs';
import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { LibraryCategoryRecord, LibraryRecord, LibraryTargetShipRecord } from '@api/records/library.record';
import type { PlanRecord } from '@api/records/plan.record';
import type { EngineeringMemberRecord, ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import type { ParticipantFields } from '@api/records/routine.record';
import type { TeamRecord } from '@api/records/user.record';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { dictionaryEntries } from '@offline/data-dictionary';

/** What the forms know of a check. The lists hold the tables' own rows: whoever adds something does so on a copy. */
export interface FormTables {
  routine?: Partial<ParticipantFields>;
  engineering?: Pick<ProjectExtend, 'workPermit'>;
  teams: readonly TeamRecord[];
  dictionary: readonly DataDictionaryRecord[];
  companies: readonly ProjectCompanyRecord[];
  members: readonly EngineeringMemberRecord[];
  categories: readonly LibraryCategoryRecord[];
  libraries: readonly LibraryRecord[];
  ships: readonly LibraryTargetShipRecord[];
  /** Every document that the engineering has received. */
  earlier: readonly EnforcementDocumentRecord[];
}

/** All at once, so that no choice on a form has to wait for what follows from it. */
export function readFormTables(local: SupervisionPlanPackage, plan: PlanRecord): Observable<FormTables> {
  return forkJoin({
    routine: local.routine.find(({ id }) => sameId(id, plan.id)),
    engineering: local.project.find(({ id }) => sameId(id, plan.engineeringId)),
    teams: local.teams.findAll(null, false),
    dictionary: local.dataDictionary.findAll(null, false),
    companies: local.projectCompany.findAll(null, false),
    members: local.queryAllMember.findAll(null, false),
    categories: local.localLibrary.categories.findAll(null, false),
    libraries: local.localLibrary.findAll(null, false),
    ships: local.localLibrary.libraryTargetShips.findAll(null, false),
    earlier: local.personInfo.findAll(null, false),
  });
}

/** One list of the dictionary, by the numbers of its keys. */
export function rankedEntries(dictionary: readonly DataDictionaryRecord[], type: number): DataDictionaryRecord[] {
  return dictionaryEntries(dictionary, type).sort((one, other) => Number(one.key) - Number(other.key));
}
