import type { WritableSignal } from '@angular/core';
import type { FeatureGroup, Polyline } from 'leaflet';
import { ValueDataType } from '@api/records/batch.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import type { MapMarkerRecord, SheetFeature } from '@shared/maps';
import { type Position, readFeatures, readPosition } from '../drawing/geometry-text';

export interface PointLook {
  classes: Record<string, boolean>;
  current: boolean;
  icon: string;
  text: string;
  /** Set where the point shows as a ring, in place of its icon. */
  percent?: number;
}

interface PointTag {
  geo: GeometryRecord;
  /** What a line or an area consists of, until it has its layer. */
  geometry?: SheetFeature[];
  layer?: Polyline | FeatureGroup;
  /** Not placed on this device, and so neither moved nor removed here. */
  point?: boolean;
  /** A preset point or a part of the region. */
  measure?: boolean;
  /** The outline of a part of the region. */
  region?: boolean;
  type: 'task' | 'camera';
  /** The number of its group. */
  title?: string;
  /** Its name. */
  text?: string;
  /** A category, or the control value of a preset point. */
  extend?: string;
  /** Percentage. */
  finishedRate?: number;
  /** How many of its targets are done, and of how many: "2/3". */
  p1?: string;
  /** Its classes: icon and colour. */
  r?: Record<string, boolean>;
  /** What its body on the drawing shows. */
  look?: WritableSignal<PointLook>;
  /** Just placed, and not yet on the map. */
  isNew?: boolean;
}

type Marker = MapMarkerRecord<PointTag>;

/** A place at which values are measured: a point of the drawing, a line or an area. */
export type MeasurePoint = Marker & Required<Pick<Marker, 'id' | 'tag' | 'status'>>;

/** The `dataType` of a stored line or area that names none. */
const STORED_SHAPE = 4;

/** Makes points of stored geometries. One that can't be read gives none. */
export function toIMapMarker(point = false, measure = false, region = false): (geo: GeometryRecord) => MeasurePoint | null {
  return (geo) => {
    const features = readFeatures(geo.geometry) ?? [];
    const [first] = features;
    const isShape = features.length > 1 || (!!first && first.geometry.type !== 'Point');
    const latlng: Position | null = isShape ? [0, 0] : first ? positionOf(first) : readPosition(geo.geometry);
    if (!latlng) return null;
    return {
      id: geo.id,
      latlng,
      drawingId: geo.uniqueId,
      dataType: geo.dataType || (isShape ? STORED_SHAPE : ValueDataType.Measured),
      status: { selected: false, editing: false, current: false },
      tag: {
        geo,
        geometry: isShape ? features : undefined,
        point,
        measure,
        region,
        type: 'task',
        title: '',
        text: geo.aliasName,
        extend: String(geo.extend ?? ''),
        finishedRate: (first?.geometry.options as { progres?: number } | undefined)?.progres,
      },
    };
  };
}

/** GeoJSON puts the longitude first. */
function positionOf({ geometry }: SheetFeature): Position | null {
  const { coordinates } = geometry as { coordinates?: number[] };
  return readPosition(`${coordinates?.[1]},${coordinates?.[0]}`);
}
