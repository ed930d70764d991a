import { EMPTY, Observable, concat, defer, map, switchMap } from 'rxjs';
import { contentUrl } from '@api/file-address';
import type { EquipmentRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import type { FileRecord } from '@api/records/file.record';
import { goneAlready } from '@core/gone-already';
import type { LocalTable } from '@core/local/local-table';
import { serverRows } from '@core/local/server-rows';
import { RunnerTask, sendThenRenew } from '@core/task-runner';
import type { OfflineProject } from '../offline-project';
import type { CheckTable } from './check-table';
import { equipmentOnServer, equipmentTask, planPhotosTask } from './package-download';
import type { SupervisionPlanPackage } from './plan-package';

/**
 * Sends what was entered, and last the photos, when the record, problems and documents that they belong to are there. Then asks what
 * the server has made of it: a plan that is being finished is about to leave the device, and can do without.
 * @param completes true only when the plan is being finished
 */
export function uploadTasks(local: SupervisionPlanPackage, completes?: true): RunnerTask[] {
  const { localIssues_up, localWenshu, wenshu_down, riskConstruction_up, riskConstruction_down, riskSupervise_up, riskSupervise_down } =
    local;
  const sending = [
    local.recordTask(completes),
    local.sendingTask(localIssues_up, (problems) => local.noteProblems(problems), completes),
    ...(completes ? documentsTasks(local) : [local.sendingTask(localWenshu, (documents) => wenshu_down.enforced.append(documents))]),
    local.sendingTask(local.equipment),
    local.sendingTask(riskConstruction_up, giveBack(riskConstruction_up, riskConstruction_down), completes),
    local.sendingTask(riskSupervise_up, giveBack(riskSupervise_up, riskSupervise_down, withoutMarks), completes),
    local.sendingTask(local.engineeringGeolocation),
    photosTask(local),
    removalsTask(local),
  ];
  const renewals = [
    local.routine.download(),
    equipmentTask(local),
    local.riskConstruction_down.download(),
    local.riskSupervise_down.download(),
    local.wenshu_down.download(),
    local.personInfo.download(),
    planPhotosTask(local),
    local.superviseMatrix.download(),
  ];
  return sendThenRenew(sending, renewals, completes);
}

/** Sent rows go back from their "up" table among the server's. */
function giveBack<T extends object>(up: CheckTable<T>, down: LocalTable<T>, asOnServer = (row: T) => row) {
  return (rows: T[]): Observable<unknown> => (rows.length ? concat(down.enforced.append(rows.map(asOnServer)), up.release(rows)) : EMPTY);
}

/** What the server has can't be deleted or decided anew. */
function withoutMarks({ new: _new, canEdit: _canEdit, ...row }: RiskSuperviseRecord): RiskSuperviseRecord {
  return row;
}

/** Finishes a check to which nothing was added here: the record that lies ready, with the server's own documents. */
export function publishTasks(local: SupervisionPlanPackage): RunnerTask[] {
  return [local.localPutRoutine.upload(true), ...documentsTasks(local), local.engineeringGeolocation.upload()];
}

/** Finishes the documents along with their plan. Those that were not changed here go as the server has them now. */
function documentsTasks(local: SupervisionPlanPackage): RunnerTask[] {
  const { api, enterpriseId, planId, localWenshu } = local;
  const issued = serverRows(() => api.businessPlan.getDocuments(enterpriseId, null, planId).pipe(map((rows) => rows ?? [])));
  return [{ observe: issued.pipe(switchMap((documents) => localWenshu.renew(local.ownDocuments(documents)))) }, localWenshu.upload(true)];
}

/** Sends the photos. Each then counts among the server's, so that the package shows what is so even if the rest fails. */
export function photosTask({ files, serverFiles }: OfflineProject): RunnerTask<FileRecord[]> {
  const send = (photo: FileRecord): RunnerTask => ({
    observe: concat(
      defer(() => files.uploadFile(photo, false)),
      defer(() => serverFiles.handOver({ ...photo, __upload: false, url: contentUrl(photo.uniqueId) })),
      defer(() => files.enforced.delete(photo.id)),
    ),
  });
  return { observe: defer(() => files.findToSend()), callback: (photos, runner) => runner.append(photos.map(send)) };
}

/** Removes on the server the photos that were deleted here. */
export function removalsTask({ api, removeFiles, serverFiles }: OfflineProject): RunnerTask<FileRecord[]> {
  const remove = (file: FileRecord): RunnerTask => ({
    observe: concat(
      defer(() => api.files._delete(file.id)).pipe(goneAlready()),
      // The mark hides the copy, so it goes last.
      defer(() => serverFiles.discard(file)),
      defer(() => removeFiles.enforced.delete(file.id)),
    ),
  });
  return { observe: defer(() => removeFiles.findAll()), callback: (files, runner) => runner.append(files.map(remove)) };
}

/** The server takes all machines of the engineering together. */
export function sendEquipment(local: SupervisionPlanPackage, machines: EquipmentRecord[]): Observable<unknown> {
  const { api, enterpriseId, engineeringId, equipment } = local;
  return equipmentOnServer(local).pipe(
    switchMap((present) => equipment.joined(machines, present)),
    switchMap((rows) => api.routineSupervision.patchEquipment(enterpriseId, engineeringId, rows)),
  );
}

/** The place of a project, taken on site by this phone: longitude and latitude joined by ",", in the system of the street map. */
export interface EngineeringGeolocationRecord {
  /** The plan's id. */
  id: string;
  latitudeAndLongitude: string;
  /** The position that the server has from here. It gets each one only once: a later one may come from another phone. */
  sent?: string;
}

export function sendPosition(local: SupervisionPlanPackage, row?: EngineeringGeolocationRecord): Observable<unknown> {
  const { enterpriseId, projectId, engineeringGeolocation } = local;
  const { regions } = local.api;
  const position = row?.latitudeAndLongitude;
  if (!position || position === row.sent) return EMPTY;
  return regions.projectsGet(enterpriseId, projectId).pipe(
    switchMap((project) =>
      regions.projectsPatch(enterpriseId, projectId, { ...project, extend: { ...project?.extend, latitudeAndLongitude: position } }),
    ),
    switchMap(() => engineeringGeolocation.enforced.patch(row.id, { sent: position })),
  );
}
