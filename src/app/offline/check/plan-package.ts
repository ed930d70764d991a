import { Observable, defer, forkJoin, map, of, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord, EngDocumentLibraryRecord } from '@api/records/document.record';
import type { RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import { CHECK_TYPES, type PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { EngineeringMemberRecord } from '@api/records/project.record';
import type { CheckedItemRecord, RoutineRecord } from '@api/records/routine.record';
import { LocalTable } from '@core/local/local-table';
import { sameId } from '@core/values/same-id';
import { RunnerTask } from '@core/task-runner';
import { LibrariesTable } from '../library-tables';
import { CheckTable } from './check-table';
import { EquipmentTable } from './equipment-table';
import { operationPictureGroup } from './file-groups';
import { downloadTasks } from './package-download';
import { PackageTable, PlanFilesDownloadTable } from './package-tables';
import { type EngineeringGeolocationRecord, publishTasks, sendPosition, uploadTasks } from './package-upload';
import { RoutinePackage, empty } from './routine-package';

/** Clauses, problems, check items, document items and duty subjects. */
const CHECK_LIBRARIES = 1024 + 2097152 + 8388608 + 67108864 + 1073741824;
const MODEL = 'problemRegistrer';
/** Problems about which the engineering received a document in the last days. */
const RECENT_DAYS = 30;

/** The list of downloaded plans of a type. */
export const planListModel = (type: number): string => `LocalProblemRegistrer-${type}`;

/**
 * Everything that the check of one plan reads or writes on site.
 *
 * What people enter goes into the tables of the class `CheckTable` (and photos into `files`) with the usual operations of a
 * table, for instance `local.localIssues_up.addOrUpdate(problem)`. That alone makes the package count as unsent. All other
 * tables hold the server's rows and are only read; a hazardous work that is opened moves from its "_down" into its "_up" table.
 */
export class SupervisionPlanPackage extends RoutinePackage<RoutineRecord> {
  readonly bid: string;
  /** File group of the project's operation picture. */
  readonly group: string;
  /** There once the check has its own copy of the server's problems and documents. */
  private readonly copied: LocalTable<{ id: string }>;

  readonly localIssues_up: CheckTable<ProblemRecord>;
  readonly localWenshu: CheckTable<EnforcementDocumentRecord>;
  readonly equipment: EquipmentTable;
  readonly riskConstruction_up: CheckTable<RiskConstructionRecord>;
  readonly riskSupervise_up: CheckTable<RiskSuperviseRecord>;
  readonly engineeringGeolocation: CheckTable<EngineeringGeolocationRecord>;

  readonly wenshu_down: PackageTable<EnforcementDocumentRecord>;
  readonly riskConstruction_down: PackageTable<RiskConstructionRecord>;
  readonly riskSupervise_down: PackageTable<RiskSuperviseRecord>;
  readonly filesdownload: PlanFilesDownloadTable;
  readonly localLibrary: LibrariesTable;
  readonly queryAllMember: PackageTable<EngineeringMemberRecord>;
  readonly superviseMatrix: PackageTable<CheckedItemRecord>;
  readonly engDocumentLibrary: PackageTable<EngDocumentLibraryRecord>;
  /** All documents ever issued on the engineering. */
  readonly personInfo: PackageTable<EnforcementDocumentRecord>;

  constructor(api: ApiRegistry, enterpriseId: string, planId: string, projectId: string, engineeringId: string, type: number) {
    super(api, enterpriseId, planId, projectId, engineeringId, type, MODEL);
    const { businessPlan, businessProblem, routineSupervision } = api;
    const check = `${planId}-${type}`;
    this.bid = planId;
    this.group = operationPictureGroup(projectId);
    this.copied = new LocalTable(`copied-${check}`);

    const entered = <T extends object>(table: string, send: (rows: T[], completes?: true) => Observable<unknown>) =>
      new CheckTable<T>(table, this.unsent, send);
    this.localIssues_up = entered(`localissues-${check}`, (rows) => businessProblem.postProblemRecoreds(enterpriseId, rows));
    this.localWenshu = entered(`wenshu-${check}`, (rows, completes) => businessPlan.postDocument(enterpriseId, rows, completes));
    this.equipment = new EquipmentTable(`equipment-${check}`, this.unsent, (rows) =>
      routineSupervision.patchEquipment(enterpriseId, engineeringId, rows),
    );
    this.riskConstruction_up = entered(`riskConstruction-${check}-up`, (rows) => businessPlan.patchRiskConstruction(enterpriseId, rows));
    this.riskSupervise_up = entered(`riskSupervise-${check}-up`, (rows) => businessPlan.postGreaterRiskSupervise(enterpriseId, rows));
    this.engineeringGeolocation = entered(`engineering-geolocation${planId}`, ([row]) => sendPosition(this, row));

    this.wenshu_down = new PackageTable(`wenshu-${check}-down`, () => businessPlan.getDocuments(enterpriseId, null, planId));
    // Asked without the engineering: the server gives those of the whole enterprise.
    this.riskConstruction_down = new PackageTable(`riskConstruction-${check}-down`, () => businessPlan.getRiskConstruction(enterpriseId));
    this.riskSupervise_down = new PackageTable(`riskSupervise-${check}-down`, () =>
      businessPlan.getGreaterRiskSupervise(enterpriseId, engineeringId),
    );
    this.filesdownload = new PlanFilesDownloadTable(api, enterpriseId, `burnormal__download${planId}`, planId);
    this.localLibrary = new LibrariesTable(api, enterpriseId, CHECK_LIBRARIES, MODEL);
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

  protected uploadTasks(completes?: true): RunnerTask[] {
    return uploadTasks(this, this.sent, completes);
  }

  getPublishTasks(): RunnerTask[] {
    return publishTasks(this);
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

  /** Drops what was entered, but not the photos: each leaves the package as it is sent. */
  override clearBatchs(): void {
    // The mark of the copies goes first: if the app is closed in the middle, the next check copies what is missing.
    empty(this.copied, this.localPutRoutine, this.localIssues_up, this.localWenshu);
    empty(this.riskConstruction_up, this.riskSupervise_up, this.unsent);
  }

  /** The photos stay. */
  override clear(): void {
    super.clear();
    empty(this.riskConstruction_down, this.riskSupervise_down, this.wenshu_down, this.queryAllMember, this.superviseMatrix);
    empty(this.equipment, this.engineeringGeolocation, this.personInfo);
    this.clearDocumentLibrary();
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
