import { Observable, forkJoin, map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EmptyGroupRecord, GeometryRecord } from '@api/records/geometry.record';
import { LocalTable } from '@core/local/local-table';
import { IdSet } from '@core/values/same-id';
import type { RunnerTask } from '@core/task-runner';

export type PointRow = GeometryRecord | EmptyGroupRecord;

/** A preset point's value as text; empty where it has none. */
export const valueOf = ({ extend }: GeometryRecord): string => String(extend ?? '');

export const isPoint = (row: PointRow): row is GeometryRecord => !!row.id && !!row.geometry;

/** Tells the points that count: those with a value, and those that the server itself holds without one. */
export function worthKeeping(serverPoints: GeometryRecord[]): (point: GeometryRecord) => boolean {
  const cameWithout = new IdSet(serverPoints.filter((point) => !valueOf(point)).map(({ id }) => id));
  return (point) => !!valueOf(point) || cameWithout.has(point.id);
}

/** The groups of preset points that were changed on this device, each as a whole: it takes the place of the server's. */
export class MeasurePointsGeoTable extends LocalTable<PointRow> {
  /** @param checkExtend true: points that were left without a value are not sent */
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    regionId: string,
    readonly checkExtend: boolean,
  ) {
    super(`points-${regionId}`);
  }

  /** In one step, and by group: the rows of all empty groups have the same id. */
  replaceGroup(group: string, points: readonly GeometryRecord[]): Observable<void> {
    const rows = points.length ? points.map((point) => ({ ...point })) : [emptyGroup(group)];
    return this.findAll((row) => row.group !== group, false).pipe(map((others) => this.replaceInvoke([...others, ...rows])));
  }

  /** @param server the preset points as they were downloaded */
  upload(server: LocalTable<GeometryRecord>): RunnerTask {
    return {
      observe: forkJoin([this.findToSend(), server.findAll(null, false)]).pipe(
        switchMap(([rows, serverPoints]) => this.api.drawings.batchs('all', this.checkExtend ? valued(rows, serverPoints) : rows)),
      ),
    };
  }
}

function emptyGroup(group: string): EmptyGroupRecord {
  return { id: null, group, geometry: null };
}

/** A group of which nothing is left goes as an empty one, or the server would keep the points that were deleted from it. */
function valued(rows: PointRow[], serverPoints: GeometryRecord[]): PointRow[] {
  const points = rows.filter(isPoint).filter(worthKeeping(serverPoints));
  const emptied = new Set(rows.map(({ group }) => group!));
  for (const { group } of points) emptied.delete(group!);
  return [...points, ...[...emptied].map(emptyGroup)];
}
