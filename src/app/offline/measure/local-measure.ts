import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { Observable, catchError, forkJoin, map, of, switchMap, tap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { BatchRecord, LibraryValueRecord, MatterRecord, TargetValueRecord, ValuePointRecord } from '@api/records/batch.record';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { RegionDrawingRecord, RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import { onDevice } from '@core/local/on-device';
import { serverRows } from '@core/local/server-rows';
import { sameId } from '@core/values/same-id';
import { RunnerTask, sendThenRenew } from '@core/task-runner';
import { LibrariesTable } from '../library-tables';
import { OfflineProject } from '../offline-project';
import { forgetArrived, newParts, sendNew } from './arrived-rows';
import {
  BatchTable,
  BUILDING_ID,
  CheckedTargetTable,
  ConstructionTable,
  CoreBatchTable,
  GeoTable,
  LibraryExtendTable,
  MatterTable,
  PartnerTable,
  RegionPartnerTable,
  RemoteValuesTable,
  SentFormTable,
} from './measure-tables';
import {
  LibraryCategorySelectionController,
  LibraryNode,
  LibraryTargetSelectionController,
  RegionPath,
  RegionSelectionController,
  TaggedName,
  currentRegion,
} from './selection-controllers';
import { dropProposals, hasProposals, pointForms, sentFormId, takeFollowed } from './sent-matters';

/** The switches of a measurement package. One that is missing counts as off. */
export interface MeasureConfig {
  /** Choices of the camera page: 1 记录类型, 2 整改类型. */
  cameraFlags: number;
  /** The drawing takes new measuring points. */
  mark: boolean;
  /** For regions of these types the drawing also shows the outlines of their parts. */
  publicRegionType: number;
  /** New and changed batches and matters are stored. */
  saveBatchsAndMatter: boolean;
  /** false keeps the chosen category when the region changes. */
  changeCategries: boolean;
  /** The word that marks targets already accepted in the region. */
  checkedTarget?: string;
  /** true shows a panel, false hides it, missing leaves it to the library. */
  map?: boolean;
  forms?: boolean;
  checks?: boolean;
  select1?: boolean;
  camera?: boolean;
  isKeyboard?: boolean;
  reate?: boolean;
  measureGeoMark?: boolean;
  regionChanged?: boolean;
  position?: boolean;
  ignoreReview?: boolean;
  ignoreteam?: boolean;
  formula1TakePhoto?: boolean;
  showNoteInTogger?: boolean;
  showCameraInTogger?: boolean;
}

/** Uploads may carry a whole site. */
const UPLOAD = { timeout: 90_000 };

type Ided = Pick<RegionRecord, 'id'>;

/** The offline package of a measurement (实测实量), or of a check that records its values in the same way. */
export class LocalMeasure extends OfflineProject {
  readonly libraries: LibrariesTable;
  readonly batchs: BatchTable;
  readonly matters: MatterTable;
  readonly checkedTarget: CheckedTargetTable;
  readonly geo: GeoTable;
  /** Drawn on this device. */
  readonly localGeo: GeoTable;
  /** Those of them that the station has. */
  readonly remoteGeo: GeoTable;
  /** The preset points. */
  readonly measureGeo: GeoTable;
  readonly remoteValues: RemoteValuesTable;
  readonly remoteLibraryExtend: LibraryExtendTable;
  readonly sentForms: SentFormTable;
  /** States of the station's values that this phone has followed, each with the value that did. They outlast the package, too. */
  readonly followedValues: LocalTable<{ id: string; by: string }>;
  readonly construction: ConstructionTable;
  readonly regionPartner: RegionPartnerTable;
  readonly coreBatch: CoreBatchTable;
  readonly localPartner: PartnerTable;
  /** Values come into them in quick succession, and are saved together. */
  private readonly typed: readonly LocalTable[];

  readonly regionCtrl = new RegionSelectionController();
  readonly libraryCategoryCtrl: LibraryCategorySelectionController = new CheckedCategoryController(this);
  readonly libraryTargetCtrl: LibraryTargetSelectionController = new CheckedTargetController(this);

  /** Id of the plan or other business that the package belongs to. */
  bid?: string;
  loadPartner = true;
  loadRemoteGeo = false;
  loadRemoteLibraryExtend = false;
  loadRemoveValues = false;
  /** true: the pages refuse to leave an unfinished entry. */
  checkfull = false;
  /** Region types at which a choice may end. */
  canRegionType = 4095;
  /** The extend form fields that the forms show: those whose `btype` shares a bit with it. */
  formType = 1;
  /** The matter that is open. */
  currentMatter?: MatterRecord;
  readonly config: MeasureConfig = {
    cameraFlags: 3,
    mark: true,
    publicRegionType: 960,
    saveBatchsAndMatter: true,
    changeCategries: true,
  };

  constructor(
    api: ApiRegistry,
    enterpriseId: string,
    regionId: string,
    readonly libType: number,
    model: string,
    readonly batchType: number,
    readonly regionType: number,
  ) {
    super(api, enterpriseId, regionId, model);
    const geoGroup = `${model}-geo-${libType}-${regionId}`;
    this.libraries = new LibrariesTable(api, enterpriseId, libType);
    this.batchs = new BatchTable(api, enterpriseId, `${model}_${regionId}`);
    this.matters = new MatterTable(api, enterpriseId, `${model}_${regionId}`);
    this.checkedTarget = new CheckedTargetTable(api, enterpriseId, regionId, batchType);
    this.geo = new GeoTable(api, enterpriseId, `remote-s-${geoGroup}`);
    this.localGeo = new GeoTable(api, enterpriseId, `local-${geoGroup}`);
    this.remoteGeo = new GeoTable(api, enterpriseId, geoGroup, `remote-${geoGroup}`);
    this.measureGeo = new GeoTable(api, enterpriseId, `measure-geo-${regionId}`);
    this.remoteValues = new RemoteValuesTable(api, enterpriseId, regionId, batchType, model);
    this.remoteLibraryExtend = new LibraryExtendTable(api, enterpriseId, regionId, batchType, model);
    this.sentForms = new SentFormTable(api, enterpriseId, `${model}_${regionId}`);
    this.followedValues = new LocalTable(`followed_${model}_${regionId}`);
    this.construction = new ConstructionTable(api, enterpriseId, regionId);
    this.regionPartner = new RegionPartnerTable(api, enterpriseId, regionId);
    this.coreBatch = new CoreBatchTable(api, enterpriseId, regionId, batchType);
    this.localPartner = new PartnerTable(api, enterpriseId);
    this.typed = [this.batchs, this.matters, this.localGeo, this.coreBatch];
    for (const { local } of this.typed) local.settings.savesLater = true;
  }

  override getDownloadTasks(): RunnerTask[] {
    return [
      ...super.getDownloadTasks(),
      this.libraries.download(),
      this.libraries.categories.download(),
      this.measureGeo.download(),
      this.regionPartner.download(),
      ...this.getRefersTask(),
      ...(this.loadPartner ? [this.localPartner.download()] : []),
    ];
  }

  /** What other devices entered, as far as the package wants it. */
  getRefersTask(): RunnerTask[] {
    return [
      ...(this.loadRemoteGeo ? [this.remoteGeo.download()] : []),
      ...(this.loadRemoteLibraryExtend ? [this.remoteLibraryExtend.download()] : []),
      ...(this.loadRemoveValues ? [this.remoteValues.download()] : []),
      ...(this.config.checkedTarget ? [this.checkedTarget.download()] : []),
    ];
  }

  override getUploadTasks(..._more: any[]): RunnerTask[] {
    const { batchs, drawings } = this.api;
    const send = <T extends object>(table: LocalTable<T>, request: (rows: T[]) => Observable<unknown>): RunnerTask => {
      return { observe: table.findToSend().pipe(switchMap(request)) };
    };
    const sendBatches = (rows: BatchRecord[]) => batchs.batchBatchs(this.enterpriseId, rows, UPLOAD);
    // What the station has received goes on from there on later days.
    const sending = [
      send(this.batchs, (rows) => sendNew(this.batchs, (isNew) => rows.filter(isNew), sendBatches)),
      send(this.matters, (rows) => this.sendMatters(rows)),
      send(this.localGeo, (rows) => {
        const placed = rows.filter(({ uniqueId, geometry }) => uniqueId && geometry);
        return drawings.batchs(this.enterpriseId, placed, UPLOAD).pipe(switchMap(() => this.remoteGeo.enforced.append(placed)));
      }),
      ...super.getUploadTasks(),
    ];
    return sendThenRenew(sending, this.getRefersTask());
  }

  private sendMatters(matters: MatterRecord[]): Observable<unknown> {
    const followed = takeFollowed(matters);
    return forkJoin([this.sentForms.findAll(), this.knownPlaces(matters.filter(hasProposals))]).pipe(
      switchMap(([sent, places]) => {
        const forms = matters.flatMap((matter) => pointForms(matter, sent));
        dropProposals(matters, new Set([...sent.map(({ id }) => id), ...places]));
        return sendNew(
          this.matters,
          (isNew) => newParts(matters, isNew),
          (fresh) => this.api.batchs.batchMatterBatchs(this.enterpriseId, fresh, UPLOAD),
        ).pipe(switchMap(() => forkJoin([this.sentForms.enforced.append(forms), this.followedValues.enforced.append(followed)])));
      }),
    );
  }

  /**
   * The places at which the station has values of these matters now, by the ids of their forms. As long as it doesn't tell, nothing of
   * them goes out: a form that nobody has touched could replace one that was put right.
   */
  private knownPlaces(matters: readonly MatterRecord[]): Observable<string[]> {
    const parts = new Set(matters.map(({ regionId }) => regionId.slice(0, BUILDING_ID)));
    const ask = (part: string) => serverRows(() => this.api.batchs.targetValues(this.enterpriseId, this.batchType, part));
    return forkJoin([of([]), ...[...parts].map(ask)]).pipe(
      map((values) => values.flat().map(({ matterId, geomeryPointId }) => sentFormId(matterId, geomeryPointId))),
    );
  }

  /** The work, and everything that was typed before it, counts as done when it lies on the device. */
  stored<T>(work: Observable<T>): Observable<T | undefined> {
    return onDevice(work, ...this.typed);
  }

  /** The same for what must not keep anyone in: a device that refuses it is told, and it stays in memory until there is room. */
  storedLater<T>(work: Observable<T>): Observable<T | undefined> {
    return this.stored(work).pipe(catchError(() => of(undefined)));
  }

  /** A matter that was changed during an upload stays behind without its batch. */
  hasOffline(): Observable<boolean> {
    return forkJoin([this.batchs.findAll(null, false), this.matters.findAll(null, false)]).pipe(
      map((tables) => tables.some((rows) => rows.length > 0)),
    );
  }

  override clear(): void {
    super.clear();
    this.geo.clear();
    for (const table of this.entered) table.forgetSent();
    this.clearBatchs();
  }

  override clearBatchs(): void {
    super.clearBatchs();
    for (const table of [this.batchs, this.matters]) forgetArrived(table);
    for (const table of this.entered) table.clearSent();
  }

  private get entered(): LocalTable[] {
    return [this.localGeo, this.matters, this.batchs];
  }

  /** Every device makes the same id for the same batch. */
  getBatchId(
    region: Ided,
    library: Pick<LibraryRecord, 'id'>,
    _targets?: unknown,
    _roleType?: unknown,
    _memberId?: unknown,
    batchNo?: number | null,
  ): string {
    return digest([this.model, region.id, library.id, batchNo ?? '']);
  }

  /** Every user of a role makes the same id for the same check of a batch. */
  getMatterId(
    region: Ided,
    library: Pick<LibraryRecord, 'id'>,
    _targets: unknown,
    roleType: number,
    _memberId?: unknown,
    batchNo?: number | null,
    batchTimes?: number | null,
  ): string {
    return digest([this.model, region.id, library.id, roleType, ...(batchNo ? [batchNo] : []), ...(batchTimes ? [batchTimes] : [])]);
  }

  newBatch(
    region: RegionRecord,
    library: LibraryRecord,
    targets?: unknown,
    roleType?: unknown,
    memberId?: unknown,
    batchNo: number | null = null,
  ): BatchRecord {
    const id = this.getBatchId(region, library, targets, roleType, memberId, batchNo);
    return {
      id,
      tags: '',
      enterpriseId: region.id.slice(0, 10),
      batchRegionShipsDto: [{ batchId: id, regionId: region.id, finishRate: 0, defaultLibraryId: library.id }],
      batchType: this.batchType,
      name: region.name,
      regionId: region.id,
      libraryId: library.id,
      libraryName: library.name,
      batchNo,
    };
  }

  newMatter(
    batchId: string,
    region: Ided,
    library: Pick<LibraryRecord, 'id'>,
    targets: unknown,
    roleType: number,
    memberId?: unknown,
    batchNo?: number | null,
    batchTimes?: number | null,
  ): MatterRecord {
    return {
      id: this.getMatterId(region, library, targets, roleType, memberId, batchNo, batchTimes),
      roleType,
      regionId: region.id,
      batchType: this.batchType,
      batchId,
      checkedDate: new Date(),
      libraries: [],
      attendUsers: [],
      bid: this.bid,
      batchTimes,
      description: '',
    };
  }

  /** The matter's values of a library in a region, begun where there are none. */
  newLibraryValue(
    matter: MatterRecord,
    region: Pick<RegionRecord, 'id' | 'regionType'>,
    libraryId: string,
    categoryId?: string | null,
  ): LibraryValueRecord {
    const known = libraryValue(matter, libraryId, region);
    if (known) return known;
    const value: LibraryValueRecord = {
      bid: this.bid,
      matterId: matter.id,
      batchId: matter.batchId,
      regionId: region.id,
      regionType: this.regionType === 1 && region.regionType === 512 ? 8 : 1,
      result: '',
      avgDescribe: '',
      passDescribe: '',
      minDescribe: '',
      avgRate: 0,
      passStatus: 0,
      minRate: 0,
      partnerId: null,
      libraryId,
      targets: [],
      libraryExtends: [],
      libCategoryId: categoryId,
      lib_CategoryId: categoryId,
    };
    matter.libraries.push(value);
    return value;
  }

  /** The matter must hold values of the library in the region: `newLibraryValue` begins them. */
  getTarget(matter: MatterRecord, libraryId: string, region: Ided, targetId: string): TargetValueRecord | undefined {
    return libraryValue(matter, libraryId, region)!.targets.find((target) => sameId(target.targetId, targetId));
  }

  newTargetValue(value: LibraryValueRecord, region: Ided, targetId: string): TargetValueRecord {
    const known = value.targets.find((target) => sameId(target.targetId, targetId) && sameId(target.regionId, region.id));
    if (known) return known;
    const { batchId, libraryId, matterId } = value;
    const target = { batchId, libraryId, matterId, regionId: region.id, result: 0, rate: 0, resultDescribe: '', targetId, values: [] };
    value.targets.push(target);
    return target;
  }

  newTargetValuePoint(
    target: TargetValueRecord,
    geomeryPointId: string,
    groupId: string,
    lat?: ValuePointRecord['lat'],
    lng?: ValuePointRecord['lng'],
    drawingId?: string | null,
    id?: string | null,
    add = true,
  ): ValuePointRecord {
    const { matterId, regionId, libraryId, batchId, targetId } = target;
    const point: ValuePointRecord = {
      id: id || CoreService.uuid(),
      geomeryPointId,
      matterId,
      regionId,
      libraryId,
      batchId,
      targetId,
      values: [],
      result: 1,
      groupId,
      dataType: 1,
      groupIndex: 1,
      lat,
      lng,
      drawingId,
      recordType: 1,
    };
    if (add) target.values.push(point);
    return point;
  }

  getGeoGroup(
    region: Ided,
    _library: unknown,
    targets: readonly Pick<TargetRecord, 'id'>[],
    drawing?: Partial<RegionDrawingRecord> | null,
  ): string {
    return `${this.model}-${region.id}-${drawing?.name ?? ''}-${targets[0]?.id}`;
  }

  getMeasureGeoGroup(
    _region: unknown,
    _library: unknown,
    target: Pick<TargetRecord, 'id'>,
    drawing: Partial<RegionDrawingRecord>,
    _roleType?: number,
  ): string {
    return `measure-geo-${this.regionId}-${drawing.drawingId}-${drawing.name ?? ''}-${target.id}`;
  }

  getLocalGeoGroup(
    region: Ided,
    library: Pick<LibraryRecord, 'id'>,
    _target: unknown,
    drawing: Partial<RegionDrawingRecord>,
    roleType: number,
  ): string {
    return `${this.model}-geo-${this.libType}-${region.id.slice(0, 20)}-${library.id}--${drawing.drawingId}-${roleType}`;
  }

  /** The classes of a point's marker: its shape, and the colour of its worst value. */
  pointIcon(
    targetValues: readonly TargetValueRecord[],
    targets: readonly TargetRecord[],
    pointId: string,
    roleType: number,
    noShape = false,
  ): Record<string, boolean> {
    const values = targetValues.flatMap((target) => target.values).filter((value) => sameId(value.geomeryPointId, pointId));
    const icon = targets[0]?.icon || (noShape ? undefined : ROLE_SHAPES[roleType]);
    const colour = RESULT_COLOURS.find(([result]) => values.some((value) => value.result === result))?.[1];
    return { ...(icon && { [icon]: true }), ...(colour && { [colour]: true }), ...(values.length && { hasValue: true }) };
  }

  /** The drawing adds a new point only when the answer is true. */
  whenAddPoint(
    _kind: 'pie' | 'camera' | 'line',
    _marker: unknown,
    _matter: MatterRecord,
    _targetValues: TargetValueRecord[],
    _targets: TargetRecord[],
  ): Observable<boolean> {
    return of(true);
  }

  /** true drops the chosen categories and targets, false keeps them; without an answer they go when the region type changed. */
  whenChangeRegion(_path: RegionPath, _categories: LibraryNode[][]): boolean | undefined {
    return undefined;
  }

  preSelected(_event?: any): void {
    // For packages that take part in the choice.
  }

  whenSelected(_event?: any): void {
    // For packages that take part in the choice.
  }

  mapSelected(_event?: any): void {
    // For packages that follow the drawing.
  }

  regionChanged(_path: RegionPath, _categories: LibraryNode[][]): void {
    // For packages that take part in the choice.
  }
}

const ROLE_SHAPES: Readonly<Record<number, string | undefined>> = {
  1: 'tk-circle',
  2: 'tk-hexagon',
  4: 'tk-circle',
  16: 'tk-square',
  32: 'tk-rhombus',
  64: 'tk-triangle',
  128: 'tk-pentagon',
};

/** The worst result first. */
const RESULT_COLOURS = [
  [4, 'red'],
  [2, 'yellow'],
  [1, 'green'],
] as const;

function digest(parts: readonly unknown[]): string {
  return bytesToHex(md5(utf8ToBytes(parts.join('-'))));
}

function libraryValue(matter: MatterRecord, libraryId: string, region: Ided): LibraryValueRecord | undefined {
  return matter.libraries.find((value) => sameId(value.libraryId, libraryId) && sameId(value.regionId, region.id));
}

/** Looks up which targets of the region were accepted already, before it opens a category. */
class CheckedCategoryController extends LibraryCategorySelectionController {
  constructor(private readonly local: LocalMeasure) {
    super();
  }

  override getChildren(node: LibraryNode, path: RegionPath = []): Observable<LibraryNode[] | null> {
    const children = super.getChildren(node);
    const region = currentRegion(path);
    if (!this.local.config.checkedTarget || !region) return children;
    return this.local.checkedTarget
      .findAll(({ id }) => id.startsWith(`${region.id}-`))
      .pipe(
        tap((rows) => ((this.local.libraryTargetCtrl as CheckedTargetController).checked = rows)),
        switchMap(() => children),
      );
  }
}

/** Marks the accepted targets with the package's word. */
class CheckedTargetController extends LibraryTargetSelectionController {
  checked: { id: string }[] = [];

  constructor(private readonly local: LocalMeasure) {
    super();
  }

  override name(target: TargetRecord): string | TaggedName {
    const tag = this.local.config.checkedTarget;
    if (!tag || !this.checked.some(({ id }) => id.endsWith(`-${target.id}`))) return target.name;
    return { id: target.id, name: target.name, tag };
  }
}
