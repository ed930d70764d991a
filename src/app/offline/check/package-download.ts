import { Observable, concat, defer, forkJoin, ignoreElements, map, tap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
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
  const first = local.filesdownload.download(local.group);
  return [
    { ...first, observe: concat(withoutOldCopies(local), first.observe) },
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

/** The rows that a check began with are copies of the server's. Where nothing was entered, newer ones take their place. */
function withoutOldCopies(local: SupervisionPlanPackage): Observable<never> {
  return local.isEdited().pipe(
    tap((edited) => {
      if (!edited) local.clearBatchs();
    }),
    ignoreElements(),
  );
}

/**
 * Equipment is edited in the very table that the download fills, so what was entered and not sent stays.
 * @param sent the entries that the same transfer has sent before
 */
export function equipmentTask(local: SupervisionPlanPackage, sent?: number): RunnerTask {
  const { api, enterpriseId, engineeringId, equipment, unsent } = local;
  const rows = serverRows(() => api.routineSupervision.queryEquipment(enterpriseId, engineeringId).pipe(map((answer) => answer ?? [])));
  return {
    observe: forkJoin([rows, defer(() => unsent.findAll())]),
    callback: ([answer, marks]) => {
      if (!marks.length || unsent.changes === sent) equipment.renew(answer);
    },
  };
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
  return photosTask(local, groups, (listed) => local.serverFiles.removeAllInvoke((file) => !isIn(listed, file)));
}

/** The same for a package that fetches its photos in several goes: those of other groups stay too. */
export function groupPhotosTask(local: RoutinePackage, groups: readonly string[]): RunnerTask<FileRecord[]> {
  return photosTask(local, groups, (listed) =>
    local.serverFiles.removeAllInvoke((file) => groups.includes(file.group) && !isIn(listed, file)),
  );
}

/**
 * Copies the server's files of the groups into a package. Those that were made on this device are there already.
 * @param listed hears of the server's files before they are fetched
 */
function photosTask(
  { api, files, serverFiles }: { api: ApiRegistry; files: FileTable; serverFiles: FileTable },
  groups: readonly string[],
  listed?: (files: FileRecord[]) => void,
): RunnerTask<FileRecord[]> {
  const fetch = (photos: FileRecord[]): RunnerTask<FileRecord[]> => ({
    observe: defer(() => files.findAll()),
    callback: (own, runner) =>
      runner.append(photos.filter((photo) => !isIn(own, photo)).map((photo) => ({ observe: defer(() => serverFiles.downFile(photo)) }))),
  });
  return {
    observe: defer(() => forkJoin(groups.map((group) => api.files.query(group)))).pipe(map((lists) => lists.flatMap((list) => list ?? []))),
    callback: (photos, runner) => {
      listed?.(photos);
      runner.append(fetch(photos));
    },
  };
}
