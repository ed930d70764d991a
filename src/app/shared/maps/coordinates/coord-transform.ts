/** Longitude first, in degrees, as in GeoJSON. */
export type LngLat = [lng: number, lat: number];

/** The published formulas between WGS-84 (the device's position fix), GCJ-02 (the street map) and BD-09. */
export class CoordTransform {
  readonly PI = Math.PI;
  readonly x_PI = (Math.PI * 3000) / 180;
  /** Semi-major axis of the Krasovsky ellipsoid in metres, and its eccentricity squared. */
  readonly a = 6378245;
  readonly ee = 0.006693421622965943;

  wgs84togcj02(lng: number, lat: number): LngLat {
    const [x, y] = [Number(lng), Number(lat)];
    if (this.out_of_china(x, y)) return [x, y];
    const [dx, dy] = this.offset(x, y);
    return [x + dx, y + dy];
  }

  /** One step back, exact to a few metres. `force` converts positions outside China too. */
  gcj02towgs84(lng: number, lat: number, force = false): LngLat {
    const [x, y] = [Number(lng), Number(lat)];
    if (this.out_of_china(x, y) && !force) return [x, y];
    const [dx, dy] = this.offset(x, y);
    return [x - dx, y - dy];
  }

  gcj02tobd09(lng: number, lat: number): LngLat {
    const [x, y] = [Number(lng), Number(lat)];
    const z = Math.hypot(x, y) + 0.00002 * Math.sin(y * this.x_PI);
    const theta = Math.atan2(y, x) + 0.000003 * Math.cos(x * this.x_PI);
    return [z * Math.cos(theta) + 0.0065, z * Math.sin(theta) + 0.006];
  }

  bd09togcj02(lng: number, lat: number): LngLat {
    const [x, y] = [Number(lng) - 0.0065, Number(lat) - 0.006];
    const z = Math.hypot(x, y) - 0.00002 * Math.sin(y * this.x_PI);
    const theta = Math.atan2(y, x) - 0.000003 * Math.cos(x * this.x_PI);
    return [z * Math.cos(theta), z * Math.sin(theta)];
  }

  transformlat(x: number, y: number): number {
    const { sin, sqrt, abs, PI } = Math;
    return (
      -100 +
      2 * x +
      3 * y +
      0.2 * y * y +
      0.1 * x * y +
      0.2 * sqrt(abs(x)) +
      (2 / 3) * (20 * sin(6 * PI * x) + 20 * sin(2 * PI * x)) +
      (2 / 3) * (20 * sin(PI * y) + 40 * sin((PI * y) / 3)) +
      (2 / 3) * (160 * sin((PI * y) / 12) + 320 * sin((PI * y) / 30))
    );
  }

  transformlng(x: number, y: number): number {
    const { sin, sqrt, abs, PI } = Math;
    return (
      300 +
      x +
      2 * y +
      0.1 * x * x +
      0.1 * x * y +
      0.1 * sqrt(abs(x)) +
      (2 / 3) * (20 * sin(6 * PI * x) + 20 * sin(2 * PI * x)) +
      (2 / 3) * (20 * sin(PI * x) + 40 * sin((PI * x) / 3)) +
      (2 / 3) * (150 * sin((PI * x) / 12) + 300 * sin((PI * x) / 30))
    );
  }

  /** GCJ-02 applies inside this box only. */
  out_of_china(lng: number, lat: number): boolean {
    return !(lng > 73.66 && lng < 135.05 && lat > 3.86 && lat < 53.55);
  }

  /** How far GCJ-02 lies from WGS-84 at a position, in degrees. */
  private offset(lng: number, lat: number): LngLat {
    const phi = (lat / 180) * Math.PI;
    const m = 1 - this.ee * Math.sin(phi) ** 2;
    const metresToDegrees = 180 / Math.PI;
    return [
      (this.transformlng(lng - 105, lat - 35) * metresToDegrees) / ((this.a / Math.sqrt(m)) * Math.cos(phi)),
      (this.transformlat(lng - 105, lat - 35) * metresToDegrees) / ((this.a * (1 - this.ee)) / (m * Math.sqrt(m))),
    ];
  }
}
