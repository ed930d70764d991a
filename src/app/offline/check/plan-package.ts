import { Observable, forkJoin, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord, EngDocumentLibraryRecord } from '@api/records/document.record';
import type { RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import { CHECK_TYPES, type PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { EngineeringMemberRecord } from '@api/records/project.record';
import type { CheckedItemRecord, RoutineRecord } from '@api/records/routine.record';
import { LocalTable } from '@core/local/local-table';
import { renewed } from '@core/values/renewed';
import { sameId } from '@core/values/same-id';
import { RunnerTask } from '@core/task-runner';
import { LibrariesTable } from '../library-tables';
import { CheckTable, EquipmentTable, type Send, SharedTable } from './check-table';
import { operationPictureGroup } from './file-groups';
import { downloadTasks } from './package-download';
import { PackageTable, PlanFilesDownloadTable } from './package-tables';
import { type EngineeringGeolocationRecord, publishTasks, sendEquipment, sendPosition, uploadTasks } from './package-upload';
import { RoutinePackage, empty } from './routine-package';
import { classed } from './routine.rules';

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

  readonly localIssues_up: SharedTable<ProblemRecord>;
  readonly localWenshu: SharedTable<EnforcementDocumentRecord>;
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
    const { businessPlan, businessProblem } = api;
    const check = `${planId}-${type}`;
    this.bid = planId;
    this.group = operationPictureGroup(this.projectId);

    const entered = <T extends object>(table: string, send: Send<T>) => new CheckTable<T>(table, this.unsent, send);
    const shared = <T extends object>(table: string, send: Send<T>) => new SharedTable<T>(table, this.unsent, send);
    this.localIssues_up = shared(`localissues-${check}`, (rows) => businessProblem.postProblemRecoreds(enterpriseId, rows));
    this.localWenshu = shared(`wenshu-${check}`, (rows, completes) => businessPlan.postDocument(enterpriseId, rows, completes));
    this.equipment = new EquipmentTable(`equipment-${check}`, this.unsent, (machines) => sendEquipment(this, machines));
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
    return uploadTasks(this, completes);
  }

  getPublishTasks(): RunnerTask[] {
    return publishTasks(this);
  }

  /** Readies the tables for the pages of the check: its problems and documents begin with the server's. */
  openCheck(): Observable<void> {
    return forkJoin([this.serverRoutine(), this.wenshu_down.findAll()]).pipe(
      switchMap(([routine, issued]) =>
        forkJoin([
          this.localIssues_up.renew((routine?.problemRecoreds ?? []).map(classed)),
          this.localWenshu.renew(this.ownDocuments(issued)),
        ]),
      ),
      map(() => undefined),
    );
  }

  /** The server has these problems now. */
  noteProblems(problems: readonly ProblemRecord[]): Observable<unknown> {
    return this.serverRoutine().pipe(
      switchMap((routine) => this.noteOnServer({ problemRecoreds: renewed(routine?.problemRecoreds ?? [], problems) })),
    );
  }

  ownDocuments(documents: EnforcementDocumentRecord[]): EnforcementDocumentRecord[] {
    return documents.filter(({ bid }) => sameId(bid, this.bid));
  }

  /** Drops what was entered, but not the photos: each leaves the package as it is sent. */
  override clearBatchs(): void {
    // Problems and documents go after the mark: without it, the next check begins with the server's again.
    empty(this.localPutRoutine, this.riskConstruction_up, this.riskSupervise_up, this.unsent);
    empty(this.localIssues_up, this.localWenshu);
  }

  /** The photos stay for the next download of the plan, which sends them. */
  override remove(ended: boolean): Observable<unknown> {
    return ended ? super.remove(ended) : this.removeWith(this.fetched);
  }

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
