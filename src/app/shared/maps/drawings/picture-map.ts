import { AfterViewInit, Directive, ElementRef, NgZone, OnChanges, OnDestroy, inject, input, output } from '@angular/core';
import type { DivIcon, FeatureGroup, Icon, LatLng, LatLngBounds, Layer, Marker, Polyline } from 'leaflet';
import type { DrawingOptions, MapLibrary, SheetFeature, SheetLoadEvent, SheetOptions } from '@map-library';
import { whileMoving } from '@platform/movement';
import { PageReads } from '../../page-reads';
import { featureLayer } from './feature-layer';
import { MapService, SheetMapHandle } from '../map.service';

/** A point or an area on a picture. */
export interface GeoMarkerRecord {
  /** "video" marks a video point. */
  id: string;
  name?: string;
  geoData?: (SheetFeature & { options?: DrawingOptions }) | null;
  /** There is a photo of the point. */
  file?: unknown;
  /** The layer that was tapped last. */
  tag?: Layer;
}

/** In what the picture maps differ. */
export interface PictureMapStyle {
  /** Named points are round labels instead of icons. */
  roundLabels: boolean;
  /** Points with a photo are orange. */
  photoMark: boolean;
  /** A tapped record is given its layer. */
  tagTapped: boolean;
  /** Which named features have a label at their centre. */
  labelled: 'areas' | 'all';
  fillOpacity?: number;
  /** Milliseconds until the view shows the areas; 0 for at once. */
  fitAreasAfter: number;
  /** Without areas, the view shows the points. */
  fitPoints: boolean;
}

/** Of a tap that reaches a feature and the map, or of a double tap, the first counts. */
export const TAP_WINDOW = 100;

/** A picture with features that can be tapped. The maps built on it differ by their `style`. */
@Directive()
export abstract class PictureMap<T extends GeoMarkerRecord = GeoMarkerRecord> implements AfterViewInit, OnChanges, OnDestroy {
  readonly pic = input<string | null>();
  readonly markers = input<T[] | null>();
  /** The tapped feature; null for a tap beside all. */
  readonly onSelected = output<T | null>();
  /** Each record just before it is drawn; the handler may still change how. */
  readonly onFilter = output<T>();
  /** Whether the picture has loaded, told when loading has ended. */
  readonly onPicLoad = output<boolean>();

  protected abstract readonly style: PictureMapStyle;
  protected handle?: SheetMapHandle;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly maps = inject(MapService);
  private readonly zone = inject(NgZone);
  private readonly reads = new PageReads();
  private features?: FeatureGroup;
  private tap?: ReturnType<typeof setTimeout>;
  private waiting: ReturnType<typeof setTimeout>[] = [];

  protected abstract sheetOptions(): SheetOptions;

  ngAfterViewInit(): void {
    this.reads.read(this.maps.get(), () => this.zone.runOutsideAngular(() => this.build()));
  }

  ngOnChanges(): void {
    const pic = this.pic();
    if (this.handle && pic && this.handle.uri !== pic) this.handle.pic(pic);
    this.render();
  }

  ngOnDestroy(): void {
    this.waiting.forEach(clearTimeout);
    clearTimeout(this.tap);
    this.handle?.map.remove();
  }

  invalidateSize(): void {
    this.handle?.map.invalidateSize();
  }

  protected build(): void {
    this.handle = this.maps.pic(this.element, this.pic() ?? '', {}, this.sheetOptions());
    this.handle.map.on('sheet:load', (event) => {
      this.zone.run(() => this.onPicLoad.emit((event as SheetLoadEvent).success));
      this.render();
    });
    this.handle.map.on('click', () => this.tapped(null));
    this.render();
  }

  private render(): void {
    const records = this.markers();
    if (!this.handle || !this.pic() || !records) return;
    this.features?.remove();
    this.waiting.forEach(clearTimeout);
    this.waiting = [];
    this.later(0, () => this.zone.run(() => this.draw(this.handle!, records)));
    this.later(500, () => this.invalidateSize());
  }

  private draw({ library, map }: SheetMapHandle, records: readonly T[]): void {
    const features = library.sheetGroup().addTo(map);
    const areas = library.latLngBounds([]);
    const points: LatLng[] = [];
    this.features = features;
    for (const record of records) {
      this.onFilter.emit(record);
      const layer = record.geoData && featureLayer(library, record.geoData, record.geoData.options);
      if (!layer) continue;
      // What a screen reader says of the point.
      if (isPoint(layer)) layer.options.alt = record.name || '标记点';
      features.addLayer(Object.assign(layer, { id: record.id }));
      layer.on('click', () => this.tapped(record, layer));
      if (isPoint(layer)) {
        points.push(layer.getLatLng());
        this.dress(layer, record);
      } else if ('getBounds' in layer) {
        const bounds = (layer as Polyline).getBounds();
        areas.extend(bounds);
        this.label(record, bounds);
      }
    }
    if (this.style.fillOpacity !== undefined) features.setStyle({ fillOpacity: this.style.fillOpacity });
    if (areas.isValid()) this.later(this.style.fitAreasAfter, () => map.fitBounds(areas, { padding: [15, 15] }));
    else if (this.style.fitPoints) this.showPoints(points);
  }

  private dress(marker: Marker, record: GeoMarkerRecord): void {
    const { library } = this.handle!;
    if (record.id === 'video') marker.setIcon(videoIcon(marker.options.icon, library));
    else if (record.name && this.style.roundLabels) {
      const className = record.geoData?.geometry.options?.className ?? 'iconDiv';
      marker.setIcon(library.divIcon({ html: textElement(record.name, 'span'), className, iconSize: [30, 30] }));
    }
    const element = record.file && this.style.photoMark ? marker.getElement() : undefined;
    if (element) Object.assign(element.style, { background: '#FF8D12', borderRadius: '14px' });
  }

  private label(record: T, bounds: LatLngBounds): void {
    if (!record.name || (this.style.labelled === 'areas' && record.geoData?.geometry.type !== 'Polygon')) return;
    const { library } = this.handle!;
    const icon = library.divIcon({ html: textElement(record.name, 'div', 'span'), className: 'marker-layer', iconSize: [60, 26] });
    const label = library.marker(bounds.getCenter(), { icon });
    this.features?.addLayer(label.on('click', () => this.select(record)));
  }

  private showPoints(points: LatLng[]): void {
    const map = this.handle!.map;
    if (points.length === 1) this.later(300, () => map.setView(points[0], 2));
    else if (points.length) this.later(300, () => map.fitBounds(this.handle!.library.latLngBounds(points), { padding: [50, 50] }));
  }

  private tapped(record: T | null, layer?: Layer): void {
    if (this.tap) return;
    this.tap = setTimeout(() => {
      this.tap = undefined;
      if (record && this.style.tagTapped) record.tag = layer;
      this.select(record);
    }, TAP_WINDOW);
    // What the tap opens is on its way from now on. Beside all features it opens nothing, and a second one enlarges the picture.
    if (record) void whileMoving(() => new Promise((ended) => setTimeout(ended, TAP_WINDOW)));
  }

  private select(record: T | null): void {
    this.zone.run(() => this.onSelected.emit(record));
  }

  private later(delay: number, work: () => void): void {
    this.zone.runOutsideAngular(() => this.waiting.push(setTimeout(work, delay)));
  }
}

const isPoint = (layer: Layer): layer is Marker => 'getLatLng' in layer;

/** The picture of a video point, as large as the icon that the page has given it. */
function videoIcon(given: Icon | DivIcon | undefined, library: MapLibrary): Icon {
  const own = given instanceof library.Icon.Default ? undefined : given?.options;
  return library.icon({ iconUrl: 'shared/images/video.png', iconSize: own?.iconSize ?? [30, 30], iconAnchor: own?.iconAnchor ?? [15, 15] });
}

/** Names come from the server, so they are set as text, never as markup. */
function textElement(text: string, ...tags: string[]): HTMLElement {
  const elements = tags.map((tag) => document.createElement(tag));
  elements.forEach((element, index) => elements[index + 1] && element.append(elements[index + 1]));
  elements[elements.length - 1].textContent = text;
  return elements[0];
}
