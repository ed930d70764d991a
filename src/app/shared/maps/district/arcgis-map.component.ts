/*
 * Shows projects as picture markers on an ArcGIS view in a local grid and reports the one that is
 * clicked. Shortly after the template stands, the ArcGIS modules are loaded outside the Angular
 * zone; `build` then makes map and view, and `ready` hands both out and draws the markers. From
 * then on a change of inputs draws them anew. Pointer places are resolved to a graphic's
 * attributes by `hit`, and what the page has to notice is set or emitted back inside the zone.
 */
import { AfterViewInit, Component, ElementRef, NgZone, OnChanges, OnDestroy, inject, input, output, viewChild } from '@angular/core';
import { CoreService } from '@core/core.service';
import { Environment } from '@core/environment';
import { sameId } from '@core/values/same-id';
import { type ArcgisModules, type ArcgisView, loadArcgis } from './arcgis-api';
import { LOCAL_GRID, gridService } from '../coordinates/local-grid';
import { ProjectMarkerRecord, projectIcon } from './project-marker';

/**
 * The index is the zoom level, so the order counts: `OPENING_ZOOM` 2 means 1:100000. Its
 * resolution is 100000 / 3779.52, about 26.46 metres a pixel.
 */
const SCALES = [200000, 150000, 100000, 50000, 20000, 10000, 5000, 2000, 1000, 500];
/** 96 dots per inch times 39.37 inches per metre. */
const DOTS_PER_METRE = 3779.52;
const OPENING_ZOOM = 2;
/** The frame that the view draws round itself while it has the focus. */
const FOCUS_FRAME = 'esri-view-surface--inset-outline';

/** The customer's own map of the district with the projects on it. Their `latlng` are [x, y] of the map's grid. */
@Component({
  selector: 'arcgis-map',
  template: `
    <div #container id="map"></div>
    @if (showTip() && msg) {
      <div class="tip" [style.left.px]="pointer.x" [style.top.px]="pointer.y">{{ msg }}</div>
    }
    @if (showLoading() && !loaded) {
      <div class="loading"><i></i><i></i><i></i></div>
    }
  `,
  styleUrl: './arcgis-map.component.scss',
})
export class ArcgisMapComponent implements AfterViewInit, OnChanges, OnDestroy {
  readonly markers = input<ProjectMarkerRecord[] | null>();
  /** Shows the name of the project under the pointer. Read when the map is built. */
  readonly showTip = input<boolean>();
  readonly showLoading = input<boolean>();
  readonly onSelected = output<ProjectMarkerRecord>();
  readonly inited = output<{ map: object; view: ArcgisView }>();

  loaded = false;
  /** The name in the tip. */
  msg?: string;
  pointer = { x: 0, y: 0 };

  private readonly zone = inject(NgZone);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private modules?: ArcgisModules;
  private grid?: object;
  private view?: ArcgisView;
  private opening?: ReturnType<typeof setTimeout>;
  private destroyed = false;

  ngAfterViewInit(): void {
    this.zone.runOutsideAngular(() => {
      this.opening = setTimeout(() => {
        loadArcgis().then((modules) => !this.destroyed && this.build(modules), CoreService.error());
      }, 10);
    });
  }

  ngOnChanges(): void {
    this.renderMarkers();
  }

  ngOnDestroy(): void {
    // Clearing the timer helps only while it has not fired. Modules that arrive later find this
    // flag set and build nothing, so no view is made for an element that is gone.
    this.destroyed = true;
    clearTimeout(this.opening);
    this.view?.destroy();
  }

  /** A base address that already names the service stays as it is. */
  getUrl(): string {
    return Environment.vpn.includes('ServiceAdapter') ? Environment.vpn : gridService();
  }

  iconPath(status: number): string {
    return projectIcon(status);
  }

  renderMarkers(): void {
    const markers = this.markers();
    // Inputs that change before the view is ready are passed over here, because `ready` calls this
    // method itself. A null list leaves the drawn markers standing; an empty one removes them.
    if (!this.loaded || !markers) return;
    this.view!.graphics.removeAll();
    // A coordinate of 0 counts as missing, so [0, 4000] gets no marker.
    for (const marker of markers) if (marker.latlng?.[0] && marker.latlng[1]) this.addMarker(marker);
  }

  addMarker({ id, name, status, latlng: [x, y] }: ProjectMarkerRecord): void {
    // The attributes are what `hit` gives back later: `select` needs the `id`, `tip` the `name`.
    const graphic = new this.modules!['esri/Graphic']({
      geometry: { type: 'point', x, y, spatialReference: this.grid },
      symbol: { type: 'picture-marker', url: this.iconPath(status), width: '30px', height: '30px' },
      attributes: { id, name },
    });
    this.view!.graphics.add(graphic);
  }

  private build(modules: ArcgisModules): void {
    this.modules = modules;
    const map = new modules['esri/Map']({});
    map.add(new modules['esri/layers/TileLayer']({ url: this.getUrl() }));
    const spatialReference = (this.grid = new modules['esri/geometry/SpatialReference']({ wkt: LOCAL_GRID }));
    const [xmin, ymin, xmax, ymax] = CoreService.config.get('map:grid-extent', [0, 0, 0, 0]);
    // Without a configured centre the map opens on the middle of its extent: [0, 0, 4000, 2000]
    // gives [2000, 1000].
    const [x, y] = CoreService.config.get('map:grid-centre', [(xmin + xmax) / 2, (ymin + ymax) / 2]);
    const view = (this.view = new modules['esri/views/MapView']({
      container: this.container().nativeElement,
      map,
      spatialReference,
      constraints: { lods: SCALES.map((scale, level) => ({ level, scale, resolution: scale / DOTS_PER_METRE })) },
      extent: new modules['esri/geometry/Extent']({ xmin, ymin, xmax, ymax, spatialReference }),
      center: new modules['esri/geometry/Point']({ x, y, spatialReference }),
    }));
    view.ui.components = [];
    view.when(() => this.ready(map, view));
    view.on('resize', () => setTimeout(() => this.unframe(), 500));
    view.on('click', (place) => void this.select(place));
    if (this.showTip()) view.on('pointer-move', (place) => void this.tip(place));
  }

  private ready(map: object, view: ArcgisView): void {
    // `loaded` has to be true before `renderMarkers` runs below, or that would return without
    // drawing. The zone is entered because the view was built outside it.
    this.zone.run(() => {
      this.loaded = true;
      this.inited.emit({ map, view });
    });
    this.unframe();
    view.goTo({ zoom: OPENING_ZOOM });
    this.renderMarkers();
  }

  private unframe(): void {
    this.element.querySelector('.esri-view-surface')?.classList.remove(FOCUS_FRAME);
  }

  private async select(place: { x: number; y: number }): Promise<void> {
    const id = (await this.hit(place))?.id;
    // A graphic carries only id and name, so the whole record is looked up in the present list. A
    // click beside the markers, or on a project no longer in that list, emits nothing.
    const marker = id !== undefined && this.markers()?.find((record) => sameId(record.id, id));
    if (marker) this.zone.run(() => this.onSelected.emit(marker));
  }

  private async tip({ x, y }: { x: number; y: number }): Promise<void> {
    const project = await this.hit({ x, y });
    this.zone.run(() => {
      // Off the markers this becomes undefined, which takes the tip out of the template.
      this.msg = project?.name;
      this.pointer = { x, y };
    });
  }

  private async hit(place: { x: number; y: number }) {
    return (await this.view!.hitTest(place)).results[0]?.graphic?.attributes;
  }
}
