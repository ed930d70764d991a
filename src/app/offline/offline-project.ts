import { EMPTY, Observable, catchError, concat, concatMap, defer, forkJoin, ignoreElements, map, of, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { FileRecord } from '@api/records/file.record';
import type { LayoutDrawingRecord, RegionRecord, SectionRecord } from '@api/records/region.record';
import { Suffix } from '@core/local/local-store';
import { onDevice } from '@core/local/on-device';
import { ServerTable } from '@core/local/server-table';
import { sameId } from '@core/values/same-id';
import { RunnerTask } from '@core/task-runner';
import { WriteRefused } from '@platform/device-files';
import { removalsTask } from './check/package-upload';
import { COPIES, FileTable, REMOVED, wasTried } from './file-table';
import { DrawingTable, drawingFileTasks } from './library-tables';

/** Region types 1 to 8192, all but 2 and 4096. */
const SITE_REGIONS = 12285;

export class RegionTable extends ServerTable<RegionRecord> {
  name = '部位';
  /** The region types that the download asks for. */
  regionType = SITE_REGIONS;

  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
  ) {
    super(`region_${regionId}`, () => api.regions.query(enterpriseId, regionId, this.regionType));
  }
}

export class SectionTable extends ServerTable<SectionRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
  ) {
    super(`section_${regionId}`, () => api.regions.sections(enterpriseId, regionId, 1, 'regions'));
  }
}

/** Which house layout each region has. */
export class RegionAndHouseTable extends ServerTable {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
  ) {
    super(`regionAndHourse-${regionId}`, () => api.regions.regionAndLayoutQuery(enterpriseId, regionId));
  }
}

/** The drawings of the house layouts. */
export class HouseDrawingTable extends ServerTable<LayoutDrawingRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
  ) {
    super(
      `house-drawing-${regionId}`,
      () => api.regions.layoutDrawings(enterpriseId, regionId),
      (rows, runner) => runner.append(drawingFileTasks(rows, new FileTable(api, enterpriseId))),
    );
  }
}

/**
 * What is taken along of one region for one kind of work (`model`). Holds no data of its own: a package can be made anew
 * from the same arguments at any time and sees the same tables.
 */
export class OfflineProject {
  readonly regions: RegionTable;
  readonly drawings: DrawingTable;
  readonly sections: SectionTable;
  /** Server files that were copied into the package. */
  readonly serverFiles: FileTable;
  /** Server files that the user removed. */
  readonly removeFiles: FileTable;
  /** Files made on this device, waiting to be sent; its lists show the copied server files as well. */
  readonly files: FileTable;
  readonly houseModel: RegionAndHouseTable;
  readonly houseDrawing: HouseDrawingTable;

  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
    readonly model: string,
  ) {
    const files = `${model}_${regionId}`;
    this.regions = new RegionTable(api, enterpriseId, regionId);
    this.drawings = new DrawingTable(api, enterpriseId, regionId);
    this.sections = new SectionTable(api, enterpriseId, regionId);
    this.serverFiles = new FileTable(api, enterpriseId, `${files}${COPIES}`);
    this.removeFiles = new FileTable(api, enterpriseId, `${files}${REMOVED}`);
    this.files = new PackageFiles(api, enterpriseId, `${files}_up`, this.serverFiles, this.removeFiles);
    this.houseModel = new RegionAndHouseTable(api, enterpriseId, regionId);
    this.houseDrawing = new HouseDrawingTable(api, enterpriseId, regionId);
    this.init();
  }

  /** Runs before the fields of a subclass get their values: a field that it sets must be a `declare` field there. */
  init(): void {
    // For packages that change the tables above.
  }

  getDownloadTasks(): RunnerTask[] {
    return [this.sections.download(), this.regions.download(), this.drawings.download()];
  }

  getUploadTasks(): RunnerTask[] {
    return [this.files.upload(), removalsTask(this)];
  }

  /** Empties the tables of the package. */
  clear(): void {
    // With that, `clearBatchs` drops the files whole, sent or not. The tables of the region stay: they serve its other packages too.
    this.files.forgetSent();
  }

  /**
   * Takes the package off the device, with the files that nothing else shows. Needs no room.
   * @param _ended nobody can download it again
   */
  remove(_ended: boolean): Observable<unknown> {
    return this.removeWith([...this.fetched, this.files]);
  }

  /**
   * Takes back a first download that has failed. Its photos and pictures stay, because the next try goes on from there, unless
   * the device had no room for them.
   */
  takeBack(failure: unknown): Observable<unknown> {
    return this.removeWith(failure instanceof WriteRefused ? this.fetched : []);
  }

  protected removeWith(files: readonly FileTable[]): Observable<unknown> {
    const emptied = defer(() => {
      this.clear();
      this.removeFiles.clear();
      return of(null);
    });
    return onDevice(concat(concat(...files.map((table) => table.deleteFiles())).pipe(catchError(() => EMPTY)), emptied));
  }

  /** The copies of the server's files. */
  protected get fetched(): FileTable[] {
    return [this.serverFiles];
  }

  /** Drops what was entered, once it is sent. */
  clearBatchs(): void {
    this.files.clearSent();
  }
}

/** The files of a package: those of this device, and the copies of server files that the user has not removed. */
class PackageFiles extends FileTable {
  constructor(
    api: ApiRegistry,
    enterpriseId: string,
    suffix: string,
    private readonly serverFiles: FileTable,
    private readonly removeFiles: FileTable,
  ) {
    super(api, enterpriseId, suffix);
  }

  /** Like every file list it comes twice, but the server is never asked. */
  override query(group: string): Observable<FileRecord[]> {
    return super.query(group, true).pipe(
      concatMap((own) =>
        forkJoin([this.serverFiles.findAll((file) => file.group === group), this.removeFiles.findAll()]).pipe(
          map(([copied, removed]) => {
            const copies = copied.filter((file) => !isIn(own, file));
            return [...own, ...copies].filter((file) => !isIn(removed, file));
          }),
        ),
      ),
    );
  }

  /** What the server has, or may have, is marked: it is removed there with the next upload. Needs no room, and makes some. */
  override delete(id: unknown, suffix?: Suffix): Observable<FileRecord | null> {
    const mark = (file: FileRecord) => this.removeFiles.enforced.addOrUpdate(file);
    const gone = (file: FileRecord, table: FileTable, isMarked: boolean) =>
      concat(isMarked ? mark(file).pipe(ignoreElements()) : EMPTY, table.discard(file), of(file));
    return this.get(id, true, suffix).pipe(
      switchMap((own) => {
        if (own) return gone(own, this, wasTried(own));
        return this.serverFiles.get(id).pipe(switchMap((copy) => (copy ? gone(copy, this.serverFiles, true) : EMPTY)));
      }),
    );
  }

  /** The photo may arrive and its answer be lost, so the row tells of the attempt before it is made. */
  protected override trying({ id }: FileRecord): Observable<unknown> {
    return this.get(id).pipe(switchMap((own) => (own ? this.enforced.addOrUpdate({ ...own, progress: 0 }) : of(null))));
  }

  protected override sentFields({ progress: _progress, ...fields }: FileRecord): Partial<FileRecord> {
    return fields;
  }
}

/** Whether a file is among those listed. */
export const isIn = (files: readonly FileRecord[], file: FileRecord): boolean => files.some(({ id }) => sameId(id, file.id));
