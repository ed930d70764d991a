import { EMPTY, Observable, defer, filter, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { FileRecord } from '@api/records/file.record';
import type { LibraryCategoryRecord, LibraryRecord, LibraryTargetShipRecord, TargetRecord } from '@api/records/library.record';
import type { RegionDrawingRecord } from '@api/records/region.record';
import { ServerTable } from '@core/local/server-table';
import { RunnerTask } from '@core/task-runner';
import { FileTable } from './file-table';

/** Region types whose drawings are taken along: 1 to 1024. */
const DRAWN_REGIONS = 2047;

/**
 * The libraries (分项) of the given types, with what belongs to them. Tables of the same alias share their rows, which an empty
 * answer leaves as they are.
 */
export class LibrariesTable extends ServerTable<LibraryRecord> {
  name = '分项指标';
  readonly categories: LibraryCategoriesTable;
  readonly libraryTargetShips: LibraryTargetShipsTable;
  readonly files: FileTable;

  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly type: number,
    alias?: string,
  ) {
    super(
      `libraries_${alias || type}`,
      () => api.libraries.query(enterpriseId, null, type, 'targets', 2).pipe(filter(Boolean)),
      (libraries, runner) => runner.append(libraries.filter(({ groupId }) => groupId).map((library) => this.attachment(library))),
    );
    this.categories = new LibraryCategoriesTable(api, enterpriseId, type, alias);
    this.libraryTargetShips = new LibraryTargetShipsTable(api, enterpriseId, type, alias);
    this.files = new FileTable(api, enterpriseId, `libraries_files_${type}`);
  }

  getTargets(library: LibraryRecord): TargetRecord[] | undefined {
    return library.targets ? [...library.targets] : undefined;
  }

  /** A library takes its first attached file along. It is complete without it. */
  private attachment({ groupId }: LibraryRecord): RunnerTask {
    const keep = (file: FileRecord) => this.files.enforced.append([file]).pipe(switchMap(() => this.files.downUniqueFile(file.uniqueId)));
    return {
      observe: defer(() => this.api.files.query(groupId)).pipe(switchMap((files) => (files?.length ? keep(files[0]) : EMPTY))),
      onErrorResumeNext: true,
    };
  }
}

/** Which targets (指标) belong to which libraries. */
export class LibraryTargetShipsTable extends ServerTable<LibraryTargetShipRecord> {
  name = '分项和指标多对多关系表数据';

  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly type: number,
    alias?: string,
  ) {
    super(`libraryTargetShips_${alias || type}`, () => this.ask(type));
  }

  /** @param type asked for in place of the table's own type */
  override download(type?: number): RunnerTask<LibraryTargetShipRecord[]> {
    return type ? this.downloadFrom(() => this.ask(type)) : super.download();
  }

  private ask(type: number): Observable<LibraryTargetShipRecord[]> {
    return this.api.libraries.queryTargetShips(this.enterpriseId, '', type, 'targets').pipe(filter(Boolean));
  }
}

/** The trees of library categories of the given types, each with its libraries: documents find the duty subjects among them. */
export class LibraryCategoriesTable extends ServerTable<LibraryCategoryRecord> {
  name = '';

  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly type: number,
    alias?: string,
  ) {
    super(`libraryCategories_${alias || type}`, () =>
      api.libraries.categories(enterpriseId, type, null, 'libraries', 2).pipe(filter(Boolean)),
    );
  }
}

/** Which drawings show the regions of a site. Its download brings the drawings too. */
export class DrawingTable extends ServerTable<RegionDrawingRecord> {
  readonly regionType = DRAWN_REGIONS;
  readonly files: FileTable;

  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionid: string,
    alias?: string,
  ) {
    super(
      `drawing_${alias || regionid}`,
      () => api.regions.darwings(enterpriseId, regionid, this.regionType),
      (rows, runner) => runner.append(drawingFileTasks(rows, this.files)),
    );
    this.files = new FileTable(api, enterpriseId);
  }
}

/** Fetches each drawing of the rows once. A drawing that can't be had is passed over: whoever opens it is told. */
export function drawingFileTasks(rows: readonly { drawingId: string | null }[], files: FileTable): RunnerTask[] {
  const drawings = new Set(rows.map(({ drawingId }) => drawingId).filter((id) => !!id) as string[]);
  return [...drawings].map((id) => ({ observe: defer(() => files.downFile(id, true)), onErrorResumeNext: true }));
}
