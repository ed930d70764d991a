/** A project on a map. */
export interface ProjectMarkerRecord {
  id: string;
  name: string;
  /** Stands for a missing name. */
  aliasName?: string;
  status: number;
  /** GCJ-02, latitude first; on the customer's own map [x, y] of its grid. */
  latlng: [number, number];
  /** Stands on the map. The others are found by the map's search alone. */
  show: boolean;
  /** The page's own data. */
  extends?: unknown;
  tag?: unknown;
}

/** The picture of a project by its warning level: green, yellow, red. */
export function projectIcon(status: number): string {
  return `shared/images/${status === 1 ? 's1' : status === 2 ? 's2' : 's3'}.svg`;
}
