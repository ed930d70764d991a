/*
 * Tests the map of a drawing through a page that keeps one element for each marker, as the
 * directive expects. The event `sheet:load` is fired by hand in place of a loaded picture; it sets
 * `loaded`, the marker elements appear, and each adds itself to the map. The clock is faked
 * because outlines are drawn, and taps heeded, only some time after that.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { LayerGroup, Polyline } from 'leaflet';
import type { SheetFeature } from '@map-library';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { MapMarkerDirective, MapMarkerOperation, MapMarkerRecord } from './map-marker';
import { MapMarkersComponent } from './map-markers.component';
import { prepareMaps } from '../testing';

/**
 * A closed triangle in sheet coordinates, x first; the first corner is repeated at the end, as
 * GeoJSON wants it. The `options` lie on the geometry and decide how the outline is drawn.
 */
const outline = (options = {}): SheetFeature => ({
  type: 'Feature',
  properties: null,
  geometry: {
    type: 'Polygon',
    coordinates: [
      [
        [10, -10],
        [50, -10],
        [50, -50],
        [10, -10],
      ],
    ],
    options,
  },
});

@Component({
  imports: [MapMarkerDirective, MapMarkersComponent],
  template: `
    <div map-markers #map pic="plan.png" [geometry]="geometry" (inited)="loaded = $event" (operate)="operations.push($event)"></div>
    @if (loaded) {
      @for (marker of markers; track marker.id) {
        <b [mapMarker]="marker" (added)="map.add($event)" (removed)="map.remove($event)">{{ marker.id }}</b>
      }
    }
  `,
})
class Page {
  readonly map = viewChild.required(MapMarkersComponent);
  geometry: SheetFeature[] = [outline(), outline({ show: true, weight: 1 })];
  /**
   * The first names no layer and so belongs to the plain one; the second goes to `green`. Several
   * cases rest on this difference.
   */
  markers: MapMarkerRecord[] = [
    { id: 'a', latlng: [-50, 50] },
    { id: 'b', latlng: [-90, 50], layer: 'green' },
  ];
  loaded = false;
  operations: MapMarkerOperation[] = [];
}

describe('MapMarkersComponent', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    prepareMaps();
    CoreService.config = new ConfigStore();
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  function open() {
    const fixture = TestBed.createComponent(Page);
    fixture.detectChanges();
    const page = fixture.componentInstance;
    const widget = page.map();
    const sheet = widget.map!.map;
    // Assigning a plain field of the page marks nothing for checking, so the view is marked before
    // it is checked.
    const refresh = () => {
      fixture.changeDetectorRef.markForCheck();
      fixture.detectChanges();
    };
    // The refresh is part of loading: only then does the template create the marker elements,
    // whose directives call `map.add`.
    const load = () => {
      sheet.fire('sheet:load', { success: true });
      refresh();
    };
    // Tells outlines from other layers by their methods: a Leaflet marker has `toGeoJSON` too, but
    // only a single `getLatLng`.
    const outlines = (): Polyline[] => {
      const shapes: Polyline[] = [];
      sheet.eachLayer((layer) => 'toGeoJSON' in layer && 'getLatLngs' in layer && shapes.push(layer as Polyline));
      return shapes;
    };
    return { fixture, page, widget, sheet, refresh, load, outlines };
  }

  it('draws the outlines a moment after the picture, dashed unless they show themselves', () => {
    const { load, outlines } = open();
    load();
    // 299 ms are still too few and the 300th draws them, which pins the delay from both sides.
    vi.advanceTimersByTime(299);
    expect(outlines()).toHaveLength(0);
    vi.advanceTimersByTime(1);
    expect(outlines().map(({ options }) => [options.dashArray, options.weight, options.fillOpacity])).toEqual([
      ['10,10', 4, 0],
      [null, 1, 0.2],
    ]);
  });

  it('keeps a marker on the map as long as its element is there', () => {
    const { page, widget, load, refresh } = open();
    load();
    const ids = (layer: LayerGroup) => layer.getLayers().map((marker) => (marker as { id?: string }).id);
    expect([ids(widget.layers!.layer), ids(widget.layers!.green)]).toEqual([['a'], ['b']]);
    // Dropping the second record removes its element; the directive's `removed` then takes the
    // marker out of `green`.
    page.markers = page.markers.slice(0, 1);
    refresh();
    expect(ids(widget.layers!.green)).toEqual([]);

    widget.switchLayer('layer', 'red', page.markers[0]);
    // A record that the map never received must not turn up in the target layer, so `red` ends
    // with 'a' alone.
    widget.switchLayer('layer', 'red', { id: 'never added', latlng: [0, 0] });
    expect([ids(widget.layers!.layer), ids(widget.layers!.red)]).toEqual([[], ['a']]);
  });

  it('reports taps on a marker, but not the tap that made it', () => {
    const { page, sheet, load } = open();
    load();
    // The map puts its own marker into the record's `tag` when the record is added, so this can be
    // read only after `load`.
    const { mk } = page.markers[0].tag!;
    mk!.fire('click');
    expect(page.operations).toEqual([]);
    vi.advanceTimersByTime(310);
    mk!.fire('click');
    // A tap on the bare sheet is reported as a record without an id, its place turned from { lat:
    // -20, lng: 30 } into [-20, 30].
    sheet.fire('click', { latlng: { lat: -20, lng: 30 } });
    expect(page.operations).toEqual([
      { cmd: 'click', marker: page.markers[0] },
      { cmd: 'click', marker: { latlng: [-20, 30], status: {} } },
    ]);
  });

  it('lets markers of the plain layer be moved, and tells where they were dropped', () => {
    const { page, widget, load } = open();
    load();
    const [plain, clustered] = page.markers;
    // This marker lives in `green`, so the call must change nothing and report nothing.
    widget.edit(clustered);
    expect(page.operations).toEqual([]);
    widget.edit(plain);
    const { mk } = plain.tag!;
    expect(mk!.dragging!.enabled()).toBe(true);
    // Stands for a drag by hand: the marker is set down first, because the `move` that follows
    // `dragend` tells where it lies then.
    mk!.setLatLng([-60, 70]).fire('dragend');
    widget.cancelEdit(plain);
    expect(mk!.dragging!.enabled()).toBe(false);
    expect(page.operations).toEqual([
      { cmd: 'editing', marker: plain },
      { cmd: 'move', marker: { id: 'a', latlng: [-60, 70], status: {} } },
      { cmd: 'edited', marker: plain },
    ]);
  });

  it('empties the marker layers and leaves the outlines', () => {
    const { widget, load, outlines } = open();
    load();
    // The outlines must be drawn before the layers are emptied, or their survival would prove
    // nothing.
    vi.advanceTimersByTime(300);
    widget.clearLayers();
    expect(Object.values(widget.layers!).flatMap((layer) => layer.getLayers())).toEqual([]);
    expect(outlines()).toHaveLength(2);
  });

  it('keeps the user within 160 pixels of a drawing without outlines', () => {
    const { page, sheet, load, refresh } = open();
    load();
    vi.advanceTimersByTime(300);
    // The margin depends on the zoom. At zoom 1 a sheet unit takes two pixels, so 160 pixels are
    // 80 units: the right bound is 255 + 80 = 335, the left one 0 - 80 = -80.
    sheet.setView([-100, 100], 1, { animate: false });
    page.geometry = [];
    refresh();
    expect(sheet.options.maxBounds).toEqual(
      expect.objectContaining({ _northEast: { lat: 80, lng: 335 }, _southWest: { lat: -335, lng: -80 } }),
    );
  });
});
