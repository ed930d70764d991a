import { signal } from '@angular/core';
import { type TargetValueRecord, ValueDataType, type ValuePointRecord } from '@api/records/batch.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { sameId } from '@core/values/same-id';
import { ICONS } from '@shared/icons/icons';
import { targetOf } from '../chooser/selection';
import { LibraryFlag, formulaOf, libraryHas } from '../container/panel-data';
import { standingRows } from '../container/place-state';
import type { MeasurePoint, PointLook } from '../points/measure-point';
import { valuesOfCategory } from '../points/point-choice';
import { type SelectionPoints, rowsBy } from '../points/point-loading';
import { TargetFormula } from '../rating/codes';
import { rowsAt } from './matter-edits';
import { targetText } from './placed-points';

/** So long a point without a value may wait to become the current one. */
const REMOVED_AFTER = 300;

/** Keeps the colours and the completion of a selection's points in step with their rows, and clears away points that have none. */
export class PointResults {
  /** What the classes of each point were worked out from. */
  private readonly known = new WeakMap<MeasurePoint, number>();
  private readonly remoteRows: Map<string, MeasuredValueRecord[]>;
  private readonly remoteTargets: Map<string, MeasuredValueRecord[]>;
  private rows = new Map<string, ValuePointRecord[]>();
  /** Those by which each point stands. */
  private standing = new Map<string, MeasuredValueRecord[]>();
  private readonly lazyRemoveMarkers = new Set<MeasurePoint>();
  private removing?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly points: SelectionPoints,
    private readonly roleType: number,
  ) {
    this.remoteRows = rowsBy('geomeryPointId', points.data.remoteValues);
    this.remoteTargets = rowsBy('targetId', points.data.remoteValues);
  }

  /** Takes in the rows as they are now. */
  readRows(): void {
    const { cacheTargets, data } = this.points;
    this.rows = rowsBy(
      'geomeryPointId',
      cacheTargets.flatMap(({ values }) => values),
    );
    const standing = (value: TargetValueRecord) =>
      standingRows(value.values, this.remoteTargets.get(String(value.targetId)) ?? [], targetOf(data.event, value));
    this.standing = data.remoteValues.length ? rowsBy('geomeryPointId', cacheTargets.flatMap(standing)) : this.rows;
  }

  /** Lets the body of a point follow it. Gives the layer of its colour. */
  show(point: MeasurePoint): string {
    const { tag, status } = point;
    const { data } = this.points;
    const classes = this.getMarkerResult(point);
    const look: PointLook = { classes, current: !!status.current, icon: 'tk-circle', text: '' };
    if (point.dataType === ValueDataType.Camera) look.icon = 'tk-camera';
    else if (formulaOf(data) === TargetFormula.ExtendChoice && libraryHas(data, LibraryFlag.Rings)) {
      look.percent = this.getMarkerPercent(point);
      look.text = tag.text || targetText(data);
    } else {
      look.icon = Object.keys(classes).find((name) => Object.hasOwn(ICONS, name)) ?? look.icon;
      // A target's own icon leaves no room for the number of the group.
      look.text = tag.text || (data.event.targets[0].icon ? '' : (tag.title ?? ''));
    }
    (tag.look ??= signal(look, { equal: looksAlike })).set(look);
    return getLayerName(classes);
  }

  /** The classes of a point: worked out anew only where the results of its rows have changed. */
  private getMarkerResult(point: MeasurePoint): Record<string, boolean> {
    const { id, tag, status, dataType } = point;
    const { local, data, isKept } = this.points;
    const values = this.standing.get(String(id)) ?? [];
    const results = values.reduce((bits, { result }) => bits | (1 << result), 0);
    if (status.current) this.lazyRemoveMarkers.delete(point);
    if (tag.r && this.known.get(point) === results) return tag.r;

    this.known.set(point, results);
    tag.r = local.pointIcon([{ values } as TargetValueRecord], data.event.targets, id, this.roleType, dataType === ValueDataType.Camera);
    tag.r[`formula${formulaOf(data)}`] = true;
    if (values.length || status.current || tag.point || isKept(id)) this.lazyRemoveMarkers.delete(point);
    else this.removeLater(point);
    return tag.r;
  }

  /** The share of the point's targets that have a value there, on the device or on the server. */
  getMarkerPercent({ id, tag }: MeasurePoint): number {
    const counted = tag.extend ? valuesOfCategory(this.points, tag.extend) : this.points.cacheTargets;
    if (!counted.length) return 0;
    const [remote = [], own = []] = [this.remoteRows.get(String(id)), this.rows.get(String(id))];
    const done = counted.filter(
      ({ targetId, values }) =>
        remote.some((row) => sameId(row.targetId, targetId)) || own.some((row) => row.result && values.includes(row)),
    );
    tag.p1 = `${done.length}/${counted.length}`;
    return done.length / counted.length;
  }

  private removeLater(point: MeasurePoint): void {
    this.lazyRemoveMarkers.add(point);
    this.removing ??= setTimeout(() => {
      const { local, data, markers } = this.points;
      for (const empty of this.lazyRemoveMarkers) if (!rowsAt(data.matter, empty).length) local.localGeo.deleteInvoke(empty.id);
      this.points.markers = markers.filter((one) => !this.lazyRemoveMarkers.has(one));
      this.lazyRemoveMarkers.clear();
      this.removing = undefined;
    }, REMOVED_AFTER);
  }
}

function looksAlike(a: PointLook, b: PointLook): boolean {
  return a.classes === b.classes && a.current === b.current && a.text === b.text && a.percent === b.percent;
}

function getLayerName({ red, yellow }: Record<string, boolean>): string {
  return red ? 'red' : yellow ? 'yellow' : 'green';
}
