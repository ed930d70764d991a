import { Injectable, inject } from '@angular/core';
import type { Map as LeafletMap, MapOptions } from 'leaflet';
import { Observable, defer, map, of, share, tap } from 'rxjs';
import type { MapLibrary, SheetMap, SheetOptions } from '@map-library';
import { showable } from '@api/file-address';
import { CoreService } from '@core/core.service';
import { qxRender } from './qx-render';

/** A map with one drawing: `map`, the `uri` of the drawing, `pic` to show another one, and the map `library`. */
export type SheetMapHandle = SheetMap;

type LibraryWithRenderer = MapLibrary & { QxRender?: ReturnType<typeof qxRender> };

const PLAIN_LIBRARY = 'assets/maplibre-gl.js';

/** Shown where the deployment names no district centre: the middle of the country. */
const ANYWHERE: [number, number] = [35, 105];

/** Gives every map of the application its library, and makes the maps. */
@Injectable({ providedIn: 'root' })
export class MapService {
  private readonly core = inject(CoreService);
  private loaded?: LibraryWithRenderer;
  private vectorLibrary: unknown;
  /** Maps that open side by side wait for the same load; a second run of the script would leave them with two libraries. */
  private readonly loading = defer(() => this.core.require(CoreService.mobile ? 'shared/res.pbf' : 'assets/res.pbf')).pipe(
    tap(() => this.prepare()),
    share({ resetOnRefCountZero: false }),
  );

  /** The map library; there once `get` has answered. */
  get library(): MapLibrary {
    return this.loaded!;
  }

  /** Loads the map library, unless it is there. The PDF renderer lies beside it, and comes with the first PDF. */
  get(): Observable<true> {
    const present = globalLibrary();
    if (present) {
      this.loaded = present;
      return of(true);
    }
    return this.loading;
  }

  /** Loads the library for vector tiles, which a deployment may put beside the application. No map draws with it yet. */
  getGl(): Observable<true> {
    if (this.vectorLibrary) return of(true);
    return this.core.require(PLAIN_LIBRARY, false).pipe(
      map(() => {
        this.vectorLibrary = (globalThis as { maplibregl?: unknown }).maplibregl;
        return true;
      }),
    );
  }

  /**
   * A street map. Its positions are GCJ-02; `t`, where given, goes to the tile server with every request.
   * @param aim sets another view before any tile is fetched
   */
  map(element: HTMLElement, { t, ...options }: MapOptions & { t?: number } = {}, aim?: (map: LeafletMap) => void): LeafletMap {
    const street = this.library.map(element, {
      center: CoreService.config.get<[number, number]>('map:centre', ANYWHERE),
      zoom: 8,
      zoomControl: false,
      attributionControl: false,
      preferCanvas: true,
      ...options,
    });
    aim?.(street);
    const tiles = `${CoreService.config.get('map:tiles', '')}/appmaptile?lang=zh_cn&size=1&style=7&x={x}&y={y}&z={z}`;
    this.library.tileLayer(t ? `${tiles}&t=${t}` : tiles, { subdomains: '1234' }).addTo(street);
    return street;
  }

  /** A map of one drawing, a picture or a PDF; with `switch`, and not `online`, in the viewer that starts with a scaled picture. */
  pic(
    element: HTMLElement,
    uri: string,
    { switch: viewer, ...options }: MapOptions & { switch?: boolean } = {},
    sheetOptions: SheetOptions = {},
  ): SheetMapHandle {
    if (viewer && !sheetOptions.online) return this.library.beaver(element, uri);
    return new this.library.SheetMap(element, uri, options, sheetOptions);
  }

  private prepare(): void {
    const library = globalLibrary();
    if (!library) throw new Error('The map library did not define itself');
    library.Icon.Default.imagePath = 'shared/images/';
    library.SheetSource.resolve = showable;
    library.Pdf.Zoom = CoreService.config.get('pdf:zoom', 4);
    library.Pdf.loading = CoreService.config.get('pdf:loading', ' ');
    library.QxRender ??= qxRender(library);
    this.loaded = library;
  }
}

function globalLibrary(): LibraryWithRenderer | undefined {
  return (window as unknown as { L?: LibraryWithRenderer }).L;
}
