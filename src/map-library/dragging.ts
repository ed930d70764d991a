import * as L from 'leaflet';

type Positions = L.LatLng | Positions[];

/** What Leaflet knows of a path but doesn't declare. */
interface DrawnPath {
  _map?: L.Map;
  _containsPoint(point: L.Point): boolean;
}

/** Moves a line or an area as a whole, as `dragging` does for markers. The layer raises "dragend" when it is let go. */
export class PathDragging {
  private container: HTMLElement | null = null;
  private last: L.LatLng | null = null;
  private wasMoved = false;

  constructor(private readonly path: L.Polyline) {}

  enabled(): boolean {
    return this.container !== null;
  }

  /** Leaflet asks this to tell a tap from the end of a drag. */
  moved(): boolean {
    return this.wasMoved;
  }

  enable(): void {
    this.disable();
    this.container = this.map?.getContainer() ?? null;
    for (const type of ['touchstart', 'mousedown']) this.container?.addEventListener(type, this.start, true);
  }

  disable(): void {
    for (const type of ['touchstart', 'mousedown']) this.container?.removeEventListener(type, this.start, true);
    this.container = null;
  }

  private get drawn(): DrawnPath {
    return this.path as unknown as DrawnPath;
  }

  private get map(): L.Map | undefined {
    return this.drawn._map;
  }

  private readonly start = (event: Event) => {
    const finger = fingerOf(event);
    this.wasMoved = false;
    if (!this.map || !this.drawn._containsPoint(this.map.mouseEventToLayerPoint(finger))) return;
    // Or the map would move along.
    event.stopPropagation();
    this.last = this.map.mouseEventToLatLng(finger);
    for (const type of ['touchmove', 'mousemove']) document.addEventListener(type, this.move);
    for (const type of ['touchend', 'touchcancel', 'mouseup']) document.addEventListener(type, this.end);
  };

  private readonly move = (event: Event) => {
    if (!this.map || !this.last) return;
    const now = this.map.mouseEventToLatLng(fingerOf(event));
    const { lat, lng } = this.last;
    const shift = (positions: Positions): Positions =>
      Array.isArray(positions) ? positions.map(shift) : L.latLng(positions.lat + now.lat - lat, positions.lng + now.lng - lng);
    this.path.setLatLngs(shift(this.path.getLatLngs()) as L.LatLng[]);
    this.last = now;
    this.wasMoved = true;
  };

  private readonly end = () => {
    for (const type of ['touchmove', 'mousemove']) document.removeEventListener(type, this.move);
    for (const type of ['touchend', 'touchcancel', 'mouseup']) document.removeEventListener(type, this.end);
    if (this.wasMoved) this.path.fire('dragend');
  };
}

function fingerOf(event: Event): MouseEvent {
  return ('touches' in event ? (event as TouchEvent).touches[0] : event) as MouseEvent;
}

L.Polyline.addInitHook(function (this: L.Polyline & { dragging: PathDragging }) {
  this.dragging = new PathDragging(this);
});

/** A marker that was dragged and let go is reported on its map, whoever made it draggable. */
L.Marker.addInitHook(function (this: L.Marker & { _map?: L.Map }) {
  this.on('dragend', () => this._map?.fire('draw:saving', { layer: this }));
});
