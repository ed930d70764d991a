import { Observable, forkJoin, map } from 'rxjs';
import type {
  BatchRecord,
  CoreBatchRecord,
  ExtendFieldRecord,
  LibraryExtendRecord,
  LibraryValueRecord,
  MatterRecord,
} from '@api/records/batch.record';
import type { RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { MeasurePanelData } from '../../container/panel-data';
import { targetOf } from '../../chooser/selection';
import { asSummarised, regionLink } from '../../container/known-batch';
import { checkPhotoGroup } from '../../drawing/photo-groups';
import { calc, shownFields, takeBoundValues } from '../../fields/fields';
import { CheckItem } from './check-item';
import type { JudgedItem } from './verdict';
import { PARTIES, type Role, isCheckedHere } from './parties';
import { Responsible } from './responsible';

/** One role's check of a batch while it is entered. Its records are copies: no table changes before it is saved. */
export interface OpenBatch {
  role: Role;
  summary: CoreBatchRecord;
  /** 描述, which the summary takes only when the check is saved. */
  name?: string;
  batch: BatchRecord;
  /** The batch before anything was entered for it. */
  bare: BatchRecord;
  matter: MatterRecord;
  /** One for each chosen target, in their order. */
  items: CheckItem[];
  /** What else the check holds, entered when other targets were chosen. */
  others: JudgedItem[];
  fields: ExtendFieldRecord[];
  responsible: Responsible;
  /** The parts of the region that no other batch covers. */
  batchRang: RegionRecord[];
  /** A downloaded batch that was never saved here: its unit and range are settled. */
  isReview: boolean;
  /** The construction unit has checked the batch itself. */
  zj: boolean;
  /** Of the attachments. */
  groupId: string;
}

/** The summaries of the chosen point, or else region, and library; the lowest number first. */
export function listBatches(local: LocalMeasure, data: MeasurePanelData): Observable<CoreBatchRecord[]> {
  return local.coreBatch.findAll().pipe(map((summaries) => listed(summaries, data)));
}

/** Opens a listed batch, or a new one. */
export function openBatch(local: LocalMeasure, data: MeasurePanelData, role: Role, chosen?: CoreBatchRecord): Observable<OpenBatch> {
  const { library, targets } = data.event;
  const place = placeOf(data);
  return forkJoin([
    local.coreBatch.findAll(),
    local.batchs.findAll(({ regionId, libraryId }) => sameId(regionId, place.id) && sameId(libraryId, library.id)),
    local.matters.findAll(({ regionId, roleType, batchTimes }) => sameId(regionId, place.id) && roleType === role.type && !!batchTimes),
    Responsible.read(local, data.event),
  ]).pipe(
    map(([summaries, batches, checks, responsible]) => {
      const summary = chosen ? CoreService.copy(chosen) : newSummary(local, data, summaries);
      summary.id ||= local.getBatchId(place, library, targets, role.type, null, summary.batchNo);
      const isThis = ({ id }: { id: string }) => sameId(id, summary.id);
      const bare = local.newBatch(place, library, targets, role.type, null, summary.batchNo);
      const batch = batches.find(isThis) ?? asSummarised(bare, summary);
      const batchRang = freeParts(data.event.region, [
        ...batches.filter((other) => !isThis(other)).flatMap((other) => other.batchRegionShipsDto ?? []),
        ...listed(summaries, data).flatMap((other) => (isThis(other) ? [] : (other.regions ?? []))),
      ]);
      if (batch.batchRegionShipsDto.length < 2) batch.batchRegionShipsDto.push(...batchRang.map(({ id }) => regionLink(batch, id)));
      responsible.preselect(batch, summary);

      // A check goes on only while it waits on this device. Once it is sent, the next one has a number and an id of its own.
      const unsent = checks.find(({ batchId }) => sameId(batchId, batch.id));
      const times = (summary[(role.party ?? PARTIES.owner).times] ?? 0) + 1;
      const matter = unsent ?? local.newMatter(batch.id, place, library, targets, role.type, null, summary.batchNo, times);
      const values = local.newLibraryValue(matter, place, library.id);
      const items = targets.map((target) => new CheckItem(local, target, local.newTargetValue(values, place, target.id)));
      for (const item of items) item.checked = unsent ? item.checked : isChecked(summary, item.target.id);

      return {
        role,
        summary,
        name: summary.name ?? undefined,
        batch,
        bare,
        matter,
        items,
        others: values.targets
          .filter((value) => !items.some((item) => item.value === value))
          .map((value) => ({ value, target: targetOf(data.event, value) })),
        fields: formFields(values, data.libExtend, local.formType),
        responsible,
        batchRang,
        isReview: !isCheckedHere(summary),
        zj: batch.tags !== '0',
        groupId: checkPhotoGroup(local.model, batch.id, role.part, matter.id),
      };
    }),
  );
}

const listKey = ({ marker, event }: MeasurePanelData): string => marker?.id ?? event.region.id;

/** The region of a batch: a chosen point is one only where it stands for a part of the chosen region. */
function placeOf({ marker, event }: MeasurePanelData): RegionRecord {
  return marker?.tag.region ? ({ id: marker.id } as RegionRecord) : event.region;
}

function listed(summaries: readonly CoreBatchRecord[], data: MeasurePanelData): CoreBatchRecord[] {
  return summaries
    .filter(({ regionId, libraryId }) => sameId(regionId, listKey(data)) && sameId(libraryId, data.event.library.id))
    .sort((a, b) => a.batchNo - b.batchNo);
}

/** Points that are listed apart share the ids of their region's batches, so a number may be taken without being listed. */
function newSummary(local: LocalMeasure, data: MeasurePanelData, summaries: readonly CoreBatchRecord[]): CoreBatchRecord {
  const { library } = data.event;
  const last = listed(summaries, data).at(-1);
  const idOf = (number: number) => local.getBatchId(placeOf(data), library, null, null, null, number);
  let batchNo = Number(last?.batchNo ?? 0) + 1;
  while (summaries.some(({ id }) => id === idOf(batchNo))) batchNo++;
  const counts = { superTimes: 0, mainTimes: 0, thirdTimes: 0, partyATimes: 0 };
  return { id: idOf(batchNo), regionId: listKey(data), libraryId: library.id, batchNo, targets: last?.targets, ...counts, s: 'local' };
}

function freeParts(region: RegionRecord, taken: readonly { regionId: string }[]): RegionRecord[] {
  return (region.children ?? []).filter(({ id }) => !sameId(id, region.id) && !taken.some(({ regionId }) => sameId(regionId, id)));
}

function isChecked({ targets }: CoreBatchRecord, targetId: string): boolean {
  return !targets || targets.some((id) => sameId(id, targetId));
}

/** Each check has fields of its own, which begin as copies of the point's. */
function formFields(values: LibraryValueRecord, extend: LibraryExtendRecord | null, formType: number): ExtendFieldRecord[] {
  if (!extend?.fields) return [];
  let own = values.libraryExtends.find(({ regionId }) => sameId(regionId, values.regionId));
  if (!own) {
    const { name, aliasName, geomeryPointId, type, finishedRate } = extend;
    const fields = CoreService.copy(shownFields(extend, formType));
    values.libraryExtends.push((own = { regionId: values.regionId, name, aliasName, geomeryPointId, type, finishedRate, fields }));
  }
  const { fields = [] } = own;
  takeBoundValues(fields, extend);
  calc(fields, extend.fields);
  return fields;
}
