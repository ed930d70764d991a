import { EMPTY, Observable, concat, defer, map, switchMap } from 'rxjs';
import { contentUrl } from '@api/file-address';
import type { EquipmentRecord } from '@api/records/equipment.record';
import type { FileRecord } from '@api/records/file.record';
import { goneAlready } from '@core/gone-already';
import { serverRows } from '@core/local/server-rows';
import { RunnerTask, sendThenRenew } from '@core/task-runner';
import type { OfflineProject } from '../offline-project';
import { equipmentOnServer, equipmentTask, planPhotosTask } from './package-download';
import type { SupervisionPlanPackage } from './plan-package';

/**
 * Sends what was entered, and last the photos, when the record, problems and documents that they belong to are there. Then asks what
 * the server has made of it: a plan that is being finished is about to leave the device, and can do without.
 * @param completes true only when the plan is being finished
 */
export function uploadTasks(local: SupervisionPlanPackage, sent: number, completes?: true): RunnerTask[] {
  const sending = [
    local.recordTask(completes),
    local.localIssues_up.upload(),
    ...(completes ? documentsTasks(local) : [local.localWenshu.upload()]),
    machinesTask(local, sent),
    local.riskConstruction_up.upload(),
    local.riskSupervise_up.upload(),
    local.engineeringGeolocation.upload(),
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

/** Sent machines are noted at once: a photo may break off, and the next try would undo what colleagues have entered on them since. */
function machinesTask({ equipment, unsent }: SupervisionPlanPackage, sent: number): RunnerTask {
  const noted = defer(() => (unsent.changes === sent ? unsent.forget(equipment.table) : EMPTY));
  return { observe: concat(equipment.upload().observe, noted) };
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
