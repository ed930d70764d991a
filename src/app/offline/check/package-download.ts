import { Observable, defer, forkJoin, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EquipmentRecord } from '@api/records/equipment.record';
import type { FileRecord } from '@api/records/file.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';
import { serverRows } from '@core/local/server-rows';
import { RunnerTask } from '@core/task-runner';
import type { FileTable } from '../file-table';
import { isIn } from '../offline-project';
import { scenePhotoGroup } from './file-groups';
import type { SupervisionPlanPackage } from './plan-package';
import type { RoutinePackage } from './routine-package';

/** The links between libraries and the items that documents name. */
const DOCUMENT_ITEMS = 67108864;

/** Everything that a check needs on site, in the order in which the server is asked. */
export function downloadTasks(local: SupervisionPlanPackage): RunnerTask[] {
  return [
    local.filesdownload.download(local.group),
    local.dataDictionary.download(),
    local.localLibrary.download(),
    local.localLibrary.categories.download(),
    local.localLibrary.libraryTargetShips.download(DOCUMENT_ITEMS),
    local.project.download(),
    local.routine.download(),
    equipmentTask(local),
    local.riskConstruction_down.download(),
    local.riskSupervise_down.download(),
    local.queryAllMember.download(),
    local.wenshu_down.download(),
    local.projectCompany.download(),
    local.engDocumentLibrary.download(),
    local.personInfo.download(),
    local.teams.download(),
    planPhotosTask(local),
    local.superviseMatrix.download(),
  ];
}

/** Equipment is edited in the very table that the download fills, so what was entered and not sent stays. */
export function equipmentTask(local: SupervisionPlanPackage): RunnerTask {
  return { observe: defer(() => equipmentOnServer(local)).pipe(switchMap((machines) => local.equipment.receive(machines))) };
}

export function equipmentOnServer({ api, enterpriseId, engineeringId }: SupervisionPlanPackage): Observable<EquipmentRecord[]> {
  return serverRows(() => api.routineSupervision.queryEquipment(enterpriseId, engineeringId).pipe(map((answer) => answer ?? [])));
}

/**
 * The scene photos of the plan and the photos of its problems.
 * @param fetch copies the groups into the package; unless it is given, they are all that the package holds
 */
export function planPhotosTask(local: RoutinePackage, fetch = onlyPhotosTask): RunnerTask<ServerRoutineRecord[]> {
  return {
    observe: defer(() => local.routine.findAll()),
    callback: ([routine], runner) => {
      const problems = (routine?.problemRecoreds ?? []).map(({ groupId }) => groupId).filter((group) => !!group) as string[];
      runner.append(fetch(local, [scenePhotoGroup({ id: local.planId, engineeringId: local.engineeringId }), ...problems]));
    },
  };
}

/** Photos that are still listed stay at hand, whatever becomes of the rest of the transfer. */
function onlyPhotosTask(local: RoutinePackage, groups: readonly string[]): RunnerTask<FileRecord[]> {
  return photosTask(local, groups, (file, listed) => !isIn(listed, file));
}

/** The same for a package that fetches its photos in several goes: those of other groups stay too. */
export function groupPhotosTask(local: RoutinePackage, groups: readonly string[]): RunnerTask<FileRecord[]> {
  return photosTask(local, groups, (file, listed) => groups.includes(file.group) && !isIn(listed, file));
}

/**
 * Copies the server's files of the groups into a package. Those that were made on this device are there already.
 * @param isGone tells of a copy whether it has no place here any more, now that the server lists these
 */
function photosTask(
  { api, files, serverFiles }: { api: ApiRegistry; files: FileTable; serverFiles: FileTable },
  groups: readonly string[],
  isGone: (file: FileRecord, listed: FileRecord[]) => boolean,
): RunnerTask<FileRecord[]> {
  const fetch = (photos: FileRecord[]): RunnerTask<FileRecord[]> => ({
    observe: defer(() => files.findAll()),
    callback: (own, runner) =>
      runner.append(photos.filter((photo) => !isIn(own, photo)).map((photo) => ({ observe: defer(() => serverFiles.downFile(photo)) }))),
  });
  const listed = defer(() => forkJoin(groups.map((group) => api.files.query(group)))).pipe(
    map((lists) => lists.flatMap((list) => list ?? [])),
  );
  return {
    observe: listed.pipe(switchMap((photos) => serverFiles.deleteFiles((file) => isGone(file, photos)).pipe(map(() => photos)))),
    callback: (photos, runner) => runner.append(fetch(photos)),
  };
}
