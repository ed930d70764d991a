import { Observable, forkJoin, map, take } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import { type CheckItemType, OpinionLetterFlag, type RoutineRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { countText } from '@core/values/count-text';
import { dayText } from '@core/values/day-text';
import type { LocalTable } from '@core/local/local-table';
import { sameId } from '@core/values/same-id';
import { scenePhotoGroup } from '@offline/check/file-groups';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { checkTime, editableRoutine, isFilledIn, newRoutine } from '@offline/check/routine.rules';

/** A check while its form is open: its record, and what the form tells of the other tables of the package. */
export class OpenCheck {
  /** Missing until the package has been read. */
  saveData?: RoutineRecord;
  checkDate = dayText(new Date());
  /** Whether an opinion letter is issued with the record. */
  isOpinion = true;

  problemNum = '';
  docNum = '';
  picNum = '';
  /** The place of the project; empty where none is known, missing until the package has been read. */
  latitudeAndLongitude?: string;

  /** The record that the user saved last, as it goes back into the package when later changes are given up. */
  private stored?: RoutineRecord;
  /** The record with which the form can be left, as text. */
  private saved?: string;
  /** The record as it was last put into the package, or as the form began with it, as text. */
  private kept = '';

  constructor(
    readonly local: SupervisionPlanPackage,
    readonly plan: PlanRecord,
  ) {}

  open(): Observable<void> {
    this.readAhead();
    return forkJoin([this.openRecord(), this.local.openCheck()]).pipe(map(() => undefined));
  }

  /** Fetches side by side the tables that opening and `refresh` would wait for in turn. A failure is told by whoever needs the table. */
  private readAhead(): void {
    const { local } = this;
    const entered = [local.riskConstruction_up, local.riskSupervise_up, local.localIssues_up, local.localWenshu];
    const tables: LocalTable[] = [...entered, local.engineeringGeolocation, local.files, local.serverFiles, local.removeFiles];
    for (const table of tables) table.local.fetch().subscribe({ error: CoreService.ok });
  }

  /** Goes on with the record of this device, else with the server's, else with a new one. */
  private openRecord(): Observable<unknown> {
    const { local, plan } = this;
    return forkJoin([local.savedRoutine(), local.serverRoutine(), this.registerData(plan.engineeringId)]).pipe(
      map(([saved, server, engineering]) => {
        const known = saved ?? (isFilledIn(server) ? editableRoutine(server, plan) : undefined);
        this.saveData = withLists(known ?? newRoutine(plan, server, engineering));
        this.checkDate = dayText(this.saveData.checkTime);
        this.isOpinion = !known || known.isOpinion === OpinionLetterFlag.Issued;
        this.stored = saved && this.current();
        // Special checks that the server has need no confirmation.
        this.begin(!!saved || this.saveData.supervisorTypes.length > 0);
      }),
    );
  }

  /** Reads what the pages over the form may have changed. */
  refresh(): Observable<void> {
    const { local, plan } = this;
    this.problemNum = this.docNum = this.picNum = '';
    return forkJoin({
      problems: local.localIssues_up.findAll(null, false),
      documents: local.localWenshu.findAll(null, false),
      photos: local.files.query(scenePhotoGroup(plan)).pipe(take(1)),
      engineering: this.registerData(plan.engineeringId),
      project: this.registerData(plan.projectId),
      fix: local.engineeringGeolocation.find(({ id }) => sameId(id, plan.id)),
    }).pipe(
      map(({ problems, documents, photos, engineering, project, fix }) => {
        this.problemNum = countText(problems.length, '个问题');
        this.docNum = countText(documents.length, '条文书');
        this.picNum = countText(photos.length, '张照片');
        this.latitudeAndLongitude = fix?.latitudeAndLongitude || project?.latitudeAndLongitude || '';
        // The documents of the check name the type of the engineering.
        plan.type = engineering?.type;
      }),
    );
  }

  /** The number of chosen check items of one kind. */
  getLength(type: CheckItemType): number | undefined {
    return this.saveData?.checkItemInputs.filter((item) => item.type === type).length;
  }

  change(part: Partial<RoutineRecord>): void {
    if (!this.saveData) return;
    Object.assign(this.saveData, part);
    this.keep();
  }

  setDay(day: string): void {
    this.checkDate = day;
    this.change({ checkTime: checkTime(day) });
  }

  /**
   * Puts the record into the package as it stands, so that nothing is missing if the app is closed now. The row alone makes the
   * package count as unsent; no further mark is set, so that `discard` leaves no trace.
   */
  keep(): void {
    if (!this.saveData || this.text() === this.kept) return;
    this.kept = this.text();
    this.local.localPutRoutine.replaceInvoke([this.current()]);
  }

  save(): Observable<RoutineRecord> {
    return this.local.localPutRoutine.addOrUpdate(this.current());
  }

  /** The record counts as saved only once what `save` wrote is on the device. */
  markSaved(): void {
    this.stored = this.current();
    this.begin(true);
  }

  /** A record that was never saved counts as unsaved even when nobody changed it. */
  isSaved(): boolean {
    return !this.saveData || this.text() === this.saved;
  }

  /** Goes back to the record that was saved last, or to none. */
  discard(): Observable<unknown> {
    return this.local.localPutRoutine.enforced.replaceAll(this.stored ? [this.stored] : []);
  }

  /** Keeps a position on the street map, longitude first, as the place of the project. */
  locate(position: readonly number[]): Observable<unknown> {
    return this.local.engineeringGeolocation.addOrUpdate({ id: this.plan.id, latitudeAndLongitude: position.join(',') });
  }

  /** From here on a change is one of this record. */
  private begin(isSaved: boolean): void {
    this.kept = this.text();
    this.saved = isSaved ? this.kept : undefined;
  }

  private current(): RoutineRecord {
    const isOpinion = this.isOpinion ? OpinionLetterFlag.Issued : OpinionLetterFlag.None;
    return CoreService.copy({ ...this.saveData!, isOpinion });
  }

  private text(): string {
    return JSON.stringify(this.current());
  }

  private registerData(id: string) {
    return this.local.project.find((row) => sameId(row.id, id));
  }
}

/** A record that came from the server may lack its lists. */
function withLists(record: RoutineRecord): RoutineRecord {
  const { supervisorTypes, checkItemInputs, personnalRandomChecks } = record;
  return {
    ...record,
    supervisorTypes: supervisorTypes ?? [],
    checkItemInputs: checkItemInputs ?? [],
    personnalRandomChecks: personnalRandomChecks ?? [],
  };
}
