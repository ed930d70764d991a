import type { TargetValueRecord, ValuePointRecord } from '@api/records/batch.record';
import { CoreService } from '@core/core.service';
import type { MapMarkerRecord } from '@shared/maps';
import type { Position } from '../../drawing/geometry-text';

/** A place at which values of an item were found: `val` holds them, `text` is its number. */
export type PositionMarker = MapMarkerRecord<{ text: number; val: ValuePointRecord[] }> & {
  id: string;
  tag: object;
  status: object;
};

export const isPlaced = ({ lat, lng }: ValuePointRecord): boolean => [lat, lng].every((part) => String(part ?? '') !== '');

/** Gives the points of an item the ids and photo groups of their positions. Those of a general item share one, also those typed later. */
export function namePositions({ values }: TargetValueRecord, isYb: boolean, groupOf: (pointId: string) => string): void {
  const shared = values.find(({ geomeryPointId }) => geomeryPointId)?.geomeryPointId ?? CoreService.uuid();
  for (const point of values) {
    point.geomeryPointId ||= isYb ? shared : CoreService.uuid();
    point.groupId ||= groupOf(point.geomeryPointId);
  }
}

/** The markers of an item's values. Every change is made on the values at once. */
export class Positions {
  markers: PositionMarker[] = [];

  constructor(private readonly value: TargetValueRecord) {
    for (const point of value.values.filter(isPlaced)) this.show(point);
  }

  /** Of a main-control item: its first value, then one more value for each further place. */
  zkAdd(latlng: Position): PositionMarker {
    let [point] = this.value.values;
    if (this.markers.length) {
      const geomeryPointId = CoreService.uuid();
      const groupId = point.groupId.replace(point.geomeryPointId, geomeryPointId);
      point = { ...point, id: CoreService.uuid(), values: [...point.values], geomeryPointId, groupId };
      this.value.values.push(point);
    }
    return this.show(place(point, latlng));
  }

  /** Of a general item: all its values lie at the one place. */
  ybAdd(latlng: Position): PositionMarker {
    this.markers = [];
    return this.value.values.map((point) => this.show(place(point, latlng))).at(-1)!;
  }

  move(id: string | undefined, latlng: Position): void {
    const marker = this.markers.find((one) => one.id === id);
    if (!marker) return;
    marker.latlng = latlng;
    for (const point of marker.tag.val) place(point, latlng);
  }

  remove(marker: PositionMarker): void {
    this.markers = this.markers.filter((one) => one !== marker);
    for (const point of marker.tag.val) point.lat = point.lng = '';
  }

  private show(point: ValuePointRecord): PositionMarker {
    let marker = this.markers.find(({ id }) => id === point.geomeryPointId);
    if (!marker) {
      const tag = { text: this.markers.length + 1, val: [] };
      marker = { id: point.geomeryPointId, latlng: [Number(point.lat), Number(point.lng)], dataType: point.dataType, tag, status: {} };
      this.markers.push(marker);
    }
    marker.tag.val.push(point);
    return marker;
  }
}

function place(point: ValuePointRecord, [lat, lng]: Position): ValuePointRecord {
  return Object.assign(point, { lat: String(lat), lng: String(lng) });
}
