/*
 * Sets inputs on the picture map components, fires clicks at the map or its layers, and compares
 * what is emitted and drawn. Drawing, bringing into view and reporting a tap each wait for a
 * timeout, so the tests run on fake timers and advance the clock between an act and its
 * expectation. Private fields are reached through one cast. For the map that asks for its
 * features, a faked client lets the test send the answers by hand and so choose their order.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import type { FeatureGroup, Layer, Marker } from 'leaflet';
import { Subject } from 'rxjs';
import { DrawingsApi } from '@api/clients/drawings.api';
import type { GeometryRecord } from '@api/records/geometry.record';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { MapGeoComponent } from './map-geo.component';
import { MapGroupV2Component } from './map-group-v2.component';
import { MapViewComponent } from './map-view.component';
import type { MapService, SheetMapHandle } from '../map.service';
import type { GeoMarkerRecord } from './picture-map';
import { hearToasts } from '@testing/toasts';
import { prepareMaps } from '../testing';

/**
 * Coordinates go longitude first, as GeoJSON has them, so point('camera', 20, -20) lies at
 * latitude -20 and longitude 20.
 */
const point = (id: string, lng: number, lat: number, more: Partial<GeoMarkerRecord> = {}): GeoMarkerRecord => ({
  id,
  geoData: { type: 'Feature', properties: null, geometry: { type: 'Point', coordinates: [lng, lat] } },
  ...more,
});
/**
 * A triangle whose bounds run from -50 to -10 in latitude and from 10 to 50 in longitude, so their
 * centre is [-30, 30]. The last corner repeats the first to close the ring. Each call builds new
 * objects, so a test can alter one area without touching another.
 */
const area = (id: string, name?: string): GeoMarkerRecord => ({
  id,
  name,
  geoData: {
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
    },
  },
});

/**
 * Layers of records carry the id of the record. Labels are added without one, which is how the
 * tests tell them apart.
 */
type Drawn = Layer & { id?: string };

beforeEach(() => {
  vi.useFakeTimers();
  prepareMaps();
  CoreService.config = new ConfigStore();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** What the tests look at behind the widget. */
const inside = (view: MapViewComponent) => view as unknown as { handle: SheetMapHandle; features: FeatureGroup; maps: MapService };

describe('MapViewComponent', () => {
  function open(markers: GeoMarkerRecord[], pic = 'plan.png') {
    const fixture = TestBed.createComponent(MapViewComponent);
    const selected: (GeoMarkerRecord | null)[] = [];
    fixture.componentInstance.onSelected.subscribe((record) => selected.push(record));
    const set = (inputs: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
      fixture.detectChanges();
      // Rendering puts the drawing into a timeout of 0, so this is enough to draw, while the
      // fitting of the view after 300 or 500 ms still waits.
      vi.advanceTimersByTime(0);
    };
    set({ pic, markers });
    // Read anew on each call, since drawing again replaces the feature group. Before the first
    // drawing there is no group.
    const drawn = () => (inside(fixture.componentInstance).features?.getLayers() ?? []) as Drawn[];
    return { set, selected, drawn, map: inside(fixture.componentInstance).handle.map };
  }

  it('reports a tap once, as the feature, however often it arrives', () => {
    const record = point('camera', 20, -20);
    const { selected, drawn, map } = open([record]);
    drawn()[0].fire('click');
    // The same tap reaching the map as well. One is already pending, so this is dropped and no
    // null follows the record.
    map.fire('click', { latlng: { lat: 0, lng: 0 } });
    expect(selected).toEqual([]);
    vi.advanceTimersByTime(100);
    expect(selected).toEqual([record]);
    expect(record.tag).toBe(drawn()[0]);
    map.fire('click', { latlng: { lat: 0, lng: 0 } });
    vi.advanceTimersByTime(100);
    expect(selected).toEqual([record, null]);
  });

  it('keeps the second tap from what a feature opens, and leaves a double tap beside all to the map', async () => {
    const { drawn, map } = open([point('camera', 20, -20)]);
    const isShielded = () => !!document.querySelector('.tap-shield');
    map.fire('click', { latlng: { lat: 0, lng: 0 } });
    expect(isShielded()).toBe(false);
    // Ends the window of the first tap. While that is open, the click on the feature would be
    // ignored and raise no shield.
    vi.advanceTimersByTime(100);
    drawn()[0].fire('click');
    expect(isShielded()).toBe(true);
    // The async form also lets promises settle; the shield waits for one that a timeout resolves.
    await vi.advanceTimersByTimeAsync(100);
    expect(isShielded()).toBe(false);
  });

  it('names areas as plain text, and a tap on the name selects at once', () => {
    const record = area('1', '<img src=x>');
    const { selected, drawn } = open([record, area('2')]);
    const labels = drawn().filter((layer) => layer.id === undefined) as Marker[];
    expect(labels.map((label) => label.getElement()?.innerHTML)).toEqual(['<div><span>&lt;img src=x&gt;</span></div>']);
    // A label calls select directly and bypasses the tap window, so there is nothing to wait for,
    // and the record is given no tag.
    labels[0].fire('click');
    expect(selected).toEqual([record]);
    expect(record.tag).toBeUndefined();
  });

  it('shows videos and points with a photo by their own looks', () => {
    const video = point('video', 20, -20);
    // The video picture replaces this address but keeps the size, hence the 40px below; without an
    // icon of its own it would be 30.
    video.geoData!.options = { icon: { iconUrl: 'own.png', iconSize: [40, 40] } };
    const { drawn } = open([video, point('photo', 30, -30, { file: {} }), point('plain', 40, -40)]);
    const [first, second, third] = drawn().map((marker) => (marker as Marker).getElement() as HTMLImageElement);
    expect(first.getAttribute('src')).toBe('shared/images/video.png');
    expect(first.style.width).toBe('40px');
    expect([second.style.borderRadius, third.style.borderRadius]).toEqual(['14px', '']);
  });

  // Without a real browser a map knows whole zoom steps only.
  it.each([
    ['one point', [point('1', 20, -20)], [-20, 20, 2]],
    ['two points', [point('1', 0, 0), point('2', 150, -350)], [-175, 75, 1]],
    ['an area before points', [area('1'), point('2', 200, -200)], [-30, 30, 3]],
    ['nothing', [], [0, 0, 2]],
  ])('brings %s into view', (_, markers, [lat, lng, zoom]) => {
    const { map } = open(markers);
    vi.advanceTimersByTime(1000);
    // Latitudes 0 and -350 with longitudes 0 and 150 give the centre [-175, 75]. Once there is an
    // area the points are ignored, so the view goes to the centre of the triangle. With no
    // features no fitting is scheduled and the opening view stays.
    expect(map.getCenter().lat).toBeCloseTo(lat, 0);
    expect(map.getCenter().lng).toBeCloseTo(lng, 0);
    expect(map.getZoom()).toBeCloseTo(zoom, 1);
  });

  it('leaves out what can not be drawn, and draws all when the picture arrives', () => {
    const broken = { id: 'broken', geoData: { type: 'Feature', properties: null, geometry: null } } as unknown as GeoMarkerRecord;
    const cornerless = area('cornerless', '教学楼');
    Object.assign(cornerless.geoData!.geometry, { coordinates: [] });
    const { set, drawn } = open([{ id: 'without' }, broken, cornerless, point('1', 20, -20)], '');
    expect(drawn()).toEqual([]);
    vi.spyOn(console, 'warn').mockReturnValue();
    set({ pic: 'plan.png' });
    // The cornerless area has a name, so a label drawn for it would show up here as an undefined
    // id.
    expect(drawn().map(({ id }) => id)).toEqual(['1']);
  });
});

describe('MapGroupV2Component', () => {
  it('never shows the features of a drawing that was left', () => {
    const answers = new Map<string, Subject<GeometryRecord[]>>();
    const query = (uniqueId: string) => answers.set(uniqueId, new Subject()).get(uniqueId);
    TestBed.configureTestingModule({ providers: [{ provide: DrawingsApi, useValue: { query } }] });
    const fixture: ComponentFixture<MapGroupV2Component> = TestBed.createComponent(MapGroupV2Component);
    const show = (uniqueId: string) => {
      fixture.componentRef.setInput('uniqueId', uniqueId);
      fixture.componentRef.setInput('group', 'group');
      fixture.detectChanges();
    };
    show('first');
    const toFirst = answers.get('first')!;
    toFirst.next([{ id: '1', uniqueId: 'first' }]);
    show('second');
    // Emptied by the change itself, before the second drawing has answered. The late answer of the
    // first must not bring its features back either.
    expect(fixture.componentInstance.markers).toEqual([]);
    answers.get('second')!.next([{ id: '2', uniqueId: 'second', aliasName: '教学楼' }]);
    toFirst.next([{ id: '1', uniqueId: 'first' }]);
    expect(fixture.componentInstance.markers).toEqual([expect.objectContaining({ id: '2', name: '教学楼' })]);
    expect(fixture.componentInstance.pic).toContain('/second/content');
  });

  it('tells of a picture that does not come', async () => {
    const said = hearToasts();
    const view = TestBed.createComponent(MapGroupV2Component).componentInstance;
    // Change detection has not run, so no map is built and the handler is called directly. Success
    // stays silent; only the failure raises a toast.
    for (const success of [true, false]) view.picLoaded(success);
    await vi.advanceTimersByTimeAsync(0);
    expect(said).toEqual(['加载失败']);
  });
});

it('MapGeoComponent shows a named point as a round label of its kind, and reports a tap on it', () => {
  const fixture = TestBed.createComponent(MapGeoComponent);
  const record = point('p', 20, -20, { name: '监理' });
  // The class is read from the options of the geometry, not from those of the feature. Without it
  // the label would get iconDiv.
  record.geoData!.geometry.options = { className: 'jl' };
  const selected: unknown[] = [];
  fixture.componentInstance.onSelected.subscribe((tapped) => selected.push(tapped));
  for (const [name, value] of Object.entries({ pic: 'plan.png', markers: [record] })) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  vi.advanceTimersByTime(0);
  const label = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.leaflet-marker-icon.jl')!;
  expect(label.textContent).toBe('监理');
  label.click();
  vi.advanceTimersByTime(100);
  expect(selected).toEqual([record]);
});
