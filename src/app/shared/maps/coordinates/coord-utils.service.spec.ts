/*
 * Checks how positions move between coordinate systems and how whole GeoJSON objects are walked,
 * with gcoord as an independent reference. One service serves all cases, as it keeps no state
 * between calls, but the configuration is replaced before each one. Cases without a target depend
 * on that fresh store, because the service then asks it for `coordType`.
 */
import gcoord from 'gcoord';
import type { Feature } from 'geojson';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { CoordType, CoordUtilsService } from './coord-utils.service';

describe('CoordUtilsService', () => {
  const coords = new CoordUtilsService();
  const { Geode, Baidu, WGS84, Google } = CoordType;

  beforeEach(() => {
    CoreService.config = new ConfigStore();
  });

  it('brings a position fix onto the street map', () => {
    // The target comes before the source in this call, so it converts from WGS-84 to the street
    // map.
    const [lng, lat] = coords.transLngLat([116.404, 39.915], Geode, WGS84);
    expect(lng).toBeCloseTo(116.410244, 6);
    expect(lat).toBeCloseTo(39.916404, 6);
  });

  it.each([
    ['the street map to BD-09', Geode, Baidu, gcoord.GCJ02, gcoord.BD09],
    ['BD-09 to the street map', Baidu, Geode, gcoord.BD09, gcoord.GCJ02],
    ['a position fix to the street map', WGS84, Geode, gcoord.WGS84, gcoord.GCJ02],
    ['the street map to WGS-84', Geode, WGS84, gcoord.GCJ02, gcoord.WGS84],
  ])('agrees with the published figures from %s', (_, source, target, from, to) => {
    for (const position of [
      [114.1, 22.5],
      [87.6, 43.8],
      [126.5, 45.8],
    ] as [number, number][]) {
      const converted = coords.transLngLat(position, target, source);
      // Four digits allow a difference of 0.00005 degrees, about 5.5 m of latitude. The way back
      // from GCJ-02 is an approximation and needs that room.
      gcoord.transform([...position] as [number, number], from, to).forEach((value, axis) => expect(converted[axis]).toBeCloseTo(value, 4));
    }
  });

  // The box excludes its bounds, so a longitude of exactly 73.66 counts as outside.
  it.each([
    ['outside China', [0, 0], Geode, WGS84],
    ['on the bound of the box', [73.66, 30], Geode, WGS84],
    ['without a defined conversion', [114.1, 22.5], Google, Geode],
    ['with no target set', [114.1, 22.5], undefined, Geode],
  ])('leaves a position %s as it is', (_, position, target, source) => {
    expect(coords.transLngLat(position, target, source)).toEqual(position);
  });

  it('takes numeric text as the server sends it', () => {
    // The cast gets text past the type. Without the conversion to numbers in the formulas, `+`
    // would join the offset to the text. Outside the box numbers come back as well, not the text.
    const text = ['114.1', '22.5'] as unknown as [number, number];
    expect(coords.transLngLat(text, Geode, WGS84)).toEqual(coords.transLngLat([114.1, 22.5], Geode, WGS84));
    expect(coords.transLngLat(['0', '0'] as unknown as [number, number], Geode, WGS84)).toEqual([0, 0]);
  });

  it('converts every position of every kind of geometry, in place', () => {
    // The same array stands at every place of the geometries below. Were a position changed itself
    // instead of replaced, it would shift again at each place and no longer equal `moved`.
    const at: [number, number] = [114.1, 22.5];
    const moved = coords.transLngLat(at, Baidu);
    const feature: Feature = {
      type: 'Feature',
      properties: null,
      geometry: {
        type: 'GeometryCollection',
        geometries: [
          { type: 'Point', coordinates: at },
          { type: 'LineString', coordinates: [at, at] },
          { type: 'Polygon', coordinates: [[at, at, at]] },
          { type: 'MultiPolygon', coordinates: [[[at, at]], [[at]]] },
        ],
      },
    };
    const collection = { type: 'FeatureCollection' as const, features: [feature] };
    expect(coords.transTo(collection, Baidu)).toBe(collection);
    expect(feature.geometry).toEqual({
      type: 'GeometryCollection',
      geometries: [
        { type: 'Point', coordinates: moved },
        { type: 'LineString', coordinates: [moved, moved] },
        { type: 'Polygon', coordinates: [[moved, moved, moved]] },
        { type: 'MultiPolygon', coordinates: [[[moved, moved]], [[moved]]] },
      ],
    });
  });

  it('answers only for features and collections', () => {
    expect(coords.transTo({ type: 'Point', coordinates: [114.1, 22.5] }, Baidu)).toBeUndefined();
    const feature: Feature = { type: 'Feature', properties: null, geometry: { type: 'Point', coordinates: [114.1, 22.5] } };
    // Source and target are the same here, so the very same object comes back.
    expect(coords.output(feature)).toBe(feature);
    expect(coords.trans(feature)?.geometry).toEqual({ type: 'Point', coordinates: [114.1, 22.5] });
  });
});
