import { Observable, map } from 'rxjs';
import type { RegionsApi } from '@api/clients/regions.api';
import { EngineeringStatus, type ProjectExtend, type ProjectRecord } from '@api/records/project.record';
import { regionEnterpriseId } from '@core/values/region-enterprise';

/** Open to the supervisors. */
const EXPORTED = 4;
const ALIVE = EngineeringStatus.Suspended | EngineeringStatus.UnderConstruction | EngineeringStatus.Other;

export type UsableProject = ProjectRecord & { extend: ProjectExtend };

/** The projects and engineerings under supervision, in one list. Takes the user's enterprise id. */
export function supervisedProjects(regions: RegionsApi, enterpriseId: string): Observable<UsableProject[]> {
  return regions.projects(regionEnterpriseId(enterpriseId), null, 'extends', ALIVE, EXPORTED).pipe(map(usableProjects));
}

/** What lists and trees may show, whatever the server sent. */
export function usableProjects(rows: readonly ProjectRecord[] | null): UsableProject[] {
  return (rows ?? []).filter(
    (row): row is UsableProject =>
      !!row.extend && ((row.extend.exportStatus ?? 0) & EXPORTED) !== 0 && row.extend.status !== EngineeringStatus.Terminated,
  );
}
