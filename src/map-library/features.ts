import type { Feature, Geometry } from 'geojson';
import * as L from 'leaflet';

/** How a feature is drawn. Anything else that stands beside it, in the server's data too, is left out. */
export interface DrawingOptions {
  fill?: boolean;
  fillOpacity?: number;
  weight?: number;
  dashArray?: string;
  className?: string;
  /** For points: an icon of the library, or the address, size and anchor of a picture. */
  icon?: L.Icon | Pick<L.IconOptions, 'iconUrl' | 'iconSize' | 'iconAnchor'>;
}

/** A GeoJSON feature as drawings keep it, with drawing options at its geometry. */
export type SheetFeature = Feature<Geometry & { options?: DrawingOptions & { show?: boolean } }>;

export const ExGeoJSON = {
  geometryToLayer(feature: SheetFeature, options?: DrawingOptions): L.Layer {
    const drawn = { ...feature.geometry.options, ...options };
    const style: L.PathOptions = {
      ...(drawn.fill !== undefined && { fill: Boolean(drawn.fill) }),
      ...(drawn.fillOpacity !== undefined && { fillOpacity: Number(drawn.fillOpacity) }),
      ...(drawn.weight !== undefined && { weight: Number(drawn.weight) }),
      ...(drawn.dashArray !== undefined && { dashArray: String(drawn.dashArray) }),
      ...(drawn.className !== undefined && { className: String(drawn.className) }),
    };
    const pointToLayer = (_: unknown, position: L.LatLng) => L.marker(position, drawn.icon ? { icon: pointIcon(drawn.icon) } : {});
    return L.GeoJSON.geometryToLayer(feature, { ...style, pointToLayer } as L.GeoJSONOptions);
  },
};

function pointIcon(icon: NonNullable<DrawingOptions['icon']>): L.Icon {
  if (icon instanceof L.Icon) return icon;
  const { iconUrl, iconSize, iconAnchor } = icon;
  return L.icon({ iconUrl: String(iconUrl), iconSize, iconAnchor });
}

/**
 * An icon that shows an element of the page. The element keeps its own class and style.
 * Given as a function, it is asked for only when the icon comes into sight.
 */
export class HtmlIcon extends L.DivIcon {
  private readonly el: HTMLElement | (() => HTMLElement);

  constructor({ el, ...options }: L.BaseIconOptions & { el: HTMLElement | (() => HTMLElement) }) {
    super(options);
    this.el = el;
  }

  override createIcon(oldIcon?: HTMLElement): HTMLElement {
    (this.options as L.DivIconOptions).html = typeof this.el === 'function' ? this.el() : this.el;
    return super.createIcon(oldIcon);
  }
}

/** A map control that shows an element of the page; taps on it never reach the map. */
export function elControl(position: L.ControlPosition, el: HTMLElement): L.Control {
  const control = new L.Control({ position });
  control.onAdd = () => {
    L.DomEvent.disableClickPropagation(el);
    return el;
  };
  return control;
}
