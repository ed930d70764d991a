import { Observable, forkJoin, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { type LibraryCategoryRecord, LibraryCategoryType } from '@api/records/library.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { renewed } from '@core/values/renewed';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { classed } from '@offline/check/routine.rules';
import { unitsOfCheck } from '@shared/sheets';

/** A supervision record as the server has it. */
export interface ServerRecord {
  /** Nothing for a disclosure or a state setting. */
  routine: ServerRoutineRecord;
  documents: EnforcementDocumentRecord[];
  categories: LibraryCategoryRecord[];
  engineering: ProjectExtend;
  dictionary: DataDictionaryRecord[];
  units: ProjectCompanyRecord[];
}

const OPEN = 2;

/** Gives everything or fails: half a record would look like a whole one. */
export function serverRecord(
  api: ApiRegistry,
  enterpriseId: string,
  recordId: string,
  engineeringId: string | undefined,
): Observable<ServerRecord> {
  return forkJoin({
    routine: api.businessPlan.getRoutine(enterpriseId, recordId).pipe(map((routine) => readable(routine ?? {}))),
    documents: api.businessPlan.getDocuments(enterpriseId, null, recordId).pipe(map((documents) => documents ?? [])),
    categories: api.libraries
      .categories(enterpriseId, LibraryCategoryType.CheckItem, '', '', OPEN)
      .pipe(map((categories) => categories ?? [])),
    engineering: api.regions
      .projectsGet(regionEnterpriseId(enterpriseId), engineeringId)
      .pipe(map((engineering) => engineering?.extend ?? {})),
    dictionary: api.enterprises.dataDictionary(enterpriseId).pipe(map((entries) => entries ?? [])),
    units: unitsOfCheck(api, enterpriseId, recordId, engineeringId),
  });
}

/** The record as the station will have it once the problems and documents that wait in a package have been sent. */
export function withEntries(record: Observable<ServerRecord>, local?: SupervisionPlanPackage): Observable<ServerRecord> {
  if (!local) return record;
  return forkJoin([record, local.localIssues_up.findEntered(), local.localWenshu.findEntered()]).pipe(
    map(([{ routine, documents, ...rest }, problems, issued]) => ({
      ...rest,
      routine: { ...routine, problemRecoreds: renewed(routine.problemRecoreds ?? [], problems.map(classed)) },
      documents: renewed(documents, issued),
    })),
  );
}

/** The special check that the inspector described comes last, and problems stand under the kind of their first item. */
function readable(routine: ServerRoutineRecord): ServerRoutineRecord {
  return {
    ...routine,
    supervisorTypes: [...(routine.supervisorTypes ?? [])].sort((one, other) => Number(other.type) - Number(one.type)),
    problemRecoreds: (routine.problemRecoreds ?? []).map(classed),
  };
}
