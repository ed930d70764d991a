/** A point, line or area on a drawing. */
export interface GeometryRecord {
  id: string;
  /** The file of the drawing. */
  uniqueId: string;
  group?: string;
  /** Latitude and longitude joined by ",", or a GeoJSON feature as text. */
  geometry?: string | null;
  aliasName?: string;
  extend?: unknown;
  dataType?: number;
}

/** Stands for a group that has no geometries any more. */
export interface EmptyGroupRecord {
  id: null;
  group: string;
  geometry: null;
}
