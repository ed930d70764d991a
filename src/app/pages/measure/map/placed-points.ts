import type { Polyline } from 'leaflet';
import type { ValueDataType } from '@api/records/batch.record';
import { CoreService } from '@core/core.service';
import type { MeasurePanelData } from '../container/panel-data';
import { type Position, positionText } from '../drawing/geometry-text';
import type { MeasurePoint } from '../points/measure-point';
import type { SelectionPoints } from '../points/point-loading';
import { centreOf } from './point-layers';

/** The short names of the chosen targets, run together. */
export function targetText({ event }: MeasurePanelData): string {
  return [...new Set(event.targets.map(({ aliasName }) => aliasName?.trim()))].join('');
}

/** A point, or with a layer a line or an area, that the user has just placed. */
export function newPoint(
  points: SelectionPoints,
  type: 'task' | 'camera',
  dataType: ValueDataType,
  at: Position,
  layer?: Polyline,
): MeasurePoint {
  const { data, uniqueId, loGroupId } = points;
  const id = CoreService.uuid();
  const text = type === 'task' ? targetText(data) : undefined;
  const point: MeasurePoint = {
    id,
    dataType,
    latlng: at,
    drawingId: data.drawingId ?? undefined,
    status: { selected: false, editing: false, current: false },
    tag: { layer, type, text, isNew: true, geo: { id, uniqueId, group: loGroupId, aliasName: text } },
  };
  putAt(point, at);
  return point;
}

/** A line or an area is where its layer is. */
export function putAt(point: MeasurePoint, at: Position): void {
  const { layer, geo } = point.tag;
  point.latlng = layer ? centreOf(point) : at;
  geo.geometry = layer ? JSON.stringify(layer.toGeoJSON()) : positionText(at);
}
