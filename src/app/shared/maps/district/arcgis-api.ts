/*
 * Loads the ArcGIS mapping API at run time and types the part of it that is used. If the page has
 * no global `require` yet, a script element brings it; that loader then fetches the modules by
 * name, and the caller gets them in an object keyed by those names. Once `require` exists, later
 * calls skip the script and the configured address.
 */
import { CoreService } from '@core/core.service';

/** What the application uses of the ArcGIS web mapping API, version 4. */
interface ArcgisGraphic {
  attributes: { id: string | number; name: string };
}

export interface ArcgisView {
  ui: { components: string[] };
  graphics: { add(graphic: ArcgisGraphic): void; removeAll(): void };
  when(ready: () => void): void;
  goTo(target: { zoom: number }): void;
  on(type: string, handler: (event: { x: number; y: number }) => void): void;
  hitTest(place: { x: number; y: number }): Promise<{ results: { graphic?: ArcgisGraphic }[] }>;
  destroy(): void;
}

type Make<T> = new (properties: object) => T;

export interface ArcgisModules {
  'esri/Map': Make<{ add(layer: object): void }>;
  'esri/views/MapView': Make<ArcgisView>;
  'esri/geometry/Point': Make<object>;
  'esri/geometry/Extent': Make<object>;
  'esri/geometry/SpatialReference': Make<object>;
  'esri/layers/TileLayer': Make<object>;
  'esri/Graphic': Make<ArcgisGraphic>;
}

const NAMES = [
  'esri/Map',
  'esri/views/MapView',
  'esri/geometry/Point',
  'esri/geometry/Extent',
  'esri/geometry/SpatialReference',
  'esri/layers/TileLayer',
  'esri/Graphic',
] as const;

type Require = (names: readonly string[], loaded: (...modules: unknown[]) => void, failed: (error: unknown) => void) => void;

/** Loads the mapping API from the address that the deployment names, and only from there. */
export async function loadArcgis(): Promise<ArcgisModules> {
  const scope = window as unknown as { require?: Require };
  if (!scope.require) await loadScript(CoreService.config.get('map:arcgis', ''));
  return new Promise((resolve, reject) => {
    // The loader passes the modules in the order of the names asked for, so the index pairs each
    // with its name.
    const loaded = (...modules: unknown[]) => resolve(Object.fromEntries(NAMES.map((name, index) => [name, modules[index]])) as never);
    scope.require!(NAMES, loaded, reject);
  });
}

function loadScript(address: string): Promise<void> {
  return new Promise((resolve, reject) => {
    // An error thrown inside the promise's executor rejects the promise, so the caller sees it
    // like a failed load and no script is added.
    if (!address) throw new Error('No address of the mapping API is configured');
    // A relative address is resolved against the page, so it has the page's origin and passes the
    // next check even where the page itself comes over http.
    const { protocol, origin, href } = new URL(address, document.baseURI);
    if (protocol !== 'https:' && origin !== location.origin) throw new Error('The mapping API must come over https');
    const script = document.createElement('script');
    script.src = href;
    script.onload = () => resolve();
    script.onerror = () => reject(new Error('The mapping API could not be loaded'));
    document.head.append(script);
  });
}
