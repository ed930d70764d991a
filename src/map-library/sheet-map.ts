import * as L from 'leaflet';
import type { MapLibrary } from './index';
import { SheetLayer, SheetOptions, TalvikCRS } from './sheet';

const SHEET_MAP: L.MapOptions = {
  crs: TalvikCRS,
  center: [0, 0],
  zoom: 2,
  maxZoom: 6,
  // Lets a drawing fill the width of the screen, which whole zoom steps seldom do.
  zoomSnap: 0.1,
  zoomControl: false,
  attributionControl: false,
  preferCanvas: true,
  closePopupOnClick: false,
};

/** A map that shows one drawing. */
export class SheetMap {
  readonly map: L.Map;
  protected layer: SheetLayer | null = null;

  constructor(
    element: HTMLElement,
    /** The address of the drawing now shown. */
    public uri: string,
    options: L.MapOptions = {},
    private readonly sheetOptions: SheetOptions = {},
  ) {
    this.map = L.map(element, { ...SHEET_MAP, ...options });
    this.pic(uri);
  }

  get library(): MapLibrary {
    return window.L as MapLibrary;
  }

  /** Shows another drawing, or none for an empty address. */
  pic(uri: string): void {
    this.uri = uri;
    this.layer?.remove();
    this.layer = uri ? new SheetLayer(uri, this.sheetOptions).addTo(this.map) : null;
  }

  /** The place of all that the drawing shows, once it has loaded. */
  get bounds(): L.LatLngBounds | null {
    return this.layer?.bounds ?? null;
  }
}

/** Smooth on any phone, and still enough to read a drawing by. */
const FLUENT_SIDE = 2048;

/** A drawing that is scaled down at first, with a button that shows it in full. */
export class SheetViewer extends SheetMap {
  private readonly quality = L.DomUtil.create('button', 'sheet-quality');

  constructor(element: HTMLElement, uri: string, onLoad?: (success: boolean) => void) {
    super(element, uri, {}, { maximumSide: FLUENT_SIDE });
    element.append(this.quality);
    L.DomEvent.disableClickPropagation(this.quality).on(this.quality, 'click', () => this.change());
    this.quality.hidden = true;
    this.map.on('sheet:load', (event) => {
      this.quality.textContent = '流畅';
      this.quality.hidden = !this.layer?.reduced;
      onLoad?.((event as SheetLoadEvent).success);
    });
  }

  /** Changes between the scaled picture and the full one. */
  toggle(done: () => void): void {
    this.layer?.resize(this.layer.reduced ? Infinity : FLUENT_SIDE).then(done, done);
  }

  private change(): void {
    this.quality.textContent = '加载中……';
    this.toggle(() => (this.quality.textContent = this.layer?.reduced ? '流畅' : '无损'));
  }
}

/** Raised on a map when its drawing has loaded, or could not be loaded. */
export interface SheetLoadEvent extends L.LeafletEvent {
  success: boolean;
  /** Where the picture, or the first page, lies. */
  bounds?: L.LatLngBounds;
}
