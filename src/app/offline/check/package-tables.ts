import { Observable, defer, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { FileRecord } from '@api/records/file.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';
import type { TeamRecord } from '@api/records/user.record';
import { LocalTable } from '@core/local/local-table';
import { serverRows } from '@core/local/server-rows';
import { ServerTable } from '@core/local/server-table';
import { RunnerTask } from '@core/task-runner';
import { FileTable } from '../file-table';
import { supervisedProjects } from '../supervised-projects';

/** What a plan's package takes along. An empty answer says that there is nothing of the kind. */
export class PackageTable<T extends object> extends ServerTable<T> {
  constructor(table: string, request: () => Observable<T[] | null>) {
    super(table, () => request().pipe(map((rows) => rows ?? [])));
  }
}

/** The record of a check as the server has it: one row, or none where the server knows none. */
export class RoutineTable extends PackageTable<ServerRoutineRecord> {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string, type: number) {
    const one = (routine: ServerRoutineRecord | null) => (routine ? [routine] : []);
    super(`routine${planId}-${type}`, () => api.businessPlan.getRoutine(enterpriseId, planId).pipe(map(one)));
  }
}

/** The register data of the plan's project and of all its engineerings. */
export class PlanProjectTable extends PackageTable<ProjectExtend> {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string, projectId: string) {
    super(`project${planId}`, () =>
      supervisedProjects(api.regions, enterpriseId).pipe(
        map((rows) => rows.map(({ extend }) => extend).filter(({ id }) => id?.startsWith(projectId))),
      ),
    );
  }
}

/** The units of the plan's engineering. */
export class ProjectCompanyTable extends PackageTable<ProjectCompanyRecord> {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string, engineeringId: string) {
    super(`project-company${planId}`, () => api.regions.projectCompanyQuery(enterpriseId, engineeringId));
  }
}

export class TeamsTable extends PackageTable<TeamRecord> {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string) {
    super(`teams${planId}`, () => api.enterprises.teams(enterpriseId));
  }
}

/** The project's operation picture (项目运营图) with the markers drawn on it. */
export class PlanFilesDownloadTable extends FileTable {
  readonly drawings: LocalTable<GeometryRecord>;

  constructor(
    private readonly registry: ApiRegistry,
    enterpriseId: string,
    suffix: string,
    planId: string,
  ) {
    super(registry, enterpriseId, suffix);
    this.drawings = new LocalTable(`drawing_${planId}`);
  }

  download(group: string): RunnerTask<FileRecord[]> {
    return {
      observe: serverRows(() => this.registry.files.query(group).pipe(map((files) => files ?? []))).pipe(
        switchMap((files) => this.receive(files)),
      ),
      callback: (files, runner) => {
        const pictures = [...new Set(files.map(({ uniqueId }) => uniqueId).filter(Boolean))];
        runner.append(pictures.flatMap((picture) => [this.content(picture), this.markers(picture, group)]));
      },
    };
  }

  /** The check can be carried out without the picture. */
  private content(picture: string): RunnerTask {
    return { observe: defer(() => this.downFile(picture, true)), onErrorResumeNext: true };
  }

  private markers(picture: string, group: string): RunnerTask<GeometryRecord[]> {
    return {
      observe: serverRows(() => this.registry.drawings.query(picture, group).pipe(map((rows) => rows ?? []))).pipe(
        switchMap((rows) => this.drawings.receive(rows)),
      ),
    };
  }
}
