import type { LatLng, Map as LeafletMap, Point, Renderer, RendererOptions } from 'leaflet';
import type { MapLibrary } from '@map-library';
import { Environment } from '@core/environment';
import { LOCAL_GRID, gridService } from './coordinates/local-grid';

const FADE_IN = 200;

export type QxRenderOptions = RendererOptions & {
  /** For the requests that convert positions to the customer's grid. */
  token?: string;
};

/** What renderers inherit from Leaflet without its typings telling so. */
type RendererBase = new (options?: QxRenderOptions) => Renderer & { options: QxRenderOptions; _map: LeafletMap; _update(): void };

/** A renderer that lays the customer's own map, drawn anew for each view, under everything else. */
export function qxRender(library: MapLibrary) {
  return class QxRender extends (library.Renderer as unknown as RendererBase) {
    _container?: HTMLElement;
    _task = new AbortController();

    override onAdd(map: LeafletMap): this {
      this._container ??= document.createElement('div');
      if (map.options.zoomAnimation) this._container.className = 'talvik-layer talvik-zoom-animated';
      this.getPane()?.prepend(this._container);
      // A zoom that comes before the first picture asks for the view that the base class notes here.
      super._update();
      this._update();
      return this;
    }

    override onRemove(): this {
      this._task.abort();
      this._container?.remove();
      return this;
    }

    override _update(): void {
      const { padding = 0 } = this.options;
      const size = this._map.getSize();
      const corner = this._map.containerPointToLayerPoint(size.multiplyBy(-padding)).round();
      const opposite = corner.add(size.multiplyBy(1 + 2 * padding)).round();
      this._task.abort();
      this._task = new AbortController();
      const { signal } = this._task;
      this._load(corner, opposite, signal).then(
        (picture) => !signal.aborted && this._place(picture, corner, opposite.subtract(corner)),
        // The adapter is reached through the VPN alone; without it the map lacks this layer.
        () => undefined,
      );
    }

    async _load(corner: Point, opposite: Point, signal: AbortSignal): Promise<HTMLImageElement> {
      const northWest = await toGrid(this._map.layerPointToLatLng(corner), this.options.token, signal);
      const southEast = await toGrid(this._map.layerPointToLatLng(opposite), this.options.token, signal);
      const { x, y } = opposite.subtract(corner);
      const grid = encodeURIComponent(JSON.stringify({ wkt: LOCAL_GRID }));
      const picture = new Image();
      picture.src =
        `${gridService()}/export?bbox=${encodeURIComponent(`${northWest},${southEast}`)}&bboxSR=${grid}&imageSR=${grid}` +
        `&size=${encodeURIComponent(`${x},${y}`)}&dpi=96&format=png32&transparent=true&layers=show%3A0&f=image`;
      signal.addEventListener('abort', () => (picture.src = ''));
      await picture.decode();
      return picture;
    }

    _place(picture: HTMLImageElement, corner: Point, size: Point): void {
      if (!this._container) return;
      library.DomUtil.setPosition(this._container, corner);
      this._container.replaceChildren(picture);
      this._container.style.width = picture.style.width = `${size.x}px`;
      picture.style.height = `${size.y}px`;
      super._update();
      picture.animate({ opacity: [0, 1] }, FADE_IN);
      this.fire('update');
    }
  };
}

/** Converts a position to the text by which the map service knows it. The adapter takes the longitude under "lat". */
async function toGrid({ lat, lng }: LatLng, token = '', signal: AbortSignal): Promise<string> {
  const answer = await fetch(`${Environment.vpn}/ServiceAdapter/MAP/wgs2local?lat=${lng}&lon=${lat}&tokens=${token}`, { signal });
  const result = /<Result>([^]*?)<\/Result>/.exec(await answer.text());
  if (answer.status !== 200 || !result) throw new Error('The position could not be converted');
  return result[1].trim();
}
