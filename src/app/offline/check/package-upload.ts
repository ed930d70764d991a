import { EMPTY, Observable, catchError, concat, defer, map, switchMap, throwError } from 'rxjs';
import { contentUrl } from '@api/file-address';
import type { EquipmentRecord } from '@api/records/equipment.record';
import type { FileRecord } from '@api/records/file.record';
import { goneAlready } from '@core/gone-already';
import { onDevice } from '@core/local/on-device';
import { serverRows } from '@core/local/server-rows';
import { RunnerTask } from '@core/task-runner';
import { WriteRefused } from '@platform/device-files';
import type { OfflineProject } from '../offline-project';
import { equipmentOnServer, equipmentTask, planPhotosTask } from './package-download';
import type { SupervisionPlanPackage } from './plan-package';

/**
 * Sends what was entered, then asks for the server's state. The photos follow at the end, when the record, problems and
 * documents that they belong to are there.
 * @param completes true only when the plan is being finished
 */
export function uploadTasks(local: SupervisionPlanPackage, sent: number, completes?: true): RunnerTask[] {
  return [
    photosTask(local),
    removalsTask(local),
    local.localPutRoutine.upload(completes),
    local.localIssues_up.upload(),
    ...(completes ? documentsTasks(local) : [local.localWenshu.upload()]),
    local.equipment.upload(),
    local.riskConstruction_up.upload(),
    local.riskSupervise_up.upload(),
    local.engineeringGeolocation.upload(),
    ...renewalTasks(local, sent).map((task) => ({ ...task, onErrorResumeNext: completes })),
  ];
}

/** What the server has made of it. A plan that is being finished is about to leave the device, and can do without. */
function renewalTasks(local: SupervisionPlanPackage, sent: number): RunnerTask[] {
  return [
    local.routine.download(),
    equipmentTask(local, sent),
    local.riskConstruction_down.download(),
    local.riskSupervise_down.download(),
    local.wenshu_down.download(),
    local.personInfo.download(),
    planPhotosTask(local),
    local.superviseMatrix.download(),
  ];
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
  const handOver = (photo: FileRecord) =>
    serverFiles.addOrUpdate({ ...photo, __upload: false, url: contentUrl(photo.uniqueId) }).pipe(
      switchMap(() => files.local.delete(photo.id)),
      // The server has it, and without it there is more room.
      catchError(() => files.deleteFile(photo)),
      catchError(() => EMPTY),
    );
  const send = (photo: FileRecord): RunnerTask => ({
    observe: concat(
      defer(() => files.uploadFile(photo, false)),
      defer(() => handOver(photo)),
    ),
  });
  return { observe: defer(() => files.findToSend()), callback: (photos, runner) => runner.append(photos.map(send)) };
}

/** Removes on the server the photos that were deleted here, and then their copies. */
export function removalsTask({ api, removeFiles, serverFiles }: OfflineProject): RunnerTask<FileRecord[]> {
  const remove = ({ id }: FileRecord): RunnerTask => ({
    observe: defer(() => api.files._delete(id)).pipe(
      goneAlready(),
      // The mark hides the copy, so it goes last. A device that refuses keeps both, and the removal is repeated.
      switchMap(() =>
        serverFiles.delete(id).pipe(
          switchMap(() => removeFiles.delete(id)),
          catchError(() => EMPTY),
        ),
      ),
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
    // The server has it, whether or not there is room to note that.
    switchMap(() => onDevice(engineeringGeolocation.delayed.patch(row.id, { sent: position }), engineeringGeolocation)),
    catchError((error: unknown) => (error instanceof WriteRefused ? EMPTY : throwError(() => error))),
  );
}
