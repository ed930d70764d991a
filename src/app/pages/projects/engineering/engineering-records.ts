/*
 * Gathers the records of one engineering from seven requests that run side by side, and shapes the
 * answers into one object. Checks, disclosures and states come as different kinds of records, so
 * mergeRecords() brings them into one form and order. Missing lists become empty ones, while the
 * engineering's own data may stay undefined.
 */
import { Observable, forkJoin, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { DisclosureStatus, type SupervisionDisclosureRecord } from '@api/records/disclosure.record';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { type EngStateRecord, EngStateTaskStatus } from '@api/records/eng-state.record';
import { itemsOf } from '@api/records/paged-result.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { sameId } from '@core/values/same-id';
import type { EngineeringData } from '@shared/sheets';
import { disclosureRow, engStateRow, latestRecordFirst } from '@shared/lists/supervision-records';

/** What the station knows of an engineering, but for its photos. */
interface EngineeringRecords extends EngineeringData {
  routine: SupervisionRecordRow[];
  documents: EnforcementDocumentRecord[];
}

/** Answers with all of it or fails: a part would pass for the whole. */
export function engineeringRecords(api: ApiRegistry, enterpriseId: string, id: string): Observable<EngineeringRecords> {
  // The requests to regions take this id, all others the enterprise's own.
  const region = regionEnterpriseId(enterpriseId);
  return forkJoin({
    checks: api.businessPlan.getRoutines(enterpriseId, id, null, true),
    documents: api.businessPlan.projectDocuments(enterpriseId, id),
    engineering: api.regions.projectsGet(region, id),
    dictionary: api.enterprises.dataDictionary(enterpriseId),
    disclosures: api.routineSupervision.getSupervisionDisclosure(enterpriseId, '', '', DisclosureStatus.Done),
    states: api.routineSupervision.queryEngState(enterpriseId, '', '', null, id, EngStateTaskStatus.Approved),
    units: api.regions.projectCompanyQuery(region, id),
  }).pipe(
    map(({ checks, documents, engineering, dictionary, disclosures, states, units }) => ({
      data: engineering?.extend,
      dictionary: dictionary ?? [],
      units: units ?? [],
      routine: mergeRecords(id, itemsOf(checks), itemsOf(disclosures), itemsOf(states)),
      documents: documents ?? [],
    })),
  );
}

/**
 * Disclosures and states carry no counts of their own. These zeros give their rows the same fields
 * as the rows of checks.
 */
const NOTHING_FOUND = { problemRecoredsNum: 0, documentType1: 0, documentType2: 0, documentType3: 0 };

/** The records of every kind, the latest first. The server can't pick the disclosures of one engineering: they are all the station's. */
function mergeRecords(
  engineeringId: string,
  checks: SupervisionRecordRow[],
  disclosures: SupervisionDisclosureRecord[],
  states: EngStateRecord[],
): SupervisionRecordRow[] {
  // Only the disclosures are filtered here, since the states were already requested with the
  // engineering's id.
  const tasks = [...disclosures.filter((task) => sameId(task.engineeringId, engineeringId)).map(disclosureRow), ...states.map(engStateRow)];
  // The zeros are spread last and so win over fields of the same name. The sort works on a new
  // array and leaves the lists passed in as they were.
  return [...checks, ...tasks.map((task) => ({ ...task, ...NOTHING_FOUND }))].sort(latestRecordFirst);
}
