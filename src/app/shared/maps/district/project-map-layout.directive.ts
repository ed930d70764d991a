import { AfterViewInit, Directive, ElementRef, NgZone, OnChanges, OnDestroy, inject, input, output } from '@angular/core';
import type { Icon, LatLng, LatLngExpression, LayerEvent, Map as LeafletMap, MarkerClusterGroup, Marker } from 'leaflet';
import type { SearchControl, SearchEntry } from '@map-library';
import { PageReads } from '../../page-reads';
import { PinyinService } from '../../search';
import { clusterGroup } from '../cluster-group';
import { MapService } from '../map.service';
import { ProjectMarkerRecord, projectIcon } from './project-marker';

/** What a map shows at one moment. */
export interface MapView {
  latlng: LatLng;
  zoom: number;
}

type ProjectMarker = Marker & { record: ProjectMarkerRecord };

/** After a project was found, the search rests for so long: emptying its field is no new search. */
const SEARCH_REST = 500;
const FOUND_ZOOM = 12;
const SINGLE_ZOOM = 13;
/** A found project stands so many pixels above the centre, clear of what a page shows at the foot. */
const ABOVE_CENTRE = 100;

/** Turns an element into a street map with one icon for each project, gathered into numbered clusters, and a search. */
@Directive({ selector: '[map-layout2]' })
export class ProjectMapLayoutDirective implements AfterViewInit, OnChanges, OnDestroy {
  readonly markers = input<ProjectMarkerRecord[] | null>();
  /** The project that was tapped or found; null when the map was tapped or a search began. */
  readonly onSelected = output<ProjectMarkerRecord | null>();
  /** The view before the map moves into a cluster or to a found project; null when the projects have been drawn anew. */
  readonly clusterclick = output<MapView | null>();
  readonly inited = output<true>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly maps = inject(MapService);
  private readonly initials = inject(PinyinService);
  private readonly zone = inject(NgZone);
  private readonly reads = new PageReads();

  private readonly icons: Record<string, Icon> = {};
  private map?: LeafletMap;
  private clusters?: MarkerClusterGroup;
  private search?: SearchControl;
  /** Projects that only the search has put on the map. */
  private readonly found = new Set<ProjectMarker>();
  private rendering?: ReturnType<typeof setTimeout>;
  private searchRests = false;

  ngAfterViewInit(): void {
    // With the library present, `inited` would come in the middle of the page's check for changes.
    void Promise.resolve().then(() => this.refresh());
  }

  ngOnChanges(): void {
    this.render();
  }

  ngOnDestroy(): void {
    this.close();
  }

  /** Builds the map again; `t` goes to the tile server, so that it sends fresh tiles. */
  refresh(t = 0): void {
    // Outside the zone, or every move of a finger would check the whole application for changes.
    this.reads.read(this.maps.get(), () => this.zone.runOutsideAngular(() => this.build(t)));
  }

  show({ latlng, zoom }: MapView): void {
    this.map?.setView(latlng, zoom, { animate: false });
  }

  iconPath(status: number): string {
    return projectIcon(status);
  }

  buildEl(record: ProjectMarkerRecord): ProjectMarker {
    const { library } = this.maps;
    const iconUrl = this.iconPath(record.status);
    const icon = (this.icons[iconUrl] ??= library.icon({ iconUrl, iconSize: [24, 24], iconAnchor: [12, 12] }));
    return Object.assign(library.marker(record.latlng, { icon, alt: record.name }), { record });
  }

  private build(t: number): void {
    this.close();
    this.map = this.maps.map(this.element, { t }, (map) => this.fit(map, this.markers() ?? []));
    this.map.on('click', () => this.select(null));
    this.map.on('zoom', () => {
      for (const marker of this.found) this.clusters?.removeLayer(marker);
      this.found.clear();
    });
    this.map.on('search:locationbeforfound', () => this.leaveView());
    this.map.on('search:locationfound', (event) => this.showFound((event as LayerEvent).layer as ProjectMarker));
    this.draw(this.map, this.markers() ?? []);
    this.zone.run(() => this.inited.emit(true));
  }

  private close(): void {
    clearTimeout(this.rendering);
    this.map?.remove();
    this.map = this.clusters = this.search = undefined;
  }

  private render(): void {
    if (!this.map) return;
    this.clusters?.remove();
    this.search?.remove();
    this.clusters = this.search = undefined;
    clearTimeout(this.rendering);
    this.zone.runOutsideAngular(() => (this.rendering = setTimeout(() => this.map && this.redraw(this.map, this.markers() ?? []))));
  }

  private redraw(map: LeafletMap, records: readonly ProjectMarkerRecord[]): void {
    this.fit(map, records);
    this.draw(map, records);
  }

  private draw(map: LeafletMap, records: readonly ProjectMarkerRecord[]): void {
    const { library } = this.maps;
    this.found.clear();
    this.clusters = clusterGroup(library, (count) => (count < 10 ? 'small' : count < 100 ? 'medium' : 'large'));
    this.clusters.on('click', ({ propagatedFrom }) => this.select((propagatedFrom as ProjectMarker).record));
    this.clusters.on('clusterclick', () => this.leaveView());
    const entries = records.map((record): SearchEntry & { layer: ProjectMarker } => {
      return { title: record.name ?? '', position: record.latlng, layer: this.buildEl(record) };
    });
    const shown = entries.filter(({ layer }) => layer.record.show);
    // Not before the group is on the map: it would look through all its markers for each one.
    this.clusters.addTo(map).addLayers(
      shown.map(({ layer }) => layer),
      true,
    );
    if (!entries.length) return;
    this.search = new library.SearchControl({
      position: 'topright',
      placeholder: '工程搜索',
      filter: (text) => this.filter(text, entries),
      moveTo: (position) => this.moveTo(map, position),
    }).addTo(map);
    this.zone.run(() => this.clusterclick.emit(null));
  }

  private fit(map: LeafletMap, records: readonly ProjectMarkerRecord[]): void {
    const positions = records.filter(({ show }) => show).map(({ latlng }) => latlng);
    if (positions.length > 1) map.fitBounds(this.maps.library.latLngBounds(positions), { animate: false });
    else if (positions.length) map.setView(positions[0], SINGLE_ZOOM, { animate: false });
  }

  private filter(text: string, entries: readonly SearchEntry[]): readonly SearchEntry[] {
    if (this.searchRests) return [];
    this.select(null);
    const typed = text.replace(/\s/g, '');
    return typed ? entries.filter(({ title }) => title.includes(typed) || this.initials.isIn(title, typed)) : entries;
  }

  private moveTo(map: LeafletMap, position: LatLngExpression): void {
    map.setView(position, FOUND_ZOOM, { animate: false });
    setTimeout(() => {
      if (map !== this.map) return;
      const point = map.project(position);
      map.panTo(map.unproject([point.x, point.y + ABOVE_CENTRE]));
    }, 300);
  }

  private showFound(marker: ProjectMarker): void {
    this.select(marker.record);
    this.searchRests = true;
    setTimeout(() => (this.searchRests = false), SEARCH_REST);
    this.search?.clear();
    if (marker.record.show) return;
    setTimeout(() => {
      this.clusters?.addLayer(marker);
      this.found.add(marker);
    }, 100);
  }

  private leaveView(): void {
    const map = this.map!;
    this.zone.run(() => this.clusterclick.emit({ latlng: map.getCenter(), zoom: map.getZoom() }));
  }

  private select(record: ProjectMarkerRecord | null): void {
    this.zone.run(() => this.onSelected.emit(record));
  }
}
