/*
 * Turns taps, presses, drags and tool choices on the map into changes of the point list, the
 * stored rows and the panel's state. A click given to operate first passes tap, which may hold it
 * back for an unfinished point, then operateClick, which closes popups or edits and ends in
 * current, addCamera or useTool. Changes of the point list come back through added and removed,
 * which drive the layers. Work begun for the selection gathers in underWay, which end cancels,
 * while writes to the device run apart from it.
 */
import { DestroyRef, NgZone, OutputEmitterRef, inject } from '@angular/core';
import type { Polyline, Popup } from 'leaflet';
import { Observable, Subscription, defer, filter, timer } from 'rxjs';
import { type TargetValueRecord, ValueDataType } from '@api/records/batch.record';
import { CoreService } from '@core/core.service';
import { forgetPoint } from '@offline/measure/arrived-rows';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { MapMarkerOperation, MapMarkerRecord, MapMarkersComponent } from '@shared/maps';
import { Pickers } from '@shared/pickers';
import { Questions } from '@shared/questions';
import { MatterStore } from '../container/matter-store';
import { dropUnfinished } from '../container/matter.rules';
import { type MeasurePanelData, formulaOf } from '../container/panel-data';
import { MarkerHandling } from '../drawing/marker-handling';
import { findingAt } from '../findings/finding';
import { MeasureBatchsCamera2Page } from '../findings/measure-batchs-camera2.page';
import type { MeasurePoint } from '../points/measure-point';
import { CURRENT_AFTER, PointChoice, isWorking } from '../points/point-choice';
import type { SelectionPoints } from '../points/point-loading';
import { ROW_GROUPS, TargetFormula } from '../rating/codes';
import { checkHasEmpty, moveRows, removeRows, rowsAt } from './matter-edits';
import { newPoint, putAt } from './placed-points';
import { PointLayers, centreOf, isShape } from './point-layers';

type Tool = '' | 'pie' | 'camera' | 'line' | 'polygon';

/** The value popup waits for the panel to take up the point. */
const POPUP_AFTER = 400;
/** Shapes come and go several at a time. */
const LABELS_AFTER = 50;

const POPUP_FORMULAS: readonly number[] = [
  ...ROW_GROUPS,
  TargetFormula.Counted,
  TargetFormula.Several,
  TargetFormula.SeveralWithControl,
  TargetFormula.Deviation,
];

/** Whether the values of a point show in a popup at the point. */
export function hasPopup(data: MeasurePanelData): boolean {
  return POPUP_FORMULAS.includes(formulaOf(data));
}

interface MapPanel {
  selected: OutputEmitterRef<MeasurePanelData>;
  valueChanged: OutputEmitterRef<MeasurePanelData>;
  workingChanged: OutputEmitterRef<boolean>;
  rateRefresh(): void;
}

/** What the user does with the points of a drawing: choose, place, move and delete them. To be made where `inject` may be called. */
export class PointWork {
  /** None until a selection has loaded. */
  points?: SelectionPoints;
  /** The current point. */
  marker?: MeasurePoint;
  tool: Tool = '';
  /** How often the rows have been rated and stored. */
  saves = 0;
  readonly handling: MarkerHandling<MeasurePoint>;
  readonly layers: PointLayers;

  private readonly zone = inject(NgZone);
  private readonly questions = inject(Questions);
  private readonly pickers = inject(Pickers);
  private readonly choice = inject(PointChoice);
  private readonly matters = inject(MatterStore);
  /** The popup that the next tap closes. The menu takes a tap more than the values. */
  private armed?: Popup;
  /**
   * Kept to tell the value popup from the press menu by identity, since the handling holds both in
   * the same field.
   */
  private valuePopup?: Popup;
  /** All that is under way for the selection, and of that what serves the current point. */
  private underWay = new Subscription();
  /**
   * Holds first the wait before a point becomes current, then the wait before its popup, so one
   * unsubscribe stops either.
   */
  private choosing?: Subscription;
  private labelling?: Subscription;

  constructor(
    widget: () => MapMarkersComponent,
    private readonly panel: MapPanel,
  ) {
    this.handling = new MarkerHandling(widget);
    this.layers = new PointLayers(widget, {
      tapped: (marker) => this.operate({ cmd: 'click', marker }),
      // A label goes straight to operateClick and so skips the check for incomplete entries that a
      // tap on the shape itself meets.
      labelTapped: (marker) => this.operateClick(marker),
      pressed: (marker) => this.press(marker),
      moved: (marker) => this.operate({ cmd: 'move', marker }),
      // The place is a mere filler: putAt takes the centre of the drawn layer instead.
      drawn: (layer) => this.tap({ latlng: [0, 0] }, layer),
      toolEnded: () => (this.tool = ''),
    });
    // The arrow reads the field at destruction, because end puts a new Subscription there.
    inject(DestroyRef).onDestroy(() => this.underWay.unsubscribe());
  }

  /** @param first is handed on without becoming the current point */
  begin(points: SelectionPoints, first?: MeasurePoint): void {
    if (this.layers.prepare()) this.handling.showTools('marker_toolbar');
    this.points = points;
    this.panel.workingChanged.emit(false);
    if (first) this.emit(first);
  }

  end(): void {
    this.underWay.unsubscribe();
    // A closed Subscription cancels at once whatever is added to it, so the next selection needs a
    // fresh one.
    this.underWay = new Subscription();
    this.handling.reset();
    this.layers.clear();
    this.points = this.marker = undefined;
    this.tool = '';
  }

  /** A point in the user's hand stays out of the clusters. */
  isInHand(point: MeasurePoint): boolean {
    // An open press menu counts as holding the point, an open value popup does not.
    const { pressMarker, popup } = this.handling;
    return !!(point.status.current || point.status.editing || (point === pressMarker && popup && popup !== this.valuePopup));
  }

  setToolbar(tool: Tool): void {
    // Choosing the active tool again switches it off.
    const next = tool === this.tool ? '' : tool;
    this.layers.useTool(next);
    // Set after useTool, because disabling a drawing tool raises "draw:drawstop", and toolEnded
    // then empties this field. From line to polygon it would otherwise end up as ''.
    this.tool = next;
  }

  /** A point has joined the list. */
  added(point: MeasurePoint): void {
    // newPoint sets isNew, and it is cleared below, so a point becomes current by itself just
    // once, not whenever it joins a list again.
    if (point.tag.isNew && point.dataType !== ValueDataType.Camera) this.current(point);
    point.tag.isNew = false;
    this.layers.add(point);
    if (isShape(point)) this.relabel();
  }

  removed(point: MeasurePoint): void {
    this.layers.remove(point);
    if (isShape(point)) this.relabel();
  }

  operate({ cmd, marker }: MapMarkerOperation): void {
    if (cmd === 'click') this.tap(marker);
    else if (cmd === 'move') this.move(marker);
  }

  /** The last value of the current point is entered. */
  inputsComplete(): void {
    // Without a tapped point this runs the same completeness check, then gives up the current
    // point and chooses no other.
    this.tap();
  }

  /** @param tapped a point, or a place beside the points */
  operateClick(tapped?: MapMarkerRecord, drawn?: Polyline): void {
    this.cancelCurrent();
    const { popup } = this.handling;
    // The value popup closes at any tap that gets here, and the tap still does its work. The menu
    // survives the first tap, which arms it; the second closes it and does nothing else.
    if (popup === this.valuePopup || popup === this.armed) this.handling.closePopup();
    if (popup && popup !== this.valuePopup) return void (this.armed = popup);
    const moving = this.handling.editing();
    // While a point is being moved, a tap on it changes nothing, and a tap elsewhere ends the move
    // without choosing or placing.
    if (moving) return moving === tapped ? undefined : this.handling.cancelEdit();

    const point = this.points?.markers.find((one) => one === tapped);
    if (point?.dataType === ValueDataType.Camera) this.addCamera(point);
    else if (point) this.current(point);
    else if (tapped && !tapped.el) this.useTool(tapped, drawn);
  }

  press(point: MeasurePoint): void {
    if (point.tag.point) return;
    this.choosing?.unsubscribe();
    // A press makes the point current at once, without the wait in current, so a choice still
    // pending is dropped first or it would take over later.
    this.setCurrent(point);
    this.panel.workingChanged.emit(true);
    point.latlng = centreOf(point);
    this.handling.press(point, 'popup');
  }

  /** @param only the targets whose entry is given up: what was measured there for others stays */
  removeMarker(point = this.handling.takePressed(), only?: readonly TargetValueRecord[]): void {
    if (!point || !this.points) return;
    const { local, data, markers } = this.points;
    this.cancelCurrent();
    removeRows(data.matter, point, only);
    keep(local, forgetPoint(local.matters, point.id));
    // A new array rather than a splice: PointBodies.follow compares the lists by identity and
    // would miss a change in place.
    if (!point.tag.point) this.points.markers = markers.filter((one) => one !== point);
    // Asked after removeRows: with rows of other targets left at the point, its geometry has to
    // stay.
    if (!rowsAt(data.matter, point).length) keep(local, local.localGeo.delete(point.id));
    this.saveMatters();
  }

  /** Never waited for, but on its way to the device at once. */
  saveMatters(): void {
    this.saves++;
    if (!this.points?.local.config.saveBatchsAndMatter) return;
    const { local, data } = this.points;
    dropUnfinished(data, this.marker);
    // Not added to underWay, so leaving the selection does not cut the write off.
    this.zone.runOutsideAngular(() => this.matters.store(local, data, this.marker).subscribe({ error: CoreService.error() }));
    this.relabel();
    this.panel.valueChanged.emit(data);
  }

  /** A package that wants complete entries lets no point be left unfinished. */
  private tap(tapped?: MapMarkerRecord, drawn?: Polyline): void {
    this.handling.cancelEdit();
    const { points, marker } = this;
    const goOn = () => this.operateClick(tapped, drawn);
    // Nothing to check where the package does not ask for it, no point is current, the same point
    // is tapped again, or the point is a camera record.
    if (!points?.local.checkfull || !marker || marker === tapped || marker.dataType === ValueDataType.Camera) return goOn();
    const discard = () => {
      this.removeMarker(marker, points.cacheTargets);
      goOn();
    };
    // No value at all: the point goes without a question. Some values but gaps: the user is asked.
    // No gaps: the tap goes on.
    const { hasValue, emptyValue } = checkHasEmpty(points.data);
    // Only a yes passes the filter. Otherwise the tap is dropped and the point stays current.
    if (!hasValue) discard();
    else if (emptyValue) this.follow(defer(() => this.askToDiscard()).pipe(filter(Boolean)), discard);
    else goOn();
  }

  private async askToDiscard(): Promise<boolean> {
    const answer = await this.questions.decide({ header: '是否丢弃？', message: '当前录入点数据录入不完整，是否丢弃？' }, [
      { text: '丢弃', role: 'destructive' },
      { text: '继续录入', role: 'cancel' },
    ]);
    return answer === 'destructive';
  }

  private useTool(place: MapMarkerRecord, drawn?: Polyline): void {
    const { points, tool } = this;
    const isDrawing = tool === 'line' || tool === 'polygon';
    // With a line or polygon tool a bare tap places nothing; the finished layer has to come along.
    if (!points || !tool || (isDrawing && !drawn)) return;
    const { local, data } = points;
    const isCamera = tool === 'camera' || formulaOf(data) === TargetFormula.CameraRecord;
    const dataType = isDrawing ? ValueDataType.Drawn : isCamera ? ValueDataType.Camera : ValueDataType.Measured;
    const allowed = local.whenAddPoint(
      isDrawing ? 'line' : tool,
      { ...place, dataType },
      data.matter,
      data.targetValues,
      data.event.targets,
    );
    this.follow(allowed.pipe(filter(Boolean)), () => {
      // A camera point joins the list later, through the store callback of its page, while other
      // points join at once.
      if (tool === 'camera') this.addCamera(newPoint(points, 'camera', dataType, place.latlng));
      else this.addMarker(newPoint(points, 'task', dataType, place.latlng, drawn));
    });
  }

  private addMarker(point: MeasurePoint): void {
    const points = this.points!;
    keep(points.local, points.local.localGeo.addOrUpdate(point.tag.geo));
    points.markers = [...points.markers, point];
  }

  /** A new point is kept only together with its record. */
  private addCamera(marker: MeasurePoint): void {
    const { local, data, cacheTargets } = this.points!;
    // The point that was chosen last may have narrowed them to its category, even to none.
    data.targetValues = cacheTargets;
    // Run by the picker page. A marker without a finding is removed, one with a finding is added
    // unless it is listed already, so repeated calls add it once.
    const store = () => {
      if (!findingAt(data, marker)) this.removeMarker(marker, cacheTargets);
      else if (!this.points!.markers.includes(marker)) this.addMarker(marker);
      return this.matters.store(local, data);
    };
    this.follow(this.pickers.open(MeasureBatchsCamera2Page, { local, data, marker, store }).pipe(filter(Boolean)), () =>
      this.saveMatters(),
    );
  }

  private move({ id, latlng }: MapMarkerRecord): void {
    const point = this.points?.markers.find((one) => one.id === id);
    if (!point) return;
    const { local, data } = this.points!;
    // Comes first, since it renews the geometry in tag.geo that is written below.
    putAt(point, latlng);
    moveRows(data.matter, point);
    keep(local, local.localGeo.addOrUpdate(point.tag.geo));
    this.saveMatters();
  }

  private current(point: MeasurePoint): void {
    // A later tap replaces a choice still waiting, so of several quick taps the last one counts.
    this.choosing?.unsubscribe();
    this.choosing = this.follow(timer(CURRENT_AFTER), () => {
      const { data } = this.points!;
      if (this.marker) this.handling.closePopup();
      this.setCurrent(point);
      this.panel.workingChanged.emit(isWorking(data, point));
      this.emit(point);
      // Takes over the same field, so a tap within these 400 ms also cancels the popup.
      if (hasPopup(data)) this.choosing = this.follow(timer(POPUP_AFTER), () => this.showValues(point));
    });
  }

  private showValues(point: MeasurePoint): void {
    // A copy, so that the popup of a shape opens at its centre while the point keeps its own
    // latlng.
    this.handling.openPopup({ ...point, latlng: centreOf(point) }, 'marker_popup');
    this.valuePopup = this.handling.popup;
  }

  private cancelCurrent(): void {
    this.choosing?.unsubscribe();
    if (!this.marker) return;
    this.setCurrent();
    this.panel.workingChanged.emit(false);
  }

  private setCurrent(point?: MeasurePoint): void {
    // The old flag falls before the new one is set, so passing the point that is current already
    // leaves it current.
    if (this.marker) this.marker.status.current = false;
    if (point) point.status.current = true;
    this.marker = point;
  }

  private emit(point: MeasurePoint): void {
    this.follow(this.choice.emit(this.points!, point), (data) => this.panel.selected.emit(data));
  }

  private relabel(): void {
    // Each call starts the wait again: ten shapes added in one go lead to one refresh, 50 ms after
    // the last.
    this.labelling?.unsubscribe();
    this.labelling = this.follow(timer(LABELS_AFTER), () => this.panel.rateRefresh());
  }

  private follow<T>(work: Observable<T>, next: (value: T) => void): Subscription {
    const following = work.subscribe({ next, error: CoreService.error() });
    this.underWay.add(following);
    return following;
  }
}

function keep(local: LocalMeasure, write: Observable<unknown>): void {
  local.stored(write).subscribe({ error: CoreService.error() });
}
