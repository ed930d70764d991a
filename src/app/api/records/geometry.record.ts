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
