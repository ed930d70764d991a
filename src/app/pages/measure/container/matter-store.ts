import { Injectable, inject } from '@angular/core';
import { Observable, defer, forkJoin, map, of, switchMap } from 'rxjs';
import type { BatchRecord, MatterRecord } from '@api/records/batch.record';
import type { UserProfile } from '@api/records/user.record';
import { IdSet, sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { BUILDING_ID } from '@offline/measure/measure-tables';
import type { MeasureSelectionEvent } from '../chooser/selection';
import type { MeasurePoint } from '../points/measure-point';
import { FormulaCheckService } from '../rating/formula-check.service';
import { asSummarised } from './known-batch';
import { rateMatter, settledMatter } from './matter.rules';
import type { MeasurePanelData } from './panel-data';
import { isAmong } from './place-state';

const FIRST_BATCH = 1;
const OWNER_ENTERPRISE = 8;

/** The matter of a selection, which every panel stores through here: what is stored is always rated by its own values. */
@Injectable({ providedIn: 'root' })
export class MatterStore {
  private readonly check = inject(FormulaCheckService);

  /** Finds or begins the batch and the matter of a selection, with an entry for each of its targets. Nothing is stored by that. */
  open(local: LocalMeasure, event: MeasureSelectionEvent, roleType: number, user: UserProfile | null): Observable<MeasurePanelData> {
    const { region, library, targets } = event;
    const memberId = user?.enterprise?.mid;
    const newBatch = local.newBatch(region, library, targets, roleType, memberId, FIRST_BATCH);
    const newMatter: MatterRecord = {
      ...local.newMatter(newBatch.id, region, library, targets, roleType, memberId),
      checkedUnit: user?.enterprise?.name,
      checkedUser: user?.displayName ?? undefined,
      enterpriseType: OWNER_ENTERPRISE,
      tags: '',
    };
    const targetIds = new IdSet(targets.map(({ id }) => id));
    return forkJoin([
      local.batchs.get(newBatch.id),
      local.matters.findAll(({ batchId }) => sameId(batchId, newBatch.id)),
      local.coreBatch.get(newBatch.id),
      local.remoteValues.findAll(({ regionId }) => regionId?.startsWith(region.id), false, region.id.slice(0, BUILDING_ID)),
      local.followedValues.findAll(null, false),
    ]).pipe(
      map(([stored, matters, summary, sent, followed]) => {
        // A value goes on counting until the station tells of the one that has followed it.
        const sentIds = new IdSet(sent.map(({ id }) => id));
        const past = new Set(followed.filter(({ by }) => sentIds.has(by)).map(({ id }) => id));
        const known = sent.filter((row) => !isAmong(past, row));
        const batch = stored ?? asSummarised(newBatch, summary);
        // A matter that counts its times is an acceptance check, which is judged by other rules.
        const matter = matters.find(({ id }) => sameId(id, newMatter.id)) ??
          matters.find(({ batchTimes }) => !batchTimes) ?? { ...newMatter, batchType: batch.batchType };
        const libraryValue = local.newLibraryValue(matter, region, library.id);
        const targetValues = targets.map(({ id }) => local.newTargetValue(libraryValue, region, id));
        const data: MeasurePanelData = {
          drawingId: event.drawing?.drawingId,
          event,
          batch,
          matter,
          targetValues,
          remoteValues: known.filter((row) => row.geomeryPointId && targetIds.has(row.targetId)),
          sentBefore: known.filter(({ matterId }) => sameId(matterId, matter.id)),
          libExtend: null,
          openedForms: new Map(),
          marker: null,
        };
        // A pass rate that was missed has made bursts of all that failed.
        rateMatter(data, this.check);
        local.currentMatter = matter;
        return data;
      }),
    );
  }

  /**
   * Rates the open matter and stores it, or drops one that holds nothing. Ends when that is on the device.
   * @param current what was begun at this point is kept
   */
  store(local: LocalMeasure, open: MeasurePanelData, current?: MeasurePoint): Observable<unknown> {
    if (!local.config.saveBatchsAndMatter) return of(null);
    return defer(() => {
      rateMatter(open, this.check);
      const matter = settledMatter(open, local.checkfull, current);
      return local.stored(matter.libraries.length ? keep(local, matter, open.batch) : drop(local, matter, open.batch));
    });
  }
}

/** The batch comes with the first value, and may have gone while there was none. */
function keep({ batchs, matters }: LocalMeasure, matter: MatterRecord, batch: BatchRecord): Observable<unknown> {
  return forkJoin([matters.addOrUpdate(matter), batchs.get(batch.id, false)]).pipe(
    switchMap(([, stored]) => (stored ? of(stored) : batchs.addOrUpdate(batch))),
  );
}

/** A batch goes with its last matter. */
function drop({ batchs, matters }: LocalMeasure, matter: MatterRecord, batch: BatchRecord): Observable<unknown> {
  return matters.delete(matter.id).pipe(
    switchMap(() => matters.findAll(({ batchId }) => sameId(batchId, batch.id), false)),
    switchMap((others) => (others.length ? of(null) : batchs.delete(batch.id))),
  );
}
