import { Observable, forkJoin, map, of } from 'rxjs';
import type { GeometryRecord } from '@api/records/geometry.record';
import { CoreService } from '@core/core.service';
import { onDevice } from '@core/local/on-device';
import { IdSet } from '@core/values/same-id';
import type { MapMarkerRecord } from '@shared/maps';
import { Position, positionText, readPosition } from '../drawing/geometry-text';
import type { MeasurePointsLocal } from './points-package';
import { PointRow, isPoint, worthKeeping } from './points-table';

/** A preset point on the drawing. */
export interface PresetMarker extends MapMarkerRecord {
  id: string;
  status: { current: boolean; editing: boolean };
  /** The row that is edited in place. */
  point: GeometryRecord;
  /** The server knows the point, and not every role may change it. */
  old: boolean;
}

/** The preset points of one target on one drawing, while they are edited. */
export class PresetGroup {
  data: GeometryRecord[];
  markers: PresetMarker[];
  /** Only a group that was touched is stored. */
  isModify: boolean;

  private readonly counts: (point: GeometryRecord) => boolean;

  static load(local: MeasurePointsLocal, groupId: string, uniqueId: string): Observable<PresetGroup> {
    const inGroup = ({ group }: PointRow) => group === groupId;
    return forkJoin([local.localMeasureGeo.findAll(inGroup), local.measureGeo.findAll(inGroup)]).pipe(
      map(([stored, server]) => new PresetGroup(local, groupId, uniqueId, stored, server)),
    );
  }

  /** What is stored of a group is all of it, even where that is only the row which says that it is empty. */
  private constructor(
    private readonly local: MeasurePointsLocal,
    readonly groupId: string,
    readonly uniqueId: string,
    stored: PointRow[],
    server: GeometryRecord[],
  ) {
    this.isModify = stored.length > 0;
    this.data = (this.isModify ? stored : server).filter(isPoint);
    this.counts = worthKeeping(server);
    const known = new IdSet(server.map(({ id }) => id));
    // A row that can't be shown is kept all the same: without it the server would lose the point.
    this.markers = this.data.flatMap((point) => {
      const position = readPosition(point.geometry);
      const isFirst = this.data.find(({ id }) => id === point.id) === point;
      return position && isFirst ? [markerOf(point, position, known.has(point.id))] : [];
    });
  }

  addMarker(position: Position, aliasName: string): PresetMarker {
    const { groupId: group, uniqueId } = this;
    const point = { id: CoreService.uuid(), group, geometry: positionText(position), extend: '', uniqueId, aliasName };
    const marker = markerOf(point, position, false);
    this.data.push(point);
    this.markers.push(marker);
    this.isModify = true;
    return marker;
  }

  move(id: string | undefined, position: Position): void {
    const marker = this.markers.find((one) => one.id === id);
    if (!marker) return;
    marker.latlng = position;
    marker.point.geometry = positionText(position);
    this.isModify = true;
  }

  remove({ id }: PresetMarker): void {
    this.keep((point) => point.id !== id);
  }

  /** Drops the points that were placed or emptied on this device and have no value. */
  dropUnvalued(): void {
    this.keep(this.counts);
  }

  /** Ends when the group is on the device; false where there was nothing to store. */
  store(): Observable<boolean> {
    if (!this.isModify) return of(false);
    return onDevice(this.local.localMeasureGeo.replaceGroup(this.groupId, this.data), this.local.localMeasureGeo).pipe(map(() => true));
  }

  private keep(test: (point: GeometryRecord) => boolean): void {
    this.data = this.data.filter(test);
    this.markers = this.markers.filter(({ point }) => test(point));
    this.isModify = true;
  }
}

function markerOf(point: GeometryRecord, latlng: Position, old: boolean): PresetMarker {
  return { id: point.id, latlng, status: { current: false, editing: false }, point, old };
}
