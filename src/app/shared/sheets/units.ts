import { Observable, of, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { OrgType, type ProjectCompanyRecord } from '@api/records/project.record';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { unitOf } from '../projects/project-tree';
import type { SheetRow } from './sheet-rows.component';

/** The units of an engineering with those who answer for them. */
export function unitRows(units: readonly ProjectCompanyRecord[], withOwner = true): SheetRow[] {
  const [supervisor, contractor] = [unitOf(units, OrgType.Supervisor), unitOf(units, OrgType.Constructor)];
  return [
    ...(withOwner ? [{ label: '建设单位', value: unitOf(units, OrgType.Owner)?.orgName }] : []),
    { label: '监理单位', value: supervisor?.orgName },
    { label: '项目总监', value: supervisor?.projectLeaderName },
    { label: '施工单位', value: contractor?.orgName },
    { label: '项目经理', value: contractor?.projectLeaderName },
    { label: '安全主任', value: contractor?.securityDirectorName },
    { label: '安全员', value: contractor?.professionUserName },
  ];
}

/** The units as they were at the time of a check; where the server kept none, those of today. */
export function unitsOfCheck(
  { routineSupervision, regions }: ApiRegistry,
  enterpriseId: string,
  planId: string,
  engineeringId: string | undefined,
): Observable<ProjectCompanyRecord[]> {
  const region = regionEnterpriseId(enterpriseId);
  return routineSupervision
    .supervisionShip(region, planId)
    .pipe(switchMap((units) => (units?.length ? of(units) : regions.projectCompanyQuery(region, engineeringId))));
}
