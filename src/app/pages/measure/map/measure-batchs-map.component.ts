/*
 * Shows a selection's drawing and points, and keeps their colours in step with the values. New
 * panel data ends the work before it; `initEvent` then starts `load`, which finds the drawing's
 * file and waits for both points and picture, and `begin` hands the points to `results` and
 * `work`. From then on each change detection passes through `ngDoCheck`, which rates and places
 * the points and lets their bodies follow. Where there is no drawing or the loading fails,
 * `giveUp` clears the picture.
 */
import { Component, DoCheck, OnChanges, OnDestroy, SimpleChanges, ViewContainerRef, inject, input, output, viewChild } from '@angular/core';
import { AsyncSubject, EMPTY, Observable, Subscription, finalize, forkJoin, switchMap, tap } from 'rxjs';
import { ValueDataType, ValueResult } from '@api/records/batch.record';
import type { RegionDrawingRecord } from '@api/records/region.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { tellFailure, toast, toastFailure } from '@core/messages';
import { Overlays } from '@core/overlays';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { MapMarkersComponent, type SheetFeature } from '@shared/maps';
import { TkIcon } from '@shared/icons/tk-icon';
import { TapOnceDirective } from '@shared/taps/tap-once.directive';
import type { InitialSelection } from '../chooser/selection';
import { LibraryFlag, type MeasurePanelData, formulaOf, libraryHas } from '../container/panel-data';
import { readFeatures } from '../drawing/geometry-text';
import { MapRefDirective } from '../drawing/map-ref.directive';
import { MarkerMenuComponent } from '../drawing/marker-menu.component';
import { DRAWING_MISSING, ShownDrawing, findDrawingFile } from '../drawing/shown-drawing';
import type { MeasurePoint } from '../points/measure-point';
import { type SelectionPoints, initialPoint, loadPoints } from '../points/point-loading';
import { WITHOUT_KEYPAD } from '../rating/codes';
import { FormulaCheckService } from '../rating/formula-check.service';
import { MeasureBatchsInputComponent } from '../values/measure-batchs-input.component';
import type { ValueInputReport } from '../values/value-entry';
import { MapSearchComponent } from './map-search.component';
import { PointBodies } from './point-bodies';
import { isShape } from './point-layers';
import { PointResults } from './point-results';
import { PointWork, hasPopup } from './point-work';
import { ValuePopupComponent } from './value-popup.component';

/** The outline of a drawing that has none of its own. */
const WHOLE_SHEET: SheetFeature = {
  type: 'Feature',
  properties: null,
  geometry: {
    type: 'Polygon',
    // prettier-ignore
    coordinates: [[[0, 0], [0, -256], [256, -256], [256, 0], [0, 0]]],
    options: { show: true, fill: false, weight: 1, dashArray: '5,5' },
  },
};

/** The drawing of the chosen region with the points of the chosen targets, each in the colour of its worst value. */
@Component({
  selector: 'measure-batchs-map',
  imports: [
    MapMarkersComponent,
    MapRefDirective,
    MapSearchComponent,
    MarkerMenuComponent,
    MeasureBatchsInputComponent,
    TapOnceDirective,
    TkIcon,
    ValuePopupComponent,
  ],
  templateUrl: './measure-batchs-map.component.html',
  styleUrls: ['../drawing/drawing.scss', './measure-batchs-map.component.scss'],
})
export class MeasureBatchsMapComponent implements OnChanges, DoCheck, OnDestroy {
  readonly data = input.required<MeasurePanelData>();
  readonly local = input.required<LocalMeasure>();
  readonly init = input<InitialSelection>();
  /** While the search box shows, new panel data is not loaded. */
  readonly showSearch = input(false);
  /** A point is chosen. */
  readonly selected = output<MeasurePanelData>();
  /** After every save of the matter. */
  readonly valueChanged = output<MeasurePanelData>();
  readonly workingChanged = output<boolean>();

  /**
   * The order of these fields matters: `drawing`, `work` and `bodies` receive the queries, and
   * `bodies` also receives `work`, while the fields are being initialised.
   */
  private readonly widget = viewChild.required(MapMarkersComponent);
  private readonly holder = viewChild.required('bodies', { read: ViewContainerRef });
  readonly panel = viewChild(MeasureBatchsInputComponent);

  readonly drawing = new ShownDrawing(this.widget);
  readonly work = new PointWork(this.widget, this);
  /** The tools on offer. */
  config = { mark: false, camera: false };
  isPopup = false;
  isKeyboard = false;
  value: ValueInputReport | null = null;

  protected readonly ValueDataType = ValueDataType;

  private readonly roleType = inject(AuthService).getRoleType();
  private readonly overlays = inject(Overlays);
  private readonly check = inject(FormulaCheckService);
  private readonly bodies = new PointBodies(this.holder, this.work);
  private results?: PointResults;
  private loading?: Subscription;
  /** All that the points were last shown by. */
  private shownState: unknown[] = [];

  constructor() {
    CoreService.events.on('measure:batchs:map:rate', this.rateRefresh, this);
  }

  get markers(): readonly MeasurePoint[] {
    return this.work.points?.markers ?? [];
  }

  ngOnChanges({ data }: SimpleChanges): void {
    // A change of `local`, `init` or `showSearch` alone loads nothing; hiding the search box
    // doesn't make up for data that came while it showed.
    if (!data) return;
    // Comes first, or a load still under way could call `begin` with the points of the former
    // selection.
    this.loading?.unsubscribe();
    this.work.end();
    // Without results `showResults` does nothing, so no point is rated by the old selection until
    // `begin` sets new ones.
    this.results = undefined;
    this.value = null;
    this.config = { mark: false, camera: false };
    if (!this.showSearch()) this.initEvent();
  }

  ngDoCheck(): void {
    // Looked at in every change detection because rows are altered in place, which changes no
    // input.
    this.showResults();
    this.bodies.follow(this.markers);
  }

  ngOnDestroy(): void {
    this.loading?.unsubscribe();
    // Names the same event, handler and context as the constructor; the event source is static and
    // outlives this component.
    CoreService.events.un('measure:batchs:map:rate', this.rateRefresh, this);
  }

  initEvent(): void {
    const data = this.data();
    const { drawing } = data.event;
    this.isPopup = hasPopup(data);
    // The keypad needs a drawing and a formula that shares no bit with `WITHOUT_KEYPAD`. A package
    // that says nothing about it counts as wanting it.
    this.isKeyboard = !!drawing?.drawingId && !(formulaOf(data) & WITHOUT_KEYPAD) && this.local().config.isKeyboard !== false;
    if (!drawing?.drawingId) {
      toast('所选择部位与指标未配置图纸');
      return this.giveUp();
    }
    // The loading doesn't wait for its indicator to come up.
    const ended = new AsyncSubject<void>();
    // A subject that has completed tells late subscribers so, which closes even an indicator that
    // comes up after the loading. `finalize` completes it on success, on failure and when new data
    // cancels the load.
    this.overlays.showWhile(ended, false).subscribe();
    this.loading = this.load(data, drawing)
      .pipe(finalize(() => ended.complete()))
      .subscribe({
        error: (error: unknown) => {
          tellFailure('加载失败')(error);
          this.giveUp();
        },
      });
  }

  inited(loaded: boolean): void {
    if (loaded) this.work.layers.jumpTo(this.drawing.geometry ?? []);
    this.drawing.inited(loaded);
  }

  /** A shape with a finished share tells it, and how many of its targets are done. */
  rateRefresh(): void {
    // When the labels are switched off an empty list still goes to `label`, which takes away those
    // that stand. A share of 0 gets no label either.
    const shapes = this.local().config.reate === false ? [] : this.markers.filter(({ tag }) => tag.layer && tag.finishedRate);
    if (shapes.length) this.results?.readRows();
    this.work.layers.label(shapes, (shape) => {
      // Has to run before `p1` is read in the next line: a share of 80 with "2/3" gives
      // "80%(2/3)", and without `p1` just "80%".
      this.results?.getMarkerPercent(shape);
      return `${shape.tag.finishedRate}%${shape.tag.p1 ? `(${shape.tag.p1})` : ''}`;
    });
  }

  /** Rates what the panel has reported at once, for the colours of the point and of its popup. */
  inputsChanged(report: ValueInputReport | null): void {
    const { points, marker } = this.work;
    for (const entry of report?.inputs ?? []) {
      // Goes over a copy, so a change to the list during the rating can't make the loop skip a
      // row.
      for (const row of [...entry.values])
        this.check.setResult(row, entry.target, entry, false, points?.cacheTargets, ValueResult.Pass, marker);
    }
    this.value = report;
  }

  private showResults(): void {
    const { results, work } = this;
    // Compared part by part by identity: with the keypad, a second change detection with the same
    // report, point and saves returns early, while a new report object rates anew. Without the
    // keypad the points are rated each time.
    const state = [this.markers, this.value, work.marker, work.saves, work.handling.popup, work.handling.editing()];
    // Where the keypad doesn't make the rows another panel does, which tells nobody.
    if (!results || (this.isKeyboard && state.every((part, index) => part === this.shownState[index]))) return;
    this.shownState = state;
    // Read once before the loop, so that all points are rated by the same rows.
    results.readRows();
    for (const point of this.markers) {
      const colour = results.show(point);
      // Shapes are rated but not placed here. The point in hand is placed without a colour until
      // it is let go.
      if (!isShape(point)) work.layers.place(point, work.isInHand(point) ? undefined : colour);
    }
  }

  private load(data: MeasurePanelData, drawing: RegionDrawingRecord): Observable<unknown> {
    const local = this.local();
    return findDrawingFile(local, drawing).pipe(
      switchMap((file) => {
        if (!file) {
          toastFailure(DRAWING_MISSING);
          this.giveUp();
          // Completes without a value, so `begin` is not reached and the indicator still closes.
          return EMPTY;
        }
        const points = loadPoints(local, data, drawing, file.uniqueId, this.roleType);
        // Emits once, when both have finished. A picture that fails to load arrives as false and
        // not as an error, so the points are still handed to `begin`.
        return forkJoin([points, this.drawing.show(file, readFeatures(drawing.polygon) ?? [WHOLE_SHEET])]);
      }),
      tap(([points, shown]) => this.begin(points, shown)),
    );
  }

  /** @param shown the picture stands: without it nothing can be placed */
  private begin(points: SelectionPoints, shown: boolean): void {
    const { mark, camera, measureGeoMark } = points.local.config;
    // Marking is on unless the package turns it off, but where points are given it needs
    // `measureGeoMark`. For the camera the package's own setting wins, even false; only where it
    // is missing does the general setting decide.
    this.config = {
      mark: shown && mark !== false && !libraryHas(points.data, LibraryFlag.Extends) && (!points.hasGiven || !!measureGeoMark),
      camera: shown && (camera ?? !!CoreService.config.get('measure:batchs:camera')),
    };
    this.results = new PointResults(points, this.roleType);
    this.work.begin(points, initialPoint(points, this.init()));
  }

  /** The picture before goes: a point placed on it would be filed under this selection. */
  private giveUp(): void {
    this.drawing.clear();
  }
}
