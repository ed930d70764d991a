import { NgZone, inject } from '@angular/core';
import type { Draw, DrawMap, FeatureGroup, LayerEvent, Polyline } from 'leaflet';
import { type MapMarkersComponent, type SheetFeature, featureLayer } from '@shared/maps';
import type { Position } from '../drawing/geometry-text';
import type { MeasurePoint } from '../points/measure-point';

/** Taps that come sooner belong to the drawing of the shape. */
const TAPPABLE_AFTER = 500;
const SHAPE_OPTIONS = { stroke: true, color: 'red' };

/** What the user does with lines, areas and their labels. */
interface ShapeEvents {
  tapped(point: MeasurePoint): void;
  labelTapped(point: MeasurePoint): void;
  pressed(point: MeasurePoint): void;
  moved(point: MeasurePoint): void;
  drawn(layer: Polyline): void;
  toolEnded(): void;
}

/** The points of a selection on the map: markers in their layers, shapes, and the labels of these. To be made where `inject` may be called. */
export class PointLayers {
  private readonly zone = inject(NgZone);
  /** Markers that come in one go are clustered in one go. */
  private readonly coming = new Set<MeasurePoint>();
  private own?: { group: FeatureGroup; reate: FeatureGroup; tools: Record<'line' | 'polygon', Draw.Polyline> };

  constructor(
    private readonly widget: () => MapMarkersComponent,
    private readonly events: ShapeEvents,
  ) {}

  /** True the one time that it finds the map standing and not yet prepared. */
  prepare(): boolean {
    const handle = this.widget().map;
    if (this.own || !handle) return false;
    const { library, map } = handle;
    // A tool writes its defaults into the options that it is given: those of a line would leave an area unfilled.
    const options = () => ({ shapeOptions: SHAPE_OPTIONS });
    const tools = {
      line: new library.Draw.Polyline(map as DrawMap, options()),
      polygon: new library.Draw.Polygon(map as DrawMap, options()),
    };
    // A long press on a shape is its "contextmenu", which not every web view raises by itself.
    map.tapHold?.enable();
    this.own = { group: library.sheetGroup().addTo(map), reate: library.sheetGroup().addTo(map), tools };
    map.on('draw:created', (event) => this.zone.run(() => this.events.drawn((event as LayerEvent).layer as Polyline)));
    map.on('draw:drawstop', () => this.zone.run(() => this.events.toolEnded()));
    return true;
  }

  /** To the view to which the map would fly a moment later: the points are clustered once, and stand still from the start. */
  jumpTo(outline: readonly SheetFeature[]): void {
    const { library, map } = this.widget().map!;
    const bounds = library.sheetGroup(outline.flatMap((feature) => featureLayer(library, feature) ?? [])).getBounds();
    if (bounds.isValid()) this.zone.runOutsideAngular(() => map.fitBounds(bounds, { padding: [10, 10], animate: false }));
  }

  /** Switches on the drawing tool of that name, if it is one, and the other off. */
  useTool(name: string): void {
    const tools = Object.entries(this.own?.tools ?? {});
    for (const [key, tool] of tools) if (key !== name) tool.disable();
    tools.find(([key]) => key === name)?.[1].enable();
  }

  add(point: MeasurePoint): void {
    this.zone.runOutsideAngular(() => {
      if (isShape(point)) return this.addShape(point);
      if (!this.coming.size) queueMicrotask(() => this.addComing());
      this.coming.add(point);
    });
  }

  remove(point: MeasurePoint): void {
    this.coming.delete(point);
    if (point.tag.layer) this.own?.group.removeLayer(point.tag.layer);
    else this.zone.runOutsideAngular(() => this.widget().remove(point));
  }

  /** @param layer none for the plain layer, where a marker is never gathered into a cluster and can be dragged */
  place(point: MeasurePoint, layer?: string): void {
    if (point.layer === layer) return;
    this.zone.runOutsideAngular(() => this.widget().switchLayer(point.layer, layer, point));
    point.layer = layer;
  }

  /** Takes the place of all labels that stand. */
  label(shapes: readonly MeasurePoint[], text: (point: MeasurePoint) => string): void {
    if (!this.own) return;
    const { library } = this.widget().map!;
    this.own.reate.clearLayers();
    for (const point of shapes) {
      const html = Object.assign(document.createElement('span'), { textContent: text(point) });
      const label = library.marker(centreOf(point), { icon: library.divIcon({ html, className: 'marker-rate', iconSize: [40, 20] }) });
      label.on('click', () => this.zone.run(() => this.events.labelTapped(point)));
      this.own.reate.addLayer(Object.assign(label, { id: point.id }));
    }
  }

  clear(): void {
    if (!this.own) return;
    this.useTool('');
    this.widget().clearLayers();
    this.own.group.clearLayers();
    this.own.reate.clearLayers();
  }

  private addComing(): void {
    if (this.coming.size) this.widget().addAll([...this.coming]);
    this.coming.clear();
  }

  private addShape(point: MeasurePoint): void {
    if (!this.own) return;
    const { library } = this.widget().map!;
    const { tag } = point;
    if (tag.geometry) {
      const layers = tag.geometry.flatMap((feature) => featureLayer(library, feature) ?? []);
      tag.geometry = undefined;
      if (!library.sheetGroup(layers).getBounds().isValid()) return;
      tag.layer = layers.length > 1 ? library.sheetGroup(layers) : (layers[0] as Polyline);
    }
    const added = Date.now();
    const tell = (event: 'tapped' | 'pressed' | 'moved') => () => {
      if (Date.now() - added >= TAPPABLE_AFTER) this.zone.run(() => this.events[event](point));
    };
    tag.layer!.on({ click: tell('tapped'), contextmenu: tell('pressed'), dragend: tell('moved') }).addTo(this.own.group);
  }
}

export function isShape({ tag }: MeasurePoint): boolean {
  return !!(tag.layer ?? tag.geometry);
}

export function centreOf({ tag, latlng }: MeasurePoint): Position {
  const centre = tag.layer?.getBounds().getCenter();
  return centre ? [centre.lat, centre.lng] : latlng;
}
