/*
 * Shows a drawing and turns taps on it into places for the values of one item. Entering the view
 * looks up the drawing's file; once it has loaded, inited(true) builds the Positions, and until
 * then taps add no place. From there operate() passes clicks and moves on to them. Positions
 * writes each change straight into the value, so ok() hands back the same object. Choosing or
 * adding a marker makes it current and switches the photo group to its place.
 */
import { Component, DestroyRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { TargetValueRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { RegionDrawingRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { type MapMarkerOperation, type MapMarkerRecord, MapMarkersComponent, type SheetFeature } from '@shared/maps';
import { ImagesCameraComponent, PhotoSource } from '@shared/photos';
import { PickerPage } from '@shared/pickers';
import { TkIcon } from '@shared/icons/tk-icon';
import { readFeatures } from '../../drawing/geometry-text';
import { MapRefDirective } from '../../drawing/map-ref.directive';
import { MarkerHandling } from '../../drawing/marker-handling';
import { MarkerListComponent } from '../../drawing/marker-list.component';
import { MarkerMenuComponent } from '../../drawing/marker-menu.component';
import { ShownDrawing, findDrawingFile } from '../../drawing/shown-drawing';
import { type PositionMarker, Positions } from './positions';
import { TextFrameComponent } from './text-frame.component';

/** Can't be seen: it only makes the view show the whole sheet. */
const WHOLE_SHEET = readFeatures(
  '{"type":"Feature","geometry":{"type":"Polygon","coordinates":[[[0,0],[0,-256],[256,0],[0,0]]],"options":{"show":true,"fill":0,"weight":0}}}',
) as SheetFeature[];

/** The current marker stands so many pixels above the centre, clear of the photos. */
const ABOVE_CENTRE = 100;

/** Marks on the drawing where the values of one item were found, with photos of each place. 取消 undoes nothing. */
@Component({
  selector: 'measure-batchs-position',
  imports: [
    ImagesCameraComponent,
    MapMarkersComponent,
    MapRefDirective,
    MarkerListComponent,
    MarkerMenuComponent,
    TextFrameComponent,
    TkIcon,
  ],
  templateUrl: './measure-batchs-position.page.html',
  styleUrl: './measure-batchs-position.page.scss',
})
export class MeasureBatchsPositionPage extends PickerPage<TargetValueRecord> {
  value!: TargetValueRecord;
  target!: TargetRecord;
  /** A general item: all its values share one place. */
  isYb = false;
  drawing?: RegionDrawingRecord | null;
  local!: LocalMeasure;

  /** There once the drawing stands. */
  positions?: Positions;
  /** Of the photos of the place that was chosen last. */
  group = '';
  /** The tool is on. */
  marking = false;

  protected readonly camera = PhotoSource.Camera;
  private readonly map = viewChild.required(MapMarkersComponent);
  /**
   * Handed to takeUntilDestroyed explicitly, because ionViewDidEnter runs outside an injection
   * context.
   */
  private readonly destroyed = inject(DestroyRef);
  /**
   * The handling and the shown drawing get the query itself, not its result: a required view query
   * throws when it is read this early, before the view exists.
   */
  protected readonly handling = new MarkerHandling<PositionMarker>(this.map);
  protected readonly shown = new ShownDrawing(this.map);
  protected readonly textOf = ({ tag }: PositionMarker) => tag.text;

  ionViewDidEnter(): void {
    const { drawing } = this;
    if (!drawing) return;
    findDrawingFile(this.local, drawing)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe({
        next: (file) => {
          const outline = readFeatures(drawing.polygon);
          if (file) this.shown.show(file, outline?.length ? outline : WHOLE_SHEET);
          else this.inited(false);
        },
        error: CoreService.error(() => this.inited(false)),
      });
  }

  inited(loaded: boolean): void {
    this.shown.inited(loaded);
    if (!loaded) return;
    this.handling.showTools('yf_marker_toolbar');
    this.positions = new Positions(this.value);
    // With no markers this passes undefined, which leaves the map where it is.
    this.current(this.positions.markers.at(-1));
  }

  added(marker: PositionMarker): void {
    this.map().add(marker);
  }

  removed(marker: PositionMarker): void {
    this.map().remove(marker);
  }

  setToolbar(tap: Event): void {
    tap.stopPropagation();
    this.marking = !this.marking;
  }

  operate({ cmd, marker }: MapMarkerOperation): void {
    if (cmd === 'click') this.operateClick(marker);
    if (cmd === 'move') this.positions?.move(marker.id, marker.latlng);
  }

  operateClick(tapped: MapMarkerRecord): void {
    const { positions, handling } = this;
    const dragged = handling.editing();
    handling.closePopup();
    // While a marker is being edited, a tap deals with nothing else: on that marker it has no
    // further effect, elsewhere it cancels the edit, and no place is added.
    if (dragged) return dragged === tapped ? undefined : handling.cancelEdit();
    if (tapped.el) return this.pointDetailEdit(tapped as PositionMarker);
    if (!this.marking || !positions) return this.current();
    this.pointDetailEdit(this.isYb ? positions.ybAdd(tapped.latlng) : positions.zkAdd(tapped.latlng));
    // A general item has one place, so the tool goes off after one tap. For a main-control item it
    // stays on: the first place goes to the first value, and each further tap adds a copy of that
    // value.
    this.marking = !this.isYb;
  }

  press(marker: PositionMarker): void {
    this.current();
    this.handling.press(marker, 'yf_popup');
  }

  removeMarker(): void {
    const marker = this.handling.takePressed();
    // Empties the coordinates of the marker's values, but the values themselves stay in the item.
    if (marker) this.positions?.remove(marker);
  }

  ok(): void {
    this.finish(this.value);
  }

  private pointDetailEdit(marker: PositionMarker): void {
    // Positions puts a point into val before it returns a marker, so there is a first one; its
    // group stands for the whole place.
    this.group = marker.tag.val[0].groupId;
    this.current(marker);
  }

  private current(marker?: PositionMarker): void {
    for (const one of this.positions?.markers ?? []) one.status.current = one === marker;
    const map = this.map().map?.map;
    // Pixel y grows downwards, so the map is centred on a point below the marker: one at pixel
    // (300, 400) centres it on (300, 500) and stands 100 pixels above the middle.
    if (marker && map) map.panTo(map.unproject(map.project(marker.latlng).add([0, ABOVE_CENTRE])));
  }
}
