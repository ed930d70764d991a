import { Observable, concat, defer, forkJoin, map, of, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord, EngDocumentLibraryRecord } from '@api/records/document.record';
import type { EquipmentRecord, RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import { type PlanRecord, PlanType } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { EngineeringMemberRecord } from '@api/records/project.record';
import type { CheckedItemRecord, ParticipantFields, RoutineRecord, ServerRoutineRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import { sameId } from '@core/same-id';
import { RunnerTask } from '@core/task-runner';
import { LibrariesTable } from '../library-tables';
import { OfflineProject } from '../offline-project';
import { CheckTable, PutRoutineTable, UnsentMark } from './check-table';
import { DataDictionaryTable } from './dictionary-table';
import { operationPictureGroup } from './file-groups';
import { downloadTasks } from './package-download';
import { PackageTable, PlanFilesDownloadTable, PlanProjectTable, ProjectCompanyTable, RoutineTable, TeamsTable } from './package-tables';
import { type EngineeringGeolocationRecord, publishTasks, sendPosition, uploadTasks } from './package-upload';
import { isRoutineOf } from './routine.rules';

/** Clauses, problems, check items, document items and duty subjects. */
const CHECK_LIBRARIES = 1024 + 2097152 + 8388608 + 67108864 + 1073741824;
const MODEL = 'problemRegistrer';
/** Problems about which the engineering received a document in the last days. */
const RECENT_DAYS = 30;

/** The list of downloaded plans of a type. */
export const planListModel = (type: number): string => `LocalProblemRegistrer-${type}`;
const CHECK_TYPES = [PlanType.Daily, PlanType.First, PlanType.Unannounced, PlanType.Special];

/**
 * Everything that the check of one plan reads or writes on site. An object holds nothing itself: it can be made anew from the
 * same arguments at any time, and all of them see the same tables.
 *
 * What people enter goes into the tables of the class `CheckTable` (and photos into `files`) with the usual operations of a
 * table, for instance `local.localIssues_up.addOrUpdate(problem)`. That alone makes the package count as unsent. All other
 * tables hold the server's rows and are only read; a hazardous work that is opened moves from its "_down" into its "_up" table.
 */
export class SupervisionPlanPackage extends OfflineProject {
  readonly bid: string;
  /** File group of the project's operation picture. */
  readonly group: string;
  readonly unsent: UnsentMark;
  /** There once the check has its own copy of the server's problems and documents. */
  private readonly copied: LocalTable<{ id: string }>;
  /** What had been entered when the upload of this object began. */
  private sent = 0;

  readonly localPutRoutine: PutRoutineTable;
  readonly localIssues_up: CheckTable<ProblemRecord>;
  readonly localWenshu: CheckTable<EnforcementDocumentRecord>;
  readonly equipment: CheckTable<EquipmentRecord>;
  readonly riskConstruction_up: CheckTable<RiskConstructionRecord>;
  readonly riskSupervise_up: CheckTable<RiskSuperviseRecord>;
  readonly engineeringGeolocation: CheckTable<EngineeringGeolocationRecord>;

  readonly routine: RoutineTable;
  readonly wenshu_down: PackageTable<EnforcementDocumentRecord>;
  readonly riskConstruction_down: PackageTable<RiskConstructionRecord>;
  readonly riskSupervise_down: PackageTable<RiskSuperviseRecord>;
  readonly filesdownload: PlanFilesDownloadTable;
  readonly dataDictionary: DataDictionaryTable;
  readonly localLibrary: LibrariesTable;
  readonly project: PlanProjectTable;
  readonly projectCompany: ProjectCompanyTable;
  readonly teams: TeamsTable;
  readonly queryAllMember: PackageTable<EngineeringMemberRecord>;
  readonly superviseMatrix: PackageTable<CheckedItemRecord>;
  readonly engDocumentLibrary: PackageTable<EngDocumentLibraryRecord>;
  /** All documents ever issued on the engineering. */
  readonly personInfo: PackageTable<EnforcementDocumentRecord>;

  constructor(
    api: ApiRegistry,
    enterpriseId: string,
    planId: string,
    readonly projectId: string,
    readonly engineeringId: string,
    readonly type: number,
  ) {
    super(api, enterpriseId, planId, MODEL);
    const { businessPlan, businessProblem, routineSupervision } = api;
    const check = `${planId}-${type}`;
    this.bid = planId;
    this.group = operationPictureGroup(projectId);
    this.unsent = new UnsentMark(check);
    this.copied = new LocalTable(`copied-${check}`);

    const entered = <T extends object>(table: string, send: (rows: T[], completes?: true) => Observable<unknown>) =>
      new CheckTable<T>(table, this.unsent, send);
    this.localPutRoutine = new PutRoutineTable(api, enterpriseId, planId, type, this.unsent);
    this.localIssues_up = entered(`localissues-${check}`, (rows) => businessProblem.postProblemRecoreds(enterpriseId, rows));
    this.localWenshu = entered(`wenshu-${check}`, (rows, completes) => businessPlan.postDocument(enterpriseId, rows, completes));
    this.equipment = entered(`equipment-${check}`, (rows) => routineSupervision.patchEquipment(enterpriseId, engineeringId, rows));
    this.riskConstruction_up = entered(`riskConstruction-${check}-up`, (rows) => businessPlan.patchRiskConstruction(enterpriseId, rows));
    this.riskSupervise_up = entered(`riskSupervise-${check}-up`, (rows) => businessPlan.postGreaterRiskSupervise(enterpriseId, rows));
    this.engineeringGeolocation = entered(`engineering-geolocation${planId}`, ([row]) => sendPosition(this, row));

    this.routine = new RoutineTable(api, enterpriseId, planId, type);
    this.wenshu_down = new PackageTable(`wenshu-${check}-down`, () => businessPlan.getDocuments(enterpriseId, null, planId));
    // Asked without the engineering: the server gives those of the whole enterprise.
    this.riskConstruction_down = new PackageTable(`riskConstruction-${check}-down`, () => businessPlan.getRiskConstruction(enterpriseId));
    this.riskSupervise_down = new PackageTable(`riskSupervise-${check}-down`, () =>
      businessPlan.getGreaterRiskSupervise(enterpriseId, engineeringId),
    );
    this.filesdownload = new PlanFilesDownloadTable(api, enterpriseId, `burnormal__download${planId}`, planId);
    this.dataDictionary = new DataDictionaryTable(api, enterpriseId);
    this.localLibrary = new LibrariesTable(api, enterpriseId, CHECK_LIBRARIES, MODEL);
    this.project = new PlanProjectTable(api, enterpriseId, planId, projectId);
    this.projectCompany = new ProjectCompanyTable(api, enterpriseId, planId, engineeringId);
    this.teams = new TeamsTable(api, enterpriseId, planId);
    this.queryAllMember = new PackageTable(`queryMember${planId}`, () => businessPlan.queryMember(enterpriseId, engineeringId));
    this.superviseMatrix = new PackageTable(`superviseMatrix-${planId}`, () => businessPlan.queryCheckItem(enterpriseId, engineeringId));
    this.engDocumentLibrary = new PackageTable(`engDocumentLibrary-${engineeringId}`, () =>
      businessPlan.getEngDocumentLibrary(enterpriseId, engineeringId, RECENT_DAYS),
    );
    this.personInfo = new PackageTable(`personInfo-${engineeringId}-${planId}`, () =>
      businessPlan.getEngineeringAllDoc(enterpriseId, engineeringId),
    );
  }

  override getDownloadTasks(): RunnerTask[] {
    return downloadTasks(this);
  }

  /** @param completes true only when the plan is being finished: record and documents then go out as final */
  override getUploadTasks(completes = false): RunnerTask[] {
    this.sent = this.unsent.changes;
    return uploadTasks(this, this.sent, completes || undefined);
  }

  getPublishTasks(): RunnerTask[] {
    return publishTasks(this);
  }

  /** Whether anything waits to be sent, be it a record, a problem, a photo or the removal of one. */
  hasOffline(): Observable<boolean> {
    return forkJoin([this.isEdited(), this.files.findAll(), this.removeFiles.findAll()]).pipe(
      map(([edited, photos, removals]) => edited || photos.length + removals.length > 0),
    );
  }

  /** Whether the tables hold an entry that the server lacks. */
  isEdited(): Observable<boolean> {
    return forkJoin([this.localPutRoutine.findAll(), this.unsent.findAll()]).pipe(map((found) => found.some(({ length }) => length > 0)));
  }

  /** The record of the check as it was last saved on this device and not yet sent. */
  savedRoutine(): Observable<RoutineRecord | undefined> {
    return this.localPutRoutine.find(isRoutineOf(this.bid));
  }

  /** The record as the server has it. */
  serverRoutine(): Observable<ServerRoutineRecord | undefined> {
    return this.routine.find(isRoutineOf(this.bid));
  }

  /** The inspectors were changed on the server, and so in every copy of the record. */
  setParticipants(people: ParticipantFields): Observable<void> {
    return forkJoin([this.serverRoutine(), this.savedRoutine()]).pipe(
      map(([server, saved]) => {
        this.routine.replaceInvoke([{ id: this.bid, ...server, ...people }]);
        if (saved) this.localPutRoutine.replaceInvoke([{ ...saved, ...people }]);
      }),
    );
  }

  /**
   * Readies the tables for the pages of the check. Its problems and documents begin as copies of the server's. The copy is made
   * once, so that what is deleted from it stays deleted; after an upload or a new download it is made afresh.
   */
  openCheck(): Observable<void> {
    return defer(() => this.copied.findAll()).pipe(
      switchMap((marks) => (marks.length ? of(undefined) : this.copyServerRows())),
      switchMap(() =>
        forkJoin([onlyIn(this.riskConstruction_up, this.riskConstruction_down), onlyIn(this.riskSupervise_up, this.riskSupervise_down)]),
      ),
      map(() => undefined),
    );
  }

  private copyServerRows(): Observable<void> {
    const { localIssues_up: problems, localWenshu: documents } = this;
    return forkJoin([this.serverRoutine(), this.wenshu_down.findAll()]).pipe(
      switchMap(([routine, issued]) =>
        forkJoin([
          fill(problems, (routine?.problemRecoreds ?? []).map(tagged)),
          fill(
            documents,
            issued.filter(({ bid }) => sameId(bid, this.bid)),
          ),
        ]),
      ),
      map(() => this.copied.replaceInvoke([{ id: this.bid }])),
    );
  }

  /** Forgets what an upload has sent. If something was entered meanwhile, all of it stays and goes out again. */
  clearSent(): void {
    if (this.unsent.changes === this.sent) this.clearBatchs();
  }

  /** Drops what was entered, but not the photos: each leaves the package as it is sent. */
  override clearBatchs(): void {
    // The mark of the copies goes first: if the app is closed in the middle, the next check copies what is missing.
    empty(this.copied, this.localPutRoutine, this.localIssues_up, this.localWenshu);
    empty(this.riskConstruction_up, this.riskSupervise_up, this.unsent);
  }

  /** Empties the package when its plan leaves the device. What all plans share stays, and so do the photos. */
  override clear(): void {
    this.clearBatchs();
    empty(this.filesdownload.drawings, this.filesdownload, this.project, this.routine, this.equipment);
    empty(this.riskConstruction_down, this.riskSupervise_down, this.wenshu_down, this.queryAllMember, this.superviseMatrix);
    empty(this.projectCompany, this.teams, this.engineeringGeolocation, this.personInfo);
    this.clearDocumentLibrary();
  }

  /** Removes the copies of the server's photos, once the plan is finished. */
  deleteServerFiles(): void {
    const { serverFiles } = this;
    serverFiles
      .findAll()
      .pipe(switchMap((files) => concat(...files.map((file) => serverFiles.deleteFile(file)))))
      .subscribe({ error: CoreService.error() });
  }

  /** Other downloaded plans of the engineering go on using it. */
  private clearDocumentLibrary(): void {
    const isSister = ({ id, engineeringId }: PlanRecord) => sameId(engineeringId, this.engineeringId) && !sameId(id, this.bid);
    const lists = CHECK_TYPES.map((type) => new LocalTable<PlanRecord>(`model_${planListModel(type)}`).findAll(isSister));
    forkJoin(lists).subscribe((sisters) => {
      if (!sisters.flat().length) empty(this.engDocumentLibrary);
    });
  }
}

/** Pages sort problems by the kind of their first item. */
function tagged(problem: ProblemRecord): ProblemRecord {
  const first = problem.problems?.[0];
  return first ? { ...problem, tags: first.problemType } : problem;
}

/** Gives rows to an empty table. Nothing may come between the look and the change: something may just have been entered. */
function fill<T extends object>(table: LocalTable<T>, rows: T[]): Observable<void> {
  return table.findAll(null, false).pipe(
    map((present) => {
      if (!present.length) table.replaceInvoke(rows);
    }),
  );
}

/** A row that the check has taken over must not show a second time as the server's: whoever opened that one would undo the edit. */
function onlyIn<T extends { id: string }>(up: LocalTable<T>, down: LocalTable<T>): Observable<unknown> {
  return up
    .findAll()
    .pipe(switchMap((taken) => (taken.length ? down.removeAll((row) => taken.some(({ id }) => sameId(id, row.id))) : of(null))));
}

function empty(...tables: LocalTable[]): void {
  for (const table of tables) table.clear();
}
