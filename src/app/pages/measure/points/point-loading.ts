import { Observable, forkJoin, map, of } from 'rxjs';
import type { TargetValueRecord } from '@api/records/batch.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import type { RegionDrawingRecord } from '@api/records/region.record';
import { toast } from '@core/messages';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { sentFormId } from '@offline/measure/sent-matters';
import { hasPresetPoints } from '@offline/measure/selection-controllers';
import type { InitialSelection } from '../chooser/selection';
import type { MeasurePanelData } from '../container/panel-data';
import { formPhotoGroup } from '../drawing/photo-groups';
import { type MeasurePoint, toIMapMarker } from './measure-point';

/** The points of one selection on its drawing, with all that is needed to work on them. */
export interface SelectionPoints {
  readonly local: LocalMeasure;
  readonly data: MeasurePanelData;
  /** The values of all chosen targets, whichever point is chosen. */
  readonly cacheTargets: TargetValueRecord[];
  /** The file of the drawing. */
  readonly uniqueId: string;
  /** The group of the points that are placed here. */
  readonly loGroupId: string;
  /** There are preset points or parts of the region to measure at. */
  readonly hasGiven: boolean;
  /** Whether a point without a value has something else that stays with it. */
  isKept(pointId: string): boolean;
  markers: MeasurePoint[];
}

/** Gathers the points from all tables that hold some. Of several with one id, the first counts. */
export function loadPoints(
  local: LocalMeasure,
  data: MeasurePanelData,
  drawing: RegionDrawingRecord,
  uniqueId: string,
  roleType: number,
): Observable<SelectionPoints> {
  const { region, library, targets } = data.event;
  const cacheTargets = data.targetValues;
  const loGroupId = local.getLocalGeoGroup(region, library, targets[0], drawing, roleType);
  const inGroup = (wanted: string) => (row: GeometryRecord) => row.group === wanted;
  const inRegion = (id?: string | null) => !!id?.startsWith(region.id);
  const isPart = (row: RegionDrawingRecord) =>
    sameId(row.drawingTypeId, library.drawingTypesId) && inRegion(row.regionId) && row.regionId !== region.id;

  const isPlaced = (row: GeometryRecord) => row.group === loGroupId && row.uniqueId === uniqueId;
  return forkJoin({
    placed: local.localGeo.findAll(isPlaced),
    sent: local.remoteGeo.findAll(isPlaced),
    forms: local.sentForms.findAll(null, false),
    drawn: local.geo.findAll(inGroup(local.getGeoGroup(region, library, targets, drawing))),
    presets: local.measureGeo.findAll(inGroup(local.getMeasureGeoGroup(region, library, targets[0], drawing, roleType))),
    parts: region.regionType & local.config.publicRegionType ? local.drawings.findAll(isPart) : of([]),
    photos: local.files.findAll(null, false),
  }).pipe(
    map(({ placed, sent, forms, drawn, presets, parts, photos }) => {
      const photographed = new Set(photos.map(({ group }) => group));
      // Until they are sent, photos that are too few to accept a target may still get their missing ones.
      const hasPhotos = (id: string) =>
        targets.some((target) => photographed.has(formPhotoGroup(local.model, data.matter.regionId, target.id, id)));
      const isKept = (id: string) => hasForm(data, id) || hasPhotos(id);
      const rows = rowsBy(
        'geomeryPointId',
        cacheTargets.flatMap(({ values }) => values),
      );
      const firstRow = (id: string) => rows.get(String(id))?.[0];
      const formIds = new Set(forms.map(({ id }) => id));
      const markers = distinct([
        ...placed
          .filter(({ id }) => firstRow(id) || isKept(id))
          .map((geo) => ({ ...geo, dataType: firstRow(geo.id)?.dataType }))
          .map(toIMapMarker()),
        // A place that the station has for its form alone is told by no value.
        ...sent
          .filter(({ id }) => formIds.has(sentFormId(data.matter.id, id)))
          .map((geo) => ({ ...geo, extend: undefined }))
          .map(toIMapMarker(true)),
        ...drawn.map(toIMapMarker(true)),
        ...presets.map(toIMapMarker(true, true)),
        ...parts
          .map(({ regionId, name, polygon }) => ({ id: regionId, aliasName: name, uniqueId, geometry: polygon }))
          .map(toIMapMarker(true, true, true)),
        ...data.remoteValues
          .map(({ geomeryPointId, lat, lng, dataType }) => ({ id: geomeryPointId, uniqueId, geometry: `${lat},${lng}`, dataType }))
          .map(toIMapMarker(true)),
      ]);
      for (const { id, tag } of markers) tag.title = String(firstRow(id)?.groupIndex ?? '');
      if (!markers.length && targets.some(hasPresetPoints)) toast('此部位指标暂无预设点位!');
      return { local, data, cacheTargets, uniqueId, loGroupId, hasGiven: presets.length + parts.length > 0, isKept, markers };
    }),
  );
}

/** What was entered into the form of a point stays with the point, also without a value. */
function hasForm({ matter }: MeasurePanelData, pointId: string): boolean {
  return matter.libraries.some(({ libraryExtends }) => libraryExtends.some(({ geomeryPointId }) => sameId(geomeryPointId, pointId)));
}

/** The outline of the region that the hosting page wants to begin with. */
export function initialPoint({ markers }: SelectionPoints, init?: InitialSelection): MeasurePoint | undefined {
  return markers.find(({ id, tag }) => tag.region && id === init?.regionId);
}

/** The rows, in their order, by the text of one of their fields. */
export function rowsBy<Row>(field: keyof Row, rows: readonly Row[]): Map<string, Row[]> {
  const groups = new Map<string, Row[]>();
  for (const row of rows) {
    const key = String(row[field]);
    if (!groups.get(key)?.push(row)) groups.set(key, [row]);
  }
  return groups;
}

function distinct(points: (MeasurePoint | null)[]): MeasurePoint[] {
  const byId = new Map<string, MeasurePoint>();
  for (const point of points) if (point && !byId.has(String(point.id))) byId.set(String(point.id), point);
  return [...byId.values()];
}
