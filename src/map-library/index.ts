import * as L from 'leaflet';
import './drawing-tools';
import 'leaflet.markercluster';
import { openPdf } from '@platform/pdf-renderer';
import { DistanceGrid } from './distance-grid';
import { PathDragging } from './dragging';
import { ExGeoJSON, HtmlIcon, elControl } from './features';
import { Pdf } from './pdf';
import { SearchControl } from './search-control';
import { SheetLayer, SheetOptions, SheetSource, TalvikCRS } from './sheet';
import { SheetMap, SheetViewer } from './sheet-map';

export type { PathDragging } from './dragging';
export type { DrawingOptions, SheetFeature } from './features';
export type { SearchControl, SearchEntry } from './search-control';
export type { SheetOptions } from './sheet';
export type { SheetLoadEvent, SheetMap } from './sheet-map';

const additions = {
  TalvikCRS,
  ExGeoJSON,
  HtmlIcon,
  Pdf,
  PathDragging,
  SearchControl,
  SheetMap,
  SheetSource,
  elControl,
  openPdf,
  sheetLayer: (uri: string, options: SheetOptions, map: L.Map) => new SheetLayer(uri, options).addTo(map),
  /** A layer group for what is drawn on a sheet. */
  sheetGroup: (layers?: L.Layer[]) => L.featureGroup(layers),
  /** The drawing viewer that starts with a scaled picture. */
  beaver: (element: HTMLElement, uri: string, onLoad?: (success: boolean) => void) => new SheetViewer(element, uri, onLoad),
};

/** Leaflet with its plugins and this application's additions, as the packed script defines it. */
export type MapLibrary = typeof L & typeof additions;

// As with markers, a tap that a shape answers doesn't reach the map below it.
L.Path.mergeOptions({ bubblingMouseEvents: false });

// Maps open in tabs, dialogs and panes that are still hidden or grow later.
L.Map.addInitHook(function (this: L.Map) {
  const observer = new ResizeObserver(() => this.invalidateSize());
  observer.observe(this.getContainer());
  this.on('unload', () => observer.disconnect());
});

// A map that is hidden at the moment has no size to fly over.
const { flyTo } = L.Map.prototype;
L.Map.include({
  flyTo(this: L.Map, ...[center, zoom, options]: Parameters<typeof flyTo>) {
    return this.getSize().x ? flyTo.call(this, center, zoom, options) : this.setView(center, zoom, { animate: false });
  },
});

// The plugins know Leaflet by its global name; the additions join them there.
Object.assign((window as unknown as { L: object }).L, additions, { DistanceGrid });
