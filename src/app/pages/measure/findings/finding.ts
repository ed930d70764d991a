import { ValueDataType, ValuePointRecord, ValueResult } from '@api/records/batch.record';
import type { RegionPartnerRecord, RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { MapMarkerRecord } from '@shared/maps';
import { type MeasurePanelData, sentRows } from '../container/panel-data';
import { findingPhotoGroup } from '../drawing/photo-groups';

/** What a finding is, stored as its `recordType` and as its `result`. */
export const FindingKind = {
  Excellent: ValueResult.Pass,
  Optional: ValueResult.OutOfTolerance,
  Mandatory: ValueResult.BurstPoint,
} as const;

export type CameraPoint = Pick<MapMarkerRecord, 'drawingId' | 'latlng'> & { id: string };

/** The record of a camera point, itself and not a copy. */
export function findingAt({ targetValues }: MeasurePanelData, point: CameraPoint): ValuePointRecord | undefined {
  return targetValues.flatMap(({ values }) => values).find(({ geomeryPointId }) => sameId(geomeryPointId, point.id));
}

/**
 * The same as the station has it. What is changed in it goes back under its id, without a status: the station may have closed it since.
 * One that another role has made is followed by a record of one's own.
 */
export function sentFinding(data: MeasurePanelData, batchType: number, point: CameraPoint): ValuePointRecord | undefined {
  const [own] = sentRows(data, point.id);
  const sent = own ?? data.remoteValues.find(({ geomeryPointId }) => sameId(geomeryPointId, point.id));
  if (!sent) return undefined;
  const { id, matterId, regionId: _regionId, ...told } = sent;
  const begun = { ...newFinding(data, batchType, point), ...told, drawingId: told.drawingId ?? data.drawingId };
  return sameId(matterId, data.matter.id) ? { ...begun, id, status: undefined } : begun;
}

/** It belongs to no matter yet. */
export function newFinding(
  { event, matter }: MeasurePanelData,
  batchType: number,
  { id, drawingId, latlng }: CameraPoint,
): ValuePointRecord {
  return {
    id: CoreService.uuid(),
    dataType: ValueDataType.Camera,
    status: 0,
    result: FindingKind.Mandatory,
    geomeryPointId: id,
    drawingId,
    lat: String(latlng[0]),
    lng: String(latlng[1]),
    matterId: matter.id,
    batchId: matter.batchId,
    libraryId: event.library.id,
    targetId: event.targets[0].id,
    regionId: event.region.id,
    compareValue: 0,
    groupIndex: 0,
    values: [],
    groupId: findingPhotoGroup(batchType, matter.regionId, event.library.id, id),
  };
}

/** Whether a unit answers for the region, for one around it, or for a part of it. */
export function answersFor({ regions }: RegionPartnerRecord, { id }: RegionRecord): boolean {
  return !!regions?.some((own) => own && (id.startsWith(own) || own.startsWith(id)));
}
