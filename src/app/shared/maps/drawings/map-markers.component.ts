import { AfterViewInit, Component, ElementRef, NgZone, OnChanges, OnDestroy, SimpleChanges, inject, input, output } from '@angular/core';
import type {
  ControlPosition,
  LatLng,
  LatLngBoundsExpression,
  LatLngTuple,
  LayerEvent,
  LayerGroup,
  Marker,
  MarkerClusterGroup,
  PointTuple,
  Polyline,
  Popup,
} from 'leaflet';
import type { SheetFeature, SheetLoadEvent } from '@map-library';
import { CoreService } from '@core/core.service';
import { SHEET_SIDE } from '@core/values/sheet';
import { clusterGroup } from '../cluster-group';
import { featureLayer } from './feature-layer';
import type { MapMarkerOperation, MapMarkerRecord, MarkerLayerName } from './map-marker';
import { MapService, SheetMapHandle } from '../map.service';

type IdentifiedMarker = Marker & { id?: string };

/** Taps that come sooner belong to whatever made the marker. */
const TAPPABLE_AFTER = 310;
/** The user can pan so many pixels beyond the drawing. */
const MARGIN = 160;
/** Free to the right of a popup and below it, so that no tool at the right edge covers its buttons. */
const BESIDE_TOOLS: PointTuple = [64, 5];

/** A drawing with region outlines, and with markers whose content the page renders itself. */
@Component({ selector: '[map-markers]', template: '' })
export class MapMarkersComponent implements AfterViewInit, OnChanges, OnDestroy {
  readonly pic = input<string | null>();
  readonly geometry = input<SheetFeature[] | null>();
  /** Whether the drawing has loaded, told when loading has ended. */
  readonly inited = output<boolean>();
  readonly operate = output<MapMarkerOperation>();

  /** There once the map library has loaded. */
  map?: SheetMapHandle;
  layers?: Record<MarkerLayerName, LayerGroup>;
  picLoaded = false;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly maps = inject(MapService);
  private readonly zone = inject(NgZone);
  private regions?: LayerGroup;
  private bounds?: LatLngBoundsExpression;
  private opening?: ReturnType<typeof setTimeout>;
  private destroyed = false;

  ngAfterViewInit(): void {
    this.maps.get().subscribe({
      next: () => !this.destroyed && this.zone.runOutsideAngular(() => this.build()),
      error: (error: unknown) => {
        CoreService.error()(error);
        this.inited.emit(false);
      },
    });
  }

  ngOnChanges({ pic, geometry }: SimpleChanges): void {
    if (pic && this.map) {
      clearTimeout(this.opening);
      this.picLoaded = false;
      this.regions?.clearLayers();
      this.map.pic(this.pic() ?? '');
    }
    if (geometry) this.renderGeo();
  }

  ngOnDestroy(): void {
    this.destroyed = true;
    clearTimeout(this.opening);
    this.map?.map.remove();
  }

  add(record: MapMarkerRecord): void {
    // Without the map library a page keeps its markers to itself.
    if (this.map) this.getLayer(record).addLayer(this.markerOf(record));
  }

  /** Far faster than one by one, where each marker makes its cluster draw itself anew. */
  addAll(records: readonly MapMarkerRecord[]): void {
    for (const layer of Object.values(this.layers ?? {})) {
      const markers = records.filter((record) => this.getLayer(record) === layer).map((record) => this.markerOf(record));
      if (markers.length > 1 && 'addLayers' in layer) (layer as MarkerClusterGroup).addLayers(markers);
      else for (const marker of markers) layer.addLayer(marker);
    }
  }

  remove(record: MapMarkerRecord): void {
    if (!this.layers) return;
    const layer = this.getLayer(record);
    const marker = find(layer, record);
    if (marker) layer.removeLayer(marker);
  }

  popup(record: MapMarkerRecord, content: ElementRef<HTMLElement>): Popup {
    return this.map!.library.popup({ autoClose: false, closeButton: false, offset: [0, 0], autoPanPaddingBottomRight: BESIDE_TOOLS })
      .setLatLng(record.latlng)
      .setContent(content.nativeElement)
      .openOn(this.map!.map);
  }

  /** Lets the user drag a marker of the plain layer. */
  edit(record: MapMarkerRecord): void {
    const marker = find(this.layers!.layer, record);
    if (!marker) return;
    this.tell({ cmd: 'editing', marker: record });
    marker.dragging?.enable();
  }

  cancelEdit(record: MapMarkerRecord): void {
    const marker = find(this.layers!.layer, record);
    if (!marker) return;
    this.tell({ cmd: 'edited', marker: record });
    marker.dragging?.disable();
  }

  getLayerByName(name?: string): LayerGroup {
    return this.layers![name as MarkerLayerName] ?? this.layers!.layer;
  }

  getLayer(record: MapMarkerRecord): LayerGroup {
    return this.getLayerByName(record.layer);
  }

  switchLayer(from: string | undefined, to: string | undefined, record: MapMarkerRecord): void {
    const marker = record.tag?.mk;
    if (!marker) return;
    this.getLayerByName(from).removeLayer(marker);
    this.getLayerByName(to).addLayer(marker);
  }

  clearLayers(): void {
    for (const layer of Object.values(this.layers ?? {})) layer.clearLayers();
  }

  addControl({ position, el }: { position: ControlPosition; el: ElementRef<HTMLElement> }): void {
    this.map!.library.elControl(position, el.nativeElement).addTo(this.map!.map);
  }

  /** Draws the outlines of the regions and shows them, or lets the user move over the whole drawing when there are none. */
  renderGeo(): void {
    if (!this.map || !this.picLoaded) return;
    const { library, map } = this.map;
    this.regions ??= library.layerGroup().addTo(map);
    this.regions.clearLayers();
    const features = this.geometry() ?? [];
    if (!features.length) {
      this.fixBounds(this.sheet());
      return;
    }
    const bounds = library.latLngBounds([]);
    for (const feature of features) {
      const outline = feature.geometry?.options?.show ? undefined : { fillOpacity: 0, weight: 4, dashArray: '10,10' };
      const layer = featureLayer(library, feature, outline);
      if (!layer) continue;
      this.regions.addLayer(layer);
      // It comes last, and must not take the taps of the shapes that lie within it.
      if ('bringToBack' in layer) (layer as Polyline).bringToBack();
      if ('getBounds' in layer) bounds.extend((layer as Polyline).getBounds());
    }
    if (bounds.isValid()) map.flyToBounds(bounds, { padding: [10, 10] });
  }

  /** Keeps the user near the given bounds, or near those given last. */
  fixBounds(bounds?: LatLngBoundsExpression): void {
    this.bounds = bounds ?? this.bounds;
    if (!this.bounds || !this.map) return;
    const { library, map } = this.map;
    const area = library.latLngBounds(this.bounds as LatLngTuple[]);
    const [corner, opposite] = [area.getNorthEast(), area.getSouthWest()];
    const margin = Math.abs(map.unproject(map.project(corner).add([0, MARGIN])).lat - corner.lat);
    if (Number.isNaN(margin)) return;
    map.setMaxBounds([
      [corner.lat + margin, corner.lng + margin],
      [opposite.lat - margin, opposite.lng - margin],
    ]);
  }

  private markerOf(record: MapMarkerRecord): Marker {
    const { library } = this.map!;
    const { latlng, el, iconSize = [30, 30], iconAnchor = [15, 15] } = record;
    const icon = new library.HtmlIcon({ el: () => el!.nativeElement, className: 'tk-marker', iconSize, iconAnchor });
    const marker: IdentifiedMarker = library.marker(latlng, { icon });
    marker.id = record.id;
    record.tag = Object.assign(record.tag ?? {}, { mk: marker });
    const added = Date.now();
    marker.on('click', () => {
      if (Date.now() - added >= TAPPABLE_AFTER) this.tell({ cmd: 'click', marker: record });
    });
    return marker;
  }

  private build(): void {
    const handle = this.maps.pic(this.element, this.pic() ?? '', {}, { loadedToBound: false });
    const { library, map } = handle;
    const cluster = (colour: string) => clusterGroup(library, () => colour).addTo(map);
    this.layers = { layer: library.layerGroup().addTo(map), green: cluster('green'), yellow: cluster('yellow'), red: cluster('red') };
    this.map = handle;
    map.on('sheet:load', (event) => this.sheetLoaded(event as SheetLoadEvent));
    map.on('click', (event) => this.tell({ cmd: 'click', marker: place(event.latlng, event) }));
    map.on('draw:saving', (event) => {
      const marker = (event as LayerEvent).layer as IdentifiedMarker;
      this.tell({ cmd: 'move', marker: { id: marker.id, ...place(marker.getLatLng(), event) } });
    });
  }

  private sheetLoaded({ success }: SheetLoadEvent): void {
    this.zone.run(() => this.inited.emit(success));
    clearTimeout(this.opening);
    this.opening = setTimeout(() => {
      this.picLoaded = true;
      this.renderGeo();
    }, 300);
  }

  /** The whole sheet; the further pages of a document make it longer. */
  private sheet(): LatLngTuple[] {
    return [
      [0, SHEET_SIDE],
      [Math.min(-SHEET_SIDE, this.map?.bounds?.getSouth() ?? 0), 0],
    ];
  }

  private tell(operation: MapMarkerOperation): void {
    this.zone.run(() => this.operate.emit(operation));
  }
}

/** Whoever raises an event of the map may give it a code of the page's. */
function place({ lat, lng }: LatLng, event: object): MapMarkerRecord {
  return { latlng: [lat, lng], status: {}, dataType: (event as { dataType?: number }).dataType };
}

/** A record that has been added knows its marker, which spares the search through all of them. */
function find(layer: LayerGroup, { id, tag }: MapMarkerRecord): IdentifiedMarker | undefined {
  if (tag?.mk) return layer.hasLayer(tag.mk) ? tag.mk : undefined;
  return (layer.getLayers() as IdentifiedMarker[]).find((marker) => marker.id === id);
}
