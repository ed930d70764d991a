/*
 * Converts GeoJSON positions between coordinate systems, by default from that of the street map to
 * the one the configuration names. A call passes from the whole object to its geometry, then to
 * its lists of positions, and ends in `transLngLat`, which picks the formula. New coordinates are
 * written into the caller's objects, so converting the same object twice shifts it twice. Where no
 * formula applies, positions pass through without an error.
 */
import { Injectable } from '@angular/core';
import type { Feature, FeatureCollection, GeoJSON, Geometry, LineString, MultiLineString, Point, Polygon, Position } from 'geojson';
import { CoreService } from '@core/core.service';
import { CoordTransform, LngLat } from './coord-transform';

/**
 * The numbers matter: the configured `coordType` is compared with them, so renumbering would
 * change the formula that a deployment gets.
 */
export enum CoordType {
  /** GCJ-02, the datum of the street map. */
  Geode = 0,
  /** BD-09. */
  Baidu = 1,
  /** The device's position fix. */
  WGS84 = 2,
  /** Named only; nothing converts to or from it. */
  Google = 3,
}

/** Converts positions and whole GeoJSON objects between coordinate systems. The objects are changed in place. */
@Injectable({ providedIn: 'root' })
export class CoordUtilsService {
  readonly transform = new CoordTransform();
  /**
   * Keyed by source, then by target. WGS-84 and BD-09 have no direct way between them; that takes
   * two calls, with GCJ-02 in the middle.
   */
  private readonly ways: Partial<Record<CoordType, Partial<Record<CoordType, (lng: number, lat: number) => LngLat>>>> = {
    [CoordType.Geode]: {
      [CoordType.Baidu]: (lng, lat) => this.transform.gcj02tobd09(lng, lat),
      [CoordType.WGS84]: (lng, lat) => this.transform.gcj02towgs84(lng, lat),
    },
    [CoordType.WGS84]: { [CoordType.Geode]: (lng, lat) => this.transform.wgs84togcj02(lng, lat) },
    [CoordType.Baidu]: { [CoordType.Geode]: (lng, lat) => this.transform.bd09togcj02(lng, lat) },
  };

  trans<T extends GeoJSON>(object: T): T | undefined {
    return this.transTo(object, CoreService.config.get<CoordType | undefined>('coordType'));
  }

  output<T extends GeoJSON>(object: T): T | undefined {
    return this.transTo(object, CoordType.Geode);
  }

  /** Takes features and collections of them; anything else gives no result. */
  transTo<T extends GeoJSON>(object: T, target?: CoordType, source = CoordType.Geode): T | undefined {
    // Stands before the checks of the type, so with equal systems a bare geometry comes back too,
    // instead of undefined.
    if (source === target) return object;
    if (object.type === 'FeatureCollection') return this.transFeatureCollection(object, target, source) as T;
    if (object.type === 'Feature') return this.transFeature(object, target, source) as T;
    return undefined;
  }

  transFeatureCollection(collection: FeatureCollection, target?: CoordType, source = CoordType.Geode): FeatureCollection {
    collection.features.forEach((feature) => this.transFeature(feature, target, source));
    return collection;
  }

  transFeature(feature: Feature, target?: CoordType, source = CoordType.Geode): Feature {
    this.transGeometry(feature.geometry, target, source);
    return feature;
  }

  transGeometry(geometry: Geometry, target?: CoordType, source = CoordType.Geode): Geometry {
    switch (geometry.type) {
      case 'Point':
        return this.transPoint(geometry, target, source);
      case 'LineString':
        return this.transLineString(geometry, target, source);
      case 'Polygon':
      case 'MultiLineString':
        // Both kinds hold a list of position lists, rings in one and lines in the other, so one
        // method does for them.
        return this.transPolygon(geometry, target, source);
      case 'MultiPolygon':
        // One level deeper than a polygon: polygons, then rings, then positions.
        geometry.coordinates = geometry.coordinates.map((rings) => rings.map((ring) => this.transLngLats(ring, target, source)));
        return geometry;
      case 'GeometryCollection':
        // The results can be ignored, since each member is changed in place.
        geometry.geometries.forEach((member) => this.transGeometry(member, target, source));
        return geometry;
      default:
        return geometry;
    }
  }

  transPolygon<T extends Polygon | MultiLineString>(geometry: T, target?: CoordType, source = CoordType.Geode): T {
    geometry.coordinates = geometry.coordinates.map((ring) => this.transLngLats(ring, target, source));
    return geometry;
  }

  transLineString(geometry: LineString, target?: CoordType, source = CoordType.Geode): LineString {
    geometry.coordinates = this.transLngLats(geometry.coordinates, target, source);
    return geometry;
  }

  transPoint(geometry: Point, target?: CoordType, source = CoordType.Geode): Point {
    geometry.coordinates = this.transLngLat(geometry.coordinates, target, source);
    return geometry;
  }

  transLngLats(positions: Position[], target?: CoordType, source = CoordType.Geode): Position[] {
    return positions.map((position) => this.transLngLat(position, target, source));
  }

  /** A position stays as it is where no conversion is defined. */
  transLngLat(position: Position, target = CoreService.config.get<CoordType | undefined>('coordType'), source = CoordType.Geode): Position {
    // A target that the callers left undefined has become the configured one by now, through the
    // default value. The test is against undefined because Geode is 0 and would fail a test for
    // truth. A source without an entry, such as Google, gives no way either.
    const way = target === undefined || target === source ? undefined : this.ways[source]?.[target];
    return way ? way(position[0], position[1]) : position;
  }
}
